#define DOCTEST_CONFIG_IMPLEMENT_WITH_MAIN
#include <doctest/doctest.h>
#include <unistd.h>
#include <map>
#include "build.h"
#include "family.h"
#include "frames.h"
#include "image.h"
#include "pack.h"

using namespace artkit;

namespace {

/// A folder that vanishes with the test.
struct Folder {
  fs::path path = fs::temp_directory_path() / ("artkit-test-" + std::to_string(getpid()));
  Folder() { fs::remove_all(path); }
  ~Folder() { fs::remove_all(path); }
  void write(const std::string& name, const std::string& text) const { writeFile(path / name, text); }
  std::string read(const std::string& name) const { return readFile(path / name); }
  bool has(const std::string& name) const { return fs::exists(path / name); }
};

std::string square(int width, int height, const std::string& inside = "<path d='M0 0H9V9H0Z'/>") {
  return "<svg xmlns='http://www.w3.org/2000/svg' width='" + std::to_string(width) + "' height='" +
         std::to_string(height) + "'>" + inside + "</svg>";
}

std::string describe(const Layout& layout) {
  std::string text =
      std::to_string(layout.width) + "x" + std::to_string(layout.height) + (layout.loose ? " loose" : "");
  for (const auto& [name, r] : layout.frames)
    text += " " + name + "@" + std::to_string(r.x) + "," + std::to_string(r.y) + "," + std::to_string(r.width) + "," +
            std::to_string(r.height);
  return text;
}

}  // namespace

TEST_CASE("frames are read from every form of the picture list") {
  const std::map<std::string, std::string> forms{
      {"grid 2 x 2 of 30 x 20: 1 open, 2 closed (asleep), 3 looking up, 4 empty",
       "60x40 open@0,0,30,20 closed@30,0,30,20 3@0,20,30,20 4@30,20,30,20"},
      {"3 frames, grid 2 x 2 of 30 x 20 in a 64 x 64 sheet (last cell empty); once in 542 ms",
       "64x64 1@0,0,30,20 2@30,0,30,20 3@0,20,30,20"},
      {"grid 3 x 1 of 8 x 8: 2 pear; 1, 3 empty (transparent)", "24x8 1@0,0,8,8 pear@8,0,8,8 3@16,0,8,8"},
      {"grid 2 x 1 of 8 x 8, every cell twice: a1, a2, b1, b2", "16x8 a1@0,0,8,8 a2@0,0,8,8 b1@8,0,8,8 b2@8,0,8,8"},
      {"3 frames: 1 \"0\" 51 x 89 at 2,185; Button_Play 66 x 66 at 326,70; 3 10 x 9 at 0,0; sheet 394 x 290",
       "394x290 1@2,185,51,89 Button_Play@326,70,66,66 3@0,0,10,9"},
      {"2 frames: 1 cap 30 x 10, 2 crown 20 x 40", "56x44 loose cap@2,2,30,10 crown@34,2,20,40"},
  };
  for (const auto& [text, layout] : forms) CHECK(describe(parseFrames(text)) == layout);
  for (const std::string wrong : {"", "five frames", "2 frames: 1 cap 30 x 10 at 0,0; 2 crown 20 x 40",
                                  "5 frames, grid 2 x 2 of 8 x 8", "grid 1 x 1 of 8 x 8: 2 b"})
    CHECK_THROWS_MESSAGE(parseFrames(wrong), wrong);
}

