#include "screens/adoption/vadoption.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "data/events/screens.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/wishes/house.h"
#include "egg/adoptionactor.h"
#include "framework/coverflow.h"
#include "framework/inspector.h"
#include "framework/layer.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "screens/adoption/dialogeggnaming.h"
#include "screens/adoption/eggpanel.h"
#include "screens/pagekit.h"
#include "seasons/hauntingevents.h"
#include "ui/addondialog.h"
#include "ui/backdrop.h"
#include "ui/parts/parts.h"
#include "ui/popups.h"

namespace {

const viewEntry vAdoptionEntry("vAdoption", makeView<vAdoption>);

const inspector::entry carouselOffered("carousel", [] {
  const auto view = std::dynamic_pointer_cast<vAdoption>(APP->currentView);
  return view ? json(view->centredType()) : json();
});

const std::string adoptionArt = "art/menus/adoption/";
constexpr double carouselX = AS::w10, eggY = AS::h90 + 20;
constexpr std::size_t batch = 3;

std::string panelMood() { return anyOf({"happy", "happy2", "excited", "eatWant", "surprised"}); }
std::string carouselMood() { return anyOf(1, 6) == 1 ? "hatchstare" : panelMood(); }

}  // namespace

vAdoption::vAdoption(const viewArgs& a)
    : qvViewBase(a), wish(a.as<adoptionWish>()), house(APP->sessionHouse()), saveData("tkAdoption", 15, {}) {
  APP->session.singleEggBuyMode = !viewOnly() && !wish.eggToBuy.empty();
  ui->add<backdrop>({.file = adoptionArt + "bgadoption.png"});
  addStrip(*ui, adoptionArt + "light.png", 280);
  buildCarousel();
  addStrip(*ui, adoptionArt + "fg.png", AS::height);
  buildSigns();
  addBackButton(*ui, [this] { leave(); });
  if (!viewOnly()) {
    APP->coind->enableHouse(house);
    showHouseCoins();
  }
  after(static_cast<double>(anyOf(2000, 5000)), [this] { changeMoods(); });
  hear<dialogClosing>([this](const dialogClosing& e) {
    if (e.dialog == namingDialog.lock()) returnEgg();
  });
}

void vAdoption::buildCarousel() {
  gamelayer = make<qv2DLayer>({.at = {.loose = true}, .timek = 2.5, .order = [this](const qvSpriteBase& s) {
                                 return depth{&s == companion.get() && scroll->centred() == 1, s.y};
                               }});
  scroll = make<qvCoverFlow>({.snapon = AS::w30,
                              .width = AS::w80,
                              .xf = 2.06,
                              .yf = 1.2,
                              .sf = 1.75,
                              .xd = 584,
                              .yd = 180,
                              .sd = .6,
                              .itemui = gamelayer,
                              .at = {.parent = ui, .x = carouselX}});
  signB = scroll->ui->add<image>(
      {.file = adoptionArt + "bg_gotoegg.png", .at = {.x = AS::w50 - 140 - carouselX, .y = 345, .alpha = 0}});
  scroll->ui->insert(gamelayer->ui);
  hear<snapped>(scroll->ui->events(), [this](const snapped& e) { centreChanged(e.idx, e.oldidx); });
}

void vAdoption::buildSigns() {
  sign = ui->add<image>({.file = adoptionArt + "sign.png", .at = {.x = AS::w50}});
  sign->anchorY = 0;
  const auto banner = ui->add<group>({.at = {.x = AS::w50, .alpha = 0}});
  const auto cloth = banner->add<image>({.file = adoptionArt + "banner_blank.png"});
  cloth->anchorY = 0;
  banner
      ->add<label>({.text = L("tumbkinTransferLabel"),
                    .font = face::BangoPro,
                    .size = 48,
                    .ink = {.945f, .133f, .2f},
                    .at = {.y = cloth->height() / 2 - 3}})
      ->shrinkTo(420);
  signD = banner;
}

void vAdoption::showHouseCoins() {
  APP->coind->showHouse(house, true).setBankHide(true);
  house->showCoins();
}

void vAdoption::leave() {
  if (fromEncyclopedia()) return goBack();
  if (!benabled) return;
  const houseWish told{.endHaunting = !wish.eggToBuy.empty()};
  APP->loadView("vHouse", {.fromView = "vAdoption", .more = told});
}

