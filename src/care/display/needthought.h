// The thought cloud of a creature that is left in peace: it shows what it needs, one thing after the other, and at last
// that it is ready to hatch. A tap on it leads to what helps.
#pragma once
#include "care/activities/toykit.h"
#include "stage/node.h"

class button;

class needThought : public stage::group {
 public:
  struct Args {
    vGame& host;
    stage::place at;
  };
  explicit needThought(const Args& a);

 private:
  bool atPeace() const;
  std::vector<std::string> wishes() const;
  void think();
  void show(const std::string& wish);
  void drop();
  void lead(const std::string& wish);
  void offerHelp(const std::string& wish);

  vGame& host;
  std::shared_ptr<button> cloud;
  std::string shown;      // in the cloud, or last
  std::string travelled;  // the wish for which another room is opening
  deadline next;
};
