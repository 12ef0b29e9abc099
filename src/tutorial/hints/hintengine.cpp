/*
 * Turns game events into runs of a rule's action and follows each run until its last timer or move
 * is over. An event that meets the conditions starts the action at once, or, for a rule that
 * speaks, joins a queue from which takeTurns() starts one speech at a time while the screen is
 * free. During the action, handlerStack tells createTimer() and createTransitionTo() whose run
 * they add to. A completed step goes through stepDone() to finishIfDone(), which counts the run
 * once none of its steps is left.
 */
#include "tutorial/hints/hintengine.h"
#include "app/store.h"
#include "data/booking.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "stage/shape.h"
#include "tutorial/screenisfree.h"

namespace {
/// "  action.show() onTimer() #3"
void note(const char* what, const hintEngine::maker& by, int runId) {
  if (!hintEngine::trace) return;
  const std::string whole = by.function_name(), name = whole.substr(0, whole.find('('));
  Log::debug("  action.{}(){}{}", name.substr(name.find_last_of(": ") + 1), what, runId);
}
}  // namespace

hintEngine::hintEngine(std::vector<tutorialHandler> table) : objects(ui->add<tutorialObjects>({})), actions(*this) {
  objects->pointer->touchable = objects->gesture->touchable = false;
  constexpr double beyondAnyWindow = 8000;
  ui->add<touchArea>({.width = beyondAnyWindow, .height = beyondAnyWindow, .at = {.x = AS::w50, .y = AS::h50}})
      ->onTouch([this](touch& t) { return feel(t); });
  eachFrame([this] {
    if (root()->children().back() != ui) ui->toFront();
    // takeTurns() reads this flag as the frame's answer to whether the screen is free, so it has
    // to be set first.
    objects->visible = screenIsFree();
    takeTurns();
  });

  for (auto& handler : table) {
    insist(!handler.name.empty(), "Tutorial Event Handler must specify a name");
    insist(!handler.event.empty(), "Tutorial Event Handler must specify an event to listen for");
    // Rules and bindings live in std::list because a binding refers to its rule and a listener
    // points to its binding, so neither may move as more are added. A rule with two events gets
    // two bindings, each with its own steps and run numbers, yet both count under the one name.
    rule& r = rules.emplace_back(rule{.handler = std::move(handler)});
    for (auto& listen : r.handler.event)
      listen(*this, [this, b = &handlers.emplace_back(binding{.of = r})](const hintEvent& e) { handle(*b, e); });
  }
}

// Runs

void hintEngine::handle(binding& b, const hintEvent& e) {
  if (!b.of.handler.passes(e, b.of.trigger)) return;
  if (!b.of.handler.speaks) return runActionForHandler(b);
  // Compares rules, not bindings: a second event of a rule that is already speaking or waiting in
  // this view adds nothing.
  const auto same = [&](const speech& s) { return &s.by->of == &b.of && s.inPlace(); };
  if (!(speaking && same(*speaking)) && std::ranges::none_of(waiting, same)) waiting.push_back({&b, APP->currentView});
}

void hintEngine::runActionForHandler(binding& b) {
  if (!b.underWay()) b.steps.clear();  // of runs whose moves were stopped from outside
  const int runId = ++b.runId;
  if (trace) Log::debug("** TUTORIAL ** Executing action {} #{}", b.of.handler.name, runId);
  handlerStack.push_back(&b);
  if (b.of.handler.action) b.of.handler.action(actions, APP->currentView.get());
  // An action that made no steps, for instance because its object was missing, finishes here and
  // still counts.
  finishIfDone(b, runId);
  handlerStack.pop_back();
}

void hintEngine::finishIfDone(binding& b, int runId) {
  if (std::ranges::any_of(b.steps, [runId](auto& s) { return s.second.runId == runId; })) return;
  const tutorialHandler& handler = b.of.handler;
  if (trace) Log::debug("** TUTORIAL ** Finishing action {} #{}", handler.name, runId);
  // The count is raised before the event is posted, so that a listener that asks for the counter
  // finds this run included.
  setLSItem(handler.name, hintCounter(handler.name) + 1);
  if (!handler.count.empty()) saveSoon();
  post(evtHintFinished{handler.name});
  b.of.trigger = {};
}

bool hintEngine::speech::inPlace() const { return view.lock() == APP->currentView; }

