#include "framework/localizer.h"
#include <doctest/doctest.h>
#include <fstream>
#include "framework/dir.h"
#include "framework/fields.h"
#include "stage/files.h"

namespace {
struct texts {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "tumbkin-texts";
  const stage::files::folders before = stage::files::where();
  texts() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder / "data/texts/folder");
    write("data/texts/a.json", R"({"hello": {"en": "Hello", "de": "Hallo", "es": "Hola", "pt": "Olá"},
                                  "thousandsMark": {"en": ",", "de": ".", "es": ".", "pt": "."}})");
    write("data/graphics.json", R"({"gidSign": {"en": "art/sign.png", "de": "art/schild.png", "es": "", "pt": ""}})");
    write("data/texts/.hidden", "");
    auto f = before;
    f.resources = folder;
    stage::files::setFolders(f);
  }
  ~texts() {
    stage::files::setFolders(before);
    std::filesystem::remove_all(folder);
  }
  void write(const char* name, const char* text) { std::ofstream(folder / name) << text; }
};
}  // namespace

TEST_CASE_FIXTURE(texts, "texts, numbers and pictures of the player's language") {
  qvLocalizer l;
  CHECK(l.number("999") == "999");
  CHECK_THROWS(l.number("1000"));
  CHECK_THROWS(l.text("hello"));

  l.load("de");
  CHECK(l.text("hello") == "Hallo");
  CHECK(l.text("goodbye") == "goodbye");
  CHECK(l.number("1234567") == "1.234.567");
  CHECK(l.graphic("gidSign") == "art/schild.png");
  CHECK(l.graphic("art/any.png") == "art/any.png");
  CHECK(l.graphic("gidNothing") == "");
  l.load("es");
  CHECK(l.graphic("gidSign") == "art/sign.png");

  l.load("de-AT");
  CHECK(l.code() == "en");
  for (auto& [number, text] : std::map<std::string, std::string>{
           {"-1234", "-1,234"}, {"123456", "123,456"}, {"1234.5678", "1,234.5678"}, {"12 3456 x", "12 3,456 x"}})
    CHECK(l.number(number) == text);

  write("data/texts/b.json", R"({"hello": {"en": "Hi", "de": "Hi", "es": "Hi", "pt": "Hi"}})");
  CHECK_THROWS_WITH_AS(l.load("en"), "data/texts/b.json.hello: stands in another file, too", dataError);
  CHECK(qvDir::list(folder / "data/texts") == std::vector<std::string>{"a.json", "b.json"});
  CHECK(qvDir::list(folder / "data/texts", false).size() == 3);
  CHECK(qvDir::list(folder / "nowhere").empty());
}

TEST_CASE("values take their places in a text") {
  CHECK(fill("%s has %d eggs, 100%%", {"Bo", "3"}) == "Bo has 3 eggs, 100%");
  CHECK(fill("%2$s, %1$s", {"a", "%s"}) == "%s, a");
  CHECK(fill("5% off %s%s", {"all"}) == "5% off all");
}