TEST_CASE("a family makes one picture for each combination of its axes") {
  const Folder folder;
  folder.write("colours.family",
               "[shared]\nroof = brown\nsky = {roof}ish\n[picture not/mine]\ntemplate = house.svg.in\n[season "
               "winter]\nsnow = deep\n");
  folder.write("houses.family", R"(# comment
include = colours.family
[picture town/{kind}_{season}]
template = house.svg.in
axes = season kind
skip = town/hut_f*
roof = red
[picture town/one]
template = house.svg.in
axes = season:fall kind:inn
roof = {ghost}
[kind hut]
door = small
roof = straw
[kind inn]
door = <a
b="{id}"/>
[season]
snow = none
[season spring]
roof = {Season}
[season winter]
[season fall]
[only town/inn_winter]
roof = golden
)");
  folder.write("house.svg.in", "{roof}|{sky}|{door}|{snow}|{season}\n\n\n{ }");
  std::vector<Problem> problems;
  std::map<std::string, std::string> made;
  for (const auto& [path, svg] : expandFamily(folder.path / "houses.family", problems)) made[path] = svg;
  const std::map<std::string, std::string> expected{
      {"town/hut_winter", "straw|strawish|small|deep|winter\n{ }"},
      {"town/hut_spring", "Spring|Springish|small|none|spring\n{ }"},
      {"town/inn_winter", "golden|goldenish|<a\nb=\"inn_winter\"/>|deep|winter\n{ }"},
      {"town/inn_spring", "Spring|Springish|<a\nb=\"inn_spring\"/>|none|spring\n{ }"},
      {"town/inn_fall", "red|redish|<a\nb=\"inn_fall\"/>|none|fall\n{ }"},
  };
  CHECK(made == expected);
  REQUIRE(problems.size() == 1);
  CHECK(problems[0].where == "town/one");
  CHECK(problems[0].why == "{ghost} has no value");
}

TEST_CASE("packed parcels keep their distance and fixed ones their place") {
  std::vector<Parcel> parcels{{40, 30, 50, 60}};
  for (int i = 1; i < 30; ++i) parcels.push_back({5 + i * 7 % 50, 5 + i * 13 % 40});
  const Sheet sheet = pack(parcels, 2);
  CHECK(parcels[0].x == 50);
  CHECK(parcels[0].y == 60);
  long area = 0;
  for (std::size_t i = 0; i < parcels.size(); ++i) {
    const Parcel& a = parcels[i];
    area += a.width * a.height;
    CHECK(contains({2, 2, sheet.width - 4, sheet.height - 4}, {a.x, a.y, a.width, a.height}));
    for (std::size_t j = 0; j < i; ++j) {
      const Parcel& b = parcels[j];
      CHECK((a.x + a.width + 2 <= b.x || b.x + b.width + 2 <= a.x || a.y + a.height + 2 <= b.y ||
             b.y + b.height + 2 <= a.y));
    }
  }
  CHECK(area * 2 > long(sheet.width) * sheet.height);
}

TEST_CASE("a build makes what changed, removes what has gone and passes over what is broken") {
  const Folder folder;
  const fs::path assets = folder.path / "assets", out = folder.path / "out";
  folder.write("assets/art/pictures.tsv",
               "path\tkind\twidth\theight\tframes\n"
               "art/hats.png\tsheet\tmixed\tmixed\t2 frames: 1 cap 30 x 10, 2 crown 20 x 40\n");
  folder.write("assets/art/a/one.svg", square(20, 10));
  folder.write("assets/art/hats.svg", square(56, 44, "<path d='M6 4H16V8H6ZM40 20H50V36H40Z'/>"));
  folder.write("assets/data/items.json", "{}");
  REQUIRE(build(assets, out));
  CHECK(folder.read("out/data/items.json") == "{}");
  CHECK(folder.has("out/art/a/one2x.png"));
  const std::string table = folder.read("out/art/hats.json");
  for (const std::string part : {"\"name\": \"crown\"", "\"w\": 10", "\"h\": 16", "\"sourceX\": 6", "\"sourceY\": 18",
                                 "\"sourceW\": 20", "\"sourceH\": 40"})
    CHECK_MESSAGE(table.find(part) != table.npos, part);

  const auto made = fs::last_write_time(out / "art/hats.png");
  folder.write("assets/art/a/two.svg", square(20, 10));
  folder.write("assets/art/a/one.svg", "<svg");
  CHECK_FALSE(build(assets, out));
  CHECK(folder.has("out/art/a/two.png"));
  CHECK(folder.has("out/art/a/one.png"));
  CHECK(fs::last_write_time(out / "art/hats.png") == made);

  folder.write("assets/art/a/one.svg",
               square(20, 10, "<use xmlns:xlink='http://www.w3.org/1999/xlink' xlink:href=\"#lost\"/>"));
  CHECK_FALSE(build(assets, out));
  fs::remove(assets / "art/a/one.svg");
  fs::remove(assets / "data/items.json");
  CHECK(build(assets, out));
  CHECK_FALSE(folder.has("out/art/a/one.png"));
  CHECK_FALSE(folder.has("out/data/items.json"));
}
