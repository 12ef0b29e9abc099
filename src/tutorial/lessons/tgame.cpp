/*
 * Leads the player through the care of the egg as a table of steps. `run` enters a step: it moves
 * to the step's room, sets drawer and doors and calls the step's enter method. From then on
 * `watch` repeats the settings on every frame and calls the step's test, if it has one. Popup
 * answers, tests and delayed calls lead to the next `run`. Progress is kept in the mark "gametut",
 * from which `onStart` finds the step to go on with.
 */
#include "tutorial/lessons/tgame.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "care/activities/mgtickle2.h"
#include "care/meters/meterhp.h"
#include "care/nav/supernav.h"
#include "care/rooms/svnursery.h"
#include "care/vgame.h"
#include "data/events/activities.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "egg/tumbkinactor.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "stage/shape.h"
#include "tutorial/lessons/progress.h"
#include "ui/inks.h"
#include "ui/popups.h"

namespace {

constexpr int apples = 3;
constexpr double moodBelowBase = 500;

// The row hangs under the piece named `below` and takes `stat` as its own name, so the next row
// can hang under it. The text gets .75 * 912 - 50 = 634 of width.
layoutPiece meterRow(const std::string& stat, const std::string& text, const std::string& below, double gap) {
  constexpr double iconWidth = 50;
  const layoutPiece icon{
      .name = "icon", .type = pieces::image, .width = iconWidth, .filename = "art/menus/meter/icon" + stat + ".png"};
  const layoutPiece words{.name = "label",
                          .type = pieces::text,
                          .width = .75 * 912 - iconWidth,
                          .anchorX = anchor{standing::rightExternal, {"icon"}, 15},
                          .anchorY = anchor{standing::center, {"icon"}},
                          .text = text,
                          .font = face::Andes,
                          .bold = face::AndesExtraBold,
                          .fontSize = 30,
                          .fontColor = inks::text};
  return {.name = stat,
          .type = pieces::group,
          .anchorX = anchor{standing::center, {below}},
          .anchorY = anchor{standing::bottomExternal, {below}, gap},
          .children = {icon, words}};
}

// The pieces form a chain by name: title, body, energy, mood, food. Renaming or removing one
// breaks the anchor of the next.
popupLayout metersExplained() {
  const layoutPiece body = popups::body().with({.anchorX = anchor{standing::center, {"background"}, 0},
                                                .anchorY = anchor{standing::bottomExternal, {"title"}, 10},
                                                .fontSize = 30,
                                                .align = alignment::centre});
  return {popups::background(),
          popups::title(),
          popups::buttons({popups::ok()}),
          body,
          meterRow("energy", L("tutGameEnergy"), "body", 14),
          meterRow("mood", L("tutGameMood"), "energy", 8),
          meterRow("food", L("tutGameFood"), "mood", 8)};
}

/// At half strength, and it misses a blip twice a second.
void showHeartbeat(group& in, point size) {
  constexpr double health = 10;
  const auto meter = make<meterHP>({.at = {.parent = std::static_pointer_cast<group>(in.self())}});
  in.setScale(size.x / meter->width);
  meter->setMaxHP(2 * health);
  meter->setEggStatHP(health);
  // Runs every 100 ms, and each fifth tick shows 9 instead of 10. The place is set anew each time,
  // so it follows the screen's left edge.
  auto beat = [it = meter.get(), ticks = 0]() mutable {
    it->x = it->width / 2 + AS::screen().left;
    it->y = it->bg->height() / 2;
    it->update();
    it->setHP(++ticks % 5 == 0 ? health - 1 : health);
  };
  // Places the meter at once instead of after the first 100 ms.
  beat();
  meter->every(100, beat);
}

}  // namespace

