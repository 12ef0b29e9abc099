// What only the application's own files need to know of it.
#pragma once
#include <filesystem>
#include "app/app.h"
#include "app/eggload.h"

/// Which views take each other's place in the history, and which show an egg.
viewHistory::kinship kinshipOfViews();

struct Application::workings {
  std::filesystem::path cloud;
  std::shared_ptr<eggload> load;
  stage::timer lifting;                              // of the overlay, after a while
  std::vector<std::function<void()>> whenUncovered;  // if the screen is covered again, they go on waiting
  std::shared_ptr<stage::life> seasons;
  bool behind = false;   // the player is at another window
  bool sharing = false;  // a share waits for its answer
  bool askedEggLaunch = false;
  stage::timer eggLaunchRetry;
};
