// Scrubbing: every stroke of a washing item cleans the zone of the shell under it.
#include "app/app.h"
#include "app/tuning.h"
#include "care/activities/toykit.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/activities.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "items/itembase.h"
#include "stage/shape.h"

namespace {

struct hitline {
  point a, b;
  // The sign of the cross product tells the side, with y growing downward. For a = (0, 0) and b =
  // (10, 0), the point (5, 3) gives 30 and is below; a point on the line is not. a must be the
  // left end, or the answer flips.
  bool isBelow(point p) const { return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x) > 0; }
};

/// They cross on the belly. In the units of the body's layer, so they rock with it.
std::array<hitline, 2> linesOn(const box& shell) {
  const double w = shell.width() / 2, h = shell.height() / 2;
  return {{{{-.85 * w, .47 * h}, {.85 * w, 1.73 * h}}, {{-.85 * w, 1.73 * h}, {.85 * w, .47 * h}}}};
}

class mgCleaning : public microBase {
 public:
  explicit mgCleaning(const activityArgs& a) : microBase(a), hitlines(linesOn(actor->body->boundsInParent())) {}

  void onDragging(const itemDrag& e) override {
    if (e.phase == touch::moved) return rub(e);
    actor->busy = false;
    faceBack(*actor, 1500);
    // A drag with usageMin strokes or fewer costs nothing. The count is reset either way, so short
    // drags don't add up.
    if (std::exchange(usage, 0) > B.usageMin) book([&] { e.item->item->decUse(); });
  }

  void update() override {
    if (!APP->microdebug) return;
    ui->clear();
    for (auto& line : hitlines)
      makeLine({.points = {actor->bodyui->toContent(line.a), actor->bodyui->toContent(line.b)},
                .ink = {1, .5f, 0},
                .width = 4,
                .at = {.parent = ui}});
  }

 private:
  void rub(const itemDrag& e) {
    // Forgetting the start keeps the way travelled off the body from counting as a stroke on
    // return.
    if (!actor->isOver(*e.item->ui, *e.item->item->def)) return start.reset();
    if (!start) start = e.at;
    const point way = e.at - *start;
    // Grows with the square of the distance: 1.5 times scrubMinDist gives 2 strokes, twice gives
    // 4. Below one stroke start stays put, so slow movement adds up.
    const int strokes = static_cast<int>((way.x * way.x + way.y * way.y) / (B.scrubMinDist * B.scrubMinDist));
    if (strokes == 0) return;
    start = e.at;
    // Applying the item or posting the event may end this activity, hence the check before each
    // stroke.
    for (int i = 0; i < strokes && !destroyed(); ++i) scrub(e.at, e.item->item);
  }

  void scrub(point at, const std::shared_ptr<ItemBase>& item) {
    ++usage;
    egg->applyItem(*item->def, {.zone = zoneAt(at)});
    actor->impulse(at.x < actor->x ? B.scrubImpulse : -B.scrubImpulse);
    showFace(*actor, "cleanmeh");
    emitFromItem(*host.gamelayer, *item->def, at);
    if (egg->isSweetByName(eggstat::clean)) post(evtEggCleaned{item});
  }

  // The two tests add up to a zone from 1 to 4: above both lines is 1, left of the crossing 2,
  // right 3, below both 4. The point is first brought into the body's units, in which the lines
  // are kept.
  int zoneAt(point at) const {
    const point p = actor->bodyui->toLocal(at);
    return 1 + hitlines[0].isBelow(p) + 2 * hitlines[1].isBelow(p);
  }

  const std::array<hitline, 2> hitlines;
  std::optional<point> start;  // of the stroke; none while the item is off the body
  int usage = 0;               // strokes of this drag
};

const activityEntry mgCleaningEntry("mgCleaning", makeActivity<mgCleaning>);

}  // namespace
