#include "ui/addondialog.h"
#include "withwidgets.h"

namespace {
struct stack : withWidgets {
  addonDialog dialogs;
  std::string shown() const {
    std::string all;
    for (auto& d : dialogs.dialogs())
      if (d->ui->visible) all += d->title;
    return all;
  }
  int open(const std::string& title) { return dialogs.openDialog({.title = title})->id; }
};
const dialogEntry stripEntry("strip", makeDialog<dialogSmallBase>);
}  // namespace

TEST_CASE_FIXTURE(stack, "dialogs on top of each other, and those that wait") {
  const int a = open("a");
  CHECK(open("b") == a + 1);
  const int c = dialogs.queueDialog({.title = "c"})->id;
  CHECK(c == a + 2);
  dialogs.closeDialog(c);  // one that waits can't be closed
  CHECK(shown() == "ab");
  dialogs.closeDialog();
  CHECK(shown() == "a");
  dialogs.closeDialog({}, true);
  CHECK(shown().empty());
  CHECK(dialogs.waiting() == 1);
  dialogs.queueDialog({.title = "d"});  // none is open
  CHECK(shown() == "d");
  dialogs.closeDialog();
  CHECK(shown() == "c");

  dialogs.queueDialog({.title = "e"});
  dialogs.closeAllDialogs(c);
  CHECK(shown() == "ce");
}

TEST_CASE_FIXTURE(stack, "dialogs switched off wait, and come one by one") {
  dialogs.enableDialogs(false);
  open("a");
  open("b");
  CHECK(shown().empty());
  dialogs.enableDialogs(true);
  CHECK(shown() == "a");
  dialogs.closeDialog();
  CHECK(shown() == "b");
}

TEST_CASE_FIXTURE(stack, "a dialog from the queue stands in front of the one that was kept") {
  open("a");
  const auto waiting = dialogs.queueDialog({.title = "b"}), kept = dialogs.openDialog({.title = "c"});
  dialogs.closeAllDialogs(kept->id);
  CHECK(root()->indexOf(*waiting->ui) > root()->indexOf(*kept->ui));
}

TEST_CASE_FIXTURE(stack, "a dialog that has entered itself is opened by its name") {
  dialogs.openDialog("strip", dialogSmallBase::Args{.title = "a"});
  dialogs.queueDialog("strip", {});
  dialogs.closeDialog();
  CHECK(std::dynamic_pointer_cast<dialogSmallBase>(dialogs.dialogs().back()));
  CHECK_THROWS_WITH(dialogs.openDialog("stripe", {}), "There is no dialog stripe.");
}
