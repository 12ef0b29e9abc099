#include "screens/pagekit.h"
#include "app/app.h"
#include "app/tuning.h"
#include "framework/followwindow.h"
#include "ui/backdrop.h"

std::shared_ptr<backdrop> addStrip(group& into, const std::string& file, double bottom) {
  const auto strip = into.add<backdrop>({.file = file, .stretches = true, .at = {.x = AS::w50}});
  strip->y = bottom - strip->height() / 2;
  return strip;
}

point backCorner(const node& back) {
  const box size = back.boundsInParent();
  return {AS::screen().left + B.edgeBuffer + size.width() / 2, AS::height - B.edgeBuffer - size.height() / 2};
}

std::shared_ptr<button> addBackButton(group& into, std::function<void()> onRelease, double scale) {
  const auto back = into.add<button>({.defaultFile = "art/menus/btn_back.png",
                                      .fine = scale > 1,
                                      .onRelease = std::move(onRelease),
                                      .at = {.scale = scale, .id = "back"}});
  followWindow(*back, [it = back.get()](const box&) {
    const point at = backCorner(*it);
    it->x = at.x, it->y = at.y;
  });
  return back;
}

void goBack() { APP->loadView("PREV"); }

std::shared_ptr<group> addShadowed(group& into, const shadowedArgs& a) {
  const auto both = into.add<group>({.at = a.at});
  for (const bool front : {false, true}) {
    const double by = front ? 0 : a.offset;
    const auto text = both->add<label>({.text = a.text,
                                        .font = a.font,
                                        .size = a.size,
                                        .width = a.width,
                                        .align = alignment::left,
                                        .ink = front ? a.ink : a.shadow,
                                        .at = {.x = by, .y = by}});
    text->anchorX = a.anchor.x, text->anchorY = a.anchor.y;
    if (a.mostWide > 0) text->shrinkTo(a.mostWide);
    if (a.mostHigh > 0) text->fitHeight(a.mostHigh);
  }
  return both;
}
