// The drawer at the left of the care screen: a tab for each type of item. A tap on a tile opens its popup; a held one
// sticks to the finger and, carried out, closes the drawer. Its group posts `statechange`, and `drag`, `dropped` and
// `dragCancelled` (items/itemlist.h).
#pragma once
#include <map>
#include <set>
#include "items/itemlist.h"

class inventory;
struct infoCommand;

struct statechange {
  enum class states { none, opening, open, closing, closed };
  using enum states;
  states state;
  inventory& target;
};

class inventory : public itemlist {
 public:
  struct Args {
    std::set<std::string> exclude;  // items that are never shown
    place at;
  };
  explicit inventory(const Args& a);

  bool isopen = false;  // from the beginning of the opening to that of the closing
  statechange::states state = statechange::none;
  bool infodisabled = false;  // a tap opens no popup

  struct tab {
    std::string tid;
    std::shared_ptr<group> ui;  // for scripts: "tab_food"
    std::shared_ptr<node> bg, bgh;
  };
  std::vector<tab> tabs;

  /// "food", "books", "medicine", "hygene", "toys", "clothes", "sleep". A tab that was open opens again; without tabs
  /// the drawer gets out of sight.
  void setMenu(const std::vector<std::string>& ids = {});
  /// From 1; 0 empties the list.
  void selectIdx(int index);
  void open();
  void close(bool force = false, bool wide = false, bool instant = false);
  void hide();
  void show();

  void setItems(const items& all);
  std::map<std::string, items> data;  // items by their type
  /// Keeps them, and lists the food. Nothing in the game calls it.
  void setData(const std::map<std::string, items>& given);
  /// Adds a tile for any item. If it is `leftOut` of the list, the caller places it, and it is found only by its id.
  std::shared_ptr<invitem> addItem(const std::shared_ptr<ItemBase>& item, bool leftOut = false);
  void remItem(std::shared_ptr<invitem> tile);  // nothing in the game calls it
  /// Lays the tiles out anew; the anchor stays at its height on the screen.
  void layout(const std::shared_ptr<invitem>& anchor = {});
  void openInfo(const std::shared_ptr<invitem>& tile) override;
  /// Does what an item's popup asks for. Nothing in the game calls it.
  void onInfoFn(const infoCommand& command);

 protected:
  void bought(const std::shared_ptr<invitem>& tile) override;
  bool carriedOut(point at) override;
  void onDestroy() override;

 private:
  void fitWindow();
  void addTab(const std::string& id);
  void highlight(int index, bool on);
  void catchOutside();
  void slide(double to, double ms, statechange::states during, statechange::states then);
  void announce(statechange::states now);
  void takeAlong();

  const std::set<std::string> exclude;
  const std::shared_ptr<group> frame;
  std::shared_ptr<group> tui;
  std::shared_ptr<node> outc;  // beside the open drawer: a touch there closes it
  moveHandle sliding;
};
