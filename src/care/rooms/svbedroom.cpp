// The room for books and sleep. Whenever nothing else goes on in it, the creature can be rocked.
#include "app/app.h"
#include "app/tuning.h"
#include "care/activities/dreamcloud.h"
#include "care/activities/mgsleep.h"
#include "care/activities/sleepclock.h"
#include "care/vgame.h"
#include "data/modelegg.h"

namespace {

class svBedroom : public roomBase {
 public:
  explicit svBedroom(vGame& h) : roomBase(h) {
    furnish({"books", "medicine"});
    APP->AT("svbedroom");
    svBedroom::setupMG();
  }

  void setupMG() override {
    // Fills the slot only when it is empty, so a running activity is not replaced.
    if (!host.mg) host.mg = makeActivityNamed("mgSleep", {host});
  }

  void unlocked() override {
    if (egg->status == eggstate::sleeping) host.clearMG();  // the new one puts both away
  }

  void update() override {
    // exchange clears the flag, so the buttons are switched on once per request; the callback
    // holds the host, which outlasts the room, and not the room itself.
    if (std::exchange(host.sleepmgDisabled, false)) host.after(500, [it = &host] { it->enableButtons(true); });
    // Null when the slot is empty or holds another activity.
    const auto rocking = std::dynamic_pointer_cast<mgSleep>(host.mg);
    if (!rocking) return;
    if (rocking->clock) rocking->clock->ui->alpha = menuShows(host) ? 0 : 1;
    if (rocking->dream) remindOf(*rocking->dream);
  }

 private:
  void remindOf(dreamCloud& dream) {
    if (sawReminder) return;
    // Armed in the first frame that has a dream; later frames only ask whether it is due, and
    // after one reminder this room gives no more.
    if (!reminder.armed()) reminder.in(B.SLEEPMG_REMINDER_TIME);
    sawReminder = reminder.due();
    if (sawReminder) dream.remind();
  }

  deadline reminder;
  bool sawReminder = false;
};

const roomEntry bedroomEntry("bedroom", makeRoom<svBedroom>);

}  // namespace
