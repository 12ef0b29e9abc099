// The ticket and train that cover a change of screens on the way to the community, in the loading overlay's place.
#pragma once
#include <functional>

class loadingTrain {
 public:
  virtual ~loadingTrain() = default;
  virtual bool active() const = 0;
  /// Spends a ticket, tears it and calls `then` when the train runs. Without a ticket it only tells the player so.
  virtual void startTicketAnim(std::function<void()> then) = 0;
  /// The train alone; calls `then` when it covers the screen, unless it is stopped before.
  virtual void startTrainAnim(std::function<void()> then) = 0;
  /// Fades the train out and then calls `then`.
  virtual void stopTrainAnim(std::function<void()> then) = 0;
  /// Goes from the ticket straight to the train.
  virtual void skipTicketAnim(bool skipFade) = 0;
};
