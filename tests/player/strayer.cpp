#include "strayer.h"
#include <fmt/ranges.h>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <numbers>
#include "app/app.h"
#include "app/social.h"
#include "followhand.h"
#include "framework/inspector.h"
#include "stage/alert.h"
#include "stage/screen.h"
#include "stage/touch.h"
#include "ui/addondialog.h"
#include "ui/popup.h"

using nlohmann::json;
using stage::point;

namespace {

constexpr int turnsForTheWayHome = 120;
constexpr int longestCover = 30 * stage::framesPerSecond;  // while no request is under way

std::string words(point p) { return fmt::format("{:.0f} {:.0f}", p.x, p.y); }

/// Null when the screen that offers it is not there.
json valueOf(const std::string& path) {
  try {
    return inspector::get(path);
  } catch (const std::runtime_error&) {
    return {};
  }
}

std::string textOf(const std::string& path) {
  const json value = valueOf(path);
  return value.is_string() ? value.get<std::string>() : "";
}

/// The popup or dialog that wants an answer; else the whole stage.
std::shared_ptr<stage::node> front() {
  if (stage::alertShows()) return stage::root();
  if (const auto p = getActivePopup()) return p;
  if (!APP->dialogs->dialogs().empty()) return APP->dialogs->dialogs().back()->gui->parent()->self();
  return stage::root();
}

std::vector<seen> thingsToTouch(const std::shared_ptr<stage::node>& in = front()) {
  auto things = lookAround(in);
  std::erase_if(things, [](const seen& s) { return !s.touchable || s.place.width() > 4000; });
  return things;
}

/// From the view to what lies on top of it.
std::vector<std::string> whereabouts() {
  std::vector<std::string> all{(APP->session.visiting ? "visit " : "view ") + textOf("view")};
  for (const std::string kind : {"room", "activity"})
    if (const auto name = textOf("care." + kind); !name.empty()) all.push_back(kind + " " + name);
  if (!APP->dialogs->dialogs().empty()) all.push_back("dialog " + APP->dialogs->dialogs().back()->title);
  if (const auto p = getActivePopup()) all.push_back("popup " + p->title);
  if (stage::alertShows()) all.push_back("dialog of the device");
  for (auto& name : all) std::ranges::replace(name, '\n', ' ');
  return all;
}

bool handShows() { return lessonWaits(); }
std::string placeNow() { return fmt::format("{}", fmt::join(whereabouts(), ", ")); }

/// It leaves the screen, or brings something in front of it.
bool leadsOn(const seen& s) {
  constexpr std::string_view ways[] = {"back",     "ok",       "cancel",   "play",        "places",
                                       "wyndholm", "home",     "building", "basket",      "referral",
                                       "guests",   "invite",   "row",      "visitNext",   "pail",
                                       "bowl",     "portrait", "heart",    "encyclopedia"};
  return std::ranges::any_of(ways, [&](auto way) { return s.id.starts_with(way); });
}

bool popupFades() {
  const auto p = getActivePopup();
  return p && !p->isEnabled();
}

}  // namespace

void strayer::begin(int turns) {
  memory.turns = turns;
  memory.haste = luck.chance(.3) ? .03 : .3;  // only a calm player gets far into a minigame
  if (luck.chance(3 * memory.haste)) burst = static_cast<int>(luck.whole(2, 4));
  memory.patience = turnsForTheWayHome;
}

bool strayer::next(std::string& line, bool gameRuns) {
  while (lines.empty() && memory.patience > 0) {
    if (gameRuns) {
      turn();
    } else {
      say("clock " + oneOf({"+1s", "+1m", "+20m", "+5h", "+30h", "+9d", "-2h", "-3d"}));
      say("start");
    }
  }
  if (lines.empty()) return false;
  if (const auto now = gameRuns && stage::fingers::down(0) ? textOf("care.activity") : "";
      std::exchange(activity, now) != now && !now.empty())
    lines.push_front("# activity " + now);  // most end when the finger is lifted
  line = lines.front();
  lines.pop_front();
  return true;
}

float& strayer::tried(const std::string& what) {
  return memory.tried[std::hash<std::string>{}(what) % memory.tried.size()];
}

std::string strayer::oneOf(std::initializer_list<const char*> words) {
  return words.begin()[luck.whole(0, std::ssize(words) - 1)];
}

/// A touch that has led to a place where he has seldom been hardly counts as tried.
void strayer::notice() {
  const auto all = whereabouts();
  const std::string before = std::exchange(place, placeNow());
  const float stayed = tried(place)++;
  if (place != before) {
    for (auto& name : all) say("# " + name);
    if (!lastTouched.empty() && stayed < 20 && all.back().find("popup") != 0) tried(lastTouched) -= .8f;
    if (stayed == 0 && !std::getenv("STRAY_BLIND")) stage::screen::draw();
  }
  lastTouched.clear();
}

