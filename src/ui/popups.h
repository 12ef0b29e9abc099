// The game's popups by name, and the pieces that they share. Screens that need a layout of their own build it from
// these:
//   popupLayout{popups::background(), popups::title(), popups::body().with({.fontSize = 30})}
#pragma once
#include <string>
#include "ui/popup.h"

namespace popups {

const popupLayout& Ok();
const popupLayout& OkCancel();
const popupLayout& UseItem();  // with the number in stock on the icon
const popupLayout& ReviveFailed();
const popupLayout& Next();
const popupLayout& SmallNext();  // a strip, usually with `nobg` and `atUpperEdge`
const popupLayout& OneReward();
const popupLayout& TwoReward();
const popupLayout& Valentine();  // four paragraphs
const popupLayout& Eula();
const popupLayout& EggLaunch();  // two paragraphs around a code
const popupLayout& Basket();     // `cost`; show either its coin button or its warning
const popupLayout& Cancel();
const popupLayout& CritterReleasing();

/// For `popupArgs::stands`: where strips hang.
point atUpperEdge(const box& window);

/// None when no template has this name.
const popupLayout* named(const std::string& name);

inline namespace commonChildren {
layoutPiece background();
layoutPiece title();
layoutPiece body();
layoutPiece icon();
layoutPiece buttons(std::vector<layoutPiece> row);
layoutPiece cancel();
layoutPiece ok();
layoutPiece next();
layoutPiece coin();
layoutPiece showMeEgg();
layoutPiece eula();
layoutPiece plus();
layoutPiece reward(const std::string& name);
layoutPiece rewardGroup(std::vector<layoutPiece> rewards);
layoutPiece usesTag();
}  // namespace commonChildren

}  // namespace popups
