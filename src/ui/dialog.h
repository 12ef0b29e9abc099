// Full-screen dialogs. They stand on top of each other; queued ones wait until none is open.
//   APP->dialogs->openDialog({.title = L("…"), .text = L("…"), .buttons = {"cancel", "ok"},
//                             .callback = [](const std::string& key) {…}});
//   APP->dialogs->open<dialogBuy>({.title = L("…"), …});   // a dialog with a layout of its own
#pragma once
#include <any>
#include <deque>
#include <string>
#include <vector>
#include "framework/application.h"
#include "ui/handler.h"
#include "ui/inks.h"

namespace stage {
class image;
class label;
}  // namespace stage
class Banner;
class button;
class dialogBase;

/// A button of a dialog's row: a key of the table below, or a picture of one's own under a key.
struct dialogButton {
  std::string key, img;
  double scale = 1;
  dialogButton(const char* k) : dialogButton(std::string(k)) {}
  dialogButton(const std::string& k);
  dialogButton(std::string k, std::string picture, double s = 1)
      : key(std::move(k)), img(std::move(picture)), scale(s) {}
};

/// Which button was pressed. A callback that needs only the key can take a text instead.
struct dialogPress {
  std::string key;
  dialogBase& dialog;
  operator const std::string&() const { return key; }
};

struct dialogArgs {
  std::string title, text;
  bool bodyshadow = false;  // white on a dark copy
  double bodyfontsize = 35;
  std::string background = "art/menus/bgdialog.png";
  double gx = 0, gy = 0;  // offset of the contents
  std::vector<dialogButton> buttons{"ok"};
  handler<const dialogPress&> callback;  // false keeps the dialog open
  std::string linktext, linktarget;      // a line that leads to a view
  place at{};
};

class dialogBase : public qvSpriteBase, public updater {
 public:
  using Args = dialogArgs;
  explicit dialogBase(const dialogArgs& a);
  void made();

  const int id;
  const std::string title;
  std::shared_ptr<node> bg;    // the dark behind it
  std::shared_ptr<group> gui;  // the contents
  std::shared_ptr<image> dbg;  // their background
  std::shared_ptr<Banner> banner;
  std::shared_ptr<label> body;
  std::shared_ptr<group> body2;  // its shadow
  std::shared_ptr<group> bui;    // the row of buttons
  struct rowButton {
    std::string key;
    std::shared_ptr<::button> button;
  };
  std::vector<rowButton> buttons;

  void update() override;
  /// Asks the callback, when a key is given, and closes unless it answers false.
  void close(const std::string& key = {});
  void enableButtons(bool on);
  /// Presses the button that stands for "no", or the only one. False when there is no button at all.
  bool answerBackKey();
  virtual bool opensSilently() const { return false; }
  /// Called when the dialog comes on screen, at once or when its turn has come.
  virtual void appear() {}

 protected:
  // The box of the dialog, measured from its background.
  double dw, dh, left, right, top, bottom;
  void calcBGDimensions();

  void createBackground(const std::string& file, double scale);
  void createTitleText(const std::string& text, color ink = inks::ribbon);
  void createBodyText(const std::string& text, bool shadow, double size);
  void createLinkText(const std::string& text, const std::string& target, double size);
  void createButtons(const std::vector<dialogButton>& row, double spacing = 200, double yOffset = 0);
  void clearOldButtons();
  void moveTitle(double dx, double dy);
  void moveBody(double dx, double dy);  // nothing in the game calls it

  struct titleText {
    std::shared_ptr<label> shadow, face;
  };
  /// Placed by their upper left corner; `maxWidth` 0 = most of the dialog.
  titleText makeTitleText(const std::string& text, double x, double y, double maxWidth = 0, double size = 50,
                          color ink = {}, color shadowInk = {.263f, .286f, .471f});
  /// A width or height of 0: not wrapped, as high as the text.
  std::shared_ptr<label> makeBodyText(const std::string& text, double x, double y, double width = 0, double height = 0,
                                      double size = 35);
  std::shared_ptr<label> makeBodyTextBold(const std::string& text, double x, double y, double size = 35);

  void onDestroy() override;
  const dialogArgs args;

 private:
  void click(const std::string& key);
};

/// The plain dialog: title, text and buttons.
class dialogPlain : public dialogBase {
 public:
  explicit dialogPlain(const dialogArgs& a);
};

/// A strip near the upper edge with one button.
class dialogSmallBase : public dialogBase {
 public:
  struct Args {
    std::string title, text;
    std::optional<double> ypos;
    bool nobg = false, nobutton = false;
    handler<const dialogPress&> callback;
  };
  explicit dialogSmallBase(const Args& a);

 private:
  void createBodyText(const std::string& text, double size);
};

/// A dialog that can be opened by its name enters itself, as views do:
///   const dialogEntry rewardEntry("dialogReward", makeDialog<dialogReward>);
using dialogMaker = std::function<std::shared_ptr<dialogBase>(const std::any& args)>;
struct dialogEntry {
  dialogEntry(const std::string& name, dialogMaker make);
};
template <class T>
std::shared_ptr<dialogBase> makeDialog(const std::any& args) {
  return makeFrom<T>(args.has_value() ? std::any_cast<typename T::Args>(args) : typename T::Args{});
}

/// A dialog without buttons is about to be closed by the back key. The screen below may want to know.
struct dialogClosing {
  std::shared_ptr<dialogBase> dialog;
};
