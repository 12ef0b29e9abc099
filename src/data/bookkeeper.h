// Brings the player's world to the disk. Every save, whoever asks for it, writes all that has changed, in one step, and
// none happens in the middle of a booking: so the files always show the world as it was at one moment.
#pragma once
#include <vector>
#include "data/savefiles.h"
#include "stage/life.h"

class eggmanager;
class modelBase;

/// Posted before each save: who holds a change that is not in the records yet enters it now.
struct evtAboutToSave {};
/// A record holds a value that can't be saved; it is saved with the last good one.
struct evtRecordMuddled {
  std::string name;
};

class bookkeeper : public stage::life {
 public:
  explicit bookkeeper(eggmanager& of);
  /// The running game's; none before it has started.
  static std::shared_ptr<bookkeeper> onDuty();

  /// Makes the changes; nothing is saved before they are complete.
  void together(const std::function<void()>& changes);
  /// Begins to write all that has changed, while the game runs on. What changes before that has ended is gathered for
  /// the next save. Inside `together` nothing is saved yet.
  void save();
  /// The same, and waits. False when the disk did not take it; inside `together` the result is true.
  bool saveAndWait();
  void saveSoon();
  /// Waits for the save under way and notes what has become of it. False when it failed.
  bool settle();
  /// Waits for the save under way and for what has been gathered meanwhile. What the disk has refused is tried again.
  void finish() {
    if (writing || told) saveAndWait();
  }

  /// The next save looks at this record too, even if the world does not hold it. One that was removed leaves the disk.
  void include(const std::shared_ptr<modelBase>& model);
  std::shared_ptr<modelBase> included(const saveName& name) const;
  /// The next save writes the session store with its time, whether or not anything in it has changed.
  void stampSession() { sessionWritten = nullptr; }
  /// To be called when another world has taken this one's place.
  void startOver();

 private:
  void begin();
  std::vector<std::shared_ptr<modelBase>> models() const;
  bool sessionChanged();
  void tell(const saveFailure& failure);

  eggmanager& world;
  std::vector<std::shared_ptr<modelBase>> others;
  std::vector<std::shared_ptr<modelBase>> underWay;  // whose records are being written
  nlohmann::json sessionWritten;
  int open = 0;  // calls of `together` under way
  bool writing = false, told = false, toldOfMuddle = false;
  stage::timer soon;
};
