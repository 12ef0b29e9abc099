/*
 * Builds the top of the care screen and puts the heart and the gift into the host, where other
 * code reaches them. The ribbon comes first, because the heart and the emblem are placed at its
 * two ends. How much follows depends on the session: the first play stops after the ribbon, a
 * visitor gets a heart but no personality emblem, and at home both appear. The emblem may
 * therefore be null, and the methods that use it check for that.
 */
#include "care/display/eggbanner.h"
#include "app/app.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "app/wheelorder.h"
#include "care/display/eggheart.h"
#include "care/vgame.h"
#include "community/profanityfilter.h"
#include "community/visits/buttonticklegift.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/snapshot.h"
#include "egg/personalityemblem.h"
#include "framework/followwindow.h"
#include "items/coindisplay.h"
#include "stage/image.h"
#include "ui/banner.h"
#include "ui/inks.h"
#include "ui/popup.h"

static constexpr double roomForHeart = 130;  // so that the coin counter does not cover it

// The order matters: addGift reads the host's actor and tickle game, so the host must have these
// before it builds the banner.
eggBanner::eggBanner(vGame& h) : qvSpriteBase(place{.parent = h.mui}), host(h) {
  addRibbon();
  if (APP->session.visiting) welcomeVisitor();
  if (inFirstPlay()) return;
  addGift();
  // The group sits at the ribbon's centre, so half the width reaches either end: a ribbon 400 wide
  // puts the heart at 212 and the emblem at -200.
  const double end = ribbon->width() / 2;
  const auto ends = ui->add<group>({.at = {.x = ribbon->x, .y = ribbon->y}});
  host.heartButton = ends->add<eggHeart>({.egg = host.egg,
                                          .basket = APP->session.visiting ? sharedBasket(*host.egg, *host.house) : 0,
                                          .layer = host.gamelayer,
                                          .at = {.x = end + 12, .id = "heart"}});
  if (APP->session.visiting) return;
  emblem = ends->add<personalityemblem>(
      {.source = host.egg, .enabled = true, .host = host.ui, .slide = B.PERSONALITY_CHART_SLIDE, .at = {.x = -end}});
}

// Null without an emblem, and also while the emblem has no chart open.
std::shared_ptr<node> eggBanner::chart() const { return emblem ? emblem->bg : nullptr; }

void eggBanner::closeChart() {
  if (emblem) emblem->closeChart(true);
}

void eggBanner::update() {
  ui->alpha = besideStrips(*ribbon);
  // Repeated every frame, because nodes added or raised later would otherwise cover the chart.
  if (const auto open = chart()) open->parent()->toFront();
}

void eggBanner::addRibbon() {
  // A visitor reads another player's text, so the name passes the word filter. At home it stands
  // as the player wrote it.
  ribbon = ui->add<Banner>({.text = APP->session.visiting ? censorWord(host.egg->name) : host.egg->name,
                            .fontsize = 45,
                            .fontcolor = inks::ribbon,
                            .noshadow = true,
                            .maxtextwidth = 2 * (APP->coind->hitx - AS::w50) + Banner::TEXTBOX_PADDING - roomForHeart});
  // A new window position ends the slide first; a slide still running would go on writing y and
  // undo the new top.
  followWindow(*this, [this](const box& window) { arriving.cancel(), ui->y = window.top; });
  // Moves from 240 above up to the place that the banner already has.
  arriving = move(*ui, {.y = -240, .time = 250, .by = true, .from = true});
}

void eggBanner::addGift() {
  // The game is copied into the callback now, so one that the host gets later is not noticed.
  // Without a game the answer is no.
  host.gift = make<ButtonTickleGift>({.egg = host.egg,
                                      .house = host.house,
                                      .actor = host.actor,
                                      .playing = [game = host.ticklemg] { return game && game->playing(); },
                                      .xDest = APP->session.visiting ? AS::w80 : AS::w20,
                                      .parent = host.giftui});
}

void eggBanner::welcomeVisitor() {
  // The wheel follows the visited house; a type other than these two counts as standard.
  const std::string& type = host.house->housetype;
  APP->session.houseidx = type == "enchanted" ? wheelOrder::castle
                          : type == "haunted" ? wheelOrder::haunted
                                              : wheelOrder::standard;
  if (!APP->session.user->wyndholm.hasReceivedGift)
    ticklePrompt = host.mui->add<image>({.file = "art/tut/tickle.png", .at = {.x = AS::w50, .y = AS::h15}});
}

void eggBanner::fadeTicklePrompt() {
  if (!ticklePrompt) return;
  // Three moves queued by their delays: out from 1 s, back in from 2 s, out for good from 3 s,
  // ending at 4 s.
  for (int second = 1; second <= 3; ++second)
    move(*ticklePrompt, {.alpha = second == 2 ? 1 : 0, .time = 1000, .delay = 1000. * second});
}