void hintEngine::takeTurns() {
  const bool free = objects->visible;
  // A speech cut short goes back to the front and will start from its beginning. After a popup it
  // is thus the next to speak; after a change of view the erase below forgets it.
  if (speaking && speaking->by->underWay()) {
    if (free && speaking->inPlace()) return;
    speaking->by->drop();
    objects->restBubble();
    waiting.push_front(*speaking);
  }
  speaking.reset();
  std::erase_if(waiting, [](const speech& s) { return !s.inPlace(); });
  if (!free || waiting.empty()) return;
  speaking = waiting.front();
  waiting.pop_front();
  runActionForHandler(*speaking->by);
}

// Steps

hintEngine::binding& hintEngine::active() const {
  insist(!handlerStack.empty(), "There must always be an active handler when creating a new timer");
  return *handlerStack.back();
}

void hintEngine::createTimer(double ms, std::function<void()> f, maker by) {
  binding& b = active();
  // The run's number is fixed now, since b.runId may have moved on when the timer fires. Steps can
  // be made only while an action is on the stack: with an empty stack active() throws.
  const int number = ++stepsMade, runId = b.runId;
  note(" createTimer() #", by, runId);
  b.steps[number] = {.runId = runId, .wait = after(std::max(1., ms), [=, this, &b, f = std::move(f)] {
                                       note(" onTimer() #", by, runId);
                                       f();
                                       stepDone(b, number);
                                     })};
}

void hintEngine::createTransitionTo(node& target, moveArgs a, maker by) {
  binding& b = active();
  const int number = ++stepsMade, runId = b.runId;
  note(" createTransitionTo() #", by, runId);
  a.onStart = [=, then = std::move(a.onStart)] {
    note(" onStart() #", by, runId);
    if (then) then();
  };
  a.onComplete = [=, this, &b, then = std::move(a.onComplete)] {
    note(" onComplete() #", by, runId);
    // The step's own ending comes before stepDone(), so hide() has hidden its object by the time
    // the run counts.
    if (then) then();
    stepDone(b, number);
  };
  b.steps[number] = {.runId = runId, .motion = move(target, std::move(a))};
}

/// A step that has cancelled its own rule is no longer listed.
void hintEngine::stepDone(binding& b, int number) {
  // Taken out first, so that finishIfDone() sees only what is left: with three steps, the first
  // two completions return early and the third counts the run.
  const auto done = b.steps.extract(number);
  if (!done) return;
  finishIfDone(b, done.mapped().runId);
}

bool hintEngine::binding::underWay() const {
  return std::ranges::any_of(steps, [](auto& s) { return s.second.wait.running() || s.second.motion.running(); });
}

void hintEngine::binding::drop() {
  // The list is emptied before anything is cancelled, so a stepDone() during the loop would find
  // nothing and count nothing.
  for (auto& [number, s] : std::exchange(steps, {})) {
    s.wait.cancel();
    s.motion.cancel();
  }
}

void hintEngine::cancel(const std::string& name) {
  insist(!name.empty(), "Must specify a handler name");
  // Each event of the rule has its own binding, hence the whole list. A speech that is still
  // waiting has no steps and keeps its place.
  for (auto& b : handlers)
    if (b.of.handler.name == name) b.drop();
}

void hintEngine::reset(const std::string& name) {
  insist(!name.empty(), "Must specify a handler name");
  for (auto& b : handlers) {
    if (b.of.handler.name != name || !b.underWay()) continue;
    b.drop();
    handle(b, hintEvent(b.of.trigger));
  }
}

// The top layer

bool hintEngine::feel(const touch& t) {
  if (t.phase == touch::began) post(evtTouch{t.x, t.y});
  const auto open = excluded.lock();
  return locked && !(open && open->contentBounds().contains(t.at()));
}

void hintEngine::lockControls(const std::shared_ptr<node>& exclude) {
  locked = true;
  excluded = exclude;
}

void hintEngine::unlockControls() {
  locked = false;
  excluded.reset();
}

std::shared_ptr<label> hintEngine::acquireTextbox(const hintText& look) {
  // A box is reused only for its own font, which is given when the label is made; size, text and
  // colour are written anew.
  auto it = std::ranges::find_if(textboxes, [&](auto& t) { return t.free && t.font == look.font; });
  if (it == textboxes.end()) it = textboxes.insert(it, {objects->add<label>({.font = look.font}), look.font});
  it->free = false;
  label& box = *it->box;
  box.setSize(look.fontSize);
  box.write(look.text);
  box.ink = look.fontColor;
  box.visible = false;
  box.toFront();
  return it->box;
}

void hintEngine::releaseTextbox(const std::shared_ptr<label>& box) {
  box->visible = false;
  for (auto& t : textboxes) t.free = t.free || t.box == box;
}
