// The Valentine mailbox of a house. At home it asks the community now and then for gifts, and hands them out; at
// another player's house it takes one a day.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include "seasons/holidaybutton.h"

class ButtonMailbox : public holidayButton {
 public:
  struct Args {
    std::string housename;  // the type of its house
    std::shared_ptr<qv2DLayer> gamelayer;
    place at;
  };
  explicit ButtonMailbox(const Args& a);

 protected:
  void clickCallback() override;

 private:
  void addBubble();
  void showBubble();
  std::function<void()> hearts();

  void offerGift();
  void getWyndholmCountCallback(const nlohmann::json& result);

  void scheduleRecount(double period);
  void countAgainIn(double period);
  void getLocalCountCallback(const nlohmann::json& result);
  void askForList();
  void getGiftListCallback(const nlohmann::json& result);

  const std::string housename;
  const std::shared_ptr<qv2DLayer> gamelayer;
  std::shared_ptr<node> speechbubble;
  timer recountTimer;
};
