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
    double bodyEnds = 406;                    // where the room for the text ends, from the content area's upper edge
    std::function<void(bool yes)> onChosen;   // books the answer, at once
    std::function<void(bool yes)> onAnswer;   // goes on when the question has gone
    std::function<void(bool ready)> onReady;  // called when the question begins or stops to take an answer
    stage::place at;
  };
  explicit titleQuestion(const Args& a);
  void slideIn();

 private:
  void write(const Args& a);
  void answer(bool yes);
  void setReady(bool now);
  const std::function<void(bool)> onChosen, onAnswer, onReady;
  bool ready = false;  // it has arrived and waits for its answer
};
