#include "build.h"
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <algorithm>
#include <cstdio>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include "image.h"
#include "pack.h"
#include "sounds.h"
#include "sources.h"

namespace artkit {
namespace {

/// Raise it when the same sources shall give other files.
constexpr std::uint64_t edition = 1;
constexpr int space = 2;

/// One build at a time works on a folder; the next one waits and then finds its work done.
class Lock {
 public:
  explicit Lock(const fs::path& folder) {
    fs::create_directories(folder);
    file_ = open((folder / ".artkit.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
    if (file_ < 0 || flock(file_, LOCK_EX) != 0) throw std::runtime_error("cannot lock " + folder.string());
  }
  ~Lock() { close(file_); }
  Lock(const Lock&) = delete;
  Lock& operator=(const Lock&) = delete;

 private:
  int file_;
};

/// What earlier builds made: the stamp of each source and its files.
class Stamps {
 public:
  struct Entry {
    std::uint64_t hash = 0;
    std::vector<std::string> files;
  };

  explicit Stamps(const fs::path& out) : out_(out) {
    if (!fs::exists(file())) return;
    const auto saved = nlohmann::json::parse(readFile(file()), nullptr, false);
    if (saved.is_object())
      for (const auto& [source, entry] : saved.items()) old_[source] = {entry.at(0), entry.at(1)};
  }

  bool isFresh(const std::string& source, std::uint64_t hash) const {
    const auto entry = old_.find(source);
    return entry != old_.end() && entry->second.hash == hash &&
           std::ranges::all_of(entry->second.files, [&](const auto& name) { return fs::exists(out_ / name); });
  }

  /// Sources that cannot be read keep their files.
  void keepRest() {
    for (const auto& [source, entry] : old_) new_.try_emplace(source, Entry{0, entry.files});
  }
  void keep(const std::string& source) {
    if (const auto entry = old_.find(source); entry != old_.end()) set(source, entry->second);
  }
  /// The old files stay until the source is mended, but they count as outdated.
  void keepOutdated(const std::string& source) {
    if (const auto entry = old_.find(source); entry != old_.end()) set(source, {0, entry->second.files});
  }
  void set(const std::string& source, Entry entry) {
    const std::scoped_lock guard(mutex_);
    new_[source] = std::move(entry);
  }

  /// Removes the files that no source makes any more; returns how many.
  std::size_t finish() {
    std::set<std::string> used;
    nlohmann::json saved = nlohmann::json::object();
    for (const auto& [source, entry] : new_) {
      used.insert(entry.files.begin(), entry.files.end());
      saved[source] = {entry.hash, entry.files};
    }
    std::size_t removed = 0;
    for (const auto& [source, entry] : old_)
      for (const auto& name : entry.files)
        if (!used.contains(name) && fs::remove(out_ / name)) ++removed;
    const std::string text = saved.dump(0);
    if (!fs::exists(file()) || readFile(file()) != text) writeFile(file(), text);
    return removed;
  }

 private:
  fs::path file() const { return out_ / ".artkit.json"; }

  fs::path out_;
  std::map<std::string, Entry> old_, new_;
  std::mutex mutex_;
};

struct PlacedFrame {
  std::string name;
  Rect drawn;   ///< in the drawing
  Rect placed;  ///< in the finished sheet
  Rect source;  ///< where the placed part lies in the whole frame, and that frame's size
};

Rect scaled(Rect r, int scale) { return {r.x * scale, r.y * scale, r.width * scale, r.height * scale}; }

/// The visible part of a frame in whole points, seen at both sizes.
Rect visiblePart(const Image& plain, const Image& twice, const Rect& frame) {
  const Rect a = plain.visiblePart(frame), b = twice.visiblePart(scaled(frame, 2));
  if (a.width == 0 && b.width == 0) return {frame.x, frame.y, 1, 1};
  const Rect c{b.x / 2, b.y / 2, (b.x + b.width + 1) / 2 - b.x / 2, (b.y + b.height + 1) / 2 - b.y / 2};
  if (a.width == 0) return c;
  if (b.width == 0) return a;
  const int x = std::min(a.x, c.x), y = std::min(a.y, c.y);
  return {x, y, std::max(a.x + a.width, c.x + c.width) - x, std::max(a.y + a.height, c.y + c.height) - y};
}

std::vector<PlacedFrame> framesInPlace(const Layout& layout) {
  std::vector<PlacedFrame> frames;
  for (const auto& [name, place] : layout.frames)
    frames.push_back({name, place, place, {0, 0, place.width, place.height}});
  return frames;
}

Sheet packFrames(const ListedPicture& listed, const Image& plain, const Image& twice,
                 std::vector<PlacedFrame>& frames) {
  std::vector<Parcel> parcels;
  for (std::size_t i = 0; i < frames.size(); ++i) {
    PlacedFrame& frame = frames[i];
    const Rect whole = frame.drawn, visible = visiblePart(plain, twice, whole);
    Parcel parcel;
    if (i < listed.places.size()) {
      const FixedPlace& fixed = listed.places[i];
      parcel.x = fixed.x;
      parcel.y = fixed.y;
      if (fixed.part.width > 0)
        frame.drawn = {whole.x + fixed.part.x, whole.y + fixed.part.y, fixed.part.width, fixed.part.height};
      if (!contains(frame.drawn, visible))
        throw std::runtime_error("frame " + frame.name + " is drawn beyond the part that its place allows");
    } else {
      frame.drawn = visible;
    }
    frame.source = {frame.drawn.x - whole.x, frame.drawn.y - whole.y, whole.width, whole.height};
    parcel.width = frame.drawn.width;
    parcel.height = frame.drawn.height;
    parcels.push_back(parcel);
  }
  const Sheet sheet = pack(parcels, space);
  for (std::size_t i = 0; i < frames.size(); ++i)
    frames[i].placed = {parcels[i].x, parcels[i].y, parcels[i].width, parcels[i].height};
  return sheet;
}

std::string frameTable(int width, int height, const std::vector<PlacedFrame>& frames) {
  nlohmann::ordered_json table{{"width", width}, {"height", height}, {"frames", nlohmann::ordered_json::array()}};
  for (const auto& f : frames)
    table["frames"].push_back({{"name", f.name},
                               {"x", f.placed.x},
                               {"y", f.placed.y},
                               {"w", f.placed.width},
                               {"h", f.placed.height},
                               {"sourceX", f.source.x},
                               {"sourceY", f.source.y},
                               {"sourceW", f.source.width},
                               {"sourceH", f.source.height}});
  return table.dump(1) + "\n";
}

void checkSize(const Svg& svg, const Layout& layout) {
  const auto size = [](int width, int height) { return std::to_string(width) + " x " + std::to_string(height); };
  if (layout.width > 0 && (svg.width() != layout.width || svg.height() != layout.height))
    throw std::runtime_error("is " + size(svg.width(), svg.height()) + ", should be " +
                             size(layout.width, layout.height));
  for (const auto& [name, place] : layout.frames)
    if (place.x + place.width > svg.width() || place.y + place.height > svg.height())
      throw std::runtime_error("is " + size(svg.width(), svg.height()) + ", too small for frame " + name);
}

/// Writes a drawing's files; returns their names.
std::vector<std::string> makePicture(const Drawing& drawing, const ListedPicture* listed, const fs::path& out) {
  const Svg svg(drawing.svg);
  Image plain = svg.draw(1), twice = svg.draw(2);
  const std::string name = "art/" + drawing.path;
  std::vector<std::string> files{name + ".png", name + "2x.png"};
  fs::create_directories((out / name).parent_path());
  if (listed && !listed->layout.frames.empty()) {
    checkSize(svg, listed->layout);
    auto frames = framesInPlace(listed->layout);
    Sheet sheet{svg.width(), svg.height()};
    if (listed->layout.loose || !listed->places.empty()) {
      sheet = packFrames(*listed, plain, twice, frames);
      Image packed(sheet.width, sheet.height), packedTwice(sheet.width * 2, sheet.height * 2);
      for (const auto& f : frames) {
        packed.copy(plain, f.drawn, f.placed.x, f.placed.y);
        packedTwice.copy(twice, scaled(f.drawn, 2), f.placed.x * 2, f.placed.y * 2);
      }
      plain = std::move(packed);
      twice = std::move(packedTwice);
    }
    files.push_back(name + ".json");
    writeFile(out / files[2], frameTable(sheet.width, sheet.height, frames));
  }
  plain.writePng(out / files[0]);
  twice.writePng(out / files[1]);
  return files;
}

const ListedPicture* find(const PictureList& list, const std::string& path) {
  const auto picture = list.find(path);
  return picture == list.end() ? nullptr : &picture->second;
}

void report(std::vector<Problem>& problems) {
  std::ranges::sort(problems, {}, &Problem::where);
  for (const auto& [where, why] : problems) std::fprintf(stderr, "%s: %s\n", where.c_str(), why.c_str());
}

class Builder {
 public:
  Builder(const fs::path& assets, const fs::path& out) : assets_(assets), out_(out), stamps_(out) {}

  bool run() {
    makePictures();
    copyFiles();
    if (!allRead_) stamps_.keepRest();
    const std::size_t removed = stamps_.finish();
    report(problems_);
    if (made_ + copied_ + removed + problems_.size() > 0)
      std::printf("%zu pictures made, %zu files copied, %zu removed, %zu problems\n", made_, copied_, removed,
                  problems_.size());
    return problems_.empty();
  }

 private:
  void makePictures() {
    const PictureList list = readPictureList(assets_ / "art/pictures.tsv", problems_);
    const std::vector<Drawing> drawings = readDrawings(assets_, problems_);
    allRead_ = problems_.empty();
    std::vector<std::pair<const Drawing*, std::uint64_t>> outdated;
    for (const Drawing& drawing : drawings) {
      const ListedPicture* listed = find(list, drawing.path);
      const std::uint64_t hash = hashOf(drawing.svg, listed ? hashOf(listed->rule, edition) : edition);
      if (stamps_.isFresh("art/" + drawing.path, hash))
        stamps_.keep("art/" + drawing.path);
      else
        outdated.emplace_back(&drawing, hash);
    }
    std::mutex mutex;
    inParallel(outdated.size(), [&](std::size_t i) {
      const auto& [drawing, hash] = outdated[i];
      try {
        stamps_.set("art/" + drawing->path, {hash, makePicture(*drawing, find(list, drawing->path), out_)});
        const std::scoped_lock guard(mutex);
        ++made_;
      } catch (const std::exception& fault) {
        stamps_.keepOutdated("art/" + drawing->path);
        const std::scoped_lock guard(mutex);
        problems_.push_back({drawing->path, fault.what()});
      }
    });
  }

  void copyFiles() {
    for (auto entry = fs::recursive_directory_iterator(assets_); entry != fs::recursive_directory_iterator(); ++entry) {
      const std::string name = entry->path().lexically_relative(assets_).generic_string();
      if (name == "art" || name == "sound") {
        entry.disable_recursion_pending();
      } else if (entry->is_regular_file()) {
        const std::string content = readFile(entry->path());
        const std::uint64_t hash = hashOf(content);
        if (!stamps_.isFresh(name, hash)) {
          writeFile(out_ / name, content);
          ++copied_;
        }
        stamps_.set(name, {hash, {name}});
      }
    }
  }

  fs::path assets_, out_;
  Stamps stamps_;
  std::vector<Problem> problems_;
  bool allRead_ = true;
  std::size_t made_ = 0, copied_ = 0;
};

}  // namespace

bool build(const fs::path& assets, const fs::path& out) {
  const Lock lock(out);
  bool good = Builder(assets, out).run();
  if (fs::exists(assets / "sound")) good = buildSounds(assets, out) && good;
  return good;
}

bool check(const fs::path& assets) {
  std::vector<Problem> problems;
  const PictureList list = readPictureList(assets / "art/pictures.tsv", problems);
  const std::vector<Drawing> drawings = readDrawings(assets, problems);
  std::vector<std::string> faults(drawings.size());
  inParallel(drawings.size(), [&](std::size_t i) {
    try {
      const Svg svg(drawings[i].svg);
      svg.draw(1);
      if (const auto* listed = find(list, drawings[i].path)) checkSize(svg, listed->layout);
    } catch (const std::exception& fault) {
      faults[i] = fault.what();
    }
  });
  std::set<std::string, std::less<>> drawn;
  std::size_t unlisted = 0;
  for (std::size_t i = 0; i < drawings.size(); ++i) {
    drawn.insert(drawings[i].path);
    if (!faults[i].empty()) problems.push_back({drawings[i].path, faults[i]});
    if (const auto id = doubleId(drawings[i].svg); !id.empty())
      std::printf("note: %s has two parts with the id %s\n", drawings[i].path.c_str(), id.c_str());
    if (!list.contains(drawings[i].path)) {
      std::printf("not listed: %s\n", drawings[i].path.c_str());
      ++unlisted;
    }
  }
  std::size_t missing = 0;
  for (const auto& [path, listed] : list)
    if (!drawn.contains(path)) {
      std::printf("missing: %s\n", path.c_str());
      ++missing;
    }
  std::fflush(stdout);
  report(problems);
  std::printf("%zu listed, %zu drawn, %zu missing, %zu not listed, %zu problems\n", list.size(), drawings.size(),
              missing, unlisted, problems.size());
  return problems.empty();
}

}  // namespace artkit
