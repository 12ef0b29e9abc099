// Reading: a book that is dropped on the creature opens, and its pages are turned in an arc from its right side over
// its top to its left. Each page that is turned to its end gives the egg the book's effects.
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "care/activities/toykit.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/activities.h"
#include "data/events/egg.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/gestures.h"
#include "items/itembase.h"
#include "ui/parts/parts.h"

namespace {

constexpr double pscale = 1.538461538;
constexpr double startr = 260, startrmax = 290;  // degrees around the book between which a turn begins
constexpr double range = 180;                    // degrees of a whole turn
constexpr double fallrate = 40;                  // ms for one frame of a page that was let go
constexpr int pageFrames = 10, readFrom = 9, upright = 5;

class mgReading : public microBase {
 public:
  explicit mgReading(const activityArgs& a) : microBase(a) {
    for (const char* name : {"bookopen", "pageturn1", "pageturn2", "pageturn3"}) APP->audio->loadSound(name);
  }

  void onDragging(const itemDrag& e) override {
    if (e.phase == touch::moved) return watchItem(*actor, e.at);
    actor->eyeNoFollow();
    if (droppedOn(*actor, e)) return startGame(e.item->item);
    faceBack(*actor);
    destroy();
  }

  void update() override {
    if (timeout.due()) return destroy();
    if (idx == 0 || turning || falling) return;
    fallpage();
    if (count >= goal) destroy();
  }

 protected:
  void onDestroy() override {
    if (bookitem) stopGame();
    microBase::onDestroy();
  }

 private:
  void startGame(const std::shared_ptr<ItemBase>& item) {
    book([&] { item->decUse(); });
    bookitem = item;
    goal = item->def->pages > 0 ? item->def->pages : anyOf(B.readingMinPages, B.readingMaxPages);
    timeout.in(B.readingTimeout);
    post(evtStartedReading{});
    openBook();
    showArrow();
    showFace(*actor, "happy");
  }

  /// It stands in the host's group, for it leaves after the activity has ended.
  void openBook() {
    g = host.ui->add<group>({});
    const auto base = g->add<image>(
        {.file = "art/microgames/bookbase.png", .fine = true, .at = {.x = AS::w50, .scale = pscale, .id = "book"}});
    const double by = AS::height - base->contentHeight() / 2;
    base->y = by;
    page = g->add<sprite>({.file = "art/microgames/pageflipbig.png",
                           .fine = true,
                           .at = {.x = AS::w50 + 12, .y = by - 102, .scale = pscale, .visible = false}});
    move(*g, {.y = 300, .alpha = 0, .time = 300, .ease = ease::outQuad, .from = true});
    after(230, [] { APP->audio->play("bookopen"); });
    arc = make<arcGesture>({.host = ui,
                            .x = AS::w50,
                            .y = by,
                            .radius = 200,
                            .girth = 270,
                            .fn = [this](const arcReport& e) { onPage(e); },
                            .debug = APP->microdebug});
  }

  void showArrow() {
    // It runs where a finger turns the page.
    const auto arrow = g->add<image>({.file = "art/microgames/readarrow.png",
                                      .fine = true,
                                      .at = {.x = AS::w50, .y = 460, .scale = 1.9, .alpha = 0}});
    move(*arrow,
         {.alpha = .6, .time = 600, .delay = 150, .ease = ease::sway, .repeats = 3, .onComplete = [it = arrow.get()] {
            it->destroy();
          }});
  }

  void onPage(const arcReport& e) {
    timeout.in(B.readingTimeout);
    if (e.ended) turning = false;
    if (!turning) {
      turning = e.began && !falling && *e.r > startr && *e.r < startrmax;
      return;
    }
    actor->eyeFollow({e.x, e.y});
    showFace(*actor, "reading");
    const double p = std::clamp((startrmax - *e.r) / range, 0., 1.);
    turning = p < 1;
    gotoPage(static_cast<int>(p * pageFrames + .5));
  }

  void gotoPage(int frame) {
    idx = frame > pageFrames ? 0 : frame;
    page->visible = idx > 0;
    if (idx > 0) page->setFrame(idx);
  }

  void fallpage() {
    actor->eyeNoFollow();
    APP->audio->play("pageturn" + std::to_string(anyOf(1, 3)));
    falling = true;
    fall = every(fallrate, [this, falldir = idx > upright ? 1 : -1] {
      gotoPage(idx + falldir);
      if (idx > 0) return;
      fall.cancel();
      falling = false;
      faceBack(*actor, 1500);
    });
    showFace(*actor, idx < readFrom ? "sad2" : "happyread");
    if (idx < readFrom) return post(evtEggReadingFailed{bookitem});
    bookSoon([this] { egg->applyItem(*bookitem->def); });
    if (++count == goal) post(evtEggReadingSuccess{bookitem});
  }

  void stopGame() {
    if (!falling) fallpage();
    arc->destroy();
    actor->busy = false;
    faceBack(*actor, 3000);
    post(evtStoppedReading{});
    host.resetIdle();
    if (count >= goal) post(bookread{bookitem, egg, actor});
    page->destroy();
    g->move(*g, {.y = 150, .alpha = 0, .time = 400, .onComplete = [it = g.get(), closed = onClose] {
                   it->destroy();
                   if (closed) closed();
                 }});
  }

  std::shared_ptr<ItemBase> bookitem;  // while it is open
  long long goal = 0, count = 0;       // pages
  int idx = 0;                         // the frame of the page in hand; 0 = none
  bool turning = false, falling = false;
  timer fall;
  deadline timeout;
  std::shared_ptr<group> g;
  std::shared_ptr<sprite> page;
  std::shared_ptr<arcGesture> arc;
};

const activityEntry mgReadingEntry("mgReading", makeActivity<mgReading>);

}  // namespace
