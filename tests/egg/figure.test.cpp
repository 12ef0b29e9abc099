// The creature on screen, in the running game.
#include "../game/running.h"
#include "app/tuning.h"
#include "data/dbtable.h"
#include "data/eggkeeper.h"
#include "data/events/egg.h"
#include "data/events/items.h"
#include "data/modelegg.h"
#include "data/stattables.h"
#include "egg/adoptionactor.h"
#include "egg/behaviors.h"
#include "egg/personalityemblem.h"
#include "egg/shinehelpers.h"
#include "egg/tumbkin.h"
#include "egg/tumbkinactor.h"
#include "framework/coverflow.h"

namespace {

struct onScreen : running {
  std::shared_ptr<modelEgg> egg;
  std::shared_ptr<tumbkinactor> actor;

  onScreen() { adopt("normal"); }
  ~onScreen() { root()->clear(); }
  void adopt(const std::string& type) {
    egg = make<modelEgg>({.eggtype = type, .noSave = true});
    for (const eggstat s : {eggstat::food, eggstat::mood, eggstat::energy, eggstat::clean}) egg->setRaw(s, 5000);
    egg->setRaw(eggstat::food, 7000);
    showAgain();
  }
  void showAgain() {
    if (actor) actor->destroy();
    actor = getActor(egg, {.at = {.x = 480, .y = 620}});
    actor->eachFrame([figure = actor.get()] { figure->update(); });
  }
  std::string mark(int zone) const { return actor->getDirt(zone) ? actor->getDirt(zone)->kind : ""; }
  std::vector<std::string> wornFromTheFront() const {
    std::vector<std::string> ids;
    for (auto& v : actor->getBodyVisuals())
      if (v.pdat->mslot.cloth) ids.insert(ids.begin(), v.pdat->id());
    return ids;
  }
};

std::shared_ptr<const ItemDef> clothesFor(const std::vector<int>& slots, int skip = 0) {
  for (auto& row : itemRows("clothes"))
    if (row->slots == slots && skip-- == 0) return row;
  FAIL("no such clothes");
  return nullptr;
}

using ids = std::vector<std::string>;

}  // namespace

TEST_CASE_FIXTURE(onScreen, "every type has a picture for every mood, and every wearable one for itself") {
  for (auto& type : lookupTypes()) {
    adopt(type);
    for (auto& mood : moodlist()) {
      actor->setMood(mood);
      const eggMood& wanted = *findMood(mood);
      INFO(type, " ", mood);
      if (wanted.left != eyestate::opened) CHECK(actor->eyes->lstate == wanted.left);
      CHECK(actor->mouth->mouth->current());
    }
  }
  for (auto& row : itemRows("clothes")) {
    INFO(row->id);
    CHECK(actor->addProp(row).item->img->width() > 0);
  }
  CHECK_THROWS_WITH(actor->setMood("smug"), "No such mood exists \"smug\".");
}

TEST_CASE_FIXTURE(onScreen, "a mood lasts until the pressing need changes, or while the creature is busy") {
  pass(40);
  CHECK(actor->mouth->mouth->current()->name == "opensmile");
  actor->setMood("sick");
  pass(100);
  CHECK(actor->mouth->mouth->current()->name == "confused");
  egg->setRaw(eggstat::food, 3000);
  pass(40);
  CHECK(actor->mouth->state == mouthstate::disgruntled);
  actor->busy = true;
  actor->setMood("sleep").setMood("default", 500);
  egg->setRaw(eggstat::food, 0);
  pass(400);
  CHECK(actor->eyes->lstate == eyestate::closed);
  pass(300);
  CHECK(actor->eyes->lstate == eyestate::angry);
}

TEST_CASE_FIXTURE(onScreen, "without health it has a dead face, and a living one again when it is revived") {
  const eyestate living = actor->eyes->lstate;
  egg->hp = 0;
  actor->update();
  CHECK(actor->eyes->lstate == eyestate::shut);
  egg->hp = 100;
  actor->update();
  CHECK(actor->eyes->lstate == living);
}

TEST_CASE_FIXTURE(onScreen, "while the shell's edge does not cut them, gloss and dirt are not shown, stickers are") {
  adopt("golden");
  egg->setRaw(eggstat::clean, 0);
  actor->addProp(loadDatabaseForId("stheart"), {.x = 480, .y = 500});
  const auto shown = [this] {
    actor->update();
    return std::ranges::count_if(actor->bodyui->children(), [](auto& n) { return bool(n->visible); });
  };
  const auto all = shown();
  REQUIRE(all == 7);
  actor->openEditMode();
  CHECK(shown() == 2);
  actor->closeEditMode();
  CHECK(shown() == all);
}

