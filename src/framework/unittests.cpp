#include "framework/unittests.h"
#include "framework/debugbar.h"
#include "framework/lvutil.h"
#include "framework/simplescroller.h"
#include "framework/touchbutton.h"
#include "stage/label.h"
#include "stage/shape.h"
#include "stage/stage.h"

namespace {
const viewEntry qvUnitTestsEntry("qvUnitTests", makeView<qvUnitTests>);
constexpr color green{.1f, .6f, .2f}, red{.8f, .1f, .1f}, dark{.1f, .1f, .2f};

std::shared_ptr<label> addLine(const std::shared_ptr<group>& in, const std::string& words, double x, double y,
                               double size = 22) {
  auto l = make<label>({.text = words,
                        .font = systemFont(),
                        .size = size,
                        .align = alignment::left,
                        .ink = dark,
                        .at = {.parent = in, .x = x, .y = y}});
  l->anchorX = l->anchorY = 0;
  return l;
}
}  // namespace

qvUnitTests::qvUnitTests(const viewArgs& a)
    : qvViewBase(a),
      map(a.more.has_value() ? a.as<std::shared_ptr<unitTestMap>>()
                             : makeFrom<unitTestMap>(qvUnitTestMap::createData())) {
  makeRectangle({.width = 2000,
                 .height = 2000,
                 .look = {.fill = color{.9f, .95f, 1}},
                 .at = {.parent = ui, .x = AS::w50, .y = AS::h50}});
  rows = make<qvSimpleScroller>({.height = AS::h90 - 30, .usemask = true, .at = {.parent = ui, .y = 20}});
  double y = 30;
  for (auto& g : map->groups) y = list(g, nullptr, 0, y);
  button(ui, "back", 40, AS::height - 80, [] { stage::post(keyEvent{.name = "back"}); });
  button(ui, "run all", 160, AS::height - 80, [this] { runAllGroups(); });
  runningBadge = addLine(ui, "RUNNING", 400, AS::height - 80);
  runningBadge->alpha = 0;
}

double qvUnitTests::list(const unitTest& t, item* group, int level, double y) {
  items.push_back(std::make_unique<item>(item{t, group, results::none, {}, {}}));
  item& i = *items.back();
  const auto name = addLine(rows->sui, t.name, 30. + 30 * level, y);
  i.badge = addLine(rows->sui, "", 600, y);
  const bool isGroup = !t.fn;
  if (isGroup || !group || !group->group)
    button(rows->sui, !isGroup ? "run" : level == 0 ? "run all" : "run group", 700, y, [this, &i] { begin({&i}); });
  if (!isGroup) button(rows->sui, "results", 830, y, [this, &i] { showDetails(i); });
  y += name->height() + 10;
  for (auto& member : t.tests) y = list(member, &i, level + 1, y);
  return isGroup ? y + 10 : y;
}

void qvUnitTests::button(const std::shared_ptr<group>& in, const std::string& words, double x, double y, then pressed) {
  const auto b = make<qvButtonBase>(
      {.at = {.parent = in, .x = x, .y = y}, .endclick = true, .clickFunc = [pressed](auto&) { pressed(); }});
  const auto l = addLine(b->ui, words, 0, 0);
  makeTouchArea(l->width(), l->height(), {.parent = b->ui, .x = l->width() / 2, .y = l->height() / 2});
  l->ink = color{.1f, .3f, .8f};
}

std::vector<qvUnitTests::item*> qvUnitTests::members(const item* group) const {
  std::vector<item*> all;
  for (auto& i : items)
    if (i->group == group) all.push_back(i.get());
  return all;
}

void qvUnitTests::runAllGroups() {
  if (busy) return;
  printo("Starting all tests.");
  begin(members(nullptr), [] { printo("All tests are done running."); });
}

void qvUnitTests::begin(std::vector<item*> what, const then& after) {
  if (busy) return;
  busy = true;
  moves().cancel(*runningBadge);
  runningBadge->alpha = 1;
  runEach(std::move(what), 0, std::make_shared<nlohmann::json>(), [this, after] {
    busy = false;
    move(*runningBadge, {.alpha = 0., .time = 500});
    if (after) after();
  });
}

void qvUnitTests::runEach(std::vector<item*> what, std::size_t next, const std::shared_ptr<nlohmann::json>& data,
                          const then& after) {
  if (next == what.size()) return after();
  run(*what[next], data, [=, this] { runEach(what, next + 1, data, after); });
}

void qvUnitTests::run(item& i, const std::shared_ptr<nlohmann::json>& data, const then& after) {
  i.result = results::pass;
  i.output.clear();
  current = &i;
  if (!i.test.fn) return runAll(i, after);
  out("Starting test...");
  i.test.fn(*this, *data, [=, this, &i] {
    if (current != &i) return;  // it has said so before
    finish(i, "Test");
    after();
  });
}

void qvUnitTests::runAll(item& group, const then& after) {
  out("Running all tests...");
  runEach(members(&group), 0, std::make_shared<nlohmann::json>(), [=, this, &group] {
    current = &group;
    finish(group, "Done! Group");
    after();
  });
}

void qvUnitTests::finish(item& i, const std::string& what) {
  const bool passed = i.result == results::pass;
  out(what + (passed ? " passed!" : " failed!"));
  i.badge->write(passed ? "PASS" : "FAIL");
  i.badge->ink = passed ? green : red;
  current = nullptr;
  if (passed) return;
  for (item* g = i.group; g; g = g->group) {
    g->result = results::fail;
    g->badge->write("FAIL");
    g->badge->ink = red;
  }
}

void qvUnitTests::assertThat(bool condition, const std::string& message) {
  if (condition || !current) return;
  current->result = results::fail;
  out("Assert failed: \"" + message + "\"");
}

void qvUnitTests::out(const std::string& words) {
  if (!current) return;
  current->output += words + "\n";
  const bool single = current->test.fn && current->group;
  printo("{}{}: {}", single ? current->group->test.name + ": " : "", current->test.name, words);
}

void qvUnitTests::showDetails(const item& i) {
  const auto panel = make<group>({.at = {.parent = ui}});
  const auto cover = makeRectangle({.width = 2000,
                                    .height = 2000,
                                    .look = {.fill = color{0, 0, 0, .5f}},
                                    .at = {.parent = panel, .x = AS::w50, .y = AS::h50}});
  cover->onTouch([](touch&) { return true; });
  makeRectangle({.width = AS::w80,
                 .height = AS::h80,
                 .look = {.fill = color{}},
                 .at = {.parent = panel, .x = AS::w50, .y = AS::h50}});
  addLine(panel, i.test.name, AS::w10 + 20, AS::h10 + 20, 30);
  addLine(panel, "results:", AS::w10 + 20, AS::h10 + 60);
  details = make<qvSimpleScroller>({.width = AS::w80 - 40,
                                    .height = AS::h80 - 160,
                                    .usemask = true,
                                    .at = {.parent = panel, .x = AS::w10 + 20, .y = AS::h10 + 90}});
  addLine(details->sui, i.output.empty() ? "(nothing to show)" : i.output, 0, 10);
  button(panel, "close", AS::w10 + 20, AS::h90 - 50, [panel] { panel->destroy(); });
}

void qvUnitTests::update() {
  qvViewBase::update();
  rows->update();
  if (details && !details->destroyed()) details->update();
}
