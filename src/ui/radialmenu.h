// Fans buttons, switches and labels out onto an arc around its origin, and pulls them back into it.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>
#include "app/fonts.h"
#include "stage/label.h"
#include "ui/handler.h"

using namespace stage;

class radialmenu;

/// A thing on the arc while its menu lives.
struct radialItem {
  std::string id;
  std::shared_ptr<node> object;  // a button, a switch or a label
  radialmenu* group = nullptr;
  int index = 0;           // its slot
  double targetalpha = 1;  // when the menu is open
  void setEnabled(bool on) const;
  bool isEnabled() const;
  bool isOn() const;  // of a switch
  void setState(bool on) const;
  std::function<void(radialItem&)> onOpen, onClose;
};

struct radialChild {
  enum class types { button, switch_, label } type = types::button;
  std::string id, groupid;  // children with one groupid share a slot
  std::string text;
  std::string font = face::AndesExtraBold;
  double fontSize = 20;
  std::optional<color> fontColor;
  std::string imagesheet;
  int first = 1, second = 1;          // frames: idle and pressed, or off and on
  handler<radialItem&> onInitialize;  // false drops the child; its slot stays empty
  handler<radialItem&> onActivate;    // released while the menu is open
  std::function<void(radialItem&)> onOpen, onClose;
};

struct radialMenuDefinition {
  double startAngle = 0, endAngle = 360;  // degrees, clockwise from straight up
  double radius = 0;
  std::optional<color> scrimColor;  // its opacity is that of the open menu's scrim
  std::vector<radialChild> children;
};

class radialmenu : public group {
 public:
  struct Args {
    radialMenuDefinition menu;
    bool locked = false;  // stays open once opened
    place at;
  };
  explicit radialmenu(const Args& a);

  enum class states { closed, opening, opened, closing };
  using enum states;
  states state() const { return now; }
  void open();
  void close();
  radialItem* item(const std::string& id);
  const std::vector<std::unique_ptr<radialItem>>& items() const { return all; }
  std::shared_ptr<node> scrim;
  /// Things that the owner put into the menu fade in to this opacity; 1 when nothing is said.
  std::map<std::string, double> targetalpha;
  /// Where a slot lies, from the origin.
  point slot(int index) const;

 private:
  void addChild(const radialChild& c);
  std::shared_ptr<node> create(const radialChild& c, radialItem& i);
  void run(states meanwhile, states then, const std::string& sound);
  bool scrimTouched(const touch& t);
  radialItem* itemOf(const node& n) const;
  void fadeOthers(bool in);
  const radialMenuDefinition menu;
  const bool locked;
  states now = closed;
  bool armed = false;
  int slots = 0;
  std::map<std::string, int> groupIndexes;
  std::vector<std::unique_ptr<radialItem>> all;
  std::vector<moveHandle> moving;
  timer ending, sorting;
};
