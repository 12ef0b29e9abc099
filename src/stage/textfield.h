// A single-line text field of the device itself: it is drawn above everything on the stage, also above popups that
// open later, until it is hidden. It goes with its group all the same.
#pragma once
#include <functional>
#include <string>
#include <vector>
#include "stage/label.h"

namespace stage {

struct keyAbove;

/// Posted on the field's events.
struct fieldEvent {
  enum class phases { began, editing, submitted, ended };
  using enum phases;
  phases phase = editing;
  std::string text;   // the new text
  std::string typed;  // what came in, if anything did
};

/// x, y is its middle.
class textfield : public group {
 public:
  enum class kinds { text, email };
  struct Args {
    double width = 300, height = 44;
    std::string font;
    double size = 22;
    alignment align = alignment::left;
    color ink = {.2f, .2f, .2f};
    bool ground = true;  // a white box behind the text
    std::string text, placeholder;
    kinds kind = kinds::text;
    std::size_t maxBytes = 0;      // 0 = no limit; whole characters only
    std::function<void()> onFull;  // called when something was typed that no longer fits
    place at;
  };
  explicit textfield(const Args& a);

  /// Both work inside the field's own events, too; writing posts none.
  const std::string& text() const { return written; }
  void write(const std::string& t);

  void focus();
  /// Puts the keyboard away.
  void blur();
  bool focused() const;

  /// All fields on the stage, in the order in which they were made.
  static std::vector<std::shared_ptr<textfield>> all();

  box bounds() const override { return {-wide / 2, -tall / 2, wide / 2, tall / 2}; }

 protected:
  void onDestroy() override;

 private:
  bool hears() const;
  void tellPlace() const;
  void rest();
  void focusOther();
  void layOut();
  double lineStart() const;
  void type(std::string t);
  void erase(std::size_t from, std::size_t to);
  void moveCursor(std::size_t to);
  void key(keyAbove& k);
  std::size_t placeAt(double x) const;
  const double wide, tall;
  std::string font, written, placeholder;
  double size;
  alignment align;
  color ink;
  kinds kind;
  std::size_t maxBytes, cursor = 0;
  std::function<void()> onFull;
  double shift = 0;     // how far a long text has moved to the left
  std::string leaving;  // the key that is to lead out of the field
  std::shared_ptr<label> line;
  std::shared_ptr<node> bar;
  timer blinking;
};

}  // namespace stage
