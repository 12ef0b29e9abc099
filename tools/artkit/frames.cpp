#include "frames.h"
#include <algorithm>
#include <charconv>
#include <optional>
#include <regex>
#include <stdexcept>
#include <utility>

namespace artkit {
namespace {

constexpr int gap = 2;

int number(const std::ssub_match& match) { return match.matched ? std::stoi(match.str()) : 0; }

std::string withoutRemarks(std::string_view text) {
  std::string result;
  int depth = 0;
  for (const char c : text) {
    if (c == '(') ++depth;
    if (depth == 0) result += c;
    if (c == ')' && depth > 0) --depth;
  }
  return result;
}

std::vector<std::string> items(const std::string& list) { return split(list, list.find(';') == list.npos ? "," : ";"); }

/// "3 angry" is named angry, "5 from behind" only 5, "grass1 with a clover" grass1.
std::string nameOf(const std::string& text) {
  static const std::regex numberAndWord(R"(\d+ ([A-Za-z]\w*))");
  std::smatch match;
  if (std::regex_match(text, match, numberAndWord) && match[1] != "empty") return match[1];
  return text.substr(0, text.find(' '));
}

/// Names stand in order, or after their frames' numbers: then whatever has no number is a remark.
void nameCells(std::vector<Frame>& frames, const std::vector<std::string>& labels) {
  static const std::regex numbered(R"((\d+)(?: .*)?)");
  const bool inOrder = !labels.empty() && !std::regex_match(labels[0], numbered);
  std::size_t place = 0;
  for (const auto& label : labels) {
    std::smatch match;
    if (inOrder)
      ++place;
    else if (std::regex_match(label, match, numbered))
      place = std::stoul(match[1]);
    else
      continue;
    if (place < 1 || place > frames.size()) throw std::runtime_error("there is no cell for \"" + label + "\"");
    frames[place - 1].name = nameOf(label);
  }
}

Layout parseGrid(const std::string& head, const std::string& list, const std::smatch& grid) {
  static const std::regex count(R"((\d+) frames?\b)");
  const int columns = number(grid[1]), rows = number(grid[2]), width = number(grid[3]), height = number(grid[4]);
  Layout layout{.width = grid[5].matched ? number(grid[5]) : columns * width,
                .height = grid[6].matched ? number(grid[6]) : rows * height};
  const int times = head.find("every cell twice") == head.npos ? 1 : 2;
  std::smatch match;
  const int frames = std::regex_search(head, match, count) ? number(match[1]) : columns * rows * times;
  if (frames > columns * rows * times) throw std::runtime_error("more frames than cells");
  for (int i = 0; i < frames; ++i) {
    const int cell = i / times;
    layout.frames.push_back({std::to_string(i + 1), {cell % columns * width, cell / columns * height, width, height}});
  }
  nameCells(layout.frames, items(list));
  return layout;
}

Layout parsePlaces(const std::string& list) {
  static const std::regex frame(R"((?:(.*) )?(\d+) x (\d+)(?: at (\d+),(\d+))?)"), sheet(R"(sheet (\d+) x (\d+))");
  Layout layout;
  int right = gap, lowest = 0;
  for (const auto& item : items(list)) {
    std::smatch match;
    if (std::regex_match(item, match, sheet)) {
      layout.width = number(match[1]);
      layout.height = number(match[2]);
      continue;
    }
    if (!std::regex_match(item, match, frame)) throw std::runtime_error("\"" + item + "\" is no frame");
    const bool placed = match[4].matched;
    if (layout.frames.empty()) layout.loose = !placed;
    if (layout.loose == placed) throw std::runtime_error("some frames have a place and some have none");
    const auto name = std::string(trim(match[1].str()));
    Rect place{number(match[4]), number(match[5]), number(match[2]), number(match[3])};
    if (!placed) {
      place.x = right;
      place.y = gap;
      right += place.width + gap;
      lowest = std::max(lowest, place.height);
    }
    layout.frames.push_back({name.empty() ? std::to_string(layout.frames.size() + 1) : nameOf(name), place});
  }
  if (layout.frames.empty()) throw std::runtime_error("no frames are named");
  if (layout.loose) {
    layout.width = right;
    layout.height = lowest + 2 * gap;
  }
  return layout;
}

/// "130,247 121 x 119 from 5,3; 2,2"
std::vector<FixedPlace> parseFixedPlaces(const std::string& text) {
  static const std::regex form(R"((\d+),(\d+)(?: (\d+) x (\d+) from (\d+),(\d+))?)");
  std::vector<FixedPlace> places;
  for (const auto& item : split(text, ";")) {
    std::smatch match;
    if (!std::regex_match(item, match, form)) throw std::runtime_error("\"" + item + "\" is no place");
    places.push_back(
        {number(match[1]), number(match[2]), {number(match[5]), number(match[6]), number(match[3]), number(match[4])}});
  }
  return places;
}

std::vector<std::string> cells(std::string_view line) {
  std::vector<std::string> result;
  for (std::size_t start = 0; start <= line.size();) {
    const auto end = std::min(line.find('\t', start), line.size());
    result.emplace_back(trim(line.substr(start, end - start)));
    start = end + 1;
  }
  return result;
}

ListedPicture parseRow(const std::string& kind, const std::string& width, const std::string& height,
                       const std::string& frames, const std::string& places) {
  ListedPicture picture{
      .kind = kind, .layout = {}, .places = parseFixedPlaces(places), .rule = kind + '\t' + frames + '\t' + places};
  if (kind == "sheet") {
    picture.layout = parseFrames(frames);
  } else {
    picture.layout.width = std::stoi(width);
    picture.layout.height = std::stoi(height);
  }
  return picture;
}

}  // namespace

Layout parseFrames(std::string_view text) {
  static const std::regex grid(R"(grid (\d+) x (\d+) of (\d+) x (\d+)(?: in a (\d+) x (\d+) sheet)?)");
  const std::string plain = withoutRemarks(text);
  const auto colon = plain.find(':');
  const std::string head = plain.substr(0, colon), list = colon == plain.npos ? "" : plain.substr(colon + 1);
  std::smatch match;
  if (std::regex_search(head, match, grid)) return parseGrid(head, list, match);
  return parsePlaces(list);
}

PictureList readPictureList(const fs::path& file, std::vector<Problem>& problems) {
  PictureList list;
  if (!fs::exists(file)) return list;
  const std::string text = readFile(file);
  bool header = true;
  for (const auto& line : split(text, "\n")) {
    if (std::exchange(header, false)) continue;
    auto row = cells(line);
    row.resize(7);
    std::string_view path = row[0];
    if (path.starts_with("art/")) path.remove_prefix(4);
    if (path.ends_with(".png")) path.remove_suffix(4);
    try {
      if (!list.emplace(path, parseRow(row[1], row[2], row[3], row[4], row[6])).second)
        throw std::runtime_error("is listed twice");
    } catch (const std::exception& fault) {
      problems.push_back({file.filename().string() + ", " + std::string(path), fault.what()});
    }
  }
  return list;
}

}  // namespace artkit
