/*
 * Makes the keys for save files and draws identifiers. overeasy() joins a key computed from the
 * file's name with the legacy and current keys of its model, which come from a secrets file read
 * once. The computed key rests on seeded dice, so it must come out the same each time, whereas the
 * identifiers below are seeded from the clock and, in part, from the device.
 */
#include "framework/savekeys.h"
#include "framework/fields.h"
#include "stage/device.h"

namespace {

/// Secrets of the build. They stay the same from build to build, or earlier saves can't be read.
struct secrets {
  struct legacyKey {
    std::array<int, 4> shifts{};
    int padding = 0;
    std::string key;
    template <class F>
    void fields(F& f) {
      f("shifts", shifts);
      f("padding", padding);
      f("key", key);
    }
  };
  int seed = 0;
  std::map<std::string, legacyKey> legacy;
  std::map<std::string, std::string> current;
  json services;  // other floors' secrets
  template <class F>
  void fields(F& f) {
    f("seed", seed);
    f("legacy", legacy);
    f("current", current);
    f.maybe("services", services);
  }
};

secrets readSecrets() {
  const std::string file = "data/secrets.json";
  auto s = readData<secrets>(file);
  for (auto& kind : {"egg", "session", "default"}) {
    if (!s.legacy.contains(kind)) throw dataError(file + ".legacy." + kind, "is missing");
    if (!s.current.contains(kind)) throw dataError(file + ".current." + kind, "is missing");
    // Stops at loading, before a key of another length could be used to seal a save.
    if (s.current[kind].size() != 8) throw dataError(file + ".current." + kind, "should have 8 characters");
  }
  return s;
}

const secrets& theSecrets() {
  // Read on first use. If reading throws, nothing is kept and the next call tries again.
  static const secrets s = readSecrets();
  return s;
}

// Every draw counts here: their number, order and ranges, including those inside UUID(), decide
// the key, so a change to any of them makes files sealed with it unreadable. The name counts as
// well, so a renamed file gets another key. For "ab" the seed first grows by 97² + 98² = 19013.
std::string overhard(const std::string& filename) {
  auto sum = static_cast<std::uint64_t>(theSecrets().seed);
  for (unsigned char c : filename) sum += static_cast<std::uint64_t>(c) * c;
  stage::dice dice(sum);
  for (unsigned char c : UUID(dice) + filename) sum += c * static_cast<std::uint64_t>(dice.whole(0, 255));
  dice.reseed(sum);
  for (int i = 0; i < 5; ++i) dice.whole(0, 1024);  // once part of the key, and still of its drawing
  std::string key(8, ' ');
  // Gives characters from 33 to 126, printable and without the space.
  for (char& c : key) c = static_cast<char>(33 + dice.whole(0, 93));
  return key;
}

template <class T>
const T& ofKind(const std::map<std::string, T>& table, const std::string& modelname) {
  // Other model names share the default entry. readSecrets() has made sure that all three exist,
  // so at() finds one.
  return table.at(modelname == "egg" || modelname == "session" ? modelname : "default");
}

std::string lettersAndDigits(const std::string& text) {
  std::string out;
  std::copy_if(text.begin(), text.end(), std::back_inserter(out),
               [](unsigned char c) { return c < 128 && std::isalnum(c); });
  return out;
}

}  // namespace

saveKey overeasy(const std::string& filename, const std::string& modelname) {
  const auto& old = ofKind(theSecrets().legacy, modelname);
  // Only the first part depends on the file's name; the others follow from the model.
  return {overhard(filename), {old.shifts, old.padding, old.key}, ofKind(theSecrets().current, modelname)};
}

// Takes 31 draws, one for each place but the four hyphens and the fixed 4. overhard() relies on
// that count.
std::string UUID(stage::dice& from) {
  std::string id = "--------------------------------4---";
  for (std::size_t i = 0; i < id.size(); ++i) {
    if (i == 8 || i == 13 || i == 18 || i == 23)
      id[i] = '-';
    else if (i == 14)
      id[i] = '4';
    else
      id[i] = "0123456789ABCDEF"[from.whole(1, 16) - 1];
  }
  return id;
}

std::string generateRandomID(idSize size) {
  const bool half = size == idSize::half;
  // May be shorter than asked for; the next fillTo() makes up the difference, so the length of the
  // id does not suffer.
  const std::string device = lettersAndDigits(stage::device::about().id).substr(0, half ? 4 : 8);
  std::uint64_t model = 0;
  for (unsigned char c : lettersAndDigits(stage::device::about().model)) model += c;

  std::string id;
  stage::dice dice(static_cast<std::uint64_t>(stage::clock::wall()));
  auto fillTo = [&](std::size_t length) {
    while (id.size() < length) id += "0123456789abcdefghijklmnopqrstuvwxyz"[dice.whole(1, 36) - 1];
  };
  fillTo(half ? 4 : 8);
  id += device;
  fillTo(half ? 8 : 16);
  // From here the characters follow from the model alone, and after the next reseed from the free
  // disk space alone: in the full size 6 and then 10 of the 32.
  dice.reseed(model);
  fillTo(half ? 11 : 22);
  dice.reseed(stage::device::freeDisk());
  fillTo(half ? 16 : 32);
  std::transform(id.begin(), id.end(), id.begin(), [](unsigned char c) { return std::tolower(c); });
  return id;
}

std::string makeRID(const std::function<bool(const std::string&)>& inUse, int length) {
  // Seeded once and kept, so calls in quick succession go on with one sequence instead of
  // repeating it.
  static stage::dice dice(static_cast<std::uint64_t>(stage::clock::wallExact() * 1e6));
  const std::string alphabet = "abcdefghijklmnopqrstuvwxyz1234567890!ABCDEFGHIJKLMNOPQRSTUVWXYZ_-";
  std::string id(static_cast<std::size_t>(length), ' ');
  // Draws whole new ids until one is free, so length must be large enough to leave some unused.
  do {
    for (char& c : id) c = alphabet[static_cast<std::size_t>(dice.whole(1, 65) - 1)];
  } while (inUse(id));
  return id;
}