void vAdoption::onDestroy() {
  if (!viewOnly()) APP->coind->setHouseHide(true).setBankHide(true);
  APP->session.singleEggBuyMode = false;
  qvViewBase::onDestroy();
}

// Filling the carousel

void vAdoption::onStart() {
  APP->AT("viewadoption");
  const auto list = chooseList();
  if (B.eggLaunchFlag && !fromEncyclopedia() && APP->session.user->playedThrough()) addCompanionSign();
  loadBatch(list);
}

std::vector<eggOffer> vAdoption::chooseList() {
  if (viewOnly()) return {singleOffer(wish.eggToView)};
  if (APP->session.housetut && APP->session.user->sess("gametut") != "done") {
    if (inFirstPlay()) APP->tutorial->lead(*this);
    return {tutorialOffer()};
  }
  return wish.eggToBuy.empty() ? adoptionList() : std::vector{singleOffer(wish.eggToBuy)};
}

void vAdoption::addCompanionSign() {
  companion = makeFrom<qvSpriteBase>(place{.y = 345, .id = "companion", .loose = true});
  companion->ui->add<image>({.file = adoptionArt + "sign_gotoegg.png"});
  // It answers wherever it stands, unless an egg in front of it has just been chosen.
  companion->ui->onTouch([this](touch& t) {
    if (t.phase != touch::ended || selectegg || !t.target->contentBounds().contains({t.xStart, t.yStart})) return false;
    APP->audio->play("uibeep");
    APP->goToEggDownload();
    return false;
  });
  scroll->addItem(companion);
  companion->ui->visible = false;
}

/// A few at a time, so that the loading overlay keeps moving.
void vAdoption::loadBatch(const std::vector<eggOffer>& list) {
  for (std::size_t n = 0; n < batch; ++n) {
    if (eggs.size() == list.size()) {
      after(30, [this] { eggsLoaded(); });
      return;
    }
    addItem(list[eggs.size()]);
  }
  after(20, [this, list] { loadBatch(list); });
}

void vAdoption::addItem(const eggOffer& offer) {
  const std::string& type = offer.eggtype;
  candidate egg{offer, make<adoptionactor>({.eggtype = type, .at = {.y = eggY, .id = "egg_" + type, .loose = true}})};
  const auto& picture = egg.figure->ui;
  if (saveData.needsBadge(type) && !saveData.getBeenThere(type))
    egg.newBadge = picture->add<image>({.file = "art/iap/badgenew.png", .at = {.x = 112, .y = 62 - picture->height()}});
  onTap(picture, [this, n = eggs.size()] { onEggTouched(n); });
  scroll->addItem(egg.figure);
  egg.figure->setMood(carouselMood());
  picture->visible = false;
  eggs.push_back(egg);
}

/// Only the egg in the middle answers. The carousel hears every touch too, and takes over the one that becomes a
/// drag.
void vAdoption::onTap(const std::shared_ptr<group>& item, std::function<void()> tapped) {
  item->onTouch([this, tapped = std::move(tapped)](touch& t) {
    if (!benabled || t.phase == touch::moved) return false;
    if (t.target != centredItem()) return false;
    const auto began = std::exchange(touched, t.phase == touch::began ? t.target->self() : nullptr).lock();
    if (t.phase == touch::ended && began.get() == t.target) tapped();
    return false;
  });
}

void vAdoption::eggsLoaded() {
  move(*scroll->ui, {.alpha = 0, .time = 200, .from = true});
  for (auto& slot : scroll->list()) slot.item->ui->visible = true;
  scroll->loadingComplete();
  APP->hideLoad({}, B.appMinLoadSpinTime);
  startDone();
  if (viewOnly()) onEggTouched(0);
}

// Browsing

void vAdoption::update() {
  qvViewBase::update();
  scroll->update();
  gamelayer->update();
  if (selectegg) eggs[*selectegg].figure->update();
}

std::optional<std::size_t> vAdoption::eggAt(int idx) const {
  const int n = idx - (companion ? 2 : 1);
  return n < 0 ? std::nullopt : std::optional(static_cast<std::size_t>(n));
}

const node* vAdoption::centredItem() const {
  const int idx = scroll->centred();
  return idx > 0 ? scroll->list()[static_cast<std::size_t>(idx - 1)].item->ui.get() : nullptr;
}

