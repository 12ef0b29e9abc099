#include "../ui/withwidgets.h"
#include "data/critterdata.h"
#include "data/modelhouse.h"
#include "egg/critter.h"
#include "places/yard/yards.h"

TEST_CASE("a creature stands with its feet on its place") {
  withWidgets here;
  const auto record = makeCritterData({.id = "normalcute", .egg_id = "e"});
  const auto figure = getCritter(record, {.x = 200, .y = 300});
  REQUIRE(figure);
  const box drawn = figure->ui->contentBounds();
  CHECK(drawn.bottom == doctest::Approx(300));
  CHECK(drawn.centre().x == doctest::Approx(200));
  CHECK(drawn.height() == doctest::Approx(figure->icon->height() * figure->def.scale));

  // A second figure shows the same creature, with a picture of its own.
  const auto other = figure->clone(root());
  other->data->rewarded = true;
  CHECK(record->rewarded);
  figure->destroy();
  CHECK(!other->icon->destroyed());

  const auto kind = getCritter("tutorial");
  CHECK(!kind->data);
  kind->destroy();
  CHECK(!getCritter("nosuchkind"));
  std::set<std::string> met;
  for (int i = 0; i < 20 * critterdata::max(); ++i) met.insert(critterdata::getRandomData().id);
  CHECK(std::ssize(met) == critterdata::max());
  const auto any = critterdata::getRandom();
  CHECK(met.contains(any->def.id));
  any->destroy();
  CHECK(!getCritter(std::shared_ptr<CritterRecord>()));
}

TEST_CASE("the first gift is due at once, the next ones at their times") {
  freshFolders here(GAME_ASSETS);
  const CritterKind& kind = *critterdata::getData("normalcute");
  const auto due = [&](bool rewarded, double timestamp) {
    CritterRecord critter;
    critter.rewarded = rewarded;
    critter.timestamp = timestamp;
    return giftIsDue(critter, kind, 1000);
  };
  CHECK(due(false, 5000));
  CHECK(due(true, 999));
  CHECK(!due(true, 1000));
}