// `enter` is called once, `test` on each frame unless it is null. `saved` is the mark to resume
// from and often names an earlier step: "feed2" resumes at "feed1", where the apples are given. An
// empty tab hides the drawer, an empty door locks the navigation. `prev` and `next` serve the keys
// of `showDebug`. The table is static, so `at` may point into it.
const std::vector<tGame::step>& tGame::steps() {
  using T = tGame;
  // clang-format off
  static const std::vector<step> all{
    // name           enter              test               saved         room        tab       door        prev             next
    {"intro",         &T::intro,         nullptr,           "intro",      "nursery",  "",       "",         "intro",         "stats"},
    {"stats",         &T::stats,         nullptr,           "stats",      "nursery",  "",       "",         "intro",         "hpbar"},
    {"hpbar",         &T::hpbar,         nullptr,           "hpbar",      "nursery",  "",       "",         "stats",         "tickle1"},
    {"tickle1",       &T::tickle1,       &T::watchTickling, "tickle1",    "nursery",  "",       "",         "hpbar",         "tickle2"},
    {"tickle2",       &T::tickle2,       nullptr,           "tickle1",    "nursery",  "",       "",         "tickle1",       "feed1"},
    {"feed1",         &T::feed1,         &T::watchDrawer,   "feed1",      "nursery",  "food",   "",         "tickle1",       "navStart"},
    {"feed2",         &T::feed2,         &T::watchFood,     "feed1",      "nursery",  "food",   "",         "feed1",         "navStart"},
    {"feedDone",      &T::feedDone,      nullptr,           "feed1",      "nursery",  "",       "",         "feed1",         "navStart"},
    {"feedOops",      &T::feedOops,      nullptr,           "feed1",      "nursery",  "food",   "",         "feed1",         "navStart"},
    {"navStart",      &T::navStart,      &T::watchDoor,     "navStart",   "nursery",  "",       "bathroom", "feed1",         "bathStart"},
    {"bathStart",     &T::bathStart,     nullptr,           "bathStart",  "bathroom", "hygene", "",         "navStart",      "bathContinue"},
    {"bathContinue",  &T::bathContinue,  &T::watchBath,     "bathStart",  "bathroom", "hygene", "",         "navStart",      "bathEnd"},
    {"bathEnd",       &T::bathEnd,       &T::watchDoor,     "bathStart",  "bathroom", "",       "nursery",  "navStart",      "readStart"},
    {"readStart",     &T::readStart,     &T::watchBook,     "readStart",  "nursery",  "books",  "",         "bathStart",     "readEnd"},
    {"readEnd",       &T::readEnd,       &T::watchDoor,     "readEnd",    "nursery",  "",       "bedroom",  "readStart",     "sleepStart"},
    {"sleepStart",    &T::sleepStart,    &T::watchRocking,  "sleepStart", "bedroom",  "",       "",         "readStart",     "sleepContinue"},
    {"sleepContinue", &T::sleepContinue, &T::watchSleep,    "sleepStart", "bedroom",  "",       "",         "readStart",     "sleepWake"},
    {"sleepWake",     &T::sleepWake,     &T::watchWaking,   "sleepStart", "bedroom",  "",       "",         "sleepContinue", "sleepEnd"},
    {"sleepEnd",      &T::sleepEnd,      nullptr,           "hatchStart", "bedroom",  "",       "",         "sleepWake",     "hatchStart"},
    {"hatchStart",    &T::hatchStart,    nullptr,           "hatchStart", "nursery",  "",       "",         "sleepStart",    "hatchContinue"},
    {"hatchContinue", &T::hatchContinue, nullptr,           "hatchStart", "nursery",  "",       "",         "hatchStart",    "endTutorial"},
    {"endTutorial",   &T::hatch,         nullptr,           "hatchStart", "nursery",  "",       "",         "",              ""}};
  // clang-format on
  return all;
}

/// Of a mark that is no step, the first step whose name begins most like it.
std::string tGame::resumeAt(const std::string& mark) {
  const auto likeness = [&mark](const step& s) {
    const auto shared = std::ranges::mismatch(mark, s.name).in1 - mark.begin();
    // Fewer than three shared letters count as none. "feed9" shares four with several steps, and
    // the first of them, "feed1", wins; an empty mark scores 0 everywhere and gives "intro".
    return shared < 3 ? 0 : shared;
  };
  // Returns the step's `saved`, not its name, so "feedDone" leads to "feed1".
  return std::ranges::max_element(steps(), {}, likeness)->saved;
}

