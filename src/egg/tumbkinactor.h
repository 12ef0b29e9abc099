// The creature on screen: the one figure of an egg wherever it is shown, with its face, its clothes and its dirt.
//
//   actor = getActor(egg, {.at = {.parent = ui, .x = 480, .y = 620}});   // the egg's own figure
//   icon = make<tumbkinactor>({.eggtype = "phantom", .noShadow = true, .at = {…, .scale = .5}});
//   actor->update();   // on every frame, unless a layer does it
//   actor->setMood("happy").setMood("default", 1500);
//
// Its x, y is the front edge of its shadow; at scale 1 the egg is 367 wide and 451 high. It ends with its parent group,
// or by `destroy()`. Hit tests take content points and expect the figure at scale 1 in a group that stands at 0, 0.
//
// Its operations stand in tumbkinactor.cpp, actorclothes.cpp and actorstates.cpp.
#pragma once
#include <map>
#include "egg/placeditem.h"
#include "egg/timedqueue.h"
#include "egg/tkeyes.h"
#include "egg/tkmouth.h"
#include "framework/spring.h"
#include "framework/sprite.h"

class accel;
class filth;
class gloss;
class modelEgg;
class shellmarks;
struct DirtEntry;

class tumbkinactor : public qvSpriteBase {
 public:
  struct Args {
    std::shared_ptr<modelEgg> model;  // without one it has no needs and no dirt, and keeps nothing
    std::string eggtype;              // else the model's, else "normal"
    bool noShadow = false, nospinner = false;
    bool gloss = false;  // of a shiny type also where the station is the current view
    double z = 0;
    place at;
  };
  explicit tumbkinactor(const Args& a);
  ~tumbkinactor() override;
  /// Another figure of the same type and size.
  std::shared_ptr<tumbkinactor> clone(Args a) const;
  void update() override;

  const std::shared_ptr<modelEgg> model;
  const std::string eggtype;
  const eggBody& bodydata;
  const bool shiny;       // has a gloss, and reads the device's tilt for it
  bool modified = false;  // its clothes or marks have changed, and the community hasn't been told yet
  bool inbasket = false;
  void setInBasket(bool in) { inbasket = in; }

  // ---- What it is made of ----

  std::shared_ptr<group> eui;  // the body with all that it wears: rocks about the egg's lower end
  double euix = 0, euiy = 0;   // where `eui` rests
  /// The layers of `eui` from the back to the front; their origin is the top of the egg. `bodyui` shows only on the
  /// shell, `clothui` holds face and clothes.
  std::shared_ptr<group> clothbgui, bodyui, partui, clothui, stinkui;
  std::shared_ptr<group> fleaui;  // does not rock
  std::shared_ptr<image> body, overlay, boutline;
  std::shared_ptr<image> shadow, spinner;  // absent when they were not wanted
  std::shared_ptr<gloss> shine;            // of a shiny one

  /// Another picture of art/eggmain/body/; without a name the type's own.
  void setBody(const std::string& name = {});
  /// Lays a black copy of the body over it. Nothing in the game calls these two.
  void setDark(double alpha = 1);
  void clearDark();
  /// Gives it a shadow if it has none.
  void updateShadow();

  // ---- The face ----

  /// Always there; other ones after an eye or mouth item was put on.
  std::shared_ptr<tkeyes> eyes;
  std::shared_ptr<tkmouth> mouth;
  /// Holds a named mood against the egg's needs until setMood("default"). Without it a mood lasts only until the most
  /// pressing meter changes.
  bool busy = false;
  std::string oldmood;  // before the last change that was to remember it
  moodengine engine;

