// One of the community's two rankings, players or eggs, as it was last fetched. A tap is a visit.
//   APP->gotoView("vTopUsersList", {.more = visitWish{kWyndholmVisitModeTopUser}});
#include "app/app.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "community/icons.h"
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "community/visits/visiting.h"
#include "data/modeluser.h"
#include "data/stattables.h"
#include "egg/shinehelpers.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/inspector.h"
#include "stage/clock.h"
#include "stage/device.h"
#include "stage/image.h"

namespace {

constexpr double ownerLine = 32;

/// An egg that changes its colour with its needs shows all of them in turn.
color cyclingColour(const eggBody& body, double steps) {
  const auto colourOf = [&](int step) {
    const StatSpec* stats[] = {nullptr, &body.food, &body.mood, &body.energy};
    const StatSpec* stat = stats[step % 4];
    return stat && stat->colors ? stat->colors->min : color{};
  };
  const int step = static_cast<int>(steps);
  return colourOf(step).mixed(colourOf(step + 1), static_cast<float>(steps - step));
}

void visit(const visitWish& wish) {
  if (wish.UN == ownProfile().userName)
    openNeighbourhood();
  else
    visitPlayer(wish);
}

class vTopUsersList : public vPlayerGrid {
 public:
  explicit vTopUsersList(const viewArgs& a) : vTopUsersList(a, a.as<visitWish>().mode == kWyndholmVisitModeTopUser) {}

  void update() override {
    vPlayerGrid::update();
    for (auto& egg : eggs) {
      if (egg.loaded && !inBand(egg)) {
        egg.figure->destroyProps();
        egg.loaded = false;
      }
      if (!egg.cell->visible) continue;
      if (egg.figure) egg.figure->update();
      egg.tinted->tint = cyclingColour(*findBody(egg.eggtype), egg.phase + APP->time / (B.MOOD_EGG_CYCLE_TIME * 1000));
    }
  }

 private:
  struct shownEgg {
    std::shared_ptr<group> cell;
    std::string eggtype;
    double phase = 0;  // in the round of colours
    std::shared_ptr<node> tinted;
    std::shared_ptr<tumbkinactor> figure;  // else it is a picture
    std::vector<std::shared_ptr<VisualEntry>> wardrobe;
    bool loaded = false;
  };

  vTopUsersList(const viewArgs& a, bool players)
      : vPlayerGrid(a, {.title = players ? "wyndholmTopUsersListTitle" : "wyndholmTopEggsListTitle",
                        .cellHeight = underFrame + heartLine + (players ? 0 : ownerLine)}) {
    if (players) {
      for (auto& one : topUsers())
        onTap(*addPlayer(*addCell(), one), [name = one.UN] { visit({kWyndholmVisitModeTopUser, name}); });
      return;
    }
    for (auto& one : topEggs()) addEgg(one);
    for (auto& egg : eggs)
      if (waits(egg)) dress(egg, 0);
    every(B.TOP_EGG_LIST_ICON_LOAD_TIME, [this] { updateLoadQueue(); });
    offerValues();
  }

  void addEgg(const TopEggEntry& row) {
    const auto cell = addCell();
    addTitle(*cell, row.EN);
    if (const auto* def = getEggIconInfo(row.EI).def) eggs.push_back(makeIcon(cell, *def, row));
    const auto border = cell->add<image>({.file = socialArt("register/eggicon"), .at = {.y = frameMiddle}});
    onTap(*border, [wish = visitWish{kWyndholmVisitModeTopEgg, row.UN, row.EID}] { visit(wish); });
    constexpr double left = -frameSize / 2;
    addName(*cell, {row.UN, face::AndesExtraBold, 22, nameWidth, 0, ink, {left, underFrame + ownerLine / 2 + 4}});
    addHearts(*cell, row.H, {left, underFrame + ownerLine + heartLine / 2}, 24, ink);
  }

  shownEgg makeIcon(const std::shared_ptr<group>& cell, const iconDef& def, const TopEggEntry& row) {
    shownEgg egg{.cell = cell, .eggtype = def.key, .phase = phases.between(0, 4)};
    if (!row.EWR) {
      constexpr double size = frameSize - 32;
      egg.tinted = cell->add<image>({.file = def.img, .width = size, .height = size, .at = {.y = frameMiddle}});
      return egg;
    }
    constexpr double reach = (frameSize - 16) / 2, eggHeight = 451;
    const auto window = cell->add<group>({.at = {.y = frameMiddle}});
    window->clipTo(box{-reach, -reach, reach, reach});
    egg.figure =
        make<tumbkinactor>({.eggtype = def.key,
                            .nospinner = true,
                            .gloss = true,
                            .at = {.parent = window, .y = frameSize / 2 - 16, .scale = (frameSize - 64) / eggHeight}});
    if (egg.figure->shine && device::about().model == "KFOT") egg.figure->shine->visible = false;  // too slow for it
    egg.tinted = egg.figure->body;
    egg.wardrobe = *row.EWR;
    return egg;
  }

  // Dressing is costly: only eggs near the window wear their things, and they get them one by one.
  static double offCentre(const shownEgg& egg) { return std::abs(egg.cell->toContent({0, frameMiddle}).y - AS::h50); }
  bool inBand(const shownEgg& egg) const {
    return offCentre(egg) <= AS::h50 + frameSize / 2 + B.TOP_EGG_LIST_NUM_WARDROBE_ROWS * (rowHeight() + 25) / 2;
  }
  bool waits(const shownEgg& egg) const { return egg.figure && !egg.loaded && inBand(egg); }

  static void dress(shownEgg& egg, double fade) {
    egg.figure->restoreVisuals(egg.wardrobe, B.EGG_ICON_MAX_WARDROBE_LAYERS, fade);
    egg.loaded = true;
  }

  void updateLoadQueue() {
    shownEgg* nearest = nullptr;
    for (auto& egg : eggs)
      if (waits(egg) && (!nearest || offCentre(egg) < offCentre(*nearest))) nearest = &egg;
    if (nearest) dress(*nearest, B.TOP_EGG_LIST_ICON_FADE_TIME);
  }

  void offerValues() {
    inspector::offer("dressedEggs", [span = lasting(), this] {
      json places = json::array();
      for (std::size_t i = 0; span->lasts && i < eggs.size(); ++i)
        if (eggs[i].loaded) places.push_back(i + 1);
      return places;
    });
  }

  std::vector<shownEgg> eggs;
  dice phases;
};

const viewEntry vTopUsersListEntry("vTopUsersList", makeView<vTopUsersList>);

}  // namespace
