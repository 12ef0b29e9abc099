#include "items/buttonperfecthealth.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "egg/tumbkinactor.h"

ButtonPerfectHealth::ButtonPerfectHealth(const Args& a)
    : button({.defaultFile = a.defaultFile,
              .label = a.label,
              .font = face::AndesExtraBold,
              .fontSize = 24,
              .labelXOffset = 38,
              .labelYOffset = 31,
              .labelWidth = 30,
              .onRelease = [egg = a.egg, actor = a.actor,
                            layer = a.gamelayer] { perfectHealthTapped(*egg, *actor, layer); },
              .at = a.at}) {
  if (id.empty()) id = "perfecthealth";
}

void perfectHealthTapped(modelEgg& egg, tumbkinactor& actor, const std::shared_ptr<qv2DLayer>& layer) {
  modelUser& user = *APP->session.user;
  if (user.perfectEggMeds <= 0) return;
  book([&] {
    --user.perfectEggMeds;
    applyPerfectHealth(egg, actor, layer);
  });
}

void applyPerfectHealth(modelEgg& egg, tumbkinactor& actor, const std::shared_ptr<qv2DLayer>& layer) {
  egg.resetAttributes();
  actor.spawnHealthParticles(layer);
  actor.showSpinner();
  actor.setMood(egg.getPersonality() + "Success");
  actor.busy = true;
  actor.after(1500, [&actor] {
    actor.busy = false;
    actor.setMood("default");
  });
}
