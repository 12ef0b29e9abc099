// The badge of an egg's strongest trait, 70 points across. It flips like a coin when an item changes the egg's traits,
// and, where it is enabled, a tap on it opens the personality chart. It and its chart end with `destroy()`.
//   banner->add<personalityemblem>({.source = egg, .enabled = true, .host = ui, .slide = B.PERSONALITY_CHART_SLIDE});
//   page->add<personalityemblem>({.kind = "cloudnerdy", .at = {.x = 80, .y = 80}});
#pragma once
#include "egg/personalitychart.h"

struct ItemDef;

class personalityemblem : public stage::sprite {
 public:
  struct Args {
    std::shared_ptr<modelEgg> source;
    std::string kind;  // instead of an egg: the id of a creature kind, which ends in its trait
    std::string image = emblemSheet;
    bool enabled = false;                // takes taps; one that does not fades in for a flip, and out after it
    std::shared_ptr<stage::group> host;  // gets the chart; else the stage does
    bool slide = false;                  // the chart comes down from the top, and pushes the emblem along
    stage::place at;
  };
  /// Throws std::invalid_argument without an egg or a kind.
  explicit personalityemblem(const Args& a);

  std::string personality;                                                      // shown at rest
  enum class states { closed, opening, open, closing } state = states::closed;  // of the chart
  std::shared_ptr<personalitychart> bg;                                         // while it is not closed
  void closeChart(bool force = false);                                          // `force`: also while it still comes in

 protected:
  void onDestroy() override;

 private:
  void itemChanged(const ItemDef& item);
  void turnIn(const std::string& trait);
  void turnOut(const std::string& trait);
  void flipOn();
  void endFlip();
  bool touched(const stage::touch& t);
  void openChart();
  void opened();

  const std::shared_ptr<modelEgg> source;
  const std::weak_ptr<stage::group> host;
  const std::string sheetFile;
  const bool enabled, slide;
  const double oy;                     // where it rests
  std::shared_ptr<stage::group> edge;  // the chart hangs in it, and so follows the window
  bool suspended = false;
  std::string frontSide, flipSide;
  int flipPos = 0;
  bool changedPersonality = false;
  stage::moveHandle riding;  // along with the chart
  stage::moveHandle fading;
};
