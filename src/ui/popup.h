// Popups talk to the player. One is on screen at a time; the others wait for their turn.
//   openPopup(popups::OkCancel, {.title = L("…"), .body = L("…"), .ok = [] { quit(); }});
// A button closes its popup unless its handler answers false. A question leaves with the screen that asked it; a
// message, which has one button at most, stays until it is read.
#pragma once
#include <map>
#include "ui/layout.h"

/// Posted when a popup comes on screen, and when it begins to close.
struct evtPopupOpened {
  std::string title, body;
};
struct evtPopupClosed {
  std::string title, body;
};

/// A group of named pieces; the popup itself is one, its row of buttons another.
class popupGroup : public group {
 public:
  explicit popupGroup(const place& at) : group({.at = at}) {}

  /// A piece by its name, or by its way: "title", "buttons.ok". None when there is no such piece of that kind.
  template <class T = node>
  std::shared_ptr<T> piece(const std::string& way) const {
    return std::dynamic_pointer_cast<T>(find(way));
  }
  /// The description from which a piece was built; its handlers are looked up when they are needed.
  layoutPiece* args(const std::string& way);

  /// For who builds a layout: every piece gets a magenta box, which shows the place that it takes.
  static inline bool outlined = false;

 protected:
  void build(const popupLayout& layout);

 private:
  struct held {
    std::shared_ptr<layoutPiece> args;
    std::shared_ptr<node> object;
    bool placed = false;
  };
  std::shared_ptr<node> find(const std::string& way) const;
  const held* at(const std::string& way) const;
  void buildPiece(const layoutPiece& p);
  void outline(const std::string& name, const node& piece);
  std::shared_ptr<node> create(const std::shared_ptr<layoutPiece>& p);
  /// Places all pieces anew by their anchors, their common middle on the origin.
  void layOut();
  void placeAll();
  void resolve(const std::string& name);
  double anchored(const anchor& a, bool across, double now, double size);
  bool fitPieces();
  bool fitBetween(held& h, const std::vector<std::string>& limits);

  std::map<std::string, held> named;
  point shift;  // by which the last layout moved everything
};

struct popupReward {
  std::string item;
  int quantity = 1;
};

/// What a caller adds to a template: a few texts and handlers. `more` lays any other change over the template.
struct popupArgs {
  std::string title, body, signature;
  std::vector<std::string> paragraphs;  // of letters: body1, body2 …
  std::string icon;                     // picture file
  std::string count;                    // written on the icon
  std::string code, cost;
  std::vector<popupReward> rewards;
  handler<popup&> ok, cancel, next, coin, eula, showMeEgg;
  std::string eulaLabel, showMeEggLabel;
  std::function<point(const box& window)> stands;  // where its middle is; else in the middle of the window
  bool nobg = false;                               // the screen behind stays bright and can be touched
  handler<popup&> onOpened;
  popupLayout more;
};

class popup : public popupGroup {
 public:
  popup(popupLayout layout, const popupArgs& a);

  const std::string title, body;
  std::shared_ptr<node> scrim;
  bool isEnabled() const { return enabled; }
  /// It takes all touches, and has not begun to close.
  bool blocks() const { return scrim->visible && !closing; }
  bool isQuestion() const;

  /// Shows the popup at once, or lets it wait while popups are held back. The engine calls it in turn.
  void open();
  /// Does nothing while the popup fades, unless it is forced. One that still waits just leaves the queue.
  void close(bool force = false);
  /// Changes pieces of the popup, and places all of them anew. Nothing in the game calls it.
  void recreate(const popupLayout& changes = {});
  void enable(bool on);
  /// A button was released.
  void answer(const layoutPiece& button);

 protected:
  void onDestroy() override;

 private:
  void leave();
  const handler<popup&> onOpened;
  bool enabled = false, closing = false;
};

/// Opens the popup, or puts it at the end of the queue.
std::shared_ptr<popup> openPopup(const popupLayout& layout, const popupArgs& a = {});
/// The same with one of the game's templates: `popups::Ok`.
std::shared_ptr<popup> openPopup(const popupLayout& (&layout)(), const popupArgs& a = {});

/// The popup on screen, also while it fades out.
std::shared_ptr<popup> getActivePopup();
/// The opacity for an object that would stick out from behind a strip: it fades while the strip stands.
double besideStrips(const node& n);
/// While popups are held back, new ones wait; the one on screen stays.
void enablePopups(bool on);
/// Closes all questions unanswered, also those that wait.
void withdrawQuestions();
/// To be called by whatever has just covered the screen: cancels the fingers behind it, and keeps popups in front.
void comeInFront();
/// The popup in which an object stands.
popup* popupOf(const node& n);
