#include "places/yard/releasebox.h"
#include "app/app.h"
#include "app/textbox.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "ui/button.h"
#include "ui/inks.h"

releaseBox::releaseBox(const Args& a) : group({.at = a.at}), newcomer(a.newcomer) {
  crate = add<image>({.file = "art/menus/backyard/creature_zoo_container.png"});
  frame = makeRectangle({.width = 690,
                         .height = 220,
                         .corner = 10,
                         .look = {.fill = {}, .stroke = color{.5f, 1, .5f, .9f}, .strokeWidth = 5},
                         .at = {.visible = false, .loose = true}});
  insert(frame);
  add<label>(
      {.text = L("RELEASE_CRITTER_TITLE"), .font = face::BangoPro, .size = 22, .ink = inks::text, .at = {.y = -84}})
      ->shrinkTo(.8 * crate->width());
  confirmButton = add<button>(
      {.defaultFile = "art/menus/bok.png", .onRelease = a.onConfirm, .at = {.x = 300, .y = 20, .id = "release"}});
  choose(newcomer);
  followWindow(*this, [this](const box&) { hang(); });
}

void releaseBox::hang() {
  x = AS::w50;
  y = crate->height() / 2 + AS::screen().top - 50;
  if (chosen->state() == yardCritter::boxed) seat(*chosen);
}

void releaseBox::choose(const std::shared_ptr<yardCritter>& c) {
  chosen = c;
  if (body) body->destroy();
  body = add<formattedText>({.text = "{" + escapeMarkup(c->title()) + "\n" + L("releaseFinalB") + "}",
                             .font = face::AndesExtraBold,
                             .fontSize = 32,
                             .fontColor = inks::white,
                             .strokeColor = {.2f, .6f, 0},
                             .strokeWidth = 3,
                             .width = .5 * crate->width(),
                             .align = alignment::centre,
                             .at = {.x = 20, .y = 20}});
  body->fitInto(0, 140);
}

point releaseBox::spot() const { return {x - .35 * crate->width(), y + .05 * crate->height() + 60}; }

double releaseBox::fitted(const yardCritter& c) { return 120 / std::max(c.size().x, c.size().y); }

bool releaseBox::covers(point onScreen) const { return crate->contentBounds().contains(onScreen); }

void releaseBox::showFrame(bool on) { frame->visible = on && APP->env > Application::ENV_BETA; }