tGame::tGame(vGame& h, bool withBar) : tBase(h), host(h), egg(h.egg), debug(withBar) {}

void tGame::onStart() {
  APP->session.intutorial = true;
  APP->items->load({"tutorial"}, true);
  hear<bookread>([this] {
    // A book can be read in other steps too; there it must not move the lesson on.
    if (state() == "readStart") bookWasRead();
  });
  if (debug) showDebug();
  const std::string mark = progress::of("gametut"), first = resumeAt(mark);
  // An empty mark is a fresh start and needs no warning.
  if (!mark.empty() && mark != first) Log::warn("The care tutorial goes on at {} instead of {}", first, mark);
  run(first);
}

void tGame::run(const std::string& name) {
  // The name has to be in the table, for the result of the search is used unchecked.
  at = &*std::ranges::find(steps(), name, &step::name);
  enter(name);
  lasttr = 0;
  // With the debug bar, steps can be skipped, so the mark follows each jump. Otherwise the steps
  // book it themselves as they are completed.
  if (debug) progress::save("gametut", at->saved);
  if (sleeps() && at->room != "bedroom") egg->idle();
  // Without a room on show yet, the first one appears at once.
  host.gotoRoom(at->room, {.immediate = !host.sv});
  if (at->tab.empty() && host.inv) host.inv->clearItem();
  // Done before the enter method, so that it finds drawer and doors already set for its step.
  setControls();
  (this->*at->enter)();
}

void tGame::runAfter(double ms, const std::string& name) {
  afterwards(ms, [this, name] { run(name); });
}

void tGame::watch() {
  setControls();
  // Comes last, as a test may call `run` and so change `at`.
  if (at->test) (this->*at->test)();
}

/// On every frame, for rooms and activities switch things on as they come and go.
void tGame::setControls() {
  const bool tickle = state().starts_with("tickle");
  // Both tickling steps leave a running tickle alone; any other step ends it.
  if (!tickle) tickling().stop();
  tickling().enable(tickle);

  inventory& drawer = *host.inv;
  if (at->tab.empty())
    host.hideInv();
  else
    host.showInv();
  // The menu is set only when it differs, since this runs on every frame.
  if (!at->tab.empty() && (drawer.tabs.size() != 1 || drawer.tabs[0].tid != at->tab)) drawer.setMenu({at->tab});

  if (!host.nav) return;
  // While the player is not yet in the step's room, no door may be used. After that only the room
  // menu and the step's own door are enabled.
  if (at->door.empty() || host.curroom != at->room)
    host.nav->disable();
  else
    host.nav->enable(std::vector<std::string>{"roomsmenu", at->door});
}

void tGame::give(const std::string& item, int count) {
  // The same table that `onStart` has loaded.
  host.house->updateItem(item, {.table = "tutorial", .count = count});
}

void tGame::setBelowBase(eggstat stat, double by) { egg->set(stat, egg->spec(stat).base - by); }

void tGame::pointAtDrawer() {
  const point tab = point{AS::screen().left + 70, AS::screen().top + 165};
  // The hand sets off after 300 ms, arrives at 1000 and goes at 1650, because `autod` is on by
  // default.
  showHand()->travel({.from = {AS::w45, AS::h50}, .to = tab, .time = 700, .delay = 300, .hold = 650});
}

// The meters

void tGame::intro() {
  clearDialog();
  // Leaves the step by the timer rather than from inside `run`, which is still calling this
  // method.
  afterwards(1, [this] {
    progress::save("gametut", "stats");
    run("stats");
  });
}

void tGame::stats() {
  replaceDialog(openPopup(metersExplained(),
                          {.title = L("tutGameStats"), .body = L("tutGameStatsDesc"), .ok = whileHere([this] {
                                                                                        // Booked on the answer only, so a player who leaves
                                                                                        // while the popup is open sees it again.
                                                                                        progress::save("gametut",
                                                                                                       "hpbar");
                                                                                        runAfter(1, "hpbar");
                                                                                      })}));
}

