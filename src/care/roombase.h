// A room of the care screen: nursery, bathroom, bedroom, wardrobe, or a minigame. It enters itself under its tag:
//   const roomEntry bathroomEntry("bathroom", makeRoom<svBathroom>);
//   const roomEntry pattyeggEntry("pattyegg", makeRoom<svPattyEgg>, {.minigame = true, .needsFitEgg = true});
// A care room sets its pictures (`host.setBG()`, `host.setFG()`) and the drawer's tabs. When it has gone, the host
// takes its foreground and its drag handler away; and the host uncovers the screen when the next one stands.
#pragma once
#include "framework/sprite.h"

class dialogBase;
class modelEgg;
class tumbkinactor;
class vGame;

class roomBase : public qvSpriteBase {
 public:
  explicit roomBase(vGame& host);

  /// An activity has ended: a room that has a standing one starts it anew.
  virtual void setupMG() {}
  /// Called when the egg's lock has ended and drawer and menu are back as in the nursery. A room that needs them
  /// otherwise changes them here.
  virtual void unlocked() {}

  // Called only on minigames: for the back key, and when a dialog closes.
  virtual void handleABK() {}
  virtual void notifyDialogClosing(dialogBase&) {}

  /// The room's buttons and lists, which a photo leaves out.
  virtual std::vector<std::shared_ptr<node>> notInPhoto() { return {}; }
  // Called before a photo and after it. No room has a use for them.
  virtual void preScreenCapFunc() {}
  virtual void postScreenCapFunc() {}

 protected:
  /// The house's pictures for this room, the meters, and these tabs of the drawer.
  void furnish(const std::vector<std::string>& tabs);

  vGame& host;  // outlasts the room
  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<tumbkinactor> actor;
};

/// What the care screen must know of a room before it enters it.
struct roomTraits {
  bool minigame = false;
  bool needsFitEgg = false;  // a hungry, sad, dirty or tired egg refuses
  bool fillsScreen = false;  // no menu, drawer or meters; that goes for every minigame
};

using roomMaker = std::function<std::shared_ptr<roomBase>(vGame& host)>;
struct roomEntry {
  roomEntry(const std::string& tag, roomMaker make, const roomTraits& traits = {});
};
template <class T>
std::shared_ptr<roomBase> makeRoom(vGame& host) {
  return makeFrom<T>(host);
}
bool roomExists(const std::string& tag);
roomTraits traitsOf(const std::string& tag);
std::shared_ptr<roomBase> makeRoomNamed(const std::string& tag, vGame& host);
