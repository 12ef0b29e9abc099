#include "community/pieces.h"
#include "app/app.h"
#include "app/textbox.h"
#include "community/icons.h"
#include "community/profanityfilter.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "framework/pngfont.h"
#include "stage/image.h"
#include "stage/stage.h"

std::string socialArt(const std::string& name) { return "art/menus/social/" + name + ".png"; }

void addAvatar(group& to, int avatar, point middle, double size, const std::string& placeholder) {
  const iconInfo info = getAvatarInfo(avatar);
  if (const auto file = info.def ? info.def->img : placeholder; !file.empty())
    to.add<image>({.file = file, .width = size, .height = size, .at = {.x = middle.x, .y = middle.y}});
  if (!info.trophy) return;
  const double scale = std::min(1., size / 148), reach = size / 2 - 12 * scale;
  to.add<image>({.file = socialArt("icon_trophy_64"),
                 .at = {.x = middle.x + reach, .y = middle.y + reach, .scale = scale, .id = "trophy"}});
}

void addName(group& to, const nameLine& l) {
  const auto text = to.add<label>({.text = truncated(censorWord(l.name), l.font, l.size, l.width),
                                   .font = l.font,
                                   .size = l.size,
                                   .ink = l.ink,
                                   .at = {.x = l.at.x, .y = l.at.y}});
  text->anchorX = l.anchorX;
}

void addHearts(group& to, int hearts, point left, double size, color ink) {
  const auto heart = to.add<image>({.file = socialArt("Heart"), .at = {.x = left.x, .y = left.y}});
  const auto count = to.add<label>({.text = N(hearts),
                                    .font = face::AndesExtraBold,
                                    .size = size,
                                    .ink = ink,
                                    .at = {.x = left.x + heart->width() + 5, .y = left.y}});
  heart->anchorX = count->anchorX = 0;
}

void writeDigits(const std::shared_ptr<group>& digits, int count, double width) {
  const qvPngFont font{.folder = "art/fonts", .prefix = "n_", .scale = .8, .charw = 24};
  const std::string number = std::to_string(std::max(0, count));
  digits->clear();
  double left = -font.charw * static_cast<double>(number.size() - 1) / 2;
  for (const char digit : number) {
    font.getImg({digit}, {.parent = digits, .x = left});
    left += font.charw;
  }
  AS::scaleTo(*digits, digits->width(), width, 1);
}

void keepIn(corner where, node& n, double margin) {
  followWindow(n, [=, &n](const box& window) {
    const box size = n.boundsInParent();
    const double across = margin + size.width() / 2, down = margin + size.height() / 2;
    n.x = where == corner::topRight || where == corner::bottomRight ? window.right - across : window.left + across;
    n.y = where == corner::bottomLeft || where == corner::bottomRight ? window.bottom - down : window.top + down;
  });
}
