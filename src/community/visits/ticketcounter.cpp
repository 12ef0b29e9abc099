#include "community/visits/ticketcounter.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "community/icons.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "stage/image.h"

static constexpr double TICKET_COUNT_WIDTH = 64;

static long long secondsLeft() { return static_cast<long long>(ownProfile().nextTicketTime) - clock::wall(); }

std::string timeToNextTicket() {
  const long long shown = std::max(0LL, secondsLeft()) + 1;
  return fmt::format("{}:{:02}", shown / 60, shown % 60);
}

ticketCounter::ticketCounter(const Args& a) : group(a) {
  add<image>({.file = "art/menus/social/TicketCounter.png"});
  digits = add<group>({.at = {.x = -118}});
  time = add<label>({.font = face::AndesExtraBold, .size = 32, .ink = communityInk, .at = {.x = 40}});
  APP->session.user->refreshTickets(wallTime());
  refresh();
  eachFrame([this] { refresh(); });
}

void ticketCounter::refresh() {
  const auto& me = ownProfile();
  if (secondsLeft() < 0 || secondsLeft() > B.ticketRegenTime) APP->session.user->refreshTickets(wallTime());
  const std::string text = me.tickets >= me.maximumTickets ? L("wyndholmTicketsFull") : timeToNextTicket();
  if (text != time->written()) time->write(text);
  if (std::exchange(shownCount, me.tickets) != me.tickets) writeDigits(digits, me.tickets, TICKET_COUNT_WIDTH);
}
