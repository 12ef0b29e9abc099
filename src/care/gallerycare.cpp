// The care screen's pages of the gallery, with eggs that belong to nobody.
#include "care/meters/meterbar.h"
#include "care/meters/meterfan.h"
#include "care/meters/meterhatch.h"
#include "care/meters/meterhp.h"
#include "care/refusals.h"
#include "care/rooms/foodeat.h"
#include "data/modelegg.h"
#include "ui/gallerypages.h"

namespace {

// Places a meter on the page's paper and has it update itself each frame. The callback holds a
// plain pointer, because a shared one stored in the meter would keep it alive forever.
template <class M>
std::shared_ptr<M> put(const galleryPage& page, typename M::Args a) {
  a.at.parent = page.paper;
  const auto meter = make<M>(a);
  meter->eachFrame([m = meter.get()] { m->update(); });
  return meter;
}

void meters(const galleryPage& page) {
  // Two eggs, as a single one can't be both new and due to hatch. Neither is saved.
  const auto egg = make<modelEgg>({.noSave = true}), due = make<modelEgg>({.noSave = true});
  egg->created = wallTime();
  // Made exactly one hatching time ago, so its meter stands at the end while the other's stands at
  // the start.
  due->created = egg->created - due->bodydata().hatchtime;
  egg->hp = 7000;
  egg->setRaw(eggstat::energy, egg->spec(eggstat::energy).base);
  egg->setRaw(eggstat::mood, egg->spec(eggstat::mood).max);
  egg->setRaw(eggstat::food, 2000);
  // x grows inside the call, before it is used, so the bars stand at 110, 160 and 210.
  for (double x = 60; eggstat stat : {eggstat::energy, eggstat::mood, eggstat::food})
    put<meterBar>(page, {.type = nameOf(stat), .at = {.x = x += 50, .y = 330}})->setEgg(egg, stat);
  put<meterBar>(page, {.type = "energyHD", .at = {.x = 320, .y = 330}})->setEgg(egg, eggstat::energy);
  put<meterHP>(page, {.at = {.x = 700, .y = 130}})->setEgg(egg);
  put<meterHatch>(page, {.at = {.x = 575, .y = 260}})->setEgg(egg);
  put<meterHatch>(page, {.at = {.x = 850, .y = 260}})->setEgg(due);
  // Here the fans stand at 110, 220, 330 and 440. A clean zone borrows the type "clean", since the
  // zones share one look.
  for (double x = 0; eggstat stat : {eggstat::energy, eggstat::mood, eggstat::food, eggstat::clean1})
    put<meterFan>(page, {.type = isCleanZone(stat) ? "clean" : nameOf(stat), .at = {.x = x += 110, .y = 450}})
        ->setEgg(egg, stat);
  page.layer->add(make<foodeat>({.img = "art/tut/apple.png", .time = 5000, .at = {.x = 750, .y = 460}}));
}

void notFitToPlay(const galleryPage&) {
  const auto egg = make<modelEgg>({.noSave = true});
  // Health of 1 and no food call up two kinds of complaint at once, so the page shows how several
  // are told together.
  egg->hp = 1;
  egg->setRaw(eggstat::food, 0);
  tellComplaints(complaintsOf(*egg));
}

const galleryChapter careChapter("care", [] {
  return std::vector<galleryEntry>{{"meters", meters}, {"notFitToPlay", notFitToPlay}};
});

}  // namespace
