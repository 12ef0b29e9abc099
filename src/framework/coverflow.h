// A carousel: one item stands large in the middle, the others beside it, smaller, higher and fainter the farther they
// are.
#pragma once
#include "framework/appsize.h"
#include "framework/dragarea.h"
#include "framework/layer.h"

/// Posted on the group of an item that comes into view or leaves it, on every frame until the item shows or hides its
/// group: so it can make its pictures in time and give them back.
struct showItem {
  std::shared_ptr<qvSpriteBase> target;
};
struct hideItem {
  std::shared_ptr<qvSpriteBase> target;
};

class qvCoverFlow : public qvDragArea {
 public:
  struct Args {
    double snapon;       // from one item's place to the next
    double snapat = .5;  // place of the middle, as a share of the width
    double width = AS::width, height = AS::height;
    // How far items move away (d), and how quickly with their distance (f): to the side, up, and in size.
    double xf = 2.9, yf = 1.5, sf = 1.75;
    std::optional<double> xd;
    double yd = 120, sd = .7;
    std::shared_ptr<qv2DLayer> itemui;  // holds and updates the items; else the carousel does
    std::function<bool(touch&)> sharewith;
    place at;
  };
  explicit qvCoverFlow(const Args& a);

  struct slot {
    std::shared_ptr<qvSpriteBase> item;
    double oy;  // its height in the middle
    double xScale, yScale;
  };
  const std::vector<slot>& list() const { return slots; }
  int centred() const { return sidx; }

  /// `placed`: it stands in its group already.
  void addItem(const std::shared_ptr<qvSpriteBase>& item, bool placed = false);
  /// To be called when all items are there. Until then nothing moves by itself, and no item is shown or hidden.
  void loadingComplete();
  void update() override;
  /// Lays all items out.
  void onMove();
  /// A plain row instead. Nothing in the game uses it.
  void layout();

 protected:
  double position() const override { return nx; }
  void dragTo(double to) override;

 private:
  double centre() const { return (middle - nx) / a.snapon; }  // the item in the middle, counted from 0
  void layOut(std::size_t i);
  void showOrHide(const slot& s, double size);
  double lowest() const;

  const Args a;
  const double middle, xd;
  std::vector<slot> slots;
  double nx;  // where the first item's place is
  double fx = 0;
  int sidx = 0;
  bool waitForLoading = true;
};
