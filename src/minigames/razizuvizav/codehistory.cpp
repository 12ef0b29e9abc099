#include "minigames/razizuvizav/codehistory.h"
#include "framework/followwindow.h"

namespace {

constexpr double rowHeight = 68, paperWidth = 324, pinsWidth = 72;
constexpr double margin = 12, viewHeight = margin + 5.4 * rowHeight;  // down to the slots; a sixth row peeps out

/// Around the middle of their field: a triangle, the corners, the corners and the centre.
std::vector<point> pinPlaces(std::size_t slots) {
  if (slots == 3) return {{0, -15}, {-17, 15}, {17, 15}};
  if (slots == 4) return {{-16, -15}, {16, -15}, {-16, 15}, {16, 15}};
  return {{-20, -19}, {20, -19}, {0, 0}, {-20, 19}, {20, 19}};
}

}  // namespace

codeHistory::codeHistory(const Args& a) : group({.at = a.at}), objects(a.objects) {
  const auto panel = add<sprite>({.file = codeArt("guessbackground_animated")});
  panel->anchorX = panel->anchorY = 0;
  historyView = add<scrollview>({.width = panel->width(), .height = viewHeight, .at = {.id = "history"}});
  followWindow(*this, [this, panel](const box& window) {
    x = window.left + 32 * window.width() / AS::width;
    y = window.top;
    panel->yScale = std::max(1., window.height() / panel->height());
  });
}

void codeHistory::addRow(const code& guess, pins got) {
  group& rows = *historyView->content();
  for (auto& older : rows.children()) older->y += rowHeight;
  const auto row = rows.add<group>({.at = {.x = margin, .y = margin + rowHeight / 2}});
  row->add<image>({.file = codeArt("guessslate1"), .at = {.x = paperWidth / 2}});
  const double scale = .5 + .05 * (5 - static_cast<double>(guess.size()));
  objects.addRow(*row, guess, paperWidth, {.x = paperWidth / 2, .scale = scale});

  const auto field = row->add<image>({.file = codeArt("guessslate2"), .at = {.x = paperWidth + pinsWidth / 2}});
  for (int pin = 0; const point at : pinPlaces(guess.size())) {
    const int frame = ++pin <= got.exact ? exactPin : pin <= got.exact + got.misplaced ? misplacedPin : emptyPin;
    row->add<sprite>({.file = codeArt("pins"), .frame = frame, .at = {.x = field->x + at.x, .y = at.y}});
  }
  historyView->setScrollHeight(margin + rowHeight * rows.count());
  historyView->scrollTo(0);
}

void codeHistory::clearRows() {
  historyView->content()->clear();
  historyView->setScrollHeight(0);
}