  /// A mood of assets/data/moods.json, or "default" for the face that the needs choose. With a delay it is queued:
  /// that many ms after the one queued before it. Throws std::invalid_argument for a name that is no mood.
  tumbkinactor& setMood(const std::string& name, double delay = 0, bool rememberOld = false, bool forceDefault = false);
  const std::string& getMood() const { return cmood; }
  void updateFace(bool force = false);
  /// Whether the face follows news of its egg at once.
  bool hearsEggStatus = true;
  /// The eyes turn to a content point.
  void eyeFollow(point to);
  void eyeNoFollow() { eyes->look({}); }
  /// In the units of the figure's parent.
  double getMouthY() const;

  // ---- Rocking ----

  qvSpring rsp{.k = .9, .d = .6, .t = 10, .autoSnap = false};  // in degrees
  bool senabled = true;                                        // false: the spring leaves the body to `setRotation`
  poseengine pengine;

  /// Leans to an angle and stays there; a delay queues it, as with moods.
  tumbkinactor& setPose(double angle, double delay = 0);
  /// Leans towards the inventory, or the other way.
  void poseInv(bool lean = false) { setPose(lean ? -40 : 40); }
  void poseNormal() { setPose(0); }
  /// A push, below 0 to the left.
  void impulse(double force) { rsp.fx += force; }
  /// Turns the body, by 60 degrees at most, and lifts it as it rolls on its side.
  void setRotation(double angle);

  // ---- Left alone (egg/behaviors.h) ----

  bool idleBehavior = false;  // one plays; `evtActivityReset` ends it
  std::vector<timer> idleTimers;

  // ---- Worn items ----

  struct wearing {
    double x = 0, y = 0;  // the content point at which a free item was dropped
    double rot = 0;       // added to the item's own
    std::optional<double> scale;
    bool preview = false;  // only shown, in place of what it would take off, until `clearPreview`
    double fade = 0;       // ms
  };
  struct dressed {
    std::shared_ptr<PlacedItem> item;  // none: a preview was refused
    /// Taken off for it, pictures and effects. Their entries `vd` are still in the egg's `visuals`: the caller removes
    /// them and gives the items back to the house.
    std::vector<std::shared_ptr<PlacedItem>> displaced;
  };
  /// Puts an item on: the egg gets its effects and a new entry in `visuals`. Free items and faces have no preview.
  dressed addProp(const std::shared_ptr<const ItemDef>& item, const wearing& how);
  dressed addProp(const std::shared_ptr<const ItemDef>& item) { return addProp(item, wearing{}); }
  void clearPreview();
  /// Ends an item's pictures and frees its slots. Its effects and its entry are the caller's to take back.
  void removeProp(const std::shared_ptr<PlacedItem>& item);
  /// Forgets who holds these slots; the pictures stay. Nothing in the game calls it.
  void clearSlots(const std::vector<int>& slots);

  /// Puts on the first `maxLayers` items of a list, the first one in front, without any effect on the egg. An empty
  /// list is the type's bare face. Items that there are not are skipped.
  void restoreVisuals(const std::vector<std::shared_ptr<VisualEntry>>& list, std::optional<int> maxLayers = {},
                      double fadeMs = 0);
  /// These three leave eyes and mouth alone.
  void hideProps();
  void showProps();
  void destroyProps();

  /// All worn pictures: those of the clothes layer, of the body and of the back, each layer from the back to the front.
  std::vector<wornImage> getBodyVisuals() const;
  /// Moves a worn picture past its neighbour: to the front when `direction` is above 0, else to the back.
  void reorderProp(const std::shared_ptr<node>& image, int direction);
  /// While it is edited, stickers show beyond the shell's edge, too.
  std::vector<wornImage> openEditMode();
  void closeEditMode();
  const std::shared_ptr<group>& getBody(const clothSlot& slot) const { return slot.cloth ? clothui : bodyui; }

  // ---- Dirt, rashes and sparkles on the zones 1 to 4; fleas and stink ----

  /// Follows the egg's cleanliness, as `update` does; `force` also looks at zones whose value has not changed.
  void updateDirts(bool force = false);
  void removeDirt(int zone);
  /// What the zone shows, by its `kind`: "dirt", "sprk" or "rash". None when it is bare.
  std::shared_ptr<const DirtEntry> getDirt(int zone) const;
  bool fleaNow() const;  // nothing in the game calls it

