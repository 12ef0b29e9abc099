// A lesson leads a new player through one screen, step by step, and ends with that screen. It talks through one popup
// at a time; the question mark in the corner repeats the step.
#pragma once
#include "framework/view.h"
#include "tutorial/lessons/finger.h"
#include "ui/popups.h"

class button;

class tBase : public qvSpriteBase {
 public:
  /// Only the first call counts.
  void start();
  void stop();
  /// The host calls this when the player has done what was asked.
  void finished();
  /// Closes the lesson's popup, if there is one.
  void closeDialog();

  const std::string& state() const { return now; }
  bool showsHand() const;

 protected:
  explicit tBase(qvViewBase& host);
  void onDestroy() override;
  /// Closes the popup and takes the question mark away.
  void clearDialog();

  virtual void onStart() = 0;
  virtual void onStop() {}
  virtual void onFinished() {}
  virtual void onQMark() = 0;
  /// Called on every frame, after the host's update.
  virtual void watch() {}

  /// Begins the step with this name. What the step before has put off, and its hand, end here.
  void enter(const std::string& step);
  void afterwards(double ms, std::function<void()> f);

  /// Texts by their token: the title, and the body.
  struct words {
    std::string title, body;
  };
  struct largePopup {
    words says;
    std::string icon;
    std::optional<double> height;
    std::function<void()> onRelease;
    handler<popup&> onOpened;
  };
  /// With an OK button; the screen waits behind it.
  std::shared_ptr<popup> openLargePopup(const largePopup& a);
  struct smallPopup {
    words says;
    std::function<point(const box& window)> stands = popups::atUpperEdge;
    double scale = 1;
    bool nobuttons = false;
    std::function<void()> onRelease;
  };
  /// A strip with a Next button; the screen can be touched around it.
  std::shared_ptr<popup> openSmallPopup(const smallPopup& a);
  /// Puts another popup in the place of the lesson's.
  std::shared_ptr<popup> replaceDialog(const std::shared_ptr<popup>& next);
  /// A group in place of the popup's icon, which is hidden, and that icon's size.
  struct showcase {
    std::shared_ptr<group> at;
    point size;
  };
  static showcase replaceIcon(popup& p);

  void addQMark();
  void removeQMark();
  /// One hand at a time.
  std::shared_ptr<finger> showHand(const finger::Args& a = {});
  void removeHand();

  std::shared_ptr<popup> dialog;  // opened last, until it is answered or closed
  double qmarkInset = 0;          // what the question mark leaves free at the window's right edge

 private:
  void frame();
  void answerStrip();
  static void bounceButton(popup& p, double delay);

  std::string now;
  bool started = false;
  std::optional<std::function<void()>> onNext;  // while `dialog` is a strip
  std::shared_ptr<button> qmark;
  std::shared_ptr<finger> hand;
  timer putOff;
};
