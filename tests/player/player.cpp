/*
 * Plays the lines of a script on a running game. play starts the game, then splits each line into
 * words and hands them to run, which tries the commands that only look before those that act. A
 * command that fails throws misplayed; play catches it, prints the line with what is on screen,
 * and ends the session. The clock, line count and outcome are kept in `state`, from which the
 * caller goes on when the game has closed.
 */
#include "player.h"
#include <fmt/format.h>
#include <cmath>
#include <iostream>
#include <sstream>
#include "eyes.h"
#include "followhand.h"
#include "framework/inspector.h"
#include "framework/log.h"
#include "hand.h"
#include "order.h"
#include "stage/bus.h"
#include "stage/clock.h"
#include "stage/stage.h"
#include "stage/touch.h"

using namespace stage;
using hand::frames;
using nlohmann::json;

namespace {

struct misplayed : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// split leaves the opening quote on a word and drops the closing one. That mark tells a text from
// an id or a number, and it is why messages add only a quote at the end.
bool quoted(const std::string& w) { return !w.empty() && w[0] == '"'; }
bool number(const std::string& w) {
  return !w.empty() && w.find_first_not_of("0123456789.-") == std::string::npos &&
         w.find_first_of("0123456789") != std::string::npos;
}

/// "800ms", "2s", "5m", "3h", "10f" (frames) in milliseconds.
double duration(const std::string& w) {
  std::size_t end = 0;
  double n = 0;
  try {
    n = std::stod(w, &end);
  } catch (const std::exception&) {
    throw misplayed("\"" + w + "\" is no time");
  }
  // What stod has not read is the unit: \"1.5s\" gives 1.5 and \"s\", so 1500. A number without a
  // unit is refused.
  const std::string unit = w.substr(end);
  if (unit == "f") return n * frameTime;
  if (unit == "ms") return n;
  if (unit == "s") return n * 1000;
  if (unit == "m") return n * 60000;
  if (unit == "h") return n * 3600000;
  if (unit == "d") return n * 86400000;
  throw misplayed("\"" + w + "\" is no time");
}

json value(const std::string& w) {
  if (quoted(w)) return w.substr(1);
  // Unquoted words are read as JSON first: 12 is a number and true a boolean, while nursery does
  // not parse and becomes a text. A quoted \"12\" stays a text.
  const json parsed = json::parse(w, nullptr, false);
  return parsed.is_discarded() ? json(w) : parsed;
}

std::string rest(const std::vector<std::string>& w, std::size_t from) {
  std::string out;
  for (std::size_t i = from; i < w.size(); ++i) out += (i > from ? " " : "") + (quoted(w[i]) ? w[i].substr(1) : w[i]);
  return out;
}

}  // namespace

// Cuts `tap \"Play now\" # go` into `tap` and `\"Play now`. A # starts a remark only where a word
// could begin, so a#b stays whole.
std::vector<std::string> split(const std::string& line) {
  std::vector<std::string> out;
  for (std::size_t i = 0; i < line.size();) {
    if (std::isspace(static_cast<unsigned char>(line[i]))) {
      ++i;
    } else if (line[i] == '#') {
      break;
    } else if (line[i] == '"') {
      const auto end = line.find('"', i + 1);
      if (end == std::string::npos) throw misplayed("a quote is open");
      out.push_back(line.substr(i, end - i));
      i = end + 1;
    } else {
      const auto end = line.find_first_of(" \t", i);
      out.push_back(line.substr(i, end - i));
      i = end == std::string::npos ? line.size() : end;
    }
  }
  return out;
}

double clockAfter(const std::string& word, double now) {
  // `now` is in seconds and duration gives milliseconds: +3h adds 10800.
  if (word[0] == '+' || word[0] == '-') return now + duration(word) / 1000;
  const auto t = clock::parse(word);
  if (!t) throw misplayed("\"" + word + "\" is no date");
  return static_cast<double>(t);
}

// Moves `at` past the words it has used, two for a pair of numbers and one for a name, so that the
// caller finds what follows. The place is where the thing is now; the finger does not follow it if
// it moves later.
point player::target(const words& w, std::size_t& at) {
  if (at >= w.size()) throw misplayed("where?");
  if (number(w[at])) {
    if (at + 1 >= w.size() || !number(w[at + 1])) throw misplayed("a place is two numbers");
    const point p{std::stod(w[at]), std::stod(w[at + 1])};
    at += 2;
    return p;
  }
  const std::string name = w[at++];
  const auto all = lookAround();
  const seen* s = quoted(name) ? findText(all, name.substr(1)) : findNamed(all, name);
  if (!s) throw misplayed("there is no " + (quoted(name) ? name + "\"" : name) + " on screen");
  return s->place.centre();
}

