// A speech bubble with a title and a text, and the small signs that open into it when tapped.
#pragma once
#include <map>
#include <string>
#include "app/textbox.h"
#include "ui/button.h"

class infobubble : public group {
 public:
  struct faces {
    std::string regular, bold;
  };
  struct Args {
    std::string sequence = "maximized";  // the state shown first
    std::string minimized = "closed";    // the state to which the open bubble returns
    std::string titleText, bodyText;
    std::string titleFont, bodyFont;  // for all words; else the game's own two
    faces titleFonts, bodyFonts;      // or each by itself
    double titleFontSize = 30, bodyFontSize = 20;
    color titleFontColor{1, 1, .2f}, bodyFontColor{0, 0, 0};
    double titleStrokeWidth = 2, bodyStrokeWidth = 2;
    color titleStrokeColor{0, 0, 0}, bodyStrokeColor{0, 0, 0};
    alignment titleAlign = alignment::centre, bodyAlign = alignment::centre;
    double titleWidth = 0, bodyWidth = 0;    // 0 = most of the bubble
    double titleHeight = 0, bodyHeight = 0;  // 0 = as high as the text
    place at;
  };
  explicit infobubble(const Args& a);

  /// "closed", "maximized", "alert", "ellipses", "valentine", or "minimized" for the one chosen at the start.
  void setSequence(const std::string& state = "maximized");
  const std::string& sequence() const { return now; }
  void setText(const std::string& title, const std::string& body);
  /// Upside down and left for right; the texts stay readable.
  void flip();
  void mirror();

 private:
  struct look {
    std::shared_ptr<group> all;
    moveHandle fading;
  };
  void addState(const std::string& name, const std::string& picture, const std::string& next, double x);
  std::string meant(const std::string& state) const { return state == "minimized" ? minimized : state; }
  void fade(const std::string& state, double to);
  void fitTexts();
  void placeTexts();
  const std::string minimized;
  const double titleSize, bodySize, bodyHeight;
  double textRoom = 0;  // the height inside the border
  std::string now = "closed";
  std::map<std::string, look> states;
  std::shared_ptr<button> bubble;
  std::shared_ptr<formattedText> title, body;
};