void tGame::hpbar() {
  const auto goOn = [this] {
    progress::save("gametut", "tickle1");
    runAfter(100, "tickle1");
  };
  const auto p = openLargePopup({.says = about("tutGameHPBar"), .icon = "art/menus/meter/bghp.png", .onRelease = goOn});
  // The icon named above only lends its place and size; `replaceIcon` hides it and the beating
  // meter stands there instead.
  const auto [place, size] = replaceIcon(*p);
  showHeartbeat(*place, size);
}

// Tickling

mgTickle2& tGame::tickling() const { return dynamic_cast<mgTickle2&>(*host.ticklemg); }

void tGame::tickle1() {
  setBelowBase(eggstat::mood, moodBelowBase);
  openLargePopup({.says = about("tutGameTickle1"), .icon = "art/tut/tickle.png", .onRelease = [this] {
                    // The waiting time starts afresh here, so what passed while the popup was open
                    // does not count.
                    lasttickle.reset();
                    // One hand serves for all legs, so it must not destroy itself at the end of
                    // the first.
                    zigzag(0, showHand({.autod = false}));
                  }});
}

void tGame::zigzag(std::size_t leg, const std::shared_ptr<finger>& with) {
  static constexpr std::array<point, 6> corners{{{AS::w50, AS::h40},
                                                 {AS::w30, AS::h55},
                                                 {AS::w65, AS::h55},
                                                 {AS::w35, AS::h60},
                                                 {AS::w60, AS::h70},
                                                 {AS::w40, AS::h75}}};
  // Six corners make five legs, 0 to 4; the call with leg 5 takes the hand away.
  if (leg + 1 == corners.size()) return removeHand();
  // Subtracting `tip` puts the fingertip, not the hand's middle, on the corner. A hold of 0 still
  // differs from none: the stop then comes by a timer, not from within the move's completion. The
  // callback is stored in the hand itself, so it takes a plain pointer; a shared one would let the
  // hand keep itself alive.
  with->travel({.from = corners[leg] - finger::tip,
                .to = corners[leg + 1] - finger::tip,
                .time = 200,
                .delay = leg == 0 ? 300. : 0.,
                .hold = 0,
                .fn = with->whileHere([this, leg, it = with.get()] { zigzag(leg + 1, it->self<finger>()); })});
}

void tGame::watchTickling() {
  // While nobody tickles, the idle time runs. After `B.tutTickleTimeout` the step is shown again,
  // unless a popup is open; then the count just begins anew.
  if (!tickling().tickling) {
    lasttr = 0;
    if (!lasttickle) lasttickle = APP->gtime;
    if (APP->gtime - *lasttickle <= B.tutTickleTimeout) return;
    lasttickle.reset();
    if (!dialog) run("tickle1");
    return;
  }
  lasttickle.reset();
  const double ratio = tickling().tickles / tickling().tickleMax;
  if (ratio > .8) return run("tickle2");
  // A ratio of .6 passes two of the limits and gives band 2.
  const int band = (ratio > .2) + (ratio > .5) + (ratio > .7);
  // Only the next higher band is answered, so a line is not repeated on each frame. Letting go
  // sets `lasttr` back to 0.
  if (band != lasttr + 1) return;
  lasttr = band;
  hit(band == 1 ? L("tutKeepGoing") : band == 2 ? L("tutDoingGreat") : L("tutAlmostThere"));
}

void tGame::hit(const std::string& text) {
  // Walks over a copy, because destroying a child changes the list itself.
  for (auto& before : std::vector(ui->children()))
    if (before->id == "praise") before->destroy();
  const auto line = ui->add<group>({.at = {.x = AS::w50, .y = AS::h25, .id = "praise"}});
  line->touchable = false;
  // The dark text is added first and the white one 3 up and left of it, which makes a shadow.
  for (auto& [shift, ink] : {std::pair{0., inks::text}, {-3., inks::white}})
    line->add<label>({.text = text, .font = face::BangoPro, .size = 80, .ink = ink, .at = {.x = shift, .y = shift}});
  move(*line, {.alpha = 0, .time = 1200, .delay = 400});
  // Ends at 2000 ms, after the fade is over at 1600, so this move is the one that removes the
  // line.
  move(*line, {.y = AS::h25 - 100, .time = 1800, .delay = 200, .onComplete = [it = line.get()] { it->destroy(); }});
}

