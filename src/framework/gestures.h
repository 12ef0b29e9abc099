// What fingers draw on the screen: a turn around a centre, and a pinch of two fingers.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>
#include "framework/sprite.h"

/// Listens on an invisible sheet over the whole content area.
class gestureBase : public life, public qvMIXEnableDisable {
 protected:
  explicit gestureBase(const std::shared_ptr<group>& host);
  void onDestroy() override;
  virtual bool onDrag(touch& t) = 0;
  const std::shared_ptr<node> sheet;
};

struct arcReport {
  std::optional<double> r;  // degrees: 0 below the centre, 90 left of it, 180 above
  double rd = 0;            // how far it went back since the last report
  touch::phases p;
  bool began = false, ended = false;  // it ends when the finger leaves the ring or the glass
  double x = 0, y = 0;
};

class arcGesture : public gestureBase {
 public:
  struct Args {
    std::shared_ptr<group> host;
    double x = 480, y = 320;
    double radius = 190, girth = 260;  // of the ring in which the finger counts: its middle and its width
    std::function<void(const arcReport&)> fn;
    bool debug = false;  // shows the ring
  };
  explicit arcGesture(const Args& a);
  void setCirclePath(double radius = 170, double girth = 70);
  /// The next report begins a new turn.
  void resetMotion() { lastr.reset(); }

 protected:
  bool onDrag(touch& t) override;
  void onDestroy() override;

 private:
  const point centre;
  const std::function<void(const arcReport&)> fn;
  const bool debug;
  const std::shared_ptr<group> host;
  double inc = 0, outc = 0;
  std::optional<double> lastr = 0;
  std::shared_ptr<node> ring;
};

struct pinchReport {
  enum class states { pinchstart, pinch, pinchdone } state;
  double dd = 0, drot = 0;  // changes of distance and angle since the start
  double rot = 0, d = 0;    // angle and distance now
  double percent = 1;       // the distance's square, compared with that at the start
};

class pinchGesture : public gestureBase {
 public:
  struct Args {
    std::shared_ptr<group> host;
    double minD = 400;   // fingers that come down farther apart are no pinch
    double leftMin = 0;  // what begins left of it does not count
    std::function<void(const pinchReport&)> fn;
    bool debug = false;  // marks the fingers
  };
  explicit pinchGesture(const Args& a);
  void clearAll();

 protected:
  void onDisabled() override { clearAll(); }
  bool onDrag(touch& t) override;
  void onDestroy() override;

 private:
  struct finger {
    int id;
    point start, now;
    std::shared_ptr<node> marker;
  };
  struct reach {
    double square, angle;
  };
  bool press(const touch& t);
  bool drag(finger& f, point to);
  bool lift(int id);
  void begin();
  reach between() const;

  const double minD, leftMin;
  const std::function<void(const pinchReport&)> fn;
  const bool debug;
  std::vector<finger> fingers;  // two at most
  std::optional<reach> start;   // while two fingers pinch
  bool begun = false;           // its end is still to be told
};
