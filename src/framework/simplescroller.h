// Two plain scrolling areas: a column that coasts to a stop, and a row that may come to rest on fixed places. No player
// reaches it: only the screen of framework/unittests.h uses it.
#pragma once
#include "framework/appsize.h"
#include "framework/dragarea.h"

class qvSimpleScroller : public qvDragArea {
 public:
  struct Args {
    double width = AS::width, height = AS::h80 + 20;
    bool usemask = false;  // shows nothing outside the area
    place at;
  };
  explicit qvSimpleScroller(const Args& a);
  const std::shared_ptr<group> sui;  // holds what is scrolled; its y is the place
  void reset() { sui->y = 0; }
  void update() override;

 protected:
  double position() const override { return sui->y; }
  void dragTo(double to) override;
  bool movable() const override { return sui->height() >= how.height; }

 private:
  double lowest() const { return how.height - sui->height() - 80; }  // leaves some room below the end
};

class qvSimpleHScroller : public qvDragArea {
 public:
  struct Args {
    double width = AS::width, height = AS::h80 + 20;
    double snapon = 0;   // from place to place; 0 = it stops anywhere
    double snapat = .5;  // where the first place rests, as a share of the width
    double damp = .9, sidepad = 10;
    bool forcestart = false, usemask = false;
    std::function<bool(touch&)> sharewith;
    place at;
  };
  explicit qvSimpleHScroller(const Args& a);
  const std::shared_ptr<group> sui;  // its x is the place
  void reset() { sui->x = 0; }
  void update() override;

 protected:
  double position() const override { return sui->x; }
  void dragTo(double to) override;
  bool movable() const override { return sui->width() >= how.width; }
  void onHold() override;
  virtual void onMove() {}

 private:
  void coast();
  void settle();
  const double snapon, snapcenter, damp, sidepad;
  double fx = 0;
  int snapidx = 0, oldidx = 0;
};
