// What popups are put together from: named pieces, each placed by anchors to its neighbours. A piece of a template is
// changed by laying another one over it: every field that is set there replaces the template's.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "stage/image.h"
#include "stage/label.h"
#include "ui/handler.h"

using namespace stage;

class popup;
class popupGroup;

enum class pieces { button, image, rect, reward, ribbon, roundedRect, sprite, text, group };

/// Where a piece stands to its target: along the same edge, outside of it, on its middle, or in the gap between two.
enum class standing {
  left,
  leftExternal,
  right,
  rightExternal,
  center,
  between,
  top = left,
  topExternal,
  bottom = right,
  bottomExternal
};

/// A number of points, or one that is worked out from the neighbours when it is needed.
class sizing {
 public:
  sizing(double points) : points(points) {}
  template <class F>
  requires(std::invocable<F&, const popupGroup&>) sizing(F f) : f(std::move(f)) {}
  bool waits() const { return static_cast<bool>(f); }
  double in(const popupGroup& g) const { return f ? f(g) : points; }

 private:
  double points = 0;
  std::function<double(const popupGroup&)> f;
};

struct anchor {
  std::optional<standing> alignment;
  std::vector<std::string> objects;  // names of neighbours; an overlay replaces them by their positions
  std::optional<sizing> offset;
};

struct layoutPiece {
  std::string name;
  std::optional<pieces> type;  // a piece without one is not drawn
  std::optional<double> x, y;
  std::optional<sizing> width, height;
  std::optional<int> layer;  // 1 = at the back; else in front
  std::optional<bool> flipX, flipY;
  std::optional<anchor> anchorX, anchorY;
  std::function<void(const std::shared_ptr<node>&)> onCreated;

  // Texts, ribbons and labels
  std::optional<std::string> text, font, bold;
  std::optional<double> fontSize, strokeWidth, maxtextwidth, labelXOffset, labelYOffset, labelWidth;
  std::optional<color> fontColor, strokeColor;
  std::optional<alignment> align;
  std::optional<bool> noshadow;
  std::vector<std::string> within;  // the text gets smaller until it fits between these two neighbours

  // Pictures
  std::optional<std::string> filename, over;  // the second while a button is pressed
  std::shared_ptr<node> object;               // an object at hand instead of a picture
  std::optional<sequence> frames;             // that a sprite runs through
  std::optional<color> tint;

  // Boxes
  std::optional<double> radius;
  std::optional<color> fillColor;

  // Rewards
  std::optional<std::string> item;
  std::optional<int> quantity;
  std::optional<bool> background, challenge, desaturate;

  // Buttons
  std::optional<bool> rapidPress;
  handler<popup&> onRelease;  // false keeps the popup open
  handler<touch&> onPress, onEvent;

  std::vector<layoutPiece> children;  // of a group

  /// Every field set in `o` replaces this one's; children are changed by their names, new ones added.
  void merge(const layoutPiece& o);
  layoutPiece with(const layoutPiece& o) const;
};

using popupLayout = std::vector<layoutPiece>;
void merge(popupLayout& base, const popupLayout& over);

/// The icon of a reward is drawn by the floor that knows the items; it enters its maker here.
struct rewardOptions {
  std::string item;
  int quantity = 1;
  bool background = true, challenge = false, desaturate = false;
};
using rewardMaker = std::function<std::shared_ptr<node>(const rewardOptions&)>;
struct rewardEntry {
  explicit rewardEntry(rewardMaker make);
};
std::shared_ptr<node> makeReward(const rewardOptions& o);