const seen* strayer::leastTried(const std::vector<seen>& things) {
  const seen* best = nullptr;
  double least = 1e9;
  for (auto& s : things) {
    const std::string name = place + (s.id.empty() ? words(s.place.centre() * .01) : s.id);
    const bool leaves = s.id == "back" || s.id == "cancel" || s.id == "close";
    const double tries = tried(name) + luck.between(0, 1.5) + (s.id.empty() || leaves ? .7 : 0);
    if (tries < least) {
      least = tries;
      best = &s;
      lastTouched = name;
    }
  }
  if (best) ++tried(lastTouched);
  return best;
}

/// Anywhere, without a thing.
point strayer::on(const seen* thing) {
  const stage::box all = stage::screen::whole(), b = thing ? thing->place : all;
  const double spread = thing ? .2 : .5;
  const double x = b.centre().x + b.width() * luck.between(-spread, spread);
  const double y = b.centre().y + b.height() * luck.between(-spread, spread);
  return {std::clamp(x, all.left + 1, all.right - 1), std::clamp(y, all.top + 1, all.bottom - 1)};
}

/// Three times in four on something that leads on. What lies behind a fading popup is a target too.
point strayer::onAWay() {
  auto things = popupFades() ? thingsToTouch(stage::root()) : thingsToTouch();
  if (luck.chance(.75) && std::ranges::any_of(things, leadsOn)) std::erase_if(things, std::not_fn(leadsOn));
  return on(things.empty() ? nullptr : &things[static_cast<std::size_t>(luck.whole(0, std::ssize(things) - 1))]);
}

void strayer::turn() {
  if (lingering > 0) return linger();
  if (sitsOut) return sitOut();
  say("expect order");
  notice();
  sitsOut = APP->loading() ? memory.turns <= 0 || luck.chance(.75) : popupFades() && luck.chance(.5);
  if (sitsOut) return;
  if (burst > 0) return hurry();
  if (memory.turns > 0)
    stray();
  else
    goHome();
}

/// Every train, overlay and fade ends for one who answers what he is asked. In that moment he is most impatient.
void strayer::sitOut() {
  if (APP->loading() || popupFades()) {
    coveredFor += APP->social->socialActionIsPending() ? .05 : 1;
    if (coveredFor > longestCover) return say("fail a dead end: what covers the screen never lifts");
    if (++looks % 20 == 0) answer();
    return say("wait 1f");
  }
  sitsOut = false;
  coveredFor = looks = 0;
  if (memory.turns <= 0 || !luck.chance(2 * memory.haste)) return;
  --memory.turns;
  burst = static_cast<int>(luck.whole(2, 4));
  notice();
  if (luck.chance(.5))
    pause();
  else
    hurry();
}

void strayer::answer() {
  if (front() != stage::root() || stage::alertShows())
    say("tap " + words(on(leastTried(thingsToTouch()))));
  else if (handShows())
    say("follow");
}

/// One move of a burst.
void strayer::hurry() {
  --burst;
  const double r = luck.between(textOf("view") == "vTitle" ? .45 : 0, 1);  // there the back key ends the game
  if (r < .3) {
    say("key back");
  } else if (r < .45) {
    say("press " + words(onAWay()));
    say("key back");
    if (luck.chance(.3)) pause();
    say("release");
  } else if (r < .65) {
    say("press " + words(onAWay()));
    lingering = luck.chance(.5) ? 20 : 120;
    return;
  } else {
    say("tap " + words(onAWay()));
  }
  pause();
}

/// The finger rests until something comes in front of what it has pressed.
void strayer::linger() {
  lingering = placeNow() == place ? lingering - 4 : 0;
  if (lingering > 0) return say("wait 4f");
  say("release");
  pause();
}

void strayer::pause() {
  if (const auto frames = luck.whole(0, 9)) say(fmt::format("wait {}f", frames));
}

void strayer::stray() {
  --memory.turns;
  const double r = luck.unit();
  if (handShows() && luck.chance(.6))
    say("follow");
  else if (textOf("view") == "vGame" && front() != stage::root() && luck.chance(memory.haste / 3))
    say("away 30d");  // the egg dies behind the question
  else if (luck.chance(memory.haste))
    burst = static_cast<int>(luck.whole(2, 4));
  else if (r < .86)
    touch();
  else if (r < .89)
    say(textOf("view") == "vTitle" && luck.chance(.9) ? "shake" : "key back");
  else if (r < .91)
    say(oneOf({"shake", "tilt -40", "tilt 0", "tilt 25", "keydown left", "keyup left", "key right", "key return",
               "key backspace"}));
  else if (r < .92)
    type("");
  else if (r < .935)
    say("set substitute.next " + oneOf({"-1", "-2", "-5", "-6", "-7", "-9", "-101", "2", "[0,-2]"}));
  else
    interrupt();
  if (lines.back() == "close" || lines.back() == "die") return;
  if (burst > 0 && luck.chance(.15) && valueOf("substitute.next").empty()) say("set substitute.next -2");
  if (burst > 0 && luck.chance(.15)) say("clock +11m");  // the station wants new lists
  if (burst == 0) say("wait " + oneOf({"1f", "2f", "4f", "6f", "8f", "8f", "500ms", "1s"}));
}

