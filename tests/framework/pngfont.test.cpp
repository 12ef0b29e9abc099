#include "framework/pngfont.h"
#include "framework/debugbar.h"
#include "framework/qvmath.h"
#include "onstage.h"

TEST_CASE("an image font knows its characters") {
  const qvPngFont f{.chars = {"c-f", "!", "10", "z-a"}};
  for (const char* c : {"c", "d", "f", "!", "10"}) CHECK(f.has(c));
  for (const char* c : {"b", "g", "1", "", "cd", "m"}) CHECK_FALSE(f.has(c));
  CHECK(roundUp(-2.5) == -2);
  CHECK(roundUp(.125, 2) == .13);
}

TEST_CASE_FIXTURE(onStage, "a counter slides the digits that change") {
  const auto n = make<qvPngNumbers>({.font = {.charw = 24}, .at = {.x = 300}});
  const auto digits = std::static_pointer_cast<group>(n->ui->children()[0]);
  n->setNumber(98.5, true);
  REQUIRE(digits->count() == 2);
  CHECK(digits->x == -48);
  const auto nine = digits->children()[0];
  CHECK(nine->x == 12);

  n->setNumber(98);
  CHECK(digits->children()[0] == nine);
  CHECK(n->ui->count() == 2);  // the old digit on its way out
  const auto leaving = n->ui->children()[1];
  CHECK(leaving->x == -12);
  pass(100);
  CHECK(digits->children()[1]->y > 0);  // the number shrinks: in from below
  CHECK(leaving->y < 0);
  pass(150);
  CHECK(leaving->destroyed());
  CHECK(digits->children()[1]->alpha == 1);

  n->setNumber(1000);
  n->setNumber(7);  // while they still move
  pass(300);
  CHECK(digits->count() == 1);
  CHECK(digits->x == -24);
  CHECK(n->ui->count() == 1);
}

TEST_CASE_FIXTURE(onStage, "the debug bar stays in front") {
  const auto bar = make<qvDebugTextBar>({});
  make<group>();
  bar->setText("FPS");
  CHECK(root()->children().back() == bar->ui);
  CHECK(bar->ui->width() >= 440);
}
