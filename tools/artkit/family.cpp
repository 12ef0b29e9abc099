#include "family.h"
#include <algorithm>
#include <cctype>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>

namespace artkit {
namespace {

using Values = std::map<std::string, std::string, std::less<>>;

struct Block {
  std::string kind, name;
  Values values;
};

struct Axis {
  std::string name;
  std::vector<std::string> entries;
};

bool isWordCharacter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

std::string capitalized(std::string text) {
  if (!text.empty()) text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
  return text;
}

/// The parts of "key = value", or nothing if the line is none: a drawing's own `width="5"` has no blank before its
/// sign.
std::optional<std::pair<std::string, std::string>> keyAndValue(std::string_view line) {
  const auto end = static_cast<std::size_t>(std::ranges::find_if_not(line, isWordCharacter) - line.begin());
  const auto sign = line.find_first_not_of(' ', end);
  if (end == 0 || sign == line.npos || sign == end || line[sign] != '=') return {};
  auto value = line.substr(sign + 1);
  if (value.starts_with(' ')) value.remove_prefix(1);
  return std::pair{std::string(line.substr(0, end)), std::string(value)};
}

class Table {
 public:
  explicit Table(const fs::path& file) : folder_(file.parent_path()) { read(file, true); }

  const std::vector<Block>& pictures() const { return pictures_; }
  const fs::path& folder() const { return folder_; }

  const Values* values(std::string_view kind, std::string_view name) const {
    const auto block = std::ranges::find_if(blocks_, [&](const Block& b) { return b.kind == kind && b.name == name; });
    return block == blocks_.end() ? nullptr : &block->values;
  }

  std::vector<const Values*> exceptions(std::string_view path) const {
    std::vector<const Values*> found;
    for (const Block& block : blocks_)
      if (block.kind == "only" && matches(block.name, path)) found.push_back(&block.values);
    return found;
  }

  std::vector<std::string> entries(std::string_view axis) const {
    std::vector<std::string> names;
    for (const Block& block : blocks_)
      if (block.kind == axis && !block.name.empty()) names.push_back(block.name);
    return names;
  }

 private:
  /// An included file lends its tables; its pictures are its own affair.
  void read(const fs::path& file, bool own) {
    if (!seen_.insert(file.lexically_normal()).second) return;
    const std::string text = readFile(file);
    Values* values = nullptr;
    std::string* value = nullptr;
    std::size_t number = 0;
    for (std::size_t start = 0, end; start < text.size(); start = end + 1) {
      end = std::min(text.find('\n', start), text.size());
      ++number;
      std::string_view line(text.data() + start, end - start);
      if (line.ends_with('\r')) line.remove_suffix(1);
      if (trim(line).empty() || line.starts_with('#')) continue;
      if (line.starts_with('[')) {
        values = open(line.substr(1, line.find(']') - 1), own);
        value = nullptr;
      } else if (auto pair = keyAndValue(line)) {
        if (values) {
          value = &((*values)[pair->first] = pair->second);
        } else if (pair->first == "include") {
          for (const auto& name : split(pair->second, " ")) read(folder_ / name, false);
        } else {
          fail(file, number, "only an include may stand before the first [block]");
        }
      } else if (value) {
        value->append("\n").append(line);
      } else {
        fail(file, number, "neither a [block] nor key = value");
      }
    }
  }

  Values* open(std::string_view header, bool own) {
    const auto words = split(header, " ");
    Block block{.kind = words.empty() ? "" : words[0], .name = words.size() > 1 ? words[1] : "", .values = {}};
    if (block.kind == "picture") {
      if (!own) return &ignored_;
      pictures_.push_back(std::move(block));
      return &pictures_.back().values;
    }
    const auto known =
        std::ranges::find_if(blocks_, [&](const Block& b) { return b.kind == block.kind && b.name == block.name; });
    if (known != blocks_.end()) return &known->values;
    blocks_.push_back(std::move(block));
    return &blocks_.back().values;
  }

  [[noreturn]] static void fail(const fs::path& file, std::size_t line, const std::string& why) {
    throw std::runtime_error(file.filename().string() + " line " + std::to_string(line) + ": " + why);
  }

  fs::path folder_;
  std::vector<Block> blocks_, pictures_;
  Values ignored_;
  std::set<fs::path> seen_;
};

/// Everything one finished picture knows, strongest first.
class Scope {
 public:
  void add(const Values* values) {
    if (values) layers_.push_back(values);
  }
  void addFirst(const std::vector<const Values*>& layers) {
    layers_.insert(layers_.begin(), layers.begin(), layers.end());
  }

  const std::string* find(std::string_view name) const {
    for (const Values* layer : layers_)
      if (const auto value = layer->find(name); value != layer->end()) return &value->second;
    return nullptr;
  }

