#include "community/invitations/dialogadduseraccounts.h"
#include "app/textbox.h"
#include "community/pieces.h"
#include "framework/appsize.h"
#include "stage/image.h"
#include "stage/shape.h"

dialogAddUserAccounts::dialogAddUserAccounts(const Args& a)
    : dialogBase({.callback = [this, fn = a.fn](const std::string& key) {
        fn(key == "ok" ? selected() : std::vector<playerRow>{});
      }}) {
  createBackground(args.background, 1.052631579);
  const auto words = gui->add<formattedText>({.text = a.body,
                                              .fontSize = 30,
                                              .width = AS::w80,
                                              .align = alignment::centre,
                                              .at = {.x = AS::w50, .y = top + 130}});
  words->fitInto(0, 110);
  for (auto& player : a.userNames) addChoice(player);
  createButtons({"cancel", "ok"});
}

void dialogAddUserAccounts::addChoice(const playerRow& player) {
  constexpr double width = 340, height = 58, iconX = 30 - width / 2;
  const std::size_t n = choices.size();
  const auto row = gui->add<group>(
      {.at = {.x = (n < 3 ? AS::w15 : AS::w55) - iconX, .y = top + 222 + height * static_cast<double>(n % 3)}});
  const auto mark =
      row->add<image>({.file = "art/menus/itemglow.png", .at = {.x = iconX, .scale = .6, .visible = false}});
  const auto icon = row->add<image>(
      {.file = socialArt("add_friend"), .at = {.x = iconX, .scale = .4, .id = "player" + std::to_string(n + 1)}});
  addName(*row, {.name = player.UN,
                 .font = face::AndesExtraBold,
                 .size = 28,
                 .width = width - 70,
                 .anchorX = 0,
                 .ink = inks::text,
                 .at = {iconX + 34, 0}});
  icon->onTouch([mark](touch& t) {
    if (t.phase == touch::began) mark->visible = !mark->visible;
    return true;
  });
  choices.push_back({player, mark});
}

std::vector<playerRow> dialogAddUserAccounts::selected() const {
  std::vector<playerRow> players;
  for (auto& one : choices)
    if (one.mark->visible) players.push_back(one.player);
  return players;
}