TEST_CASE_FIXTURE(onScreen, "only a sticker that reaches over the shell's edge is cut") {
  const auto sticker = loadDatabaseForId("stheart");
  actor->addProp(sticker, {.x = 480, .y = 400});
  CHECK_FALSE(actor->bodyui->masked());
  for (const point over : {point{310, 400}, {480, 600}}) {
    adopt("normal");
    actor->addProp(sticker, {.x = over.x, .y = over.y});
    CHECK(actor->bodyui->masked());
  }
}

TEST_CASE_FIXTURE(onScreen, "the eyes blink, and a poke in a blink closes only the poked one") {
  for (int frames = 0; actor->eyes->rstate != eyestate::closed; pass(1)) REQUIRE(++frames < 16 * 30);
  SUBCASE("left alone") { pass(100); }
  SUBCASE("poked") {
    actor->setMood("pokeLeft");
    CHECK(actor->eyes->lstate == eyestate::closed);
  }
  CHECK(actor->eyes->rstate == eyestate::open);
}

TEST_CASE_FIXTURE(onScreen, "clothes take their slots, give their traits once, and come back in their order") {
  const auto hood = clothesFor({1, 2}), otherHood = clothesFor({1, 2}, 1), hat = clothesFor({1}),
             hair = clothesFor({2});
  const auto bare = egg->person;
  const auto first = actor->addProp(hood).item;
  CHECK(egg->person != bare);

  REQUIRE(actor->addProp(hat, {.preview = true}).item);
  CHECK_FALSE(first->img->visible);
  CHECK_FALSE(actor->addProp(hair, {.preview = true}).item);
  actor->clearPreview();
  CHECK(first->img->visible);
  CHECK(egg->visuals.size() == 3);

  for (auto& next : {otherHood, hair}) {
    const auto off = actor->addProp(next).displaced;
    REQUIRE(off.size() == 1);
    std::erase(egg->visuals, off[0]->vd);
  }
  CHECK(actor->addProp(hat).displaced.empty());

  const auto sticker = actor->addProp(clothesFor({7}), {.x = 400, .y = 500}).item;
  CHECK((sticker->img->toContent({}) - point{400, 500}).length() < 1e-6);
  CHECK(egg->visuals.back() == sticker->vd);

  const auto dressed = egg->person;
  showAgain();
  CHECK(wornFromTheFront() == ids{hat->id, hair->id, "iNormal", "mNormal"});
  CHECK((actor->getBodyVisuals().back().image->toContent({}) - point{400, 500}).length() < 1e-6);
  CHECK(egg->person == dressed);
  actor->reorderProp(actor->getBodyVisuals()[2].image, 1);
  CHECK(wornFromTheFront() == ids{hair->id, hat->id, "iNormal", "mNormal"});
  actor->destroyProps();
  CHECK(wornFromTheFront() == ids{"iNormal", "mNormal"});
}

TEST_CASE_FIXTURE(onScreen, "what no table knows is skipped, and the type's own face stands in") {
  const auto hat = clothesFor({1});
  egg->visuals.clear();
  for (auto& id : ids{"htnone", hat->id, "iNone", "mFire"})
    egg->visuals.push_back(std::make_shared<VisualEntry>(VisualEntry{id}));
  showAgain();
  CHECK(wornFromTheFront() == ids{hat->id, "mFire", "iNormal"});
}

TEST_CASE_FIXTURE(onScreen, "a zone's mark follows its cleanliness, and is kept with the egg") {
  const std::pair<double, std::string> steps[] = {{3999, "dirt"}, {4000, ""},     {6000, ""},    {6001, "sprk"},
                                                  {9200, "sprk"}, {9201, "rash"}, {2500, "dirt"}};
  for (auto& [value, kind] : steps) {
    egg->setRaw(eggstat::clean2, value);
    pass(1);
    INFO(value);
    CHECK(mark(2) == kind);
  }
  const DirtEntry small = *egg->dirts[1];
  egg->setRaw(eggstat::clean2, 0);
  pass(1);
  const DirtEntry large = *egg->dirts[1];
  CHECK(large.tier == B.NUM_DIRT_LEVELS);
  CHECK((large.x == small.x && large.frame == small.frame && large.scale > small.scale));

  egg->dirts[0] = std::make_shared<DirtEntry>(DirtEntry{.tier = B.NUM_DIRT_LEVELS + 1.});
  egg->setRaw(eggstat::clean1, 7000);
  showAgain();
  CHECK(mark(1) == "sprk");
  pass(1);
  CHECK(egg->dirts[1]->toList() == large.toList());
  CHECK_FALSE(actor->modified);
  egg->dirts = {};
  showAgain();
  pass(1);
  CHECK(mark(1) == "sprk");
  CHECK_FALSE(actor->modified);  // what an egg gets while its figure is made was there from the start
}

