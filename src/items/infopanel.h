// A panel that presents one item, and sells it unless `nobuy` is said. It tells its owner what happened; the owner
// destroys it on `close` and `bgclose`.
#pragma once
#include "framework/appsize.h"
#include "framework/sprite.h"

namespace stage {
class label;
}
class ItemBase;

struct infoCommand {
  enum class commands { close, bgclose, newitem, layout };  // a purchase tells the last two, then `close`
  using enum commands;
  commands cmd;
  std::shared_ptr<ItemBase> item;
};

class infoPanel : public qvSpriteBase {
 public:
  struct Args {
    std::shared_ptr<ItemBase> item;
    double width = AS::width, height = AS::height;
    bool nobuy = false, centered = false, nobg = false, nocount = false;
    std::function<void(const infoCommand&)> fn;
    place at;
  };
  explicit infoPanel(const Args& a);

  void close();

 private:
  void describe(bool sells);
  void showCount();
  void addBuySection();
  void setQuantity(int wanted);
  void purchase();
  void answered(const std::string& key);
  void report(infoCommand::commands cmd);

  const Args args;
  std::shared_ptr<group> sheet;  // stands by the middle of its paper
  box paper;
  std::shared_ptr<node> picture, badge;
  std::shared_ptr<label> amount, total, totalShadow;
  int quantity = 1;
  bool asking = false;  // the dialog is open
};
