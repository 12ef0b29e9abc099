/*
 * Describes the two fans as data for `radialmenu`, with callbacks that lead back to the
 * `superNav`. Ordinary buttons report their id to `onBTouch`, while the minigames button opens and
 * closes a second fan inside the first.
 */
#include "care/nav/supernavmenus.h"
#include "app/tuning.h"
#include "care/nav/supernav.h"

namespace {

// `id` is what the listener hears and `picture` only picks the art: "nursery" wears "playroom".
// The listener is held by reference and must be alive when a button is pressed.
radialChild entry(superNav& listener, const std::string& id, const std::string& picture) {
  return {.id = id, .imagesheet = "art/menus/btn_SuperNav_" + picture + ".png", .onActivate = [&listener, id] {
            listener.onBTouch(id);
          }};
}

radialChild minigamesSwitch(superNav& listener) {
  // The callbacks share this pointer, which `onInitialize` fills; the others use it unchecked, so
  // that must run first. It is weak because the fan belongs to the item's group.
  const auto fan = std::make_shared<std::weak_ptr<radialmenu>>();
  const auto toggle = [fan](radialItem& i) {
    const auto games = fan->lock();
    games->x = i.object->x, games->y = i.object->y;
    switch (games->state()) {
      case radialmenu::closed: games->open(); return i.setState(true);
      case radialmenu::opened: games->close(); return i.setState(false);
      case radialmenu::opening:
      // A fan in motion is left alone, so the switch is turned back to match it.
      case radialmenu::closing: return i.setState(!i.isOn());
    }
  };
  return {
      .type = radialChild::types::switch_,
      .id = "minigames",
      .imagesheet = "art/menus/btn_SuperNav_games.png",
      .second = 2,
      .onInitialize =
          [fan, &listener](radialItem& i) { *fan = i.group->add<radialmenu>({.menu = supernavMinigames(listener)}); },
      .onActivate = toggle,
      .onClose =
          [fan](radialItem& i) {
            fan->lock()->close();
            i.setState(false);
          }};
}

}  // namespace

radialMenuDefinition supernavMain(superNav& listener) {
  radialMenuDefinition menu{
      .startAngle = 270,
      .endAngle = 450,
      .radius = B.navStartIconDist - B.navIconPadding,
      .scrimColor = color{0, 0, 0, static_cast<float>(B.navBGAlpha)},
      .children = {minigamesSwitch(listener), entry(listener, "bedroom", "bedroom"),
                   entry(listener, "wardrobe", "wardrobe"), entry(listener, "bathroom", "bathroom"),
                   entry(listener, "nursery", "playroom"), entry(listener, "seasonal_camera", "photobooth")}};
  for (auto& child : menu.children)
    child.onOpen = [&listener](radialItem& i) {
      i.setState(false);
      listener.showState(i);
    };
  return menu;
}

radialMenuDefinition supernavMinigames(superNav& listener) {
  return {.startAngle = 220,
          .endAngle = 320,
          .radius = 150,
          .children = {entry(listener, "eggbalance", "games_balance"), entry(listener, "pattyegg", "games_PattyEgg"),
                       entry(listener, "razizuvizav", "games_RazizuvIzav")}};
}
