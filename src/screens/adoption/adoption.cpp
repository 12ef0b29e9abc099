#include "screens/adoption/adoption.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "items/purchase.h"
#include "seasons/hauntingevents.h"

std::vector<eggOffer> adoptionList() {
  const auto offer = [](const char* type, const char* trait, int cost) { return eggOffer{type, {{trait, 100}}, cost}; };
  eggOffer golden = offer("golden", "pretty", B.priceGoldenEgg);
  golden.awaitsTrophy = !APP || !APP->achievements || !APP->achievements->isTrophyUnlocked();
  return {{"normal", {}, B.priceNormalEgg},
          offer("seashell", "pretty", B.priceSeashellEgg),
          offer("cloud", "cute", B.priceCloudEgg),
          offer("ghost", "dark", B.priceGhostEgg),
          offer("swamp", "athletic", B.priceSwampEgg),
          offer("dragon", "athletic", B.priceDragonEgg),
          offer("crystal", "pretty", B.priceCrystalEgg),
          offer("fire", "nerdy", B.priceFireEgg),
          offer("flower", "cute", B.priceFlowerEgg),
          offer("knit", "cute", B.priceKnitEgg),
          offer("moonstone", "dark", B.priceMoonstoneEgg),
          offer("sunstone", "athletic", B.priceSunstoneEgg),
          offer("sparkler", "normal", B.priceSparklerEgg),
          offer("mood", "cute", B.priceMoodEgg),
          offer("monster", "nerdy", B.priceMonsterEgg),
          offer("space", "dark", B.priceSpaceEgg),
          offer("snow", "pretty", B.priceSnowEgg),
          offer("heart", "pretty", B.priceHeartEgg),
          offer("spring", "cute", B.priceSpringEgg),
          offer("phantom", "dark", B.pricePhantomEgg),
          offer("yeti", "athletic", B.priceYetiEgg),
          golden};
}

eggOffer tutorialOffer() { return {"tutorial", {{"tutorial", 10000}}, B.tutEggPrice}; }

static bool phantomHaunts() {
  return APP->session.singleEggBuyMode && HauntingEvents::isHauntingEventActive(*APP->sessionHouse());
}

eggOffer singleOffer(const std::string& eggtype) {
  if (eggtype == "phantom" && phantomHaunts()) return {eggtype};
  for (auto& listed : adoptionList())
    if (listed.eggtype == eggtype) return {eggtype, {}, listed.cost};
  return {eggtype, {}, B.tutEggPrice};
}

std::optional<int> basketFor(const modelHouse& house, int wanted) {
  std::optional<int> first;
  for (const int basket : house.baskets) {
    if (house.getEggInBasket(basket)) continue;
    if (basket == wanted) return basket;
    if (!first) first = basket;
  }
  return first;
}

std::shared_ptr<modelEgg> adopt(const eggOffer& offer, const std::string& name,
                                const std::function<void(const std::shared_ptr<modelEgg>&)>& note) {
  const auto house = APP->sessionHouse();
  modelUser& user = *APP->session.user;
  const auto basket = basketFor(*house, APP->session.basketid);
  if (!basket || offer.awaitsTrophy) return nullptr;

  const auto before = std::tuple(house->goldenBaskets, house->more, user.achievements, user.challenge);
  std::shared_ptr<modelEgg> egg;
  const auto bring = [&] {
    egg = APP->manager->createEgg(
        {.eggtype = offer.eggtype, .perst = offer.perst, .name = name, .house = house, .basketid = *basket});
    ++user.totaleggs;
    user.setShareRequired(true);
    if (note) note(egg);
  };
  const auto takeBack = [&] {
    Log::error("Unable to create new egg? It can't be saved.");
    std::tie(house->goldenBaskets, house->more, user.achievements, user.challenge) = before;
    if (house->housetype == "haunted") HauntingEvents::setupHauntingTimer(*house);
    --user.totaleggs;
    egg->remove();
    if (APP->achievements) APP->achievements->addTaskListeners();  // a badge that was finished counts again
  };
  if (!buy({.price = offer.cost, .name = offer.eggtype, .bring = bring, .takeBack = takeBack})) return nullptr;
  APP->session.basketid = *basket;
  APP->session.egg = egg;
  return egg;
}

std::string getHatchTime(double s) {
  if (s < 0) return "0";
  const auto whole = static_cast<long long>(s);
  const long long days = whole / 86400, hours = whole / 3600, minutes = whole / 60 % 60, seconds = std::llround(s) % 60;
  if (days > 0) return fmt::format("{}D {:02}H", days, hours % 24);
  if (hours > 0) return fmt::format("{}H {:02}M", hours, minutes);
  if (minutes > 0) return fmt::format("{}M {:02}S", minutes, seconds);
  return seconds > 0 ? fmt::format("{}S", seconds) : "0";
}

std::vector<mark> difficultyMarks(double difficulty) {
  std::vector<mark> marks;
  for (int slot = 0; slot < B.maxDifficultyEggs; ++slot) {
    const double left = difficulty - slot;
    marks.push_back(left >= 1 ? mark::full : left >= .5 ? mark::half : mark::empty);
  }
  return marks;
}
