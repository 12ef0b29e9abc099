#include "minigames/balance/balancereadouts.h"
#include "app/fonts.h"
#include "framework/followwindow.h"
#include "minigames/balance/balanceround.h"
#include "ui/inks.h"

balanceReadouts::balanceReadouts(const Args& a) : group(a) {
  touchable = false;
  const auto corner = add<group>({.at = {.y = AS::height - 5}});
  const auto watch = corner->add<sprite>({.file = balanceArt("mg_eb_ui")});
  watch->setFrame("StopWatch");
  watch->x = -watch->width() / 2;
  watch->y = -watch->height() / 2;
  const auto addNumber = [&corner](double left, double top) {
    return corner->add<label>(
        {.font = face::AndesExtraBold, .size = 40, .ink = inks::text, .at = {.x = left, .y = top}});
  };
  time = addNumber(watch->x, watch->y - 10);
  distance = addNumber(watch->boundsInParent().right - 25, watch->y + 48);
  distance->anchorX = 1;

  gauge = add<mgebSpeedIndicator>(
      {.bg = balanceArt("mg_eb_speedometer"), .fg = balanceArt("mg_eb_speedometer_needle"), .top = 105, .bottom = 70});
  vane = add<windVane>({});
  followWindow(*this, [this, corner](const box& window) {
    corner->x = window.right - 5;
    gauge->x = window.left + 20 + gauge->width() / 2;
    gauge->y = AS::height - 10 - gauge->height() / 2;
    vane->x = window.left + 50 + vane->arrow->width() / 2;
    vane->y = window.top + 90 + vane->arrow->height();
  });
}

void balanceReadouts::show(const balanceRound& round) {
  time->write(getStringForGameTime(round.played));
  distance->write(std::to_string(wholeYards(round.distance)));
  gauge->setValue(round.hand.pace);
  vane->pointTo(round.wind.direction);
  const double since = round.played - std::exchange(shownTime, round.played);
  if (since > 0) vane->spin(since, round.wind.speed / std::max(1., round.rules.wind.high));
}
