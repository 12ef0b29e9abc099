// Texts with bold and outlined words, wrapped and aligned: "Feed *Bobo* {now}!" Also names cut short to fit a column,
// and texts with a drop shadow.
#pragma once
#include <string>
#include <vector>
#include "app/fonts.h"
#include "stage/label.h"

using namespace stage;

/// Marks: * turns bold on and off, { } enclose outlined words, a line break ends the line. A mark counts from the next
/// word on. The group stands by its middle.
class formattedText : public group {
 public:
  struct Args {
    std::string text;
    std::string font = face::Andes, bold;  // no bold face: the strong cut of the same
    double fontSize = 24;
    color fontColor{.243f, .192f, .467f};
    color strokeColor{0, 0, 0};
    double strokeWidth = 2;
    double width = 0, height = 0;  // of the box; 0 = no wrapping, as high as the text
    alignment align = alignment::left;
    place at;
  };
  explicit formattedText(const Args& a);

  void write(const std::string& text);
  void setSize(double size);
  void setColor(color c);  // the outlines keep theirs
  /// Makes the text smaller until it is at most so large; 0 = no limit.
  void fitInto(double width, double height);
  const std::string& written() const { return args.text; }
  double size() const { return args.fontSize; }
  int lines() const { return lineCount; }

 private:
  struct run;
  struct line;
  void build();
  std::vector<line> layOut() const;
  void show(const run& r, double left, double middle);
  std::string faceOf(bool strong) const;
  double widthOf(const run& r) const;
  void dropBlankAfter(line& l) const;
  Args args;
  int lineCount = 0;
  std::vector<std::shared_ptr<label>> faces;
};

std::shared_ptr<formattedText> createFormattedText(const formattedText::Args& a);

/// What a player wrote never acts as markup: it passes through here on its way into a formatted text.
std::string escapeMarkup(const std::string& playersText);
/// The text as it is read, without its marks.
std::string withoutMarkup(const std::string& text);

struct shadowedText {
  std::shared_ptr<label> txt, shadow;
  void write(const std::string& text) const;
};
/// The shadow lies two points to the right and below. Without a parent both stand on the stage.
shadowedText createTextWithShadow(const label::Args& a, bool dbgShowBounds = false);
/// For developers: a frame with both diagonals on the stage, which stays. Nothing in the game asks for it.
void createDisplayBoundsRect(double left, double top, double right, double bottom);

/// A text that is at most `width` wide on one line: what is too long ends in "…" written as three dots.
std::shared_ptr<label> createTruncatedTextbox(label::Args a);
std::string truncated(const std::string& text, const std::string& font, double size, double width);

bool isValidEmail(const std::string& text);
