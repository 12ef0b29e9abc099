// Offers a player who has not decided yet to keep a copy of the game in the cloud, or to go on with one that lies
// there.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>
#include "data/cloudsave.h"
#include "screens/title/question.h"

class cloudOffer : public stage::life {
 public:
  struct Args {
    std::function<std::shared_ptr<titleQuestion>(titleQuestion::Args)> ask;
    std::function<void()> leave;  // on to the game
  };
  explicit cloudOffer(Args a) : title(std::move(a)) {}

  /// The player has neither said yes nor no, and there is a cloud.
  static bool isDue();
  void begin();

 private:
  using saveList = std::vector<cloudSave>;
  void askAgain();
  void decline();
  void connect();
  void choose(const saveList& saves);
  void backUp(const saveList& saves);
  void restore(const std::string& name);
  void finish(const addonCloudsave::answer& a);

  const Args title;
};
