// What only the application's own files need to know of it.
#pragma once
#include "app/app.h"
#include "app/eggload.h"

struct Application::workings {
  std::shared_ptr<eggload> load;
  bool goingBack = false;  // the way back passes the navigation rules a second time
  bool sharing = false;    // a share waits for its answer
  bool askedEggLaunch = false;
  stage::timer eggLaunchRetry;
};