  // ---- States ----

  /// For 2 to 3 seconds unless a time is given. Outside the tutorial it costs health and food.
  void puke(std::optional<double> ms = {});
  void stopPuke(bool quiet = false);
  void goDizzy(double ms = 3000, const std::string& mood = "dizzy");
  bool isPuking() const { return puketimer.has_value(); }
  bool isDizzy() const { return dizzytimer.has_value(); }
  bool canEat() const { return !isPuking() && !isDizzy(); }

  enum class half { lower, upper };
  /// For good: shows one half of the broken shell, and hears nothing any more.
  void setDead(half shown);
  bool deadmode() const { return broken; }  // nothing in the game calls it

  /// The halo of a reward, for a second.
  void showSpinner();
  /// Crosses rise from the ground for the item's `particleDuration`; without an item for 1500 ms.
  void spawnHealthParticles(const std::shared_ptr<qv2DLayer>& into, const ItemDef* item = nullptr);

  // ---- Hit tests ----

  bool isOver(point at) const;
  /// A dragged item touches the body: with its `hit` circles about its place, or else with its middle.
  bool isOver(const node& dragged, const ItemDef& item) const;
  bool isOverMouth(point at) const;
  bool isOverMouth(const node& dragged) const;
  struct within {
    bool inside = false;
    point at;  // the point itself, or the nearest one that is inside
  };
  within isWithin(point at, double margin = 0) const;
  /// For developers: draws what counts as the body.
  void showHit();
  void hideHit();  // nothing in the game calls it

 protected:
  void onDestroy() override;

 private:
  void buildBody(const Args& a);
  void hearEvents();
  void tintBody();
  void fitMask();
  void raiseDirt();
  void endIdleBehavior();
  void updateStates();
  point onAxis(double fromTop) const;

  void dress();
  void wearTypeFace(std::size_t part);
  void restore(const std::shared_ptr<VisualEntry>& entry, double fade);
  void show(const std::shared_ptr<PlacedItem>& item, const VisualEntry& where, double fade);
  std::shared_ptr<node> setEyes(const ItemDef& def, const place& at);
  std::shared_ptr<node> setMouth(const ItemDef& def, const place& at);
  std::vector<std::shared_ptr<PlacedItem>> holdersOf(const PlacedItem& item) const;
  std::vector<std::shared_ptr<PlacedItem>> takeSlots(const std::shared_ptr<PlacedItem>& item);
  std::shared_ptr<PlacedItem> wearerOf(const node& image) const;
  void stepInLayer(const std::shared_ptr<node>& image, int direction);

  std::string cmood = "default";
  std::vector<std::shared_ptr<PlacedItem>> worn;     // with the preview
  std::map<int, std::shared_ptr<PlacedItem>> props;  // by the slots that take only one
  std::shared_ptr<PlacedItem> propPrev;
  std::unique_ptr<shellmarks> marks;
  std::shared_ptr<filth> vermin;
  std::shared_ptr<accel> tilt;
  std::shared_ptr<image> dark;
  std::shared_ptr<group> tgroup;
  std::vector<listener> listeners;
  std::optional<double> puketimer, dizzytimer;  // when they end, on the game clock
  timer spintimer;
  bool unwell = false;  // from puking or dizziness until the face is handed back
  bool editing = false, broken = false;
};

/// The egg's own figure, made with these arguments when it has none. None for an egg that is not loaded.
std::shared_ptr<tumbkinactor> getActor(const std::shared_ptr<modelEgg>& egg, tumbkinactor::Args a = {});
/// One more figure of the egg.
std::shared_ptr<tumbkinactor> getFreshActor(const std::shared_ptr<modelEgg>& egg, tumbkinactor::Args a = {});
