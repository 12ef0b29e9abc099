#include "fixture.h"

using namespace stage;

namespace {
std::string order(const group& g) {
  std::string out;
  for (auto& c : g.children()) out += c->id;
  return out;
}
}  // namespace

TEST_CASE("Places convert through moved, turned, scaled and mirrored groups, both ways") {
  struct {
    place outer, inner;
    point local, content;
  } const cases[] = {
      {{.x = 100, .y = 50}, {.x = 10}, {1, 2}, {111, 52}},
      {{.x = 100, .y = 50, .rotation = 90}, {.x = 10}, {1, 2}, {98, 61}},
      {{.x = 100, .y = 50, .xScale = -2}, {.x = 10, .rotation = 90}, {1, 2}, {84, 51}},
      {{.x = 100, .y = 50, .rotation = -90, .scale = 2}, {.x = 10, .yScale = -1}, {1, 2}, {96, 28}},
  };
  for (auto& c : cases) {
    bareStage s;
    const auto outer = make<group>({.at = c.outer});
    place at = c.inner;
    at.parent = outer;
    const auto inner = make<group>({.at = at});
    const point there = inner->toContent(c.local), back = inner->toLocal(there);
    CHECK(there.x == doctest::Approx(c.content.x));
    CHECK(there.y == doctest::Approx(c.content.y));
    CHECK(back.x == doctest::Approx(c.local.x));
    CHECK(back.y == doctest::Approx(c.local.y));
  }
}

TEST_CASE("A group is as large as what is in it, and empty things lie nowhere") {
  bareStage s;
  const auto g = make<group>({.at = {.x = 100, .y = 100, .xScale = -2}});
  CHECK(g->width() == 0);
  bareStage::plate(50, 0, 20, g);
  bareStage::plate(0, 40, 20, g)->rotation = 45;
  make<group>({.at = {.parent = g, .x = 900}});
  CHECK(g->bounds().right == 60);
  CHECK(g->bounds().bottom == doctest::Approx(40 + 10 * std::sqrt(2)));
  CHECK(g->contentBounds().left == -20);
  CHECK(g->contentBounds().right == doctest::Approx(100 + 20 * std::sqrt(2)));
}

TEST_CASE("Children go to the index that was asked for and keep their local place") {
  bareStage s;
  const auto g = make<group>(), other = make<group>({.at = {.x = 500}});
  std::vector<std::shared_ptr<node>> n;
  for (const char* id : {"a", "b", "c", "d"}) {
    n.push_back(bareStage::plate(7, 0, 5, g));
    n.back()->id = id;
  }
  struct {
    int child, index;
    std::string result;
  } const steps[] = {{0, 2, "bacd"}, {0, 2, "bacd"}, {3, 1, "dbac"}, {3, 9, "bacd"}, {1, 0, "acdb"}, {2, 2, "acdb"}};
  for (auto& step : steps) {
    g->insert(n[std::size_t(step.child)], step.index);
    CHECK(order(*g) == step.result);
  }
  n[0]->toFront();
  n[3]->toBack();
  CHECK(order(*g) == "dcba");
  other->insert(n[2], 1);
  CHECK(order(*g) == "dba");
  CHECK(n[2]->x == 7);
  CHECK(n[2]->toContent({}).x == 507);
  g->sort([](const node& a, const node& b) { return (a.id == "a") > (b.id == "a"); });
  CHECK(order(*g) == "adb");
  other->insert(g);
  g->insert(other);  // refused: it would stand in itself
  CHECK(g->parent() == other.get());
}
