// Text on the stage: one line, or a box that wraps. Measures are exact and the same at every window size; trailing
// blanks count.
#pragma once
#include <string>
#include <vector>
#include "stage/node.h"

namespace stage {

enum class alignment { left, centre, right };

namespace fonts {
/// Gives a font file a name. Resource files come first, else the first of the given system files that exists.
void define(const std::string& name, const std::string& file, const std::vector<std::string>& otherwise = {});
bool known(const std::string& name);
double lineHeight(const std::string& font, double size);
double widthOf(const std::string& text, const std::string& font, double size);
/// How far from the left the next letter would appear that is written at that place.
double placeOf(std::size_t place, const std::string& text, const std::string& font, double size);
/// The lines into which a text falls when it may be `width` wide (0 = no limit).
std::vector<std::string> wrap(const std::string& text, const std::string& font, double size, double width);
void forgetAll();
}  // namespace fonts

class label : public node {
 public:
  struct Args {
    std::string text;
    std::string font;
    double size = 24;
    double width = 0, height = 0;  // of the box; 0 = no wrapping, as high as the text
    alignment align = alignment::centre;
    color ink = {.243f, .192f, .467f};
    place at;
  };
  explicit label(const Args& a);
  ~label() override;

  void write(const std::string& text);
  void setSize(double size);
  void setFont(const std::string& name);
  const std::string& written() const { return text; }
  double size() const { return points; }
  /// Makes the text smaller until it is at most this wide.
  void shrinkTo(double width);
  /// Makes a wrapped text smaller until it is at most this high, but stops at size 12.
  void fitHeight(double most);
  prop<color> ink;

  box bounds() const override;
  void draw(painter& p) override;

 private:
  struct row;
  void layOut();
  /// False without a font.
  bool drawLetters(double scale);
  std::string text, font;
  double points, boxWidth, boxHeight, wide = 0, high = 0;
  double drawnScale = 0, lastScale = 0, perPoint = 1;
  alignment align;
  std::vector<row> rows;
};

}  // namespace stage
