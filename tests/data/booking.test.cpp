#include "data/booking.h"
#include <fcntl.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include "../fulldisk.h"
#include "../stuckdisk.h"
#include "data/dbtable.h"
#include "household.h"

namespace fs = std::filesystem;

static std::string unseen;  // a name that the disk can't find at the next look
static std::string shown;   // a name that the disk finds, and does not open
static int failingReads = 0;

/// Stands before the system's own.
extern "C" int lstat(const char* path, struct stat* found) noexcept {
  if (!shown.empty() && std::string_view(path).ends_with(shown)) {
    *found = {};
    found->st_mode = S_IFREG;
    return 0;
  }
  if (unseen.empty() || !std::string_view(path).ends_with(unseen))
    return fstatat(AT_FDCWD, path, found, AT_SYMLINK_NOFOLLOW);
  unseen.clear();
  errno = EIO;
  return -1;
}

extern "C" ssize_t read(int file, void* to, size_t most) {
  if (failingReads == 0) return syscall(SYS_read, file, to, most);
  --failingReads;
  errno = EIO;
  return -1;
}

namespace {

json stored(const modelBase& m) { return readSave({m.modelname, m._id}).record; }

/// Every file gets the number, and the egg in basket 2 makes room for a new one.
bool bookNumber(household& h, int n) {
  return bookAndWait([&] {
    h.house().getEggInBasket(1)->hearts = n;
    h.house().getEggInBasket(1)->save();
    h.house().setCoins(n);
    h.user().setCoins(n);
    if (const auto old = h.house().getEggInBasket(2)) h.house().removeEggById(old->_id);
    h.adopt(std::to_string(n), 2);
    setLSItem("number", n);
  });
}

int numberOfAll(household& h) {
  const int n = getLSItem("number", -1);
  CHECK(h.house().coins == n);
  CHECK(h.user().coins == n);
  CHECK(h.house().getEggInBasket(1)->hearts == n);
  REQUIRE(h.house().getEggInBasket(2));
  CHECK(h.house().getEggInBasket(2)->name == std::to_string(n));
  CHECK(savesOnDisk("egg").size() == 2);
  CHECK_FALSE(APP->RollbackFileDetected);
  return n;
}

}  // namespace

TEST_CASE("A game that is killed at any moment has all of a booking or nothing of it") {
  if (fs::exists("/dev/shm")) setenv("TMPDIR", "/dev/shm", 1);
  household h;
  unsetenv("TMPDIR");
  h.adopt("Bo", 1);
  const auto began = std::chrono::steady_clock::now();
  REQUIRE(bookNumber(h, 0));
  const auto takes = (std::chrono::steady_clock::now() - began) / std::chrono::microseconds(1);
  stage::dice dice(static_cast<std::uint64_t>(getpid()));
  int last = 0, before = 0, after = 0;  // kills in the middle of a save, on either side of its decision
  for (int round = 0; round < 40 || ((before < 3 || after < 3) && round < 400); ++round) {
    int told[2];
    REQUIRE(pipe(told) == 0);
    const pid_t child = fork();
    if (child == 0) {
      stage::random().reseed(dice.bits());
      for (int n = last; write(told[1], &n, sizeof n) == sizeof n && bookNumber(h, ++n);) {
      }
      _exit(1);
    }
    close(told[1]);
    for (int i = 0; i < 2; ++i) REQUIRE(read(told[0], &last, sizeof last) == sizeof last);  // until it is under way
    usleep(static_cast<useconds_t>(dice.whole(0, 3 * takes)));
    kill(child, SIGKILL);
    int status = 0;
    waitpid(child, &status, 0);
    REQUIRE(WIFSIGNALED(status));
    for (int done = 0; read(told[0], &done, sizeof done) == sizeof done;) last = done;
    close(told[0]);
    before += fs::exists(h.folders.documents() / ".saving");
    after += fs::exists(h.folders.documents() / ".saved");

    h.end();
    h.open();
    const int found = numberOfAll(h);
    REQUIRE((found == last || found == last + 1));  // the one under way may be complete already
    last = found;
  }
  CHECK(before >= 3);
  CHECK(after >= 3);
}

