#include "items/rewardicon.h"
#include "app/textbox.h"
#include "data/dbtable.h"
#include "framework/localizer.h"
#include "items/invitem.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "stage/image.h"
#include "ui/inks.h"
#include "ui/layout.h"

namespace {

void centre(node& n) {
  const point middle = n.boundsInParent().centre();
  n.x -= middle.x, n.y -= middle.y;
}

/// An egg without a frame of its own is shown as the first.
void drawLocked(group& into, const std::string& id) {
  const auto prize = into.add<sprite>({.file = REWARD_ICON_SHEET, .frame = std::max(1, rewardFrame(id))});
  const auto lock = into.add<image>(
      {.file = "art/iap/storelockbtn.png", .at = {.x = prize->width() / 2, .y = prize->height() / 2, .scale = .4}});
  lock->anchorX = lock->anchorY = 1;
}

void draw(const std::shared_ptr<group>& into, const std::string& id, bool inContainer) {
  if (id.empty()) return;  // the slot of a gift that is none
  if (id == "coins")
    into->add<image>({.file = inContainer ? "art/iap/iconcoins.png" : "art/coin.png", .fine = true});
  else if (id == "ticket")
    into->add<sprite>({.file = "art/menus/social/ticketsolo_spritesheet.png"});
  else if (id == "lifepotion")
    into->add<image>({.file = "art/iap/lifepotion.png"});
  else if (id.starts_with("tumbkin."))
    drawLocked(*into, id);
  else if (const auto row = loadDatabaseForId(id))
    make<invitem>({.item = std::make_shared<ItemBase>(row), .smode = true, .large = true, .at = {.parent = into}});
}

void writeQuantity(group& beside, int quantity) {
  const box picture = beside.bounds();
  const auto text = beside.add<formattedText>({.text = "{" + N(quantity) + "}",
                                               .font = face::BangoPro,
                                               .fontSize = 40,
                                               .fontColor = {1, .965f, .722f},
                                               .strokeColor = inks::text});
  text->x = std::max(picture.right - .4 * text->width(), 0.);
  text->y = picture.bottom - .2 * text->height();
}

const rewardEntry inPopups([](const rewardOptions& o) -> std::shared_ptr<node> {
  return make<rewardicon>({o.item, o.quantity, o.background, o.challenge, o.desaturate, {.loose = true}})->ui;
});

}  // namespace

int rewardFrame(const std::string& id) {
  static const std::vector<std::string> REWARD_ICON_FRAMES = {
      "tumbkin.egg.cloud",   "tumbkin.egg.ghost", "tumbkin.egg.swamp",      "tumbkin.egg.dragon",
      "tumbkin.egg.crystal", "tumbkin.egg.fire",  "tumbkin.enchantedcastle"};
  const auto it = std::ranges::find(REWARD_ICON_FRAMES, id);
  return it == REWARD_ICON_FRAMES.end() ? 0 : static_cast<int>(it - REWARD_ICON_FRAMES.begin()) + 1;
}

rewardicon::rewardicon(const Args& a) : qvSpriteBase(a.at) {
  if (a.background) bg = ui->add<image>({.file = "art/menus/achievements/reward_container.png"});
  const auto fit = [this](node& n) {
    if (bg) fitInto(n, .9 * bg->width(), .8 * bg->height());
    centre(n);
  };
  const auto pair = ui->add<group>({});
  const auto picture = pair->add<group>({});
  draw(picture, a.item, a.background);
  fit(*picture);
  if (a.quantity > 1) writeQuantity(*pair, a.quantity);
  fit(*pair);
  if (bg && a.challenge)
    ui->add<image>({.file = "art/menus/achievements/icon_bonus.png",
                    .at = {.x = bg->width() / 2 - 10, .y = 10 - bg->height() / 2}});
  if (a.desaturate) ui->grey = .5;
}
