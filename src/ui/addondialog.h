// The stack of open dialogs and the queue of those that wait: `APP->dialogs`. All of them leave with their screen.
#pragma once
#include "ui/dialog.h"

class addonDialog {
 public:
  /// While dialogs are switched off (`enableDialogs`), opening one queues it.
  std::shared_ptr<dialogBase> openDialog(const dialogArgs& a);
  /// By its name, for callers that can't include it; it has entered itself (dialogEntry). `args`: its `Args`, or {}.
  std::shared_ptr<dialogBase> openDialog(const std::string& name, const std::any& args);
  std::shared_ptr<dialogBase> openDialog(const std::shared_ptr<dialogBase>& built);
  template <class T>
  std::shared_ptr<T> open(typename T::Args a) {
    auto d = makeFrom<T>(std::move(a));
    openDialog(d);
    return d;
  }

  /// Opens at once when no dialog is open, else when its turn comes.
  std::shared_ptr<dialogBase> queueDialog(const dialogArgs& a);
  std::shared_ptr<dialogBase> queueDialog(const std::string& name, const std::any& args);
  std::shared_ptr<dialogBase> queueDialog(const std::shared_ptr<dialogBase>& built);

  /// Closes the newest one when no id is given. With `noAdvance` the queue stays where it is.
  void closeDialog(std::optional<int> id = {}, bool noAdvance = false);
  void closeAllDialogs(std::optional<int> keepId = {});
  /// Ends the open ones and those that wait, without a sound or an answer.
  void dropAll();
  void enableDialogs(bool on);

  const std::vector<std::shared_ptr<dialogBase>>& dialogs() const { return opened; }  // the newest at the end
  std::size_t waiting() const { return queue.size(); }

 private:
  void show(const std::shared_ptr<dialogBase>& d);
  void showNext();
  bool enabled = true;
  std::vector<std::shared_ptr<dialogBase>> opened;
  std::deque<std::shared_ptr<dialogBase>> queue;
};
