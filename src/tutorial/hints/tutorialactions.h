// The steps from which a hint is written. Times are seconds, and every delay counts from the beginning of the run:
//   act.show({.object = act.objects().pointer, .position = {.x = 90, .y = 300}});
//   act.hide({.object = act.objects().pointer, .delay = 3});
// They may be called only from a rule's action. Without its object a step does nothing. No hint floats a text, opens or
// closes a popup, makes or gives an item, plays a sound or locks the controls.
#pragma once
#include <map>
#include <optional>
#include <source_location>
#include <string>
#include "app/fonts.h"
#include "stage/light.h"

using namespace stage;

class hintEngine;
class tutorialObjects;

/// Throws std::logic_error unless `so`.
void insist(bool so, const char* otherwise);

struct hintText {
  std::string text;
  std::string font = face::AndesExtraBold;
  double fontSize = 35;
  color fontColor{.243f, .192f, .467f};
};

class tutorialactions {
 public:
  explicit tutorialactions(hintEngine& engine) : engine(engine) {}
  tutorialObjects& objects() const;

  using thing = std::shared_ptr<node>;
  /// The middle of an object, or coordinates; one that is missing stays as it is.
  struct spot {
    thing of;
    std::optional<double> x, y;
  };
  struct easings {
    easing x, y;
  };
  struct timed {
    thing object;
    double delay = 0, time = .3;
  };

  struct showing {
    thing object;
    spot position;  // looked up when the delay is over
    point offset;
    double delay = 0, time = .3;
  };
  void show(const showing& a);
  void hide(const timed& a);

  struct moving {
    thing object;
    spot target;  // looked up at once
    point offset;
    easings transition;
    double delay = 0, time = .3;
  };
  void move(const moving& a);
  void flip(const timed& a) { turn(a, false); }
  void mirror(const timed& a) { turn(a, true); }

  enum class effects { brighten, enlarge, glow, pulse, reset };  // each holds until a reset
  struct effect {
    effects effect;
    thing object;
    double brightness = .5;  // 1 doubles the light, and more adds nothing
    double scale = 1.2;
    double delay = 0, time = .3;
  };
  void applyEffect(const effect& a);

  void setSequence(const thing& object, const std::string& sequence, double delay = 0);
  /// Writes on a bubble, a button or a label.
  void setText(const thing& object, const std::string& text, const std::string& subText = {}, double delay = 0);

  struct floating {
    hintText look;
    spot position, target;
    easings transition;
    double delay = 0, time = .3;
  };
  void floatingText(const floating& a);

  struct message {
    std::string template_, title, body, icon;
    std::string viewToOpen;  // when its OK is pressed
    double delay = 0;
  };
  void openPopup(const message& a);
  void closePopup(double delay = 0);

  /// Puts the item's icon into the shared group `item`, hidden.
  void createItem(const std::string& item, double delay = 0);
  struct gift {
    std::string item;  // "coins", "ticket", "lifepotion", "basket" or an item's id
    int quantity = 1;
    std::string house;  // a type; coins without one go to the player's purse
    double delay = 0;
  };
  void giveItem(const gift& a);
  void playSound(const std::string& sound, double delay = 0);

  void cancel(const std::string& rule, double delay = 0);
  void reset(const std::string& rule, double delay = 0);
  void lockControls(const thing& exclude = {}, double delay = 0);
  void unlockControls(double delay = 0);

 private:
  using maker = std::source_location;  // the action that a step is made for
  void later(double delay, std::function<void()> f, maker by = maker::current());
  void later(double delay, const thing& object, std::function<void(node&)> f, maker by = maker::current());
  void travel(node& object, const spot& to, const easings& how, moveArgs a, maker by = maker::current());
  void turn(const timed& a, bool across, maker by = maker::current());
  void shine(const effect& a, maker by = maker::current());
  void putOutLights(const node& object);
  void rest(const effect& a, maker by = maker::current());
  point& defaultScale(node& object);

  hintEngine& engine;
  std::map<std::weak_ptr<node>, point, std::owner_less<>> defaultScales;
  std::map<std::weak_ptr<node>, std::weak_ptr<light>, std::owner_less<>> lights;  // by what they shine on
  int resets = 0;
};
