/*
 * Draws six traits as a hexagon from one table, which gives each trait its direction, emblem frame
 * and ink. The constructor lays down a wide touch area, then the card, then the filled shape, then
 * the emblems and names on top. The trait points are read during construction, so a chart does not
 * follow later changes of its egg. The trait lookups at file level also serve the emblem.
 */
#include "egg/personalitychart.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/events/egg.h"
#include "data/modelegg.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/shape.h"
#include "ui/inks.h"

namespace {

// `way` has length 1 and y points down, so {0, -1} is the top. `ink` names a member of the tuning,
// so the colour is read when a chart is built.
struct axis {
  std::string trait;
  point way;
  int face;
  color tuning::*ink;
};
// The order is the order of the polygon's corners; shuffling it would make the outline cross
// itself. Faces lie five frames apart because four turning frames precede each.
const std::array<axis, 6> axes = {{{"athletic", {0, -1}, 26, &tuning::PERSONALITY_CHART_ATHLETIC_COLOR},
                                   {"cute", {.866, -.5}, 21, &tuning::PERSONALITY_CHART_CUTE_COLOR},
                                   {"dark", {.866, .5}, 11, &tuning::PERSONALITY_CHART_DARK_COLOR},
                                   {"nerdy", {0, 1}, 31, &tuning::PERSONALITY_CHART_NERDY_COLOR},
                                   {"normal", {-.866, .5}, 16, &tuning::PERSONALITY_CHART_NORMAL_COLOR},
                                   {"pretty", {-.866, -.5}, 6, &tuning::PERSONALITY_CHART_PRETTY_COLOR}}};
constexpr double hexagonRadius = 110, emblemSize = 70, slideOffset = 185;

// An unknown trait counts as "normal". That row must stay in the table, or this call would not
// end.
const axis& axisOf(const std::string& trait) {
  const auto it = std::ranges::find(axes, trait, &axis::trait);
  return it == axes.end() ? axisOf("normal") : *it;
}

painting radarLook(const modelEgg& egg) {
  const std::string strongest = egg.getPersonality();
  // Without any points the colour stays the default one. Both opacities are set afterwards, so
  // they hold in either case.
  color top = traitPoints(egg, strongest) > 0 ? B.*axisOf(strongest).ink : color{}, bottom = top;
  top.a = static_cast<float>(B.PERSONALITY_CHART_OPACITY_TOP);
  bottom.a = static_cast<float>(B.PERSONALITY_CHART_OPACITY_BOT);
  return {.fill = top, .below = bottom, .stroke = inks::text, .strokeWidth = 2};
}

/// The emblem stands beside its corner, and the name above or below the emblem.
void addTrait(group& picture, const axis& to, const personalitychart::Args& a) {
  // On the four side axes the badge moves out sideways, not along the axis. For "cute" it lands at
  // about {130, -55}, and the name at about {151, -106}; for the top, the badge is at {0, -145}.
  const point outward = to.way.x == 0 ? to.way : point{std::copysign(1., to.way.x), 0};
  const point badge = to.way * hexagonRadius + outward * (emblemSize / 2);
  picture.add<sprite>({.file = a.image, .frame = to.face, .at = {.x = badge.x, .y = badge.y}});
  const point name = badge + point{to.way.x * 24, std::copysign(emblemSize / 2 + 16, to.way.y)};
  picture
      .add<formattedText>({.text = "{*" + L(to.trait + "Perst") + "*}",
                           .font = a.titleFont.empty() ? face::Andes : a.titleFont,
                           .bold = a.titleFont.empty() ? face::AndesExtraBold : a.titleFont,
                           .fontSize = 25,
                           .fontColor = inks::text,
                           .strokeColor = inks::white,
                           .width = 200,
                           .align = alignment::centre,
                           .at = {.x = name.x, .y = name.y}})
      ->fitInto(200, 50);
}

}  // namespace

int emblemFace(const std::string& trait) { return axisOf(trait).face; }

double traitPoints(const modelEgg& egg, const std::string& trait) {
  const auto it = egg.person.find(trait);
  return it == egg.person.end() ? 0 : it->second;
}

std::vector<point> personalitychart::radarCorners(const modelEgg& egg) {
  const double most = traitPoints(egg, egg.getPersonality());
  std::vector<point> corners;
  // The strongest trait reaches 104.5, half its points 57, and none 9.5, so the shape keeps an
  // area even for an egg without points. The test avoids dividing by zero.
  for (auto& to : axes) corners.push_back(to.way * (9.5 + (most > 0 ? 95 * traitPoints(egg, to.trait) / most : 0)));
  return corners;
}

personalitychart::personalitychart(const Args& a) : group({.at = a.at}) {
  const box screen = AS::screen();
  add<touchArea>({.width = 2 * screen.width(), .height = 4 * screen.height()})->onTouch([](touch& t) {
    // Returning false lets the touch go on to whatever else wants it, while the card's own handler
    // below takes touches on it.
    if (t.phase == touch::began) post(evtPersonalityChartScrimTouch{t.x, t.y});
    return false;
  });
  chartui = add<group>({});
  chartui->add<image>({.file = "art/menus/bgdialog.png", .at = {.rotation = a.slide ? 90. : 0.}});
  chartui->onTouch([](touch&) { return true; });

  const auto picture = chartui->add<group>({.at = {.y = a.slide ? slideOffset : 0}});
  picture->add<image>({.file = "art/microgames/persons/personality_chart_bg.png", .at = {.y = 2}});
  makePolygon({.points = radarCorners(a.egg), .look = radarLook(a.egg), .at = {.parent = picture}});
  for (auto& to : axes) addTrait(*picture, to, a);
}
