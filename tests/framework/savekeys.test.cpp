#include "framework/savekeys.h"
#include <doctest/doctest.h>
#include <regex>
#include "../freshfolders.h"
#include "stage/device.h"

TEST_CASE("a save file's key follows from its name alone") {
  const freshFolders here(SOURCE_FOLDER "/assets");
  const saveKey egg = overeasy("eggA1b2c.tmk", "egg");
  stage::random().reseed(7);
  const auto next = stage::random().bits();
  stage::random().reseed(7);
  CHECK(overeasy("eggA1b2c.tmk", "egg").file == egg.file);
  CHECK(stage::random().bits() == next);  // the game's dice are not touched

  CHECK(egg.file.size() == 8);
  // Drawn by the first build: when it changes, players lose the saves of earlier versions.
  CHECK(egg.file == "2{~ewVV+");
  CHECK(overeasy("eggA1b2d.tmk", "egg").file != egg.file);
  CHECK(overeasy("x", "house").current == overeasy("x", "user").current);
  CHECK(overeasy("x", "house").current != egg.current);
  CHECK(overeasy("session.dat", "session").legacy.key != overeasy("session.dat", "user").legacy.key);
}

TEST_CASE("identifiers are made of the moment and of the device") {
  const freshFolders here;
  stage::clock::simulate(1'700'000'000);
  stage::device::set({.model = "Egg 2", .id = "AB-12", .freeDisk = 1000});
  const std::string full = generateRandomID(), half = generateRandomID(idSize::half);
  CHECK(full.size() == 32);
  CHECK(full.find_first_not_of("0123456789abcdefghijklmnopqrstuvwxyz") == std::string::npos);
  CHECK(full.substr(8, 4) == "ab12");
  CHECK(half.size() == 16);
  CHECK(half.substr(4, 4) == "ab12");
  CHECK(generateRandomID() == full);
  stage::clock::shift(1);
  CHECK(generateRandomID() != full);
  stage::clock::reset();
  stage::device::set({});

  stage::dice dice(5);
  CHECK(std::regex_match(UUID(dice), std::regex("[0-9A-F]{8}-[0-9A-F]{4}-4[0-9A-F]{3}-[0-9A-F]{4}-[0-9A-F]{12}")));
}

TEST_CASE("a new record id is one that nobody has") {
  std::set<std::string> known;
  const auto inUse = [&](const std::string& id) { return known.contains(id); };
  for (int i = 0; i < 4000; ++i) known.insert(makeRID(inUse, 2));  // of 4225 there are
  CHECK(known.size() == 4000);
  CHECK(makeRID(inUse).size() == 5);
}
