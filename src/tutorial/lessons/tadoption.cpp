/*
 * Shows its strip on starting, and marks the house lesson "nocontinue" when the host reports
 * success.
 */
#include "tutorial/lessons/tadoption.h"
#include "screens/adoption/vadoption.h"
#include "tutorial/lessons/progress.h"

tAdoption::tAdoption(vAdoption& h) : tBase(h) {}

void tAdoption::onStart() {
  enter("adoption");
  openSmallPopup({.says = {"tutAdoptionTitle1", "tutAdoptionDesc1"}});
}

void tAdoption::onFinished() { progress::save("tutHouse", "nocontinue"); }
