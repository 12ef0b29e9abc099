// The picture kit's commands; README.md describes them.
#include <cstdio>
#include <exception>
#include <string>
#include <vector>
#include "build.h"
#include "contactsheet.h"
#include "frames.h"

namespace {

using namespace artkit;

constexpr const char* usage = R"(artkit build ASSETS OUT          make pictures, sounds and copies that changed
artkit check ASSETS              compare the drawings with the picture list
artkit sheet FOLDER [OUT.png]    draw all pictures of a folder ("menus/shelf") or pattern ("menus/*ok*") on one sheet
artkit family NAME OUTDIR        write the SVG files of one family
artkit frames PATH               tell where the frames of a sheet lie in its drawing
Put --assets DIR first to work on other assets than this project's.
)";

int report(const std::vector<Problem>& problems) {
  for (const auto& [where, why] : problems) std::fprintf(stderr, "%s: %s\n", where.c_str(), why.c_str());
  return problems.empty() ? 0 : 1;
}

int writeFamily(const fs::path& assets, const std::string& name, const fs::path& out) {
  std::vector<Problem> problems;
  const auto drawings = expandFamily(assets / "art/families" / (name + ".family"), problems);
  for (const auto& drawing : drawings) writeFile(out / (drawing.path + ".svg"), drawing.svg);
  std::printf("%zu pictures\n", drawings.size());
  return report(problems);
}

int showSheet(const fs::path& assets, std::string folder, const std::string& out) {
  while (folder.ends_with('/')) folder.pop_back();
  std::string name = "artkit-" + folder + ".png";
  for (char& c : name)
    if (c == '/' || c == '*') c = '-';
  std::vector<Problem> problems;
  const auto pages =
      drawContactSheet(assets, folder, out.empty() ? fs::temp_directory_path() / name : fs::absolute(out), problems);
  for (const auto& page : pages) std::printf("%s\n", page.c_str());
  if (pages.empty()) std::printf("nothing is drawn in %s\n", folder.c_str());
  return report(problems);
}

int showFrames(const fs::path& assets, const std::string& path) {
  std::vector<Problem> problems;
  const auto list = readPictureList(assets / "art/pictures.tsv", problems);
  const auto picture = list.find(path);
  if (picture == list.end()) {
    std::fprintf(stderr, "%s is not listed\n", path.c_str());
    return 1;
  }
  const auto& layout = picture->second.layout;
  std::printf("drawing %d x %d\n", layout.width, layout.height);
  for (const auto& [name, place] : layout.frames)
    std::printf("%s: %d x %d at %d,%d\n", name.c_str(), place.width, place.height, place.x, place.y);
  return 0;
}

}  // namespace

int main(int count, char** values) {
  std::vector<std::string> words(values + 1, values + count);
  fs::path assets = ARTKIT_ASSETS;
  if (words.size() > 2 && words[0] == "--assets") {
    assets = words[1];
    words.erase(words.begin(), words.begin() + 2);
  }
  const std::string command = words.empty() ? "" : words[0];
  try {
    if (command == "build" && words.size() == 3) return build(words[1], words[2]) ? 0 : 1;
    if (command == "check" && words.size() == 2) return check(words[1]) ? 0 : 1;
    if (command == "family" && words.size() == 3) return writeFamily(assets, words[1], words[2]);
    if (command == "sheet" && (words.size() == 2 || words.size() == 3))
      return showSheet(assets, words[1], words.size() == 3 ? words[2] : "");
    if (command == "frames" && words.size() == 2) return showFrames(assets, words[1]);
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "artkit: %s\n", fault.what());
    return 1;
  }
  std::fputs(usage, stderr);
  return 2;
}
