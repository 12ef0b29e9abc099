// The open mailbox of one of the player's houses: a tag for each Valentine gift, taken out one by one or all at once.
#pragma once
#include "community/holidays/valentines.h"
#include "ui/dialog.h"

namespace stage {
class scrollview;
struct scrollTouch;
}  // namespace stage

class dialogMailbox : public dialogBase {
 public:
  struct Args {
    std::string housename;
    std::function<void()> onEmptied;  // called when all gifts are taken out at once
  };
  explicit dialogMailbox(const Args& a);

  void update() override;
  void addGift(const MailboxGift& gift, bool animate);

 protected:
  void onDestroy() override;

 private:
  struct tag {
    MailboxGift gift;
    std::shared_ptr<group> ui;
  };
  void fadeIn(node& n);
  void listTouched(const scrollTouch& e);
  void collect(std::size_t n);
  void collectAll();
  void slide(node& n, double to, std::function<void()> then = {});
  void showWhetherEmpty(double time);
  void measureList();
  double promptPlace() const;

  const std::function<void()> onEmptied;
  std::shared_ptr<scrollview> list;
  std::shared_ptr<node> lip, empty, prompt;
  std::shared_ptr<button> collectButton;
  std::shared_ptr<qv2DLayer> particles;
  std::vector<tag> gifts;
  std::vector<MailboxGift> giftRemoveList;
  std::vector<moveHandle> slides;
  std::shared_ptr<node> touched;
  double lastFadeIn = 0;
};
