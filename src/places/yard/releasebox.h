// When every yard is full, somebody must go to the zoo: the one who sits in this box. At first that is the newcomer.
//
// Until the player confirms, nobody enters or leaves the house's records. A creature that is put into the box keeps its
// place there, and the newcomer stands on that place in its stead.
#pragma once
#include "places/yard/yardcritter.h"
#include "stage/shape.h"

class button;
class formattedText;

class releaseBox : public group {
 public:
  struct Args {
    std::shared_ptr<yardCritter> newcomer;
    std::function<void()> onConfirm;
    place at;
  };
  explicit releaseBox(const Args& a);

  static constexpr double lowering = 100;  // of the yard, to make room

  const std::shared_ptr<yardCritter> newcomer;
  const std::shared_ptr<yardCritter>& candidate() const { return chosen; }
  bool holdsNewcomer() const { return chosen == newcomer; }
  void choose(const std::shared_ptr<yardCritter>& c);

  /// Where a creature sits in the box, in the units of the box's parent, and at what scale.
  point spot() const;
  static double fitted(const yardCritter& c);
  void seat(yardCritter& c) const { c.sitAt(spot(), fitted(c)); }

  bool covers(point onScreen) const;
  /// For developers: a carried creature would be dropped here.
  void showFrame(bool on);

  std::shared_ptr<button> confirmButton;

 private:
  void hang();

  std::shared_ptr<yardCritter> chosen;
  std::shared_ptr<image> crate;
  std::shared_ptr<shape> frame;
  std::shared_ptr<formattedText> body;
};
