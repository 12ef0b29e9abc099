#include "framework/unittests.h"
#include "framework/application.h"
#include "onstage.h"
#include "stage/label.h"

namespace {
/// How often a text stands on screen.
int seen(const group& g, const std::string& words) {
  int n = 0;
  for (auto& c : g.children()) {
    if (auto* inner = dynamic_cast<group*>(c.get())) n += seen(*inner, words);
    if (auto* l = dynamic_cast<label*>(c.get())) n += l->written().find(words) != std::string::npos;
  }
  return n;
}
}  // namespace

TEST_CASE_FIXTURE(onStage, "tests run inside the application, one after the other") {
  using done = std::function<void()>;
  const std::vector<unitTest> groups{{.name = "sums",
                                      .tests = {{.name = "right",
                                                 .fn =
                                                     [](auto& t, auto&, done d) {
                                                       t.assertThat(1 + 1 == 2, "sum");
                                                       d();
                                                     }},
                                                {.name = "wrong",
                                                 .fn =
                                                     [](auto& t, auto&, done d) {
                                                       t.assertThat(1 + 1 == 3, "1+1 does not equal 3");
                                                       d();
                                                       d();
                                                     }}}},
                                     {.name = "shared",
                                      .tests = {{.name = "inner",
                                                 .tests = {{.name = "setup",
                                                            .fn =
                                                                [](auto& t, auto& data, done d) {
                                                                  data = 5;
                                                                  t.after(100, d);
                                                                }},
                                                           {.name = "check", .fn = [](auto& t, auto& data, done d) {
                                                              t.assertThat(data == 5, "5");
                                                              d();
                                                            }}}}}}};
  const auto app = makeFrom<qvApplicationBase>(applicationOptions{.entry = "qvUnitTests"});
  frames(5);
  app->gotoView("qvUnitTests", {.more = makeFrom<unitTestMap>(groups)});
  frames(5);
  auto& tests = dynamic_cast<qvUnitTests&>(*app->currentView);
  tap({170, 570});  // run all
  CHECK(tests.running());
  CHECK(seen(*tests.ui, "PASS") == 1);
  pass(200);
  CHECK_FALSE(tests.running());
  CHECK(seen(*tests.ui, "PASS") == 5);
  CHECK(seen(*tests.ui, "FAIL") == 2);
}

TEST_CASE_FIXTURE(onStage, "without tests of its own the screen shows a sample") {
  const auto app = makeFrom<qvApplicationBase>(applicationOptions{.entry = "qvUnitTests"});
  frames(5);
  auto& tests = dynamic_cast<qvUnitTests&>(*app->currentView);
  std::set<int> failed;
  for (int i = 0; i < 50 && failed.size() < 2; ++i) {
    tests.runAllGroups();
    CHECK(seen(*tests.ui, "PASS") + seen(*tests.ui, "FAIL") == 8);
    failed.insert(seen(*tests.ui, "FAIL"));
  }
  CHECK(failed == std::set{2, 5});  // by the number that its last group draws
}