void strayer::touch() {
  const auto things = thingsToTouch();
  const seen* thing = luck.chance(.9) ? leastTried(things) : nullptr;
  const point p = on(thing);
  const std::string here = words(p), there = words(on(nullptr)), id = thing ? thing->id : "";
  const bool caring = textOf("view") == "vGame" && front() == stage::root();
  const double r = luck.unit();
  if (caring && luck.chance(id.empty() || p.y < 130 ? .5 : .1)) return rub(p);
  if (r < .08 || (id.empty() && r < .4))
    return say(fmt::format("drag {} to {} over {}", here, there, oneOf({"60ms", "200ms", "600ms"})));
  if (r > .97) return say("hold " + here + " 900ms");
  if (r > .92) {
    say("press " + here + " 1");
    say("press " + words(on(leastTried(things))) + " 2");
    if (luck.chance(.3)) say("moveto " + there + " 2");
    if (luck.chance(.3)) say(oneOf({"key back", "away 1m", "wait 1s"}));
    const bool firstFirst = luck.chance(.5);
    say(firstFirst ? "release 1" : "release 2");
    return say(firstFirst ? "release 2" : "release 1");
  }
  say("tap " + here);
  if (r > .85) say("tap " + (luck.chance(.5) ? here : words(on(leastTried(things)))));
  if (id == "email" || id.ends_with("name")) type(id);
}

/// Carries what lies there around the egg and onto it: that feeds, washes, rocks and tickles.
void strayer::rub(point from) {
  const point egg{480, 410};
  const double radius = luck.chance(.5) ? 70 : 230;
  if (luck.chance(.5)) {  // the first thing in a drawer
    if (const auto tabs = lookAround(); const seen* tab = findNamed(tabs, oneOf({"tab_food", "tab_hygene"})))
      say("tap " + words(tab->place.centre()));
    say("wait 500ms");
    from = {70, 70};
  }
  say("press " + words(from));
  say("wait 600ms");
  say("moveto " + words(from + point{0, 60}));
  for (long long i = 0, n = luck.whole(2, 40); i < n; ++i) {
    const double angle = static_cast<double>(i) * std::numbers::pi / 4;
    say("moveto " + words(egg + point{std::cos(angle), std::sin(angle)} * radius));
    say("wait 1f");
  }
  say("moveto " + words(egg));
  if (luck.chance(.1)) say(oneOf({"key back", "away 9h", "wait 2s"}));
  say("release");
}

void strayer::type(const std::string& field) {
  if (field == "email" && luck.chance(.8)) return say(fmt::format("type al{}@home.org", luck.whole(1, 9)));
  say("type " +
      oneOf({"Bo", "Al", "Mimi", "a", "\"  \"", "\"Jörg Überlängenname der Dritte\"", "{}%s<b>\\", "卵🥚"}));
}

void strayer::interrupt() {
  const double r = luck.unit();
  if (r < .35) return say("away " + oneOf({"1s", "1m", "10m", "3h", "9h", "26h", "-1h", "-2d"}));
  if (r < .37) return say("away " + oneOf({"5d", "40d", "400d", "-400d"}));
  if (r < .57) return say("clock " + oneOf({"+1m", "+1h", "+13h", "-1m", "-5h", "-2d"}));
  if (r < .75) return say("window " + oneOf({"960 640", "1138 640", "1024 768", "1280 720", "500 700", "1500 500"}));
  if (r < .85) return say("wait 20s");
  sitsOut = APP->loading() && !APP->social->socialActionIsPending();  // it may be a dead end, which a kill would hide
  if (sitsOut) return;
  say(oneOf({"close", "die"}));
}

/// By the back key, the lessons and what can be seen. He is home when the neighbourhood turns under his finger.
void strayer::goHome() {
  const bool there = textOf("view") == "vNhood" && front() == stage::root() && !stage::alertShows() && !APP->loading();
  const json angle = valueOf("nhood.angle");
  if (there && (std::exchange(wheelWas, angle.get<double>()) != angle.get<double>() && pushed)) {
    memory.patience = 0;
    return;
  }
  pushed = false;
  if (--memory.patience == 0) return say("fail a dead end: no way leads back to a neighbourhood that answers");
  const auto things = thingsToTouch();
  const bool title = textOf("view") == "vTitle";
  if (handShows() && front() == stage::root()) {
    say("follow");
  } else if (there && memory.patience % 4 != 0) {
    pushed = true;
    say(memory.patience % 2 ? "drag 300 330 to 700 330" : "drag 700 330 to 300 330");
  } else if (title && findNamed(things, "play")) {
    say("tap play");
  } else if (const seen* next = front() == stage::root() ? nullptr : findNamed(things, "next");
             next && luck.chance(.5)) {
    say("type Bo");
    say("tap " + words(next->place.centre()));  // it may be fading
  } else if (!title && !there && memory.patience % 3 != 0) {
    say("key back");
  } else {
    const seen* forward = findNamed(things, front() == stage::root() ? "back" : "ok");
    say("tap " + words(on(forward && luck.chance(.6) ? forward : leastTried(things))));
  }
  say(memory.patience % 10 == 0 ? "wait 30s" : "wait 1500ms");
}
