// The title: the first screen of every start. Play leads to the neighbourhood, past what a player has to be asked on
// the way: the licence, the cloud, and now and then whether they like the game.
#pragma once
#include "framework/view.h"
#include "screens/title/question.h"

class cloudOffer;
class playButton;
class qvImageButton;
class switch_;
class titleScene;

class vTitle : public qvViewBase {
 public:
  explicit vTitle(const viewArgs& a);
  void update() override;

 protected:
  void onStart() override;

 private:
  void makeControls();
  void showCompanion();
  void layOut();
  void greet();
  void tellNews();

  void play();
  void askForLicence();
  bool askForFavour();
  void askFor(const std::string& mark, const std::string& words, bool (*openPage)());
  void showCloudSave();
  std::shared_ptr<titleQuestion> ask(titleQuestion::Args q);

  /// Covers the screen and opens the view. Called again before the screen is covered, it opens the later one.
  void leaveFor(const std::string& view);
  void depart();

  std::shared_ptr<titleScene> scene;
  std::shared_ptr<group> controls;  // all that can be pressed
  std::shared_ptr<switch_> sound, music;
  std::shared_ptr<playButton> playing;
  std::shared_ptr<qvImageButton> companion;
  std::shared_ptr<node> version, companionLabel;
  std::shared_ptr<group> desk;        // in the middle of the window; the questions are asked there
  std::shared_ptr<cloudOffer> cloud;  // once it was offered
  bool asked = false;
  std::string nextView;
};
