// Drawn forms: boxes, discs, polygons and lines with soft edges, filled, outlined or with a vertical gradient.
#pragma once
#include <optional>
#include <vector>
#include "stage/node.h"

namespace stage {

struct painting {
  std::optional<color> fill = color{};
  std::optional<color> below;  // the fill's colour at the lower edge, when it is a gradient
  std::optional<color> stroke;
  double strokeWidth = 1;
};

class shape : public node {
 public:
  shape(std::vector<point> outline, bool closed, const painting& look, const place& at);
  ~shape() override;

  void setFill(std::optional<color> c);
  void setStroke(std::optional<color> c, double width);
  void setOutline(std::vector<point> outline);

  box bounds() const override { return size; }
  void draw(painter& p) override;

 private:
  struct mesh;
  void build(double softness);
  std::vector<point> outline;
  bool closed;
  painting look;
  box size;
  std::unique_ptr<mesh> built;
  double builtFor = 0;
};

struct rectangleArgs {
  double width = 0, height = 0, corner = 0;
  painting look;
  place at;
};
struct rectangle : shape {
  using Args = rectangleArgs;
  explicit rectangle(const Args& a);
};
std::shared_ptr<shape> makeRectangle(const rectangleArgs& a);

struct discArgs {
  double radius = 0;
  painting look;
  place at;
};
struct disc : shape {
  using Args = discArgs;
  explicit disc(const Args& a);
};
std::shared_ptr<shape> makeDisc(const discArgs& a);

/// Points in the shape's own units: they are not moved to the middle of their box.
struct polygonArgs {
  std::vector<point> points;
  painting look;
  place at;
};
std::shared_ptr<shape> makePolygon(const polygonArgs& a);

struct lineArgs {
  std::vector<point> points;
  color ink;
  double width = 1;
  place at;
};
std::shared_ptr<shape> makeLine(const lineArgs& a);

/// An area that shows nothing and still takes touches.
struct touchArea : shape {
  struct Args {
    double width = 0, height = 0;
    place at;
  };
  explicit touchArea(const Args& a);
};
std::shared_ptr<shape> makeTouchArea(double width, double height, const place& at);

/// Three corners at a time, for any outline that does not cross itself.
std::vector<int> triangulate(const std::vector<point>& outline);
std::vector<point> roundedBox(double width, double height, double corner);

}  // namespace stage