void player::touchCommand(const words& w) {
  std::size_t at = 1;
  if (w[0] == "tap" || w[0] == "hold") {
    const point p = target(w, at);
    const double ms = w[0] == "tap" ? 2 * frameTime : at < w.size() ? duration(w[at]) : 800;
    return hand::tap(p, ms);
  }
  if (w[0] == "drag") {
    const point from = target(w, at);
    if (at >= w.size() || w[at++] != "to") throw misplayed("drag … to …");
    // Both ends are looked up before the finger goes down, so a target that appears only during
    // the drag is not found.
    const point to = target(w, at);
    return hand::drag(from, to, at + 1 < w.size() && w[at] == "over" ? duration(w[at + 1]) : 300);
  }
  if (w[0] == "release") {
    fingers::lift(w.size() > 1 ? std::stoi(w[1]) - 1 : 0);
    return frames(1);
  }
  const point p = target(w, at);
  // Scripts count fingers from 1, the stage from 0. Without a number it is the first finger, which
  // tap, hold and drag use as well.
  const int id = at < w.size() ? std::stoi(w[at]) - 1 : 0;
  if (w[0] == "press")
    fingers::press(id, p);
  else
    fingers::moveTo(id, p);
  frames(1);
}

void player::follow(const std::string& until) {
  if (until.empty() && !followHand()) throw misplayed("no lesson waits for a motion");
  // A try without a motion is no failure here, since a drawer or a screen may still be changing;
  // the ten frames give it time. After 60 tries the step counts as stuck. If the step is already
  // reached, nothing is played.
  for (int tries = 0; !until.empty() && inspector::get("tutorial.step") != until; ++tries) {
    if (tries == 60) throw misplayed("the step is still " + inspector::get("tutorial.step").dump());
    followHand();
    frames(10);
  }
}

void player::keyCommand(const words& w) {
  for (const bool down : {true, false}) {
    // `keydown` skips the second round and `keyup` the first, so a plain `key` does both, a frame
    // apart.
    if (w[0] == (down ? "keyup" : "keydown")) continue;
    pressKey({.name = w[1], .down = down});
    frames(1);
  }
}

// Equality allows numbers to differ by less than 1e-9, so that 0.1 + 0.2 is 0.3. With ~ the
// difference may be a hundredth of the wanted value: 200 accepts 198 to 202, and 0 only 0.
void player::compare(const std::string& path, const std::string& how, const std::string& wanted) {
  const json is = inspector::get(path), should = value(wanted);
  bool holds = false;
  if (how == "=")
    holds = is == should ||
            (is.is_number() && should.is_number() && std::abs(is.get<double>() - should.get<double>()) < 1e-9);
  else if (!is.is_number() || !should.is_number())
    throw misplayed(path + " is " + is.dump());
  else if (how == "<")
    holds = is.get<double>() < should.get<double>();
  else if (how == ">")
    holds = is.get<double>() > should.get<double>();
  else if (how == "~")
    holds = std::abs(is.get<double>() - should.get<double>()) <= std::abs(should.get<double>()) / 100;
  else
    throw misplayed("compare with =, <, > or ~");
  if (!holds) throw misplayed(fmt::format("{} is {}, not {} {}", path, is.dump(), how, should.dump()));
}

void player::expect(const words& w) {
  if (w.size() == 2 && w[1] == "closed") {
    // Whoever gets here has a running game. Between sessions the same line is read by
    // waitForStart, which lets it pass.
    throw misplayed("the game still runs");
  } else if (w.size() == 2 && w[1] == "order") {
    if (const std::string wrong = disorder(); !wrong.empty()) throw misplayed(wrong);
  } else if (w.size() >= 3 && w[1] == "view") {
    const json v = inspector::get("view");
    if (v != w[2]) throw misplayed("the view is " + v.dump());
  } else if (w.size() >= 3 && w[1] == "text") {
    if (!findText(lookAround(), w[2].substr(1))) throw misplayed("the text " + w[2] + "\" is not on screen");
  } else if (w.size() >= 4 && w[1] == "no" && w[2] == "text") {
    if (findText(lookAround(), w[3].substr(1))) throw misplayed("the text " + w[3] + "\" is on screen");
  } else if (w.size() >= 3 && w[1] == "popup") {
    const json p = inspector::get("popup");
    if (p != w[2].substr(quoted(w[2]) ? 1 : 0)) throw misplayed("the popup is " + p.dump());
  } else if (w.size() >= 3 && w[1] == "no" && w[2] == "popup") {
    const json p = inspector::get("popup");
    if (!p.is_null()) throw misplayed("the popup is " + p.dump());
  } else if (w.size() >= 4) {
    // Comes last, so that view, text, popup and no are not taken for paths.
    compare(w[1], w[2], w[3]);
  } else {
    throw misplayed("expect what?");
  }
}