TEST_CASE("A booking that can't be saved says so, changes no file, is told once and tried again") {
  household h;
  std::vector<std::string> told;
  APP->hear<tkError>([&](auto& e) { told.push_back(e.text); });
  const auto bo = h.adopt("Bo", 1);
  REQUIRE(bookNumber(h, 1));
  bool kept = false;
  {
    h.user().more["weight"] = std::string(9000, 'x');  // eggs and house would still fit
    const fullDisk disk(8000);
    kept = bookNumber(h, 2) || h.adopt("Never", 3, "golden") || h.manager().saveAll(true);
  }
  CHECK_FALSE(kept);
  CHECK(told == std::vector{L("saveFailedFull")});
  CHECK(h.house().eggs.size() == 2);
  CHECK_FALSE(h.house().isBasketGilded(3));
  CHECK(stored(*bo)["hearts"] == 1);
  CHECK(stored(h.house())["coins"] == 1);

  h.pass(B.eggSaveFreq + 100);
  h.end();
  h.open();
  CHECK(numberOfAll(h) == 2);

  {
    const fullDisk disk(100);
    kept = bookNumber(h, 3);
  }
  CHECK_FALSE(kept);
  h.end();
  h.open();
  CHECK(numberOfAll(h) == 3);
}

TEST_CASE("A disk that fails for an instant brings nothing older over what is newer, and costs no record") {
  household h;
  const std::string egg = saveName{"egg", h.adopt("Bo", 1)->_id}.file(),
                    house = saveName{"house", h.house()._id}.file();
  const fs::path places[] = {h.folders.documents() / (egg + "tmp"), h.folders.documents() / (house + "tmp")};
  int n = 0;
  for (auto& name : std::vector<std::string>{".saved", ".saved/" + egg}) {
    n += 10;
    for (auto& save : savesOnDisk()) readSave(save);  // no file is pending now
    for (auto& place : places) fs::create_directories(place / "in the way");
    book([&] { h.house().getEggInBasket(1)->hearts = h.house().coins = n; });  // decided, but nothing can move
    for (auto& place : places) fs::remove_all(place);
    unseen = name;
    book([&] { h.house().coins = n + 1; });
    CHECK(unseen.empty());
    h.end();
    h.open();
    CHECK(h.house().coins == n + 1);
    CHECK(h.house().getEggInBasket(1)->hearts == n);
  }

  h.adopt("Al", 2);  // has no older copy
  h.house().coins = 7;
  REQUIRE(h.manager().saveAll());
  unseen = house + "tmp";
  CHECK_THROWS(clearPlacesOfSaves());
  for (auto& name : savesOnDisk()) {
    unseen = name.file() + "tmp";
    CHECK(readSave(name).state == savedRecord::states::good);
    failingReads = 2;
    CHECK(readSave(name).state == savedRecord::states::good);
  }
  shown = saveName{"egg", "shown"}.file();
  CHECK_THROWS_AS(readSave({"egg", "shown"}), std::system_error);
  shown.clear();
  CHECK(stored(h.house())["coins"] == 7);
  CHECK(h.damagedFiles() == 0);
}

TEST_CASE("While a disk takes its time the game runs on, and what changes meanwhile goes with the next save") {
  household h;
  std::vector<std::string> told;
  APP->hear<tkError>([&](auto& e) { told.push_back(e.text); });
  stage::clock::reset();  // a simulated clock waits for every save
  const auto bo = h.adopt("Bo", 1);
  const auto coins = [&](int n) {
    book([&] { h.house().setCoins(n), bo->hearts = n; });
    h.pass(70);
  };
  {
    const stuckDisk disk;
    for (int n : {1, 2, 3}) coins(n);
  }
  CHECK(stored(h.house())["coins"] == 1);
  CHECK(stored(*bo)["hearts"] == 1);
  while (stored(h.house())["coins"] == 1) h.pass(70);
  CHECK(stored(h.house())["coins"] == 3);
  CHECK(stored(*bo)["hearts"] == 3);

  {
    const fullDisk disk(100);
    coins(4);
    CHECK(stored(*bo)["hearts"] == 3);
    while (told.empty()) h.pass(70);
  }
  {
    const stuckDisk disk;
    coins(5);
    coins(6);
  }
  h.end();
  h.open();
  CHECK(h.house().coins == 6);
  CHECK(h.house().getEggInBasket(1)->hearts == 6);
  CHECK(told == std::vector{L("saveFailedFull")});
}

