// What every object on screen can do, and the groups that own them.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "stage/geometry.h"
#include "stage/life.h"
#include "stage/prop.h"
#include "stage/touch.h"

namespace stage {

class group;
class painter;
class picture;

/// Where an object goes when it is made.
struct place {
  std::shared_ptr<group> parent;  // none: in front of everything on the stage
  double x = 0, y = 0, rotation = 0, scale = 1;
  std::optional<double> xScale, yScale;
  double alpha = 1;
  int index = 0;  // among the parent's children, 1 = at the back; 0 = in front
  bool visible = true;
  std::string id;      // the name by which scripts find it
  bool loose = false;  // stands nowhere until it is inserted
};

enum class blending { normal, add, multiply };

class node : public life {
 public:
  explicit node(const place& at);
  /// Takes its place on the stage, once it is complete.
  void made();

  prop<double> x, y, rotation;  // degrees, clockwise
  prop<double> xScale = 1, yScale = 1, alpha = 1;
  prop<double> anchorX = .5, anchorY = .5;  // the point of the object that lies at x, y; groups have none
  prop<bool> visible = true;
  prop<color> tint;        // multiplies the object's colours, and a group's children's
  prop<double> grey = 0.;  // 1 = without colour
  prop<blending> blend = blending::normal;
  bool hitTestable = false;  // takes touches though hidden or transparent
  bool touchable = true;     // false: this object and what is in it never take touches
  std::string id;
  std::string says;  // the text of a group that is put together from pieces

  void setScale(double s) { xScale = s, yScale = s; }
  group* parent() const { return above; }
  std::shared_ptr<node> self() { return std::static_pointer_cast<node>(shared_from_this()); }

  /// Box in the object's own units, before its scale.
  virtual box bounds() const = 0;
  double width() const { return bounds().width(); }
  double height() const { return bounds().height(); }
  /// Box on screen in content coordinates, after all scales and turns.
  box contentBounds() const;
  double contentWidth() const { return contentBounds().width(); }
  double contentHeight() const { return contentBounds().height(); }
  /// Box in the parent's units.
  box boundsInParent() const;
  point toContent(point local) const { return toStage() * local; }
  point toLocal(point content) const { return toStage().inverse() * content; }

  void toFront();
  void toBack();
  /// Visible with all its parents, and not transparent.
  bool shown() const;
  bool isIn(const node& group) const;

  /// Events of this object alone: `hear<click>(button->events(), …)`.
  bus& events();
  template <class E>
  void postHere(E&& e) {
    if (ownEvents) ownEvents->post(std::forward<E>(e));
  }

  /// `f` returns true when it takes the touch. It is called for as long as the object lasts, or as `owner` does.
  listener onTouch(std::function<bool(touch&)> f) { return onTouch(lasting(), std::move(f)); }
  listener onTouch(const lifespan& owner, std::function<bool(touch&)> f);
  bool hearsTouches() const;
  bool deliver(touch& t);
  /// Whether a touch at this place (own units) hits the object.
  virtual bool hit(point local) const { return bounds().contains(local); }

  matrix transform() const;
  virtual void draw(painter& p) = 0;
  /// 0 for nearly all. Text fields (1) and alerts (2) are drawn and touched above everything on the stage, wherever
  /// their group stands.
  int storey() const { return level; }

 protected:
  void onDestroy() override;
  matrix toStage() const;
  /// To be called while the object is built.
  void standAbove(int storey) { level = storey; }

 private:
  friend class group;
  struct {
    double rotation = 0, sine = 0, cosine = 1;
  } mutable turn;
  int level = 0;
  group* above = nullptr;
  std::shared_ptr<group> wanted;  // where it will stand, until it is made
  int wantedIndex = 0;
  bool loose = false;
  std::unique_ptr<bus> ownEvents;
  std::vector<std::shared_ptr<detail::listening>> touchListeners;
};

/// A bitmap that shows a group only where it is white. It has a place and a scale of its own in the group's units.
struct maskArgs {
  std::string file;
  double x = 0, y = 0, xScale = 1, yScale = 1, rotation = 0;
};

/// Owns what is drawn into it: an object stays alive while its group stands on the stage.
class group : public node {
 public:
  struct Args {
    place at;
  };
  explicit group(const Args& a = {}) : node(a.at) {}

  /// Puts a child in at an index (1 = at the back, 0 = in front), taking it out of its former group. It keeps its
  /// local place, not its place on screen.
  void insert(const std::shared_ptr<node>& child, int index = 0);
  /// Makes a child that stands here, also while this group is still being built:
  ///   const auto bg = add<image>({.file = "art/menus/bgdialog.png", .at = {.x = AS::w50}});
  template <class T>
  std::shared_ptr<T> add(typename T::Args a) {
    a.at.loose = true;
    const int index = a.at.index;
    auto made = make<T>(std::move(a));
    insert(made, index);
    return made;
  }
  /// Takes a child out without ending it.
  std::shared_ptr<node> take(node& child);
  void clear();
  const std::vector<std::shared_ptr<node>>& children() const { return inside; }
  int count() const { return static_cast<int>(inside.size()); }
  int indexOf(const node& child) const;
  /// Puts the children into a new order; `before` compares two nodes. Equal ones keep their order.
  void sort(const std::function<bool(const node&, const node&)>& before);

  void setMask(const maskArgs& m);
  void removeMask();
  bool masked() const { return maskPicture != nullptr; }
  prop<double> maskX, maskY, maskXScale = 1, maskYScale = 1, maskRotation;
  /// Shows only what lies in this box of the group's units.
  void clipTo(std::optional<box> area);

  /// The object that owns this group: it ends with the group, and the group with it.
  std::shared_ptr<life> owner;

  box bounds() const override;
  bool hit(point local) const override;
  void draw(painter& p) override;

 protected:
  void onDestroy() override;

 private:
  matrix maskTransform() const;
  void drawChildren(painter& p);
  std::vector<std::shared_ptr<node>> inside;
  std::shared_ptr<picture> maskPicture;
  std::optional<box> clip;
};

/// The group in which everything on the stage stands.
const std::shared_ptr<group>& root();

/// What stands above everything else, the highest first.
std::vector<std::shared_ptr<node>> standingAbove();

}  // namespace stage
