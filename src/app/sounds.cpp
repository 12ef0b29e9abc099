// The sounds that must be there.
#include "app/audio.h"
#include "framework/appconsts.h"
#include "framework/lvutil.h"
#include "stage/files.h"

const std::vector<std::string> addonAudio::sounds = split(
    "alarm1 bookopen camera_click chaching coinpickup cork cracking eggmindthoughtbubble explosion harpin "
    "heartbeat mechclick mg_eb_countdown mg_eb_fall mg_eb_stopwatchtick mg_eb_windgust1 "
    "mg_eb_windgustheavy1 mg_eb_windgustheavy2 musicangels musicnhood2 oink1 oink2 oink3 oink4 pageturn1 "
    "pageturn2 pageturn3 pattyeggwrongzone pop1 pop2 pop3 resurrect_ending rockabye sadviolin signup "
    "squish1 squish2 squish3 squish4 squish5 squish6 swoosh2 swoosh3 tap_center tap_left tap_right tap_up "
    "ticket train trash1 uibeep velcro wrenching yeah1",
    " ");

void addonAudio::missSounds() {
  if (!CONST::SIM()) return;
  for (auto& name : sounds)
    if (!stage::files::exists("sound/" + name + CONST::AUDIOEXT))
      throw std::runtime_error(name + " not found in sounds folder!");
}
