#include "community/station/buttontrain.h"
#include "app/train.h"
#include "app/tuning.h"
#include "app/wheelorder.h"
#include "community/pieces.h"
#include "data/eggmanager.h"
#include "ui/addondialog.h"
#include "ui/sounds.h"

static void toStation(const click&) {
  playSound("uibeep");
  if (!APP->session.visiting) {
    APP->dialogs->closeDialog();
    return APP->loadView("vSocial");
  }
  APP->train->startTrainAnim([] {
    APP->manager->leaveVisitMode();
    APP->session.houseidx = wheelOrder::standard;
    APP->gotoView("vSocial");
  });
}

ButtonTrain::ButtonTrain(const Args& a)
    : qvImageButton({.img = socialArt("TrainMenuButton"), .flipped = true, .at = a.at, .clickFunc = toStation}) {
  keepIn(corner::topLeft, *ui, B.edgeBuffer);
  x = ui->x, y = ui->y;
}
