// Events that several floors post or hear on the application's bus.
#pragma once
#include <memory>
#include <string>

class qvViewBase;

/// Posted before a screen is left, and a moment after the next one has opened.
struct evtViewClosed {
  std::shared_ptr<qvViewBase> view;  // none at the very first
};
struct evtViewOpened {
  std::shared_ptr<qvViewBase> view;
};

/// Something that the player must be told in a popup.
struct tkError {
  std::string title, text;
};

/// The data layer met an old save file (version 140, or a user record up to 1011), or one that can't be read.
struct TumbkinSpecial {
  int detectedFileVersion = 0;
  std::string corruptFile;
};
/// The newest copy of a saved record was broken or gone, so the game uses the one before it.
struct DataRollback {
  std::string corruptFile;
  bool lost = false;  // there was no older copy either
};

/// Hearts for the eggs of a player: `numHearts` is the change, which may be 0 or less.
struct evtEggHearted {
  std::string username;
  int numHearts = 0;
};

struct evtPhotoTaken {};

/// A house has something to say: `msgID` tells what.
struct evtHouse {
  std::string etype, msgID;
};
