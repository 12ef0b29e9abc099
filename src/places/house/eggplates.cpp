/*
 * Builds two groups, the name ribbon and the meters, which come and go by separate moves. A
 * visitor gets no meters, and the first play has health alone, so update tests for a meter before
 * using it. The hatch meter and its button are made together, so one test serves both.
 */
#include "places/house/eggplates.h"
#include "app/app.h"
#include "app/tutorialguide.h"
#include "care/meters/meterhatch.h"
#include "care/meters/meterhp.h"
#include "community/profanityfilter.h"
#include "data/modelegg.h"
#include "items/buttoninstahatch.h"
#include "items/coindisplay.h"
#include "ui/banner.h"
#include "ui/inks.h"

static constexpr double slideTime = 250, away = -200;

eggPlates::eggPlates(const Args& a) : group({.at = a.at}), egg(a.egg) {
  addRibbon();
  meters = add<group>({});
  if (!APP->session.visiting) addMeters();
  update();
  move(*meters, {.alpha = 0, .time = slideTime, .from = true});
}

/// It keeps clear of the coin counter.
void eggPlates::addRibbon() {
  title = add<group>({.at = {.y = away}});
  title->add<Banner>({.text = APP->session.visiting ? censorWord(egg->name) : egg->name,
                      .fontsize = 45,
                      .fontcolor = inks::ribbon,
                      .noshadow = true,
                      .maxtextwidth = 2 * (APP->coind->hitx - AS::w50) + Banner::TEXTBOX_PADDING});
  move(*title, {.y = 0, .time = slideTime, .ease = ease::outQuad});
}

void eggPlates::addMeters() {
  hpmeter = make<meterHP>({.at = {.parent = meters, .y = AS::height - 90}});
  hpmeter->setEgg(egg);
  if (inFirstPlay()) return;
  hatchmeter = make<meterHatch>({.at = {.parent = meters, .x = AS::w50, .y = AS::height - 10}});
  hatchmeter->setEgg(egg);
  instahatch = meters->add<ButtonInstaHatch>({.egg = egg});
  // The two stand edge to edge: with a bar 200 wide and a button 100 wide, their middles are 150
  // apart.
  instahatch->x = AS::w50 + (hatchmeter->bg->width() + instahatch->width()) / 2;
  instahatch->y = AS::height - instahatch->height() / 2 - 6;
}

void eggPlates::update() {
  // Moves the banner inside the title group and leaves the group's own y to the slides in
  // addRibbon and leave.
  title->children().front()->y = AS::screen().top + Banner::DEFAULT_Y + title->height() / 2;
  if (hatchmeter) {
    hatchmeter->update();
    hatchmeter->ui->visible = !egg->isDead();
    instahatch->visible = !egg->isDead() && !hatchmeter->ready();
  }
  if (!hpmeter) return;
  hpmeter->x = AS::w50 + hpmeter->width / 2 + AS::screen().left;
  hpmeter->update();
  hpmeter->ui->visible = !hatchmeter || !hatchmeter->ready();
}

void eggPlates::leave() {
  touchable = false;
  // Leaving may come while the opening moves still run; they would pull the plates back in.
  moves().cancel(*title);
  moves().cancel(*meters);
  move(*meters, {.alpha = 0, .time = slideTime});
  // The plates destroy themselves when this slide ends. It takes as long as the fade above, so the
  // meters are not cut short.
  move(*title, {.y = away, .time = slideTime, .onComplete = [this] { destroy(); }});
}
