// The ticket and train that cover a change of screens on the way to the community, in the loading overlay's place.
#pragma once
#include <functional>

class loadingTrain {
 public:
  virtual ~loadingTrain() = default;
  virtual bool active() const = 0;
  /// Spends a ticket, tears it and goes on when the train runs. Without a ticket the player is told, and no more.
  virtual void startTicketAnim(std::function<void()> then) = 0;
  /// The train alone; goes on when it covers the screen, unless it is stopped before.
  virtual void startTrainAnim(std::function<void()> then) = 0;
  /// Fades it out and then goes on.
  virtual void stopTrainAnim(std::function<void()> then) = 0;
  /// From the ticket straight to the train.
  virtual void skipTicketAnim(bool skipFade) = 0;
};
