#include "framework/appsize.h"
#include "framework/lvutil.h"
#include "stage/node.h"

void AS::processAppSize() {
  static bool told = false;
  if (std::exchange(told, true)) return;
  printo("{}", width);
  printo("{}", height);
}

double AS::scaleTo(double size, double target, double most) {
  return size > 0 && target > 0 ? std::min(target / size, most) : 1;
}

double AS::scaleTo(stage::node& n, double size, double target, double most) {
  const double scale = scaleTo(size, target, most);
  if (size > 0 && target > 0) n.setScale(scale);
  return scale;
}