  std::string expand(std::string text) const {
    for (int round = 0; round < 40; ++round) {
      if (text.find('{') == text.npos) return text;
      std::string next = replaceAll(text);
      if (next == text) return text;
      text = std::move(next);
    }
    throw std::runtime_error("its values call each other in a circle");
  }

 private:
  std::string replaceAll(const std::string& text) const {
    std::string result;
    result.reserve(text.size() + 4096);
    for (std::size_t at = 0; at < text.size();) {
      const auto open = std::min(text.find('{', at), text.size());
      result.append(text, at, open - at);
      at = open;
      if (at == text.size()) break;
      auto close = at + 1;
      while (close < text.size() && isWordCharacter(text[close])) ++close;
      if (close == at + 1 || close == text.size() || text[close] != '}') {
        result += text[at++];
        continue;
      }
      const std::string_view name(text.data() + at + 1, close - at - 1);
      const std::string* value = find(name);
      if (!value) throw std::runtime_error("{" + std::string(name) + "} has no value");
      result += *value;
      at = close + 1;
    }
    return result;
  }

  std::vector<const Values*> layers_;
};

/// "season:spring,fall type": two axes, the first with two of its entries.
std::vector<Axis> axesOf(const Table& table, const Block& picture) {
  std::vector<Axis> axes;
  const auto listed = picture.values.find("axes");
  if (listed == picture.values.end()) return axes;
  for (const auto& word : split(listed->second, " \n")) {
    const auto colon = word.find(':');
    Axis axis{.name = word.substr(0, colon), .entries = {}};
    const auto all = table.entries(axis.name);
    axis.entries = colon == word.npos ? all : split(word.substr(colon + 1), ",");
    if (axis.entries.empty()) throw std::runtime_error("axis " + axis.name + " has no entries");
    for (const auto& entry : axis.entries)
      if (std::ranges::find(all, entry) == all.end())
        throw std::runtime_error("there is no [" + axis.name + " " + entry + "]");
    axes.push_back(std::move(axis));
  }
  return axes;
}

std::string withoutBlankLines(std::string text) {
  text.erase(std::unique(text.begin(), text.end(), [](char a, char b) { return a == '\n' && b == '\n'; }), text.end());
  return text;
}

class Expander {
 public:
  Expander(const Table& table, std::vector<Problem>& problems) : table_(table), problems_(problems) {}

  void expand(const Block& picture) {
    const auto axes = axesOf(table_, picture);
    std::vector<std::size_t> choice(axes.size());
    for (;;) {
      make(picture, axes, choice);
      auto turn = axes.size();
      while (turn > 0 && ++choice[turn - 1] == axes[turn - 1].entries.size()) choice[--turn] = 0;
      if (turn == 0) return;
    }
  }

  std::vector<Drawing> take() { return std::move(drawings_); }

 private:
  void make(const Block& picture, const std::vector<Axis>& axes, const std::vector<std::size_t>& choice) {
    Scope scope;
    Values names;
    for (std::size_t i = 0; i < axes.size(); ++i) {
      const auto& [axis, entries] = axes[i];
      const std::string& entry = entries[choice[i]];
      scope.add(table_.values(axis, entry));
      scope.add(table_.values(axis, ""));
      names[axis] = entry;
      names[capitalized(axis)] = capitalized(entry);
    }
    scope.add(&picture.values);
    scope.add(table_.values("shared", ""));
    scope.add(&names);
    std::string path = picture.name;
    try {
      path = scope.expand(path);
      if (const auto skip = picture.values.find("skip"); skip != picture.values.end())
        for (const auto& pattern : split(scope.expand(skip->second), " \n"))
          if (matches(pattern, path)) return;
      names["id"] = path.substr(path.rfind('/') + 1);
      scope.addFirst(table_.exceptions(path));
      const std::string* source = scope.find("template");
      if (!source) throw std::runtime_error("no template is named");
      drawings_.push_back({path, withoutBlankLines(scope.expand(templateText(scope.expand(*source))))});
    } catch (const std::exception& fault) {
      problems_.push_back({path, fault.what()});
    }
  }

  const std::string& templateText(const std::string& name) {
    const auto known = templates_.find(name);
    return known != templates_.end() ? known->second : templates_[name] = readFile(table_.folder() / name);
  }

  const Table& table_;
  std::vector<Problem>& problems_;
  std::vector<Drawing> drawings_;
  std::map<std::string, std::string> templates_;
};

}  // namespace

std::vector<Drawing> expandFamily(const fs::path& file, std::vector<Problem>& problems) {
  const Table table(file);
  Expander expander(table, problems);
  for (const Block& picture : table.pictures()) {
    try {
      expander.expand(picture);
    } catch (const std::exception& fault) {
      problems.push_back({file.filename().string() + " [picture " + picture.name + "]", fault.what()});
    }
  }
  return expander.take();
}

}  // namespace artkit
