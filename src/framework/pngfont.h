// Numbers drawn with a picture for each digit.
#pragma once
#include <string>
#include <vector>
#include "framework/sprite.h"

namespace stage {
class image;
}

struct qvPngFont {
  std::string folder, prefix, postfix;
  std::vector<std::string> chars = {"0-9"};  // single ones, or ranges of digits or of small letters
  double scale = 1;
  double charw = 60, charh = 60;  // the cell by which characters are spaced

  bool has(const std::string& character) const;
  /// Nothing for a character that the font does not have. The place keeps all but its scale.
  std::shared_ptr<image> getImg(const std::string& character, place at = {}) const;
};

/// A whole number whose last digit ends at the counter's place. Digits that change slide: in from above when the number
/// grows, from below when it shrinks. Nothing in the game uses it.
class qvPngNumbers : public qvSpriteBase {
 public:
  struct Args {
    qvPngFont font;
    double fadeD = 100, fadeTime = 200;  // points, milliseconds
    place at;
  };
  explicit qvPngNumbers(const Args& a);

  void setNumber(double number, bool instant = false);
  double number() const { return shown; }

 protected:
  void onDestroy() override;

 private:
  struct row {
    char character = 0;
    std::shared_ptr<image> picture;
    moveHandle coming;
  };
  void show(row& r, std::size_t position, char character, double direction, bool instant);
  void remove(row& r, double direction, bool instant);

  const qvPngFont font;
  const double fadeD, fadeTime;
  const std::shared_ptr<group> digits;
  std::vector<row> rows;
  double shown = 0;
};
