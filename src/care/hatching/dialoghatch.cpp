#include "care/hatching/dialoghatch.h"
#include <stdexcept>
#include "app/app.h"
#include "app/audio.h"
#include "app/fonts.h"
#include "care/hatching/eggcrackpieces.h"
#include "data/booking.h"
#include "data/critterdata.h"
#include "data/events/screens.h"
#include "data/modelegg.h"
#include "egg/critter.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/layer.h"
#include "framework/localizer.h"
#include "stage/label.h"
#include "ui/button.h"
#include "ui/parts/parteggpiece.h"

namespace {

constexpr double spinontime = 300, sparktimer = 500;
constexpr int sparkrange = 400;

double any(long long low, long long high) { return static_cast<double>(anyOf(low, high)); }
double anyUpTo(double most) { return any(0, std::llround(most)); }
double middleY() { return (AS::height + AS::screen().top) / 2; }

/// Shell and coins, then the creature, then confetti, sparkles and smoke.
depth ceremonyOrder(const qvSpriteBase& s) { return {dynamic_cast<const Critter*>(&s) ? 1 : 2 * showOrder(s).rank}; }

/// White with a dark edge; it stands by its middle.
std::shared_ptr<group> makeText(group& into, const std::string& text, double size,
                                const char* font = face::AndesExtraBold) {
  const auto all = into.add<group>({.at = {.x = AS::w50}});
  for (const point by : {point{-3, -3}, {0, -3}, {3, -3}, {-3, 0}, {3, 0}, {-3, 3}, {0, 3}, {3, 3}, {0, 0}}) {
    const color ink = by == point{} ? inks::white : inks::text;
    all->add<label>({.text = text, .font = font, .size = size, .ink = ink, .at = {.x = by.x, .y = by.y}});
  }
  return all;
}

void narrow(node& text) { AS::scaleTo(text, text.width(), AS::w90, 1); }

struct flyingShell : parteggpiece {
  flyingShell(point at, const std::shared_ptr<node>& piece)
      : parteggpiece({.at = {.x = at.x, .y = at.y, .loose = true}, .gy = 0}, piece) {
    ignoreTop = false;
    rot = any(-400, 400);
  }
};

}  // namespace

void pushAway(qv2DLayer& layer, const std::shared_ptr<qvParticleBase>& particle, point centre, double speed) {
  const point away = point{particle->x, particle->y} - centre;
  const point push = away == point{} ? point{speed, 0} : away.normalize() * speed;
  particle->applyImpulseV({push.x, push.y, 0});
  layer.add(particle);
}

point closeTo(point at) { return {at.x + any(-5, 5), at.y + any(-10, 2)}; }

dialogHatch::dialogHatch(const Args& a)
    : dialogBase({}),
      egg(a.egg ? a.egg : APP->session.egg),
      house(a.house ? a.house : APP->sessionHouse()),
      critter(getCritterFromEgg(*egg)) {
  if (!critter) throw std::runtime_error("Cannot find critter!");
  bg->alpha = 0;
  bg->hitTestable = true;
  APP->session.critter = critter->data;
  APP->session.room.clear();
  egg->unwatch();

  spin = gui->add<image>({.file = "art/menus/hatch/spinner.png",
                          .at = {.x = AS::w50, .y = (AS::height - 80) * .55, .scale = .001, .alpha = 0}});
  gamelayer = make<qv2DLayer>({.at = {.parent = gui}, .timek = 2.5, .order = ceremonyOrder});
  critter->ui->visible = false;
  gui->insert(critter->ui);
  writeTexts();
  showEgg(a.fromHouse);
  pictures = {eggcrackpieces::preload(), preloadParts({"partsmoke", "parthatchsparkle", "partconfetti"})};

  // The back key presses a dialog's only button: this one does nothing.
  buttons.push_back({"ok", gui->add<button>({.width = 1, .height = 1, .enabled = false, .at = {.visible = false}})});
  after(a.fromHouse ? 700 : 0, [this] { after(0, [this] { explode(); }); });
  announce();
}

/// A ceremony that was cut off is held again, but the egg counts only once.
void dialogHatch::announce() {
  if (egg->session.contains("hatchAnnounced")) return;
  book([this] {
    egg->session["hatchAnnounced"] = true;
    post(evtEggHatched{egg});
  });
}

void dialogHatch::writeTexts() {
  tui = gui->add<group>({.at = {.visible = false}});
  const auto congrats = makeText(*tui, L("hatchCongrats"), 56, face::BangoPro);
  narrow(*congrats);
  line = makeText(*tui, egg->name + " " + L("hatchedInto"), 36);
  narrow(*line);
  followWindow(*this, [this, congrats](const box& window) {
    congrats->y = window.top + congrats->height() / 2 - 2;
    line->y = congrats->y + (congrats->height() + line->height()) / 2 - 8;
  });
  title2 = makeText(*tui, L("critTitle_" + critter->def.id), 72);
  narrow(*title2);
  title2->y = AS::height - 10 - title2->boundsInParent().height() / 2;
}

void dialogHatch::showEgg(bool fadesIn) {
  actor = getFreshActor(egg, {.at = {.parent = gui, .x = AS::w50, .y = AS::height - 30}});
  actor->update();
  actor->busy = true;
  actor->setMood("hatchstare");
  for (int piece = 1; piece <= eggcrackpieces::total; ++piece) eggcrackpieces::getPiece(piece, *actor->bodyui);
  if (fadesIn) move(*actor->ui, {.alpha = 0, .time = 500, .delay = 300, .from = true});
}

