// What a holiday brings to the neighbourhood: a candy bowl or a mailbox by each house, and in front of the wheel their
// sweets and hearts and the dancing eggs. It stays as it was when the view opened.
#pragma once
#include "framework/layer.h"

class DancingEggOverlay;
class nhoodSlot;

class nhoodFestivities : public group {
 public:
  explicit nhoodFestivities(const Args& a);

  void decorate(nhoodSlot& slot);

 private:
  void setUp();
  void addCandyBowl(nhoodSlot& slot);
  void addMailbox(nhoodSlot& slot);

  const bool halloween, valentinesDay;
  bool firstKnock = false;
  std::shared_ptr<qv2DLayer> gamelayer;
  std::shared_ptr<DancingEggOverlay> dancingEggs;
};
