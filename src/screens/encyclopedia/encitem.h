// A row of the encyclopedia: a bar with a number, a picture and a name. Its bar begins 166 points right of its place.
#pragma once
#include "framework/sprite.h"
#include "stage/touch.h"

struct CritterKind;
struct CritterRecord;

/// All parts that are not 0: "3d", "1d12h", "30m".
std::string durationToString(double seconds);

/// What a row shows.
struct encEntry {
  enum class categories { critter, egg, hatch } category;
  std::string number, name, picture;

  static encEntry ofKind(const CritterKind& kind, bool hasHatched);
  static encEntry ofEggType(const std::string& eggType);
  /// Its `timestamp` is the time of the hatching.
  static encEntry ofHatched(const CritterRecord& critter);
};

class encitem : public qvSpriteBase {
 public:
  struct Args {
    encEntry item;
    place at;
  };
  explicit encitem(const Args& a);

  const encEntry item;
  double dw = 0, dh = 0;  // of the bar

  /// A hidden row gives its picture back.
  void hide();
  void show();
  /// Shows this picture in place of the present one; without one, the entry's own.
  void useNormal(const std::string& picture = {});
  double top(double offset = 0) const { return y + offset; }
  double bottom(double offset = 0) const { return y + offset + dh; }
  std::shared_ptr<encitem> clone(const place& at) const { return make<encitem>({.item = item, .at = at}); }

  /// A glow behind the bar.
  void select();
  void deselect();  // nothing in the game calls it
  /// A button at the bar's end that posts `remove` on the row's group.
  void showRemove();
  struct remove {
    std::shared_ptr<encitem> target;
  };
  /// Tells the listeners of the row's group that this touch was meant for its picture.
  void onThumbClick(const touch& t);
  struct thumbTouch {
    touch original;
  };

 private:
  double along(double share) const;

  std::shared_ptr<node> bg, icon, glow;
};
