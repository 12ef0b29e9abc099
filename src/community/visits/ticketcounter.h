// Shows the player's tickets for visits and counts down to the next one.
#pragma once
#include <optional>
#include "stage/label.h"

class ticketCounter : public stage::group {
 public:
  explicit ticketCounter(const Args& a);

 private:
  void refresh();
  std::shared_ptr<stage::group> digits;
  std::shared_ptr<stage::label> time;
  std::optional<int> shownCount;
};

/// "59:07"
std::string timeToNextTicket();
