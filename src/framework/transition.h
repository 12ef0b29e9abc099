// Leads from one view to the next: the old one stops while the new one starts; when both are through, it says so.
#pragma once
#include "framework/view.h"

struct transitionArgs {
  std::shared_ptr<group> parent;
  std::shared_ptr<qvViewBase> vout;
  std::string vin;
  viewArgs vinargs;
};

class qvTransitionBase : public qvSpriteBase {
 public:
  using Args = transitionArgs;
  explicit qvTransitionBase(const transitionArgs& a);

  /// Posted on the transition's group.
  struct done {
    std::shared_ptr<qvViewBase> view;
  };

  /// Makes and starts the new view. Once.
  virtual void run();
  void update() override;
  const std::shared_ptr<qvViewBase>& incoming() const { return vin; }

 protected:
  virtual void outIsOff();
  virtual void inIsOn();
  void makeVin();
  void tell();
  std::shared_ptr<qvViewBase> vout, vin;
  bool started = false, vindone = false, voutdone = false;

 private:
  void changed(const viewStateChange& e);
  void complete();
  transitionArgs args;
  listener hearing;
};

/// The same one after the other: the new view is made when the old one has gone.
class qvBreakTransition : public qvTransitionBase {
 public:
  using qvTransitionBase::qvTransitionBase;
  void run() override;

 protected:
  void outIsOff() override;
  void inIsOn() override;
};
