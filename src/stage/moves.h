// Moves: numbers of an object on screen that run to a target on the stage's clock.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "stage/ease.h"
#include "stage/span.h"

namespace stage {

class node;

struct moveArgs {
  std::optional<double> x, y, alpha, rotation, scale, xScale, yScale;  // `scale` sets both
  std::optional<double> maskX, maskY, maskScale;                       // of a group's mask
  double time = 500, delay = 0;                                        // milliseconds
  easing ease;                                                         // linear when not given
  int repeats = 1;                                                     // 0 = without end
  bool by = false;                                                     // the numbers are distances, not targets
  bool from = false;  // the numbers are where the move begins; they hold at once, also during the delay
  std::string tag;
  std::function<void()> onStart, onRepeat, onComplete;
};

struct tweenArgs {
  double from = 0, to = 1;
  double time = 500, delay = 0;
  easing ease;
  int repeats = 1;
  std::string tag;
  std::function<void(double)> step;
  std::function<void()> onStart, onRepeat, onComplete;
};

namespace detail {
struct moving;
}

class moveHandle {
 public:
  moveHandle() = default;
  explicit moveHandle(std::weak_ptr<detail::moving> m) : it(std::move(m)) {}
  /// A cancelled move stays where it is and never completes.
  void cancel();
  bool running() const;

 private:
  std::weak_ptr<detail::moving> it;
};

/// Start values are read when the delay is over. Several moves may run on one object; a new one does not stop an older.
/// A move ends without completing when its object or the one that started it ends.
class moveList {
 public:
  moveHandle add(const lifespan& owner, node& n, moveArgs a);
  moveHandle add(const lifespan& owner, tweenArgs a);
  void cancel(const node& of);
  /// Cancels also the moves of everything inside `of`, but for those with the tag `except`.
  void cancelInside(const node& of, const std::string& except = {});
  void cancel(const std::string& tag);
  void step(double now);
  void clear();

 private:
  moveHandle add(std::shared_ptr<detail::moving> m);
  std::vector<std::shared_ptr<detail::moving>> running;
};

moveList& moves();

}  // namespace stage
