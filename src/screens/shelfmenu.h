// The shelf: a panel that slides in from the left with the player's settings and the ways to the quieter pages. A place
// makes one and is done with it:
//   shelf = make<shelfmenu>({.at = {.parent = ui}});
// and lets the back key close it first:
//   if (shelf->closeIfOpen()) return "";
#pragma once
#include <functional>
#include <string>
#include <vector>
#include "stage/node.h"

namespace stage {
class scrollview;
}  // namespace stage
class shelfmenu;
class switch_;

struct shelfMenuEntry {
  enum class types { button, switch_, label } type = types::button;
  std::string id;                  // by which scripts find it
  std::string text;                // of a label
  std::string imagesheet;          // of a button or a switch
  int frameDisabled = 0;           // of a switch; 1 = off and 2 = on
  std::function<bool()> isWanted;  // false leaves the entry out; none = it is always there
  std::function<bool()> isOn;      // of a switch
  std::function<void(shelfmenu&, bool on)> onActivate;
};

class shelfmenu : public stage::group {
 public:
  struct Args {
    std::vector<shelfMenuEntry> children;  // none: the game's own list
    stage::place at;
  };
  explicit shelfmenu(const Args& a);

  enum class states { closed, opening, opened, closing };
  using enum states;
  states state() const { return now; }
  /// Either turns back a slide that is under way.
  void open();
  void close();
  /// True unless it was closed: also while it slides away.
  bool closeIfOpen();

  /// Every switch shows the setting as it is now: to be called when one was changed elsewhere.
  void refresh();

  std::shared_ptr<stage::node> button;  // the tab that sticks out

 private:
  void build();
  void fill(stage::group& list);
  std::shared_ptr<stage::node> create(const shelfMenuEntry& e);
  double away() const;
  void slide(bool in);

  const std::vector<shelfMenuEntry> entries;
  states now = closed;
  double width = 0;
  stage::moveHandle sliding;
  std::shared_ptr<stage::scrollview> scrollview;
  struct setting {
    std::shared_ptr<switch_> control;
    std::function<bool()> isOn;
  };
  std::vector<setting> settings;
};
