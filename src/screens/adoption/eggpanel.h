// The page of one egg type, which opens over the carousel: its name, what it is like, how long it takes, how hard it
// is, and what it costs. It comes in by itself.
#pragma once
#include <functional>
#include "screens/adoption/adoption.h"
#include "stage/node.h"

class eggPanel : public stage::group {
 public:
  struct Args {
    eggOffer offer;
    std::function<void()> onBack;
    std::function<void()> onAdopt;  // none: the egg is only looked at, and has no price
    std::function<void()> onOpen;   // when all of it is in
    stage::place at;
  };
  explicit eggPanel(const Args& a);

  std::shared_ptr<group> stand;  // for the egg's figure; it stays when the rest goes

  void fadeOut();

 private:
  void writeTexts(const std::string& eggtype);
  /// Returns its right end.
  double writeRow(const std::string& text, double x, double y, double size);
  void showPrice(const Args& a);
  void showTrophy();
  void showLack(const std::string& what);

  std::shared_ptr<node> bg, fg;
  std::shared_ptr<group> tg, bui;
};