void dialogHatch::update() {
  dialogBase::update();
  spin->rotation += 1;
  if (actor) actor->update();
  gamelayer->update();
}

void dialogHatch::explode() {
  spin->alpha = 1;
  move(*spin, {.scale = 1, .time = spinontime});
  APP->audio->play("explosion");
  const point centre = actor->bodyui->toContent({0, actor->getMouthY()});
  throwShell(centre);
  std::exchange(actor, nullptr)->destroy();

  tui->visible = true;
  move(*title2, {.alpha = 0, .time = 300, .delay = 2000, .from = true});
  explodeSmoke(centre - point{0, 200}, 6, 80);
  explodeSmoke(centre - point{0, 200}, 10, 8);
  showCritter();
  after(sparktimer + any(-sparkrange, sparkrange), [this] { spark(); });
  offerArrow();
  rewardCoin(50);
}

void dialogHatch::throwShell(point centre) {
  for (int piece = 1; piece <= eggcrackpieces::total; ++piece) {
    const auto picture = eggcrackpieces::cutOut(piece, egg->bodydata().bodyimg, actor->body->tint);
    const point at = actor->bodyui->toContent(eggcrackpieces::placeOf(piece));
    pushAway(*gamelayer, makeFrom<flyingShell>(at, picture), centre, 1000);
  }
}

void dialogHatch::explodeSmoke(point at, int count, int spread) {
  for (int i = 0; i < count; ++i) {
    const auto puff =
        makePart("partsmoke", {.at = {.x = at.x + any(-spread, spread), .y = at.y + any(-spread, spread / 4)}});
    pushAway(*gamelayer, puff, at, any(50, 800));
  }
}

/// As large as it fits between the lines of text.
void dialogHatch::showCritter() {
  image& icon = *critter->icon;
  icon.y = 0;
  icon.setScale(.01);
  followWindow(*this, [this, &icon, time = 1333.](const box&) mutable {
    const double from = line->boundsInParent().bottom, to = title2->boundsInParent().top + 4;
    moves().cancel(icon);
    move(icon, {.scale = std::min(640 / icon.width(), (to - from) / icon.height()), .time = std::exchange(time, 1)});
    critter->x = AS::w50, critter->y = (from + to) / 2;
  });
  gamelayer->add(critter);
  critter->update();
}

void dialogHatch::offerArrow() {
  const auto arrow = gui->add<button>(
      {.defaultFile = "art/menus/nextarrow.png", .onRelease = [this] { leave(); }, .at = {.alpha = 0, .id = "next"}});
  followWindow(*arrow, [it = arrow.get()](const box& window) { it->x = window.right - 105, it->y = middleY(); });
  arrow->hold(true);
  move(*arrow, {.alpha = 1, .time = 300, .delay = 3000, .onComplete = [arrow] { arrow->hold(false); }});
}

void dialogHatch::leave() {
  close();
  APP->session.egg = egg;
  APP->session.house = house;
  APP->gotoView("vBackyard");
}

/// Only for show: the creature's first reward waits in the backyard.
void dialogHatch::rewardCoin(int count) {
  const auto done = whileHere([this](qvParticleBase& coin, bool, bool) { onCoinDone(coin); });
  gamelayer->emit({.classes = {"partrewardcoin"},
                   .rate = 80,
                   .count = static_cast<double>(count),
                   .x = AS::w50,
                   .y = middleY() + 160,
                   .forMin = {-400, 20, 700},
                   .forMax = {400, 20, 700},
                   .gMin = vector3{0, 0, -600},
                   .gMax = vector3{0, 0, -600},
                   .pargs = {.notouch = true, .fn = done},
                   .efn = [](auto&) { APP->audio->play("coinpickup"); }});
}

void dialogHatch::onCoinDone(qvParticleBase& coin) {
  coin.move(*coin.ui,
            {.x = AS::screen().right, .y = -100, .scale = .1, .time = 300, .onComplete = [&coin] { coin.die(); }});
  after(300, [this, at = point{coin.x, coin.y}] {
    APP->audio->play("cork");
    confetti(at);
    confetti(at);
  });
}

void dialogHatch::confetti(std::optional<point> wanted, bool burst) {
  const point at = wanted ? *wanted : point{anyUpTo(AS::width), anyUpTo(AS::height)};
  for (int i = 0; i < (burst ? 10 : 1); ++i) {
    const point from = closeTo(at);
    const auto piece = makePart("partconfetti", {.at = {.x = from.x, .y = from.y}, .timek = 1.5});
    pushAway(*gamelayer, piece, at, any(300, 700));
  }
}

void dialogHatch::balloon(std::optional<point> wanted) {
  const point from = wanted ? *wanted : point{anyUpTo(AS::width), AS::height + 200};
  const auto pop = whileHere([this](qvParticleBase& it, bool, bool) {
    APP->audio->play(anyOf({"pop1", "pop2"}));
    confetti(point{it.x, it.y}, true);
  });
  gamelayer->add(makePart("partballoon", {.at = {.x = from.x, .y = from.y}, .pargs = {.fn = pop}}));
}

void dialogHatch::spark() {
  const double angle = any(0, 360) * DEG2RAD;
  gamelayer->add(makePart("parthatchsparkle",
                          {.at = {.x = spin->x + 300 * std::cos(angle), .y = spin->y + 300 * std::sin(angle)}}));
  after(sparktimer + any(-sparkrange, sparkrange + 200), [this] { spark(); });
}