TEST_CASE_FIXTURE(onScreen, "dirt that darkens keeps its picture as the shell gets dirtier") {
  B.cleanAlphaDirts = true;
  egg->setRaw(eggstat::clean1, 3000);
  pass(100);
  REQUIRE(actor->partui->count() == 1);
  const auto spot = actor->partui->children().front();
  CHECK(spot->alpha == doctest::Approx(.475));
  CHECK(spot->xScale > .5);
  egg->setRaw(eggstat::clean1, 0);
  pass(100);
  CHECK((!spot->destroyed() && spot->alpha == doctest::Approx(1)));
  B.cleanAlphaDirts = false;
}

TEST_CASE_FIXTURE(onScreen, "a clone has the type and size of its original, and can be darkened by itself") {
  adopt("fire");
  actor->ui->setScale(.5);
  const auto twin = actor->clone({.at = {.x = 200, .y = 620}});
  CHECK((twin->eggtype == "fire" && twin->ui->xScale == .5 && !twin->model));
  twin->setDark();
  twin->setDark(.6);
  twin->update();
  REQUIRE(twin->bodyui->count() == 2);
  CHECK(twin->bodyui->children().back()->alpha == doctest::Approx(.6));
  twin->clearDark();
  CHECK(twin->bodyui->children() == std::vector<std::shared_ptr<node>>{twin->body});
}

TEST_CASE_FIXTURE(onScreen, "fleas jump from a filthy egg, and go with its stink when it is washed") {
  egg->setRaw(eggstat::clean, 2000);
  for (int frames = 0; actor->fleaui->count() == 0; pass(1)) REQUIRE(++frames < 200);
  const auto flea = actor->fleaui->children()[0];
  const point from{flea->x, flea->y};
  pass(200);
  CHECK((flea->y < from.y - 20 && std::abs(flea->x) > std::abs(from.x)));
  CHECK(actor->stinkui->count() == 6);
  egg->setRaw(eggstat::clean1, 2004);
  pass(1);
  CHECK(actor->fleaui->count() + actor->stinkui->count() == 0);

  adopt("sparkler");
  egg->setRaw(eggstat::clean, 0);
  pass(1);
  CHECK(mark(3) == "sprk");
  CHECK_FALSE(actor->fleaNow());
}

TEST_CASE_FIXTURE(onScreen, "puking costs health, shows through a changing need, and never leaves the egg immortal") {
  actor->puke(1000);
  egg->setRaw(eggstat::food, 3000);
  pass(500);
  CHECK((egg->hp == 9500 && egg->immortal && !actor->canEat()));
  CHECK(actor->mouth->state == mouthstate::surprised);
  SUBCASE("it passes") {
    pass(1000);
    CHECK(actor->canEat());
    CHECK(actor->mouth->state == mouthstate::confused);
    pass(4000);
    CHECK(actor->mouth->state == mouthstate::disgruntled);
  }
  SUBCASE("it turns into dizziness") { actor->goDizzy(); }
  SUBCASE("the screen is left") { actor->destroy(); }
  CHECK_FALSE(egg->immortal);
}

TEST_CASE_FIXTURE(onScreen, "what counts as the body turns with it") {
  const double belly = 620 + actor->bodyui->y + 270;
  CHECK(actor->isOver({480 + 189, belly}));
  CHECK_FALSE(actor->isOver({480 + 191, belly}));
  CHECK(actor->isWithin({2000, belly}, 20).at.x == doctest::Approx(480 + 170));
  CHECK(actor->isOverMouth({480, actor->getMouthY()}));
  actor->setRotation(75);
  CHECK(actor->eui->y == actor->euiy - 72);
  CHECK(actor->isOver({850, 430}));
  CHECK_FALSE(actor->isOverMouth({480, actor->getMouthY()}));
}

TEST_CASE_FIXTURE(onScreen, "left alone it performs what its need calls for, until the player does something") {
  CHECK(chooseBehavior(*egg, 50) == "beHappy");
  CHECK(chooseBehavior(*egg, 51) == "beHappier");
  egg->setRaw(eggstat::energy, 1000);
  CHECK(chooseBehavior(*egg, 75) == "beCranky");

  int ends = 0;
  showBehavior(*actor, [&] { ++ends; });
  pass(1100);
  CHECK(actor->rsp.tv < 0);
  CHECK(actor->getMood() != "default");
  SUBCASE("to its end") {
    pass(6000);
    CHECK(ends == 1);
  }
  SUBCASE("cut short") {
    post(evtActivityReset{});
    pass(6000);
    CHECK(ends == 0);
  }
  CHECK((!actor->idleBehavior && actor->rsp.tv == 0 && actor->getMood() == "default"));
}

