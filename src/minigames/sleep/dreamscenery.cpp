/*
 * Stacks sky, clouds, world and meter, and fits them to the window whenever that changes. show
 * swaps sky and world for another trait by fading the old pair out over the new one, while update
 * keeps the worlds turning and the meter current. followPersonality compares the egg with
 * eggPerson, so calling it often costs nothing.
 */
#include "minigames/sleep/dreamscenery.h"
#include "app/app.h"
#include "app/audio.h"
#include "care/activities/dreamcloud.h"
#include "care/meters/meterbar.h"
#include "data/modelegg.h"
#include "framework/followwindow.h"
#include "minigames/sleep/sleeptuning.h"
#include "stage/image.h"

namespace {
constexpr double skyWidth = 1204, skyHeight = 720, worldScale = 1.8;
}

dreamScenery::dreamScenery(const Args& a) : group({a.at}), egg(a.egg) {
  skies = add<group>({.at = {.x = AS::w50}});
  const auto land = add<group>({.at = {.alpha = 0}});
  clouds = land->add<image>({.file = "art/minigames/sleepmg/bg_clouds.png", .at = {.x = AS::w50}});
  worlds = land->add<group>({.at = {.x = AS::w50, .y = AS::height + 203 * worldScale, .scale = worldScale}});
  meterenergy = make<meterBar>({.type = "energyHD", .at = {.parent = land, .y = 580}});
  meterenergy->setEgg(egg, eggstat::energy);
  show(egg->getPersonality());
  followWindow(*this, [this](const box& window) { fit(window); });
  move(*land, {.alpha = 1, .time = 500, .delay = 250});
}

void dreamScenery::fit(const box& window) {
  // A window 1505 wide and 720 high gives a scale of 1505 / 1204 = 1.25. It never falls below 1,
  // so small windows crop the sky.
  skies->setScale(std::max({1., window.width() / skyWidth, window.height() / skyHeight}));
  skies->y = window.bottom - skies->yScale * skyHeight / 2;
  clouds->setScale(std::max(1., window.width() / skyWidth));
  clouds->y = window.top + AS::h30;
  meterenergy->ui->x = meterenergy->x = window.right - 60;
}

/// The new ones stand behind the old ones, which fade.
void dreamScenery::show(const std::string& person) {
  eggPerson = person;
  // The new world takes over the old one's angle, and update turns both alike, so they stay in
  // line during the fade.
  const double turn = spinning ? double{spinning->rotation} : 0;
  // The callback holds its own pointer, because bg and spinning are given new nodes while the old
  // ones still fade.
  for (const auto& old : {bg, spinning})
    if (old) move(*old, {.alpha = 0, .time = SM.SLEEPMG_BG_FADE_TIME, .onComplete = [old] { old->destroy(); }});
  bg = skies->add<rectangle>({.width = skyWidth, .height = skyHeight, .look = dreamSky(person), .at = {.index = 1}});
  spinning = worlds->add<image>({.file = "art/minigames/sleepmg/spinning_" + person + ".png",
                                 .fine = true,
                                 .at = {.rotation = turn, .index = 1}});
  spinning->anchorX = .51354166666;
  spinning->anchorY = .50153846153;
}

void dreamScenery::followPersonality() {
  if (egg->getPersonality() == eggPerson) return;
  APP->audio->play("personality_change");
  show(egg->getPersonality());
}

void dreamScenery::update() {
  for (auto& world : worlds->children()) world->rotation += SM.SLEEPMG_WORLD_SPIN_SPEED;
  meterenergy->update();
}
