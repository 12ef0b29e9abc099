// The creature on screen: a whole frame against nothing but the drawing of its pictures.
#include "data/dbtable.h"
#include "data/modelegg.h"
#include "data/stattables.h"
#include "egg/tumbkinactor.h"
#include "ingame.h"
#include "stage/painter.h"
#include "stage/scrollview.h"

namespace {

using actors = std::vector<std::shared_ptr<tumbkinactor>>;

/// The pictures of a scene that lie in the window, in one flat row: no groups, no masks, no game.
class barePictures : public node {
 public:
  barePictures() : node({}) {}
  void collect(const group& from, const matrix& above = {}) {
    for (auto& child : from.children()) {
      if (!child->visible || child->alpha <= 0) continue;
      const matrix where = above * child->transform();
      if (const auto* inner = dynamic_cast<const group*>(child.get()))
        collect(*inner, where);
      else if ((where * child->bounds()).meets(bounds()))
        all.push_back({child, where});
    }
  }
  box bounds() const override { return screen::whole(); }
  void draw(painter& p) override {
    const matrix base = p.now;
    for (auto& [picture, where] : all) {
      p.now = base * where;
      picture->draw(p);
    }
  }

 private:
  std::vector<std::pair<std::shared_ptr<node>, matrix>> all;
};

std::shared_ptr<group> room() {
  const auto scene = make<group>();
  scene->add<image>({.file = "art/menus/house/room_standard_nursery.png", .at = {.x = 480, .y = 280}});
  return scene;
}

void dress(tumbkinactor& actor, std::size_t outfit) {
  using namespace DBTypes;
  const point middle = actor.clothui->toContent({0, 170});
  for (const unsigned kind : {STICKER, ONSIE, HAIR, EYEWEAR, HAT, ACC}) {
    auto rows = itemRows("clothes");
    std::erase_if(rows, [&](auto& row) { return !(row->type & kind); });
    actor.addProp(rows[outfit % rows.size()], {.x = middle.x, .y = middle.y});
  }
}

template <class F>
double againstBareDrawing(const std::shared_ptr<group>& scene, const actors& all, F player) {
  const auto frame = [&] {
    player();
    step();
    for (auto& actor : all) actor->update();
    bench::paint();
  };
  const auto bare = [&] {
    const auto pictures = makeFrom<barePictures>();
    pictures->collect(*scene);
    scene->visible = false;
    const double time = bench::cost(bench::paint);
    scene->visible = true;
    pictures->destroy();
    return time;
  };
  const double ratio = bench::ratio(frame, bare, 200);
  scene->destroy();
  return ratio;
}

double careScreen() {
  const auto scene = room();
  const auto egg = make<modelEgg>({.noSave = true});
  egg->setRaw(eggstat::clean, 0);
  const auto actor = make<tumbkinactor>({.model = egg, .at = {.parent = scene, .x = 480, .y = 620}});
  dress(*actor, 1);
  return againstBareDrawing(scene, {actor}, [&] { actor->impulse(actor->rsp.cv < 0 ? 3 : -3); });
}

double list() {
  const auto scene = room();
  const auto view = scene->add<scrollview>({.width = 960, .height = 640, .scrollHeight = 20 * 200});
  actors all;
  for (std::size_t i = 0; i < 100; ++i) {
    const place at{
        .parent = view->content(), .x = 96. + 192. * double(i % 5), .y = 190. + 200. * double(i / 5), .scale = .3};
    all.push_back(make<tumbkinactor>({.eggtype = lookupTypes()[i % lookupTypes().size()], .at = at}));
    dress(*all.back(), i);
  }
  return againstBareDrawing(scene, all, [&] { view->scrollTo(view->scrolledTo() + 12); });
}

}  // namespace

int main() {
  const bench::game running(true);
  bench::figure("a dressed, filthy egg in its room, against drawing its pictures", careScreen(), 2);
  bench::figure("a hundred dressed eggs that scroll, against drawing their pictures", list(), 2);
  return bench::result();
}
