#include "ui/infobubble.h"
#include "app/mathx.h"
#include "app/tuning.h"
#include "ui/sounds.h"

namespace {
double room(double wanted, double bubble) { return wanted > 0 ? wanted : .8 * bubble; }
std::string chosen(const std::string& one, const std::string& all, const char* usual) {
  return !one.empty() ? one : !all.empty() ? all : usual;
}
constexpr double tail = 20, rim = 14;  // of the bubble's picture
}  // namespace

infobubble::infobubble(const Args& a)
    : group({.at = a.at}),
      minimized(a.minimized),
      titleSize(a.titleFontSize),
      bodySize(a.bodyFontSize),
      bodyHeight(a.bodyHeight) {
  const std::string menus = "art/menus/";
  addState("closed", "", "closed", 0);
  addState("maximized", menus + "talk_bubble_large.png", "minimized", 0);
  addState("alert", menus + "npc_state_alert.png", "maximized", 135);
  addState("ellipses", menus + "npc_state_ellipses.png", "maximized", 135);
  addState("valentine", menus + "npc_state_alert_valentine.png", "maximized", 135);

  const double w = bubble->width();
  textRoom = bubble->height() - tail - 2 * rim;
  title = createFormattedText({.font = chosen(a.titleFonts.regular, a.titleFont, face::Andes),
                               .bold = chosen(a.titleFonts.bold, a.titleFont, face::AndesExtraBold),
                               .fontSize = a.titleFontSize,
                               .fontColor = a.titleFontColor,
                               .strokeColor = a.titleStrokeColor,
                               .strokeWidth = a.titleStrokeWidth,
                               .width = room(a.titleWidth, w),
                               .height = a.titleHeight,
                               .align = a.titleAlign,
                               .at = {.parent = bubble->face}});
  body = createFormattedText({.font = chosen(a.bodyFonts.regular, a.bodyFont, face::Andes),
                              .bold = chosen(a.bodyFonts.bold, a.bodyFont, face::AndesExtraBold),
                              .fontSize = a.bodyFontSize,
                              .fontColor = a.bodyFontColor,
                              .strokeColor = a.bodyStrokeColor,
                              .strokeWidth = a.bodyStrokeWidth,
                              .width = room(a.bodyWidth, w),
                              .height = a.bodyHeight,
                              .align = a.bodyAlign,
                              .at = {.parent = bubble->face}});
  setText(a.titleText, a.bodyText);
  setSequence(a.sequence);
}

void infobubble::addState(const std::string& name, const std::string& picture, const std::string& next, double atX) {
  auto all = add<group>({.at = {.alpha = 0}});
  states[name] = {all, {}};
  if (picture.empty()) return;
  const auto b = make<button>({.defaultFile = picture,
                               .onRelease =
                                   [this, next] {
                                     setSequence(next);
                                     playSound("cork");
                                   },
                               .at = {.parent = all, .x = atX}});
  if (name == "maximized") bubble = b;
}

void infobubble::fade(const std::string& state, double to) {
  const auto it = states.find(meant(state));
  if (it == states.end()) return;
  it->second.fading.cancel();
  it->second.fading = move(*it->second.all, {.alpha = to, .time = B.INFOBUBBLE_CLOSE_TRANSITION_TIME * 1000});
}

void infobubble::setSequence(const std::string& state) {
  if (meant(state) == meant(now)) return;
  fade(now, 0);
  fade(state, 1);
  now = state;
}

void infobubble::setText(const std::string& t, const std::string& b) {
  title->write(t);
  body->write(b);
  fitTexts();
  placeTexts();
}

/// Long texts get smaller: the title until it stands on one line, the words until they stay inside.
void infobubble::fitTexts() {
  title->setSize(titleSize);
  body->setSize(bodySize);
  while (title->lines() > 1 && title->size() > .7 * titleSize) title->setSize(title->size() - 1);
  body->fitInto(0, std::max(bodyHeight, textRoom - (title->lines() ? title->height() : 0)));
}

void infobubble::placeTexts() {
  const double up = math::sgn(yScale), side = math::sgn(xScale);
  const double t = title->written().empty() ? 0 : title->height(), b = body->written().empty() ? 0 : body->height();
  title->y = -up * b / 2 - tail / 2;
  body->y = up * t / 2 - tail / 2;
  for (auto& text : {title, body}) {
    text->xScale = side;
    text->yScale = up;
  }
}

void infobubble::flip() {
  yScale = -yScale;
  placeTexts();
}

void infobubble::mirror() {
  xScale = -xScale;
  placeTexts();
}