/// Commands that only look. False when it is none of them.
bool player::look(const words& w) {
  const std::string& c = w[0];
  if (c == "see") {
    std::cout << describe();
  } else if (c == "shot" && w.size() > 1) {
    if (!screen::shot(w[1])) throw misplayed("no picture could be saved as " + w[1]);
  } else if (c == "get" && w.size() > 1) {
    std::cout << inspector::get(w[1]).dump() << "\n";
  } else if (c == "expect") {
    expect(w);
  } else if (inspector::hasLog(c)) {
    for (auto& line : inspector::take(c)) std::cout << line << "\n";
  } else {
    return false;
  }
  return true;
}

void player::run(const words& w) {
  const std::string& c = w[0];
  if (look(w)) return;
  // Rounded to whole frames; less than half a frame waits for nothing.
  if (c == "wait" && w.size() > 1) return frames(static_cast<int>(std::lround(duration(w[1]) / frameTime)));
  if (c == "tap" || c == "hold" || c == "drag" || c == "press" || c == "moveto" || c == "release")
    return touchCommand(w);
  if (c == "clock" && w.size() > 1) return clock::shift(clockAfter(w[1], clock::wallExact()) - clock::wallExact());
  if (c == "away" && w.size() > 1) {
    // The time has to jump between suspend and resume, so that the game finds it gone when it
    // comes back.
    suspend();
    clock::shift(duration(w[1]) / 1000);
    resume();
    return frames(1);
  }
  if (c == "follow") return follow(w.size() > 1 ? w[1] : "");
  if (c == "start") return;
  if (c == "fail") throw misplayed(rest(w, 1));
  if (c == "close" || c == "die") {
    state.closed = true;
    // Stored before a possible _Exit, which skips the end of play where the clock is saved
    // otherwise.
    state.wall = clock::wallExact();
    // Ends the process without endGame, like a game that is killed. With a complaint pending it
    // returns instead, so that play can report it.
    if (c == "die" && firstComplaint().empty()) std::_Exit(0);
    return;
  }
  if ((c == "key" || c == "keydown" || c == "keyup") && w.size() > 1) return keyCommand(w);
  if (c == "tilt" && w.size() > 1) {
    tilt::lean(std::stod(w[1]), w.size() > 2 ? std::stod(w[2]) : 0);
    return frames(1);
  }
  if (c == "shake") {
    tilt::shake();
    return frames(4);
  }
  if (c == "type") {
    post(typedText{rest(w, 1)});
    return frames(1);
  }
  if (c == "window" && w.size() > 2) {
    screen::resize(std::stoi(w[1]), std::stoi(w[2]));
    post(windowResized{});
    return frames(1);
  }
  if (c == "set" && w.size() > 2) {
    inspector::set(w[1], value(w[2]));
    return frames(1);
  }
  throw misplayed("what is \"" + c + "\"?");
}

void player::play(const std::function<bool(std::string&)>& next) {
  clock::simulate(state.wall);
  // Both the clock and the listeners have to be in place before startGame, or its first moments
  // would run on another time and its errors go unnoticed.
  noteComplaints(state.errorsMeant);
  if (!startGame(options)) {
    state.failed = true;
    return;
  }
  Log::debugLevel = std::max(Log::debugLevel, logLevel::warn);
  frames(2);
  std::string line;
  // `next` is asked last: once the game has closed or quits, no further line may be taken, as it
  // belongs to what comes after this session.
  while (!state.closed && !quitting() && (state.more = next(line))) {
    ++state.line;
    try {
      if (const auto w = split(line); !w.empty()) run(w);
      // Looked at after each line, also an empty one, so that a complaint is reported with the
      // line during which it arose.
      if (!firstComplaint().empty()) throw misplayed(firstComplaint());
    } catch (const std::exception& e) {
      const std::string picture = fmt::format("line{}.failed.png", state.line);
      std::cout << fmt::format("line {}: {}\n  {}\nOn screen ({}):\n{}", state.line, line, e.what(), picture,
                               describe());
      screen::shot(picture);
      state.failed = true;
      break;
    }
  }
  state.wall = clock::wallExact();
  if (!state.errorsMeant) disorder();  // what it finds is a complaint
  endGame();
  // A failed line has been reported already. What is left are complaints from the last check or
  // from endGame itself, which no line has shown.
  if (state.failed || firstComplaint().empty()) return;
  std::cout << fmt::format("line {}, as the game ended: {}\n", state.line, firstComplaint());
  state.failed = true;
}
