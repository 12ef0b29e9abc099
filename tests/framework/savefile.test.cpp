#include "framework/savefile.h"
#include <doctest/doctest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include "../freshfolders.h"
#include "framework/log.h"
#include "framework/saveformats.h"
#include "stage/ciphers.h"

using nlohmann::json;
namespace fs = std::filesystem;
namespace ciphers = stage::ciphers;

namespace {

using container = qvSessionManager;

struct saves {
  const freshFolders here{SOURCE_FOLDER "/assets"};
  const std::string name = "egg1a2b3.tmk";
  const saveKey key = overeasy(name, "egg");
  const fs::path file = here.documents() / name, pending = file.string() + "tmp";
  const bool printed = std::exchange(Log::printToTerminal, false);
  ~saves() { Log::printToTerminal = printed; }

  container open(bool load = true) const { return container({.filename = name, .key = key, .noload = !load}); }
  void save(const json& record) const { REQUIRE(open(false).save(record)); }
  void put(const fs::path& where, const std::string& bytes) const { REQUIRE(stage::files::write(where, bytes)); }
  std::string bytes(const fs::path& where) const { return stage::files::read(where).value_or("none"); }
  bool keptAside(const std::string& content) const {
    for (auto& f : fs::directory_iterator(here.documents() / "damaged"))
      if (bytes(f.path()) == content) return true;
    return false;
  }
};

const json record = {
    {"_id", "1a2b3"}, {"health", 99.95}, {"name", "Zoë"}, {"odd", {1, nullptr, json::object()}}, {"off", false}};

/// As the game's earlier versions wrote their files.
namespace earlier {
const std::string marker = "bmN5YyI6eyJyZWxlYX";
std::string f1(const std::string& text, const saveKey& k) {
  std::string all = ciphers::hmacMd5(text, k.legacy.key) + ciphers::toBase64(text);
  for (std::size_t i = 1; i <= all.size(); ++i)
    all[i - 1] = static_cast<char>((all[i - 1] - 32 + k.legacy.shifts[i % 4]) % 95 + 32);
  return all + std::string(static_cast<std::size_t>(k.legacy.padding), '?');
}
std::string f2(const std::string& text, const std::string& key) {
  return r2d2(ciphers::hmacMd5(text, key) + marker + ciphers::encipher(ciphers::kind::aes, text, key));
}
std::string f3(const std::string& text, const std::string& key, int version, const std::string& digestKey) {
  return r2d2(marker) + std::to_string(version) + r2d2(ciphers::hmacMd5(text, digestKey)) +
         ciphers::encipher(ciphers::kind::rc2, text, key);
}
}  // namespace earlier

}  // namespace

TEST_CASE("a saved record comes back as it was") {
  const saves s;
  CHECK(s.open().errc == container::noFile);
  s.save(record);
  CHECK(s.bytes(s.pending).substr(0, 21) == "ozA5LlV6rlWlMJkyLK150");
  CHECK_FALSE(fs::exists(s.file));
  const container first = s.open();
  CHECK(first.data == record);
  CHECK(first.errc == 0);
  CHECK(first.detectedFileVersion == 150);
  CHECK(fs::exists(s.file));
  CHECK_FALSE(fs::exists(s.pending));
  CHECK(s.open().data == record);

  container plain({.filename = "copies.dat", .nocrypt = true, .ornew = true});
  CHECK(plain.errc == container::noFile);
  CHECK(plain.data["music"] == 1);
  CHECK(s.bytes(s.here.documents() / "copies.dattmp") == plain.data.dump());
  CHECK_THROWS(container({.filename = s.name}));
  CHECK_THROWS(container({.filename = s.name, .key = s.key, .nocrypt = true}));
}

TEST_CASE("files of every earlier version are read") {
  const saves s;
  const std::string text = record.dump();
  const saveKey& k = s.key;
  const struct {
    std::string bytes;
    bool good;
    std::optional<int> version;
  } cases[] = {
      {earlier::f1(text, k), true, {}},
      {earlier::f1(text, overeasy(s.name, "session")), false, {}},
      {earlier::f2(text, k.file), true, {}},
      {earlier::f2(text, k.legacy.key), true, {}},
      {earlier::f2(text, "another"), false, {}},
      {earlier::f3(text, k.file, 140, k.file), true, 140},
      {earlier::f3(text, k.current, 140, k.current), false, 140},
      {earlier::f3(text, k.current, 145, k.current), true, 145},
      {earlier::f3(text, k.current, 145, "a wrong digest"), true, 145},
      {earlier::f3("no record", k.current, 145, "a wrong digest"), false, 145},
      {earlier::f3(text, k.current, 139, k.current), false, {}},
      {earlier::f3(text, k.current, 150, k.current), false, 150},
  };
  for (int i = 0; auto& c : cases) {
    CAPTURE(++i);
    s.put(s.file, c.bytes);
    container store = s.open();
    CHECK(store.detectedFileVersion == c.version);
    CHECK(store.errc == (c.good ? 0 : container::corrupt));
    CHECK(store.data == (c.good ? record : json()));
    if (!c.good) continue;
    REQUIRE(store.save());
    CHECK(s.open().detectedFileVersion == 150);
    CHECK(s.open().data == record);
  }
}

