// The ribbon that carries a title. It is as wide as its text and stands in the middle of the content area's upper edge;
// `at` moves it from there, and who needs it elsewhere sets its x and y afterwards.
#pragma once
#include <string>
#include "app/fonts.h"
#include "stage/label.h"

using namespace stage;

class Banner : public group {
 public:
  static constexpr double DEFAULT_Y = -11, TEXTBOX_PADDING = -60, SHADOW_OFFSET = 4;

  struct Args {
    std::string text;  // none: nothing is drawn
    std::string font = face::BangoPro;
    double fontsize = 50;
    color fontcolor{.314f, .118f, .118f}, shadowcolor{.157f, .118f, .118f};
    bool noshadow = false;
    double maxtextwidth = 0;  // the text gets smaller to fit; 0 = no limit
    place at;
  };
  explicit Banner(const Args& a);

  void write(const std::string& text);

 private:
  void build();
  Args args;
};
