// For developers: a round gauge that shows a direction and a strength as a line from its middle.
#pragma once
#include "stage/shape.h"

using namespace stage;

class dbgDirIndicator : public group {
 public:
  struct Args {
    double radius = 50;
    std::string text;  // below it
    double fontsize = 18;
    std::optional<double> angle;  // at full strength; else these forces
    double xForce = 0, yForce = 0;
    place at;
  };
  explicit dbgDirIndicator(const Args& a);

  /// 0 degrees point up, 90 to the right.
  void setAngleAndForce(double angle, double force);
  /// Shares of the radius, to the right and downwards.
  void setForces(double right, double down);

 private:
  const double radius;
  std::shared_ptr<shape> line, tip;
};
