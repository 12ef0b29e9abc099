// The desk of razizuvizav, on which the player builds a guess: the slots, the wheel from which they are filled, and the
// submit button. All of them answer when a touch begins.
#pragma once
#include "minigames/razizuvizav/codeart.h"
#include "minigames/razizuvizav/coderules.h"

class codeDesk : public group {
 public:
  struct Args {
    objectSheet objects;
    std::function<bool()> listens;  // whether touches count now
    std::function<void()> onSubmit;
    place at;
  };
  explicit codeDesk(Args a);
  static constexpr double top = 528;

  /// Empty slots and the wheel for this difficulty.
  void setupDifficulty(const difficultyRow& row);
  void clearSlots();

  /// `noObject` stands for an empty slot.
  code guess() const;
  bool wheelOpen() const { return selectGroupTarget.has_value(); }

 private:
  struct slot {
    std::shared_ptr<group> ui;
    std::shared_ptr<sprite> frame, object;
  };
  void arrange();
  void buildWheel(int objects);
  void answer(node& piece, std::function<void()> action);
  void slotTouched(std::size_t which);
  void choose(int object);
  void closeWheel();
  void submit();
  bool complete() const;

  const Args args;
  std::shared_ptr<image> desk;
  std::shared_ptr<sprite> submitButton;
  std::vector<slot> itemSlots;
  std::shared_ptr<group> selectGroup;            // the wheel
  std::optional<std::size_t> selectGroupTarget;  // the slot for which it is open
};