std::string vAdoption::centredType() const {
  const auto n = eggAt(scroll->centred());
  return n ? eggs[*n].offer.eggtype : "";
}

void vAdoption::centreChanged(int idx, int oldidx) {
  const auto now = eggAt(idx), before = eggAt(oldidx);
  if (now) eggs[*now].figure->setMood("happy");
  if (before) eggs[*before].figure->setMood(carouselMood());
  for (auto& part : {sign, signD, signB}) {
    moves().cancel(*part);
    move(*part, {.alpha = (part == sign) == now.has_value() ? 1 : 0, .time = 250});
  }
}

void vAdoption::changeMoods() {
  for (std::size_t n = 0; n < eggs.size(); ++n)
    if (stage::random().chance(.4)) eggs[n].figure->setMood(n == selectegg ? panelMood() : carouselMood());
  after(static_cast<double>(anyOf(2000, 5000)), [this] { changeMoods(); });
}

// One egg's page

void vAdoption::onEggTouched(std::size_t n) {
  if (!benabled || selectegg || n != eggAt(scroll->centred())) return;
  APP->audio->play("uibeep");
  if (inFirstPlay()) APP->tutorial->clearDialog();
  candidate& egg = eggs[n];
  if (egg.newBadge) std::exchange(egg.newBadge, nullptr)->destroy();
  saveData.setBeenThere(egg.offer.eggtype);
  selectegg = n;
  benabled = false;
  egg.figure->setMood(panelMood());

  eggPanel::Args page{.offer = egg.offer, .onBack = goBack, .onOpen = [this] { benabled = true; }};
  if (!fromEncyclopedia())
    page.onBack = [this] {
      closeEggStat();
      returnEgg();
    };
  if (!viewOnly()) {
    page.onAdopt = [this] { nameEgg(); };
    APP->coind->showHouse(house, false).showBank(false);
  }
  egui = ui->add<eggPanel>(page);

  // The figure keeps its place on the carousel: its stand carries it to the page and back.
  gamelayer->remove(egg.figure, true);
  move(*gamelayer->ui, {.alpha = 0, .time = 300});
  egui->stand->x = carouselX;
  egui->stand->insert(egg.figure->ui);
  const double scale = viewOnly() ? 1 : .82;  // below the coin counters
  const point to = point{AS::w70 + 36, AS::h90 - 50} - point{AS::w50 - carouselX, eggY} * scale;
  move(*egui->stand, {.x = to.x, .y = to.y, .scale = scale, .time = 400, .ease = ease::inOutQuad});
}

void vAdoption::closeEggStat() {
  benabled = false;
  egui->fadeOut();
  move(*gamelayer->ui, {.alpha = 1, .time = 300, .delay = 200});
  if (!viewOnly()) showHouseCoins();
}

void vAdoption::returnEgg() {
  move(*egui->stand, {.x = carouselX, .y = 0, .scale = 1, .time = 310, .delay = 200, .onComplete = [this] {
                        gamelayer->add(eggs[*selectegg].figure);
                        selectegg.reset();
                        std::exchange(egui, nullptr)->destroy();
                        benabled = true;
                      }});
}

// Adopting

void vAdoption::nameEgg() {
  closeEggStat();
  if (!basketFor(*house, APP->session.basketid)) return refuse("adoptionNoBasket");
  namingDialog =
      APP->dialogs->open<dialogEggNaming>({.fn = whileHere([this](const std::string& given) { adoptEgg(given); })});
}

void vAdoption::adoptEgg(const std::string& given) {
  const eggOffer& offer = eggs[*selectegg].offer;
  const bool hauntingAdoption =
      wish.eggToBuy == "phantom" && house->housetype == "haunted" && HauntingEvents::isHauntingEventActive(*house);
  const auto note = [&](auto& egg) {
    post(evtEggAdopted{house, egg, wish.eggToBuy, hauntingAdoption});
    if (hauntingAdoption) HauntingEvents::endHauntingEvent(*house, true);
  };
  if (!adopt(offer, given, note)) return refuse("adoptionErrorBody");
  if (inFirstPlay()) APP->tutorial->finished();
  APP->loadView("vGame");
}

void vAdoption::refuse(const char* reason) {
  openPopup(popups::Ok, {.title = L("adoptionErrorTitle"), .body = L(reason)});
  returnEgg();
}