void tGame::tickle2() {
  setBelowBase(eggstat::mood, moodBelowBase);
  openSmallPopup({.says = about("tutGameTickle2"), .onRelease = [this] {
                    // Until Next is pressed the mark stays at "tickle1", and the tickling would be
                    // done again.
                    progress::save("gametut", "feed1");
                    runAfter(750, "feed1");
                  }});
}

// Feeding

std::shared_ptr<svNursery> tGame::nursery() const { return std::dynamic_pointer_cast<svNursery>(host.sv); }

void tGame::feed1() {
  give(B.tutFoodId, apples);
  setBelowBase(eggstat::food, B.tutEatSubtract);
  // After `feedOops` the step is repeated once without its popup; the question mark still offers
  // it, and the exchange makes the following time normal again.
  if (std::exchange(quiet, false)) return addQMark();
  openLargePopup(
      {.says = about("tutGameFeed1"), .icon = "art/tut/apple.png", .onRelease = [this] { pointAtDrawer(); }});
}

void tGame::watchDrawer() {
  // There is no nursery while another room is shown, so it is asked for first.
  if (nursery() && nursery()->swirl) run("feed2");
}

/// Only the lower half of the strip is in the window, for the food has to pass below it.
void tGame::feed2() {
  const point middle{host.actor->x, host.actor->y - 250};
  // Begins at the top and makes three laps of 1500, one and two more. The tip is subtracted so
  // that the fingertip draws the circle.
  showHand()->circle({.centre = middle - finger::tip, .radius = 225, .start = -90, .time = 1500, .loop = 2});
  openSmallPopup({.says = about("tutGameFeed2"),
                  .stands =
                      [](const box& window) {
                        return point{AS::w50, window.top + AS::h1};
                      },
                  .scale = .9,
                  .nobuttons = true});
}

void tGame::watchFood() {
  const auto room = nursery();
  // The swirl is gone: if the egg chews, it got the food. If not, or if the nursery itself is
  // gone, the step counts as missed.
  if (!room || !room->swirl) run(room && room->ischewing() ? "feedDone" : "feedOops");
}

void tGame::feedDone() {
  clearDialog();
  give(B.tutFoodId, apples);
  // Leaves three seconds for the chewing before the lesson moves on.
  runAfter(3000, "navStart");
}

void tGame::feedOops() {
  give(B.tutFoodId, apples);
  openLargePopup({.says = about("tutGameFeedOops"), .icon = "art/tut/apple.png", .onRelease = [this] {
                    // This popup has just explained the feeding, so `feed1` shall not open its
                    // own. The short delay lets the OK handler finish first.
                    quiet = true;
                    runAfter(2, "feed1");
                  }});
}

// For developers

void tGame::showDebug() {
  // `leadsTo` is a function because `at` changes: the target is looked up on each touch, not when
  // the key is built.
  const auto key = [this](const std::string& text, double dx, std::function<std::string()> leadsTo) {
    const auto g = ui->add<group>({.at = {.x = AS::w50 + dx, .y = AS::h5, .id = "tut_" + text}});
    const auto words = g->add<label>({.text = text, .font = face::AndesExtraBold, .size = 20, .ink = inks::white});
    // Comes after the label because it needs its width; the index puts it behind the words.
    g->add<rectangle>({.width = words->width() + 20,
                       .height = 50,
                       .corner = 16,
                       .look = {.fill = color{.039f, .039f, .392f}, .stroke = color{1, 1, 1, .588f}, .strokeWidth = 2},
                       .at = {.index = 1}});
    g->onTouch([this, leadsTo](touch& t) {
      if (t.phase != touch::began) return true;
      APP->audio->play("uibeep");
      // The last step has neither `prev` nor `next`, so these keys do nothing there.
      if (const std::string name = leadsTo(); !name.empty()) run(name);
      return true;
    });
  };
  key("prev", -60, [this] { return at->prev; });
  key("new", 18, [] { return "intro"; });
  key("repeat", 98, [this] { return state(); });
  key("next", 190, [this] { return at->next; });
}
