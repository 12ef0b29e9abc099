// A screen on which the developer runs tests inside the application, on the device itself. No player reaches it.
//   gotoView("qvUnitTests", {.more = makeFrom<unitTestMap>(groups)});
// Without groups it shows those of `qvUnitTestMap`.
#pragma once
#include <nlohmann/json.hpp>
#include "framework/view.h"

class qvSimpleScroller;
namespace stage {
class label;
}
class qvUnitTests;

/// A test with its function, or a group of tests.
struct unitTest {
  std::string name = "NONAME";
  /// Calls `done` once, now or later. The tests of one group share `data`.
  std::function<void(qvUnitTests& runner, nlohmann::json& data, std::function<void()> done)> fn;
  std::vector<unitTest> tests;
};

struct unitTestMap : life {
  explicit unitTestMap(std::vector<unitTest> g) : groups(std::move(g)) {}
  const std::vector<unitTest> groups;
};

namespace qvUnitTestMap {
/// A sample: every kind of test, one that always fails, and a group that fails two times in five.
std::vector<unitTest> createData();
}  // namespace qvUnitTestMap

class qvUnitTests : public qvViewBase {
 public:
  explicit qvUnitTests(const viewArgs& a);

  void runAllGroups();
  /// For the test that runs: what must be so, and what is worth knowing.
  void assertThat(bool condition, const std::string& message);
  void out(const std::string& text);
  bool running() const { return busy; }

  void update() override;

 private:
  enum class results { none, pass, fail };
  struct item {
    const unitTest& test;
    item* group;
    results result = results::none;
    std::string output;
    std::shared_ptr<label> badge;
  };
  using then = std::function<void()>;

  double list(const unitTest& t, item* group, int level, double y);
  void button(const std::shared_ptr<group>& in, const std::string& text, double x, double y, then pressed);
  void begin(std::vector<item*> what, const then& after = {});
  void runEach(std::vector<item*> what, std::size_t next, const std::shared_ptr<nlohmann::json>& data,
               const then& after);
  void run(item& i, const std::shared_ptr<nlohmann::json>& data, const then& after);
  void runAll(item& group, const then& after);
  void finish(item& i, const std::string& what);
  std::vector<item*> members(const item* group) const;
  void showDetails(const item& i);

  const std::shared_ptr<unitTestMap> map;
  std::vector<std::unique_ptr<item>> items;
  std::shared_ptr<qvSimpleScroller> rows, details;
  std::shared_ptr<label> runningBadge;
  item* current = nullptr;
  bool busy = false;
};
