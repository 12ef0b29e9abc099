// What the page of a kind and the page of one hatched creature share.
#pragma once
#include "framework/view.h"
#include "screens/pagekit.h"

struct CritterKind;

/// What "vCreatureDetails" is opened with.
struct kindPageWish {
  std::string kind;
};

/// "2 hr 27 min", "45 min"; nothing below 0.
std::string minutesText(double minutes);

class creaturePage : public qvViewBase {
 protected:
  creaturePage(const viewArgs& a, const std::string& kind);
  void onStart() override;

  /// Begins the column in front of what the page has so far.
  void beginColumn();
  /// Writes below what was written before.
  void write(shadowedArgs text, double gap = 0, double indent = 0);
  /// Writes what the kind gives, and how often.
  void writeGift(double gap, double right);
  std::shared_ptr<image> addPortrait(double width, double height);

  const CritterKind& def;
  std::shared_ptr<group> column;  // texts and plates; it moves outwards in a larger window
  static constexpr double margin = 20;
  double pen = 12;  // where the text ends so far
};