TEST_CASE("damage costs at most the last save, and the damaged file is kept") {
  const saves s;
  s.save(record);
  s.open();
  const std::string good = s.bytes(s.file);
  std::string changed = good;
  changed[70] ^= 1;
  for (const std::string& bad :
       {changed, good.substr(0, good.size() / 2), good.substr(0, 30), std::string(), std::string("{}")}) {
    CAPTURE(bad.size());
    s.put(s.pending, bad);
    const container store = s.open();
    CHECK(store.data == record);
    CHECK(store.errc == 0);
    CHECK(store.terrc == container::corrupt);
    CHECK_FALSE(fs::exists(s.pending));
    CHECK((bad.empty() || s.keptAside(bad)));
  }
  container running = s.open();
  for (int n : {1, 2, 3}) running.save({{"save", n}});
  s.put(s.pending, changed);
  running.save({{"save", 4}});  // the damaged one does not take the good one's place
  s.put(s.pending, changed);
  CHECK(s.open().data == json{{"save", 2}});

  s.save({{"newer", true}});
  s.put(s.file, changed);
  CHECK(s.open().data == json{{"newer", true}});

  s.put(s.file, changed);
  CHECK(s.open().errc == container::corrupt);
  CHECK(s.bytes(s.file) == changed);
  const container fresh({.filename = s.name, .key = s.key, .ornew = true, .standard = {{"new", 1}}});
  CHECK(fresh.errc == container::corrupt);
  CHECK(s.open().data == json{{"new", 1}});
  CHECK(s.keptAside(changed));

  // Plain files have no digest: a cut-off one must not take the good one's place either.
  const auto plain = [&] { return container({.filename = "plain", .nocrypt = true}); };
  s.put(s.here.documents() / "plain", record.dump());
  for (const std::string& bad : {std::string("{\"cut\": "), std::string("17"), std::string(1000000, '[')}) {
    s.put(s.here.documents() / "plaintmp", bad);
    CHECK(plain().data == record);
  }
}

TEST_CASE("what can't be written whole leaves the last good save") {
  const saves s;
  s.save(record);
  container store = s.open();
  json deep = 1;
  for (int i = 0; i < 500; ++i) deep = json::array({std::move(deep)});
  for (const json& bad : {json(), json("text"), json{{"health", std::nan("")}}, json{{"name", "\xff"}}, deep}) {
    CHECK_FALSE(store.save(bad));
    CHECK(store.errc == container::notWritten);
    CHECK(s.open().data == record);
  }
  // The disk takes only a part.
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  const auto handler = signal(SIGXFSZ, SIG_IGN);
  const rlimit small{5000, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  const bool saved = store.save({{"long", std::string(20000, 'x')}});
  setrlimit(RLIMIT_FSIZE, &before);
  signal(SIGXFSZ, handler);
  CHECK_FALSE(saved);
  CHECK(store.errc == container::notWritten);
  CHECK(s.open().data == record);
  CHECK(std::distance(fs::directory_iterator(s.here.documents()), fs::directory_iterator()) == 1);

  CHECK(store.save({{"again", 1}}));
  CHECK(store.errc == 0);
  CHECK(s.open().data == json{{"again", 1}});
  CHECK_FALSE(container({.filename = "nowhere/x", .key = s.key, .noload = true}).save(record));
}

TEST_CASE("a game killed while it saves has its last save or the one before") {
  if (fs::exists("/dev/shm")) setenv("TMPDIR", "/dev/shm", 1);  // a disk in memory: more saves in less time
  const saves s;
  unsetenv("TMPDIR");
  stage::dice dice(static_cast<std::uint64_t>(getpid()));
  const std::string weight(20000, 'x');
  int last = 0;
  s.save({{"number", 0}, {"weight", weight}});
  for (int round = 0; round < 200; ++round) {
    int told[2];
    REQUIRE(pipe(told) == 0);
    const pid_t child = fork();
    if (child == 0) {
      container store = s.open(round % 3 != 0);  // some reads settle the pending save, some don't come to it
      for (int i = last + 1;; ++i) {
        if (!store.save({{"number", i}, {"weight", weight}})) _exit(1);
        if (write(told[1], &i, sizeof i) != sizeof i) _exit(1);
      }
    }
    close(told[1]);
    // A third is killed while it may still read the last one's save, the others while they write.
    if (round % 3 != 0) REQUIRE(read(told[0], &last, sizeof last) == sizeof last);
    usleep(static_cast<useconds_t>(dice.whole(0, 3000)));
    kill(child, SIGKILL);
    int status = 0;
    waitpid(child, &status, 0);
    CHECK(WIFSIGNALED(status));
    for (int done = 0; read(told[0], &done, sizeof done) == sizeof done;) last = done;
    close(told[0]);
    if (round % 2) continue;
    const container store = s.open();
    REQUIRE(store.errc == 0);
    REQUIRE(store.terrc == 0);
    const int found = store.data["number"];
    REQUIRE((found == last || found == last + 1));  // the one under way may be complete already
    last = found;
  }
  CHECK(last > 100);
}