TEST_CASE_FIXTURE(onScreen, "the gloss slides with the device's tilt") {
  adopt("golden");
  tilt::lean(80);
  pass(300);
  tilt::lean(0);
  CHECK(std::abs(actor->shine->x) == doctest::Approx(735));
  pass(500);
  CHECK(std::abs(actor->shine->x) < 1);
}

TEST_CASE_FIXTURE(onScreen, "an egg that waits for adoption gives its pictures back out of sight") {
  const auto figure = make<adoptionactor>({.eggtype = "mood"});
  figure->ui->postHere(hideItem{});
  pass(200);
  CHECK((!figure->ui->visible && !figure->body && !figure->eyes && !figure->mouth));
  figure->setMood("happy2");
  figure->ui->postHere(showItem{});
  CHECK((figure->body && !figure->mouth));
  pass(200);
  CHECK(figure->mouth);
  figure->update();
  pass(B.MOOD_EGG_CYCLE_TIME * 1000 + 40);
  figure->update();
  CHECK(figure->body->tint->g == doctest::Approx(figure->edata.food.colors->min.g));
}

TEST_CASE_FIXTURE(onScreen, "the emblem peeks at a close trait, and turns over to a stronger one") {
  egg->person["normal"] = 1000;
  const auto emblem = make<personalityemblem>({.source = egg});
  const auto facesAfter = [&](const std::string& trait, double points) {
    egg->applyItem({.person = {{trait, points}}});
    std::vector<int> faces;
    for (int i = 0; i < 120; ++i, pass(1))
      if (emblem->width() == 70 && (faces.empty() || faces.back() != emblem->frame())) faces.push_back(emblem->frame());
    return faces;
  };
  const int normal = emblemFace("normal"), cute = emblemFace("cute");
  CHECK(facesAfter("dark", 10) == std::vector{normal});
  CHECK(facesAfter("cute", 950) == std::vector{normal, cute, normal});
  CHECK(facesAfter("cute", 1050) == std::vector{normal, cute, normal, cute});
  const auto corners = personalitychart::radarCorners(*egg);
  CHECK(corners[1].length() == doctest::Approx(104.5).epsilon(.001));
  CHECK(corners[4].length() == doctest::Approx(57).epsilon(.001));
  CHECK(make<personalityemblem>({.kind = "normalnerdy"})->personality == "nerdy");
}

TEST_CASE_FIXTURE(onScreen, "a tap on the emblem opens the chart; a touch beside it, or the drawer, closes it") {
  using states = personalityemblem::states;
  const auto emblem =
      make<personalityemblem>({.source = egg, .enabled = true, .slide = true, .at = {.x = 40, .y = 40}});
  const auto tap = [&](point p, double wait) {
    fingers::press(0, p);
    fingers::lift(0);
    pass(wait);
  };
  post(evtStartedReading{});
  tap({40, 40}, 100);
  CHECK(emblem->state == states::closed);
  post(evtStoppedReading{});
  tap({40, 40}, 200);
  REQUIRE(emblem->state == states::opening);
  SUBCASE("beside it") {
    pass(400);
    CHECK(getLSItem("personalitychartmenuopened", false));
    tap({700, 200}, 100);
    CHECK(emblem->state == states::open);
    tap({100, 620}, 0);
  }
  SUBCASE("the drawer") { post(evtInventoryOpened{}); }
  pass(600);
  CHECK((emblem->state == states::closed && !emblem->bg && emblem->y == 40));
}

TEST_CASE_FIXTURE(onScreen, "the first design's egg has a portrait and one figure, and lets go of both") {
  tumbkin wrapped({.fromdisk = true});
  CHECK_FALSE(wrapped.stats);
  wrapped.loadStats({.bodytype = "fire"});
  const auto stats = wrapped.stats;
  CHECK(eggKeeper::onDuty->getStat(*stats, eggstat::food));

  const double none = wrapped.getMugshot()->width();
  wrapped.mugshot = "art/coin.png";
  CHECK(wrapped.getMugshot()->width() == none);
  wrapped.visuals.emplace();
  CHECK(wrapped.getMugshot()->width() != none);
  wrapped.visuals->dirty = true;
  CHECK(wrapped.getMugshot()->width() == none);

  const auto figure = wrapped.getActor();
  CHECK(figure->eggtype == "fire");
  CHECK(wrapped.getActor() == figure);
  wrapped.destroy();
  CHECK(figure->destroyed());
  CHECK_FALSE(eggKeeper::onDuty->getStat(*stats, eggstat::food));
}