TEST_CASE("A value that can't be saved costs only itself, and is told once") {
  household h;
  std::vector<std::string> told;
  APP->hear<tkError>([&](auto& e) { told.push_back(e.text); });
  const auto bo = h.adopt("Bo", 1);
  const double hp = bo->hp;
  bo->hp = std::nan("");
  bo->name = "B\xc3";
  h.user().more["list"] = {1, HUGE_VAL};
  h.user().more["\xff"] = 1;
  setLSItem("odd", std::nan(""));
  CHECK(bookNumber(h, 1));
  CHECK(bookNumber(h, 2));
  CHECK(h.manager().saveAll(true));
  h.pass(70);
  CHECK(told == std::vector{L("saveFailedRecord")});
  h.end();
  h.open();
  CHECK(numberOfAll(h) == 2);
  CHECK(h.house().getEggInBasket(1)->hp == hp);
  CHECK(h.house().getEggInBasket(1)->name == "Bo");
}

TEST_CASE("A fault in the middle of a booking ends the game, and nothing of the booking is saved on the way out") {
  household h;
  const auto engine = stage::make<statengine>();
  const auto bo = h.adopt("Bo", 1);
  engine->add(bo);
  REQUIRE(bookNumber(h, 1));
  CHECK_THROWS(book([&] {
    bo->hearts = 2;
    h.house().coins = 2;
    throw std::logic_error("half done");
  }));
  h.manager().saveAll();
  h.manager().destroy();
  engine->destroy();  // lets go of its eggs
  h.end();
  h.open();
  CHECK(numberOfAll(h) == 1);
}

TEST_CASE("A booking writes what has changed and no more, also what the stat engine has not settled yet") {
  household h;
  const auto engine = stage::make<statengine>();
  const auto bo = h.adopt("Bo", 1);
  engine->add(bo);
  h.manager().saveAll();
  for (auto& name : savesOnDisk()) readSave(name);  // no file is pending now
  const double food = bo->stat(eggstat::food);
  stage::clock::shift(5);
  book([&] {
    bo->applyItem(*loadDatabaseForId("fdapple"));
    h.house().adjustCoins({.coins = -88});
  });
  const auto files = fs::directory_iterator(h.folders.documents());
  CHECK(std::count_if(begin(files), end(files), [](auto& f) { return f.path().string().ends_with("tmp"); }) == 2);
  CHECK(stored(*bo)["food"] == food + loadDatabaseForId("fdapple")->food);
  engine->destroy();
}

TEST_CASE("Outside a booking coins and items are saved on the next frame, all else on the tick") {
  household h;
  h.house().adjustCoins({.coins = 5, .noevent = true});
  h.pass(70);
  CHECK(stored(h.house())["coins"] == 20005);
  h.house().adjustItem("fdapple", {.count = 1});
  h.pass(70);
  CHECK(stored(h.house())["inv"].size() == 1);
  setLSItem("music", 0);
  h.pass(B.eggSaveFreq);
  CHECK(readSave({"session", ""}).record["music"] == 0);
}

TEST_CASE("Saves that can't be opened stop the start, and stay where they are") {
  household h;
  h.adopt("Bo", 1);
  const fs::path file = h.folders.documents() / (saveName{"house", h.house()._id}.file() + "tmp");
  h.restart([&] {
    fs::permissions(h.folders.base, fs::perms::all);
    for (auto& other : fs::directory_iterator(h.folders.documents())) fs::permissions(other, fs::perms::all);
    fs::permissions(file, fs::perms::none);
    const bool root = geteuid() == 0 && seteuid(65534) == 0;  // who opens everything
    const auto manager = stage::makeFrom<eggmanager>();
    CHECK_THROWS_WITH(manager->loadLocalSession([] {}), doctest::Contains(file.filename().c_str()));
    if (root) REQUIRE(seteuid(0) == 0);
    manager->destroy();
    fs::permissions(file, fs::perms::owner_all);
  });
  CHECK(h.damagedFiles() == 0);
  CHECK(h.house().getEggInBasket(1));
}
