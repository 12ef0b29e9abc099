// A question that the title asks in its own landscape: it slides in from below, and goes when it is answered.
#pragma once
#include <functional>
#include <string>
#include "stage/node.h"

class titleQuestion : public stage::group {
 public:
  struct Args {
    std::string title, body;
    double fontSize = 48;
    double bodyEnds = 406;  // where the room for the text ends, from the content area's upper edge
    std::function<void(bool yes)> onAnswer;
    stage::place at;
  };
  explicit titleQuestion(const Args& a);
  void slideIn();

 private:
  void write(const Args& a);
  void answer(bool yes);
  const std::function<void(bool)> onAnswer;
  bool ready = false;  // it has arrived and waits for its answer
};
