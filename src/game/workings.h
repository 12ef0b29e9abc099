// What only the application's own files need to know of it.
#pragma once
#include "app/app.h"
#include "app/eggload.h"

/// The groups of views that take each other's place in the history.
std::vector<viewHistory::sisterViews> sisterViews();

struct Application::workings {
  std::filesystem::path cloud;
  std::shared_ptr<eggload> load;
  std::shared_ptr<stage::life> seasons;
  bool sharing = false;  // a share waits for its answer
  bool askedEggLaunch = false;
  stage::timer eggLaunchRetry;
};
