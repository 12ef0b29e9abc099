/*
 * One function-local static holds the hooks, so callers anywhere share the same set.
 */
#include "care/careneighbours.h"
#include "app/app.h"
#include "data/modeluser.h"

careNeighbours& careneighbours() {
  static careNeighbours all;
  return all;
}

bool tutorialDone(const char* part) { return !careneighbours().tutorial || APP->session.user->sess(part) == "done"; }
