/*
 * Chooses between two steps by the saved marks, and the question mark makes the same choice again.
 * The host's gates and house get opposite flags, so one of them is disabled in either step.
 */
#include "tutorial/lessons/tnhood.h"
#include "framework/log.h"
#include "places/nhood/vnhood.h"
#include "tutorial/lessons/progress.h"

tNhood::tNhood(vNhood& h) : tBase(h), host(h) {}

/// A mark that says something else leads to the house, unless the egg has hatched already.
void tNhood::onStart() {
  const std::string mark = progress::of("tutHood1");
  if (!mark.empty() && mark != "enterhouse" && mark != "getreward")
    Log::warn("Unable to continue tNhood with id \"{}\"!", mark);
  // Either mark is enough: "enterhouse" together with a care lesson at "endTutorial" still leads
  // to the reward.
  const bool hatched = mark == "getreward" || progress::of("gametut") == "endTutorial";
  host.disablegates = !hatched;
  host.disablehouse = hatched;
  host.benabled = true;
  if (hatched)
    getreward();
  else
    enterhouse();
}

void tNhood::enterhouse() {
  enter("enterhouse");
  openSmallPopup({.says = {"tutHoodTitle2", "tutHoodDesc2"}, .stands = [](const box&) {
                    return point{AS::w50, AS::h85};
                  }});
}

void tNhood::getreward() {
  enter("getreward");
  openLargePopup({.says = {"tutHoodTitle3", "tutHoodDesc3"}, .icon = "art/critters/tutorial.png"});
}

void tNhood::onFinished() { progress::save("tutHood1", "enterhouse"); }
