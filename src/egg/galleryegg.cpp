// The gallery's pages of the creature. On the page "egg" a script chooses what is shown:
//   set figure.eggtype fire     set figure.mood dizzy     set figure.wear ["htcrown"]     set figure.clean 0
#include "app/fonts.h"
#include "data/dbtable.h"
#include "data/modelegg.h"
#include "data/old/eggparts.h"
#include "data/stattables.h"
#include "egg/adoptionactor.h"
#include "egg/behaviors.h"
#include "egg/personalityemblem.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/inspector.h"
#include "stage/label.h"
#include "ui/gallerypages.h"
#include "ui/inks.h"

namespace {

using names = std::vector<std::string>;

// Everything that tells one figure from another, so a whole page can be written down as a list of
// looks. The names given in `fields` are the keys that the `figure` entry below writes and reads,
// so renaming one changes the script commands too.
struct look {
  std::string eggtype = "normal", mood = "default";
  names wear;
  // Zero is a real value here, the dirtiest one, so code must ask whether a value is present and
  // not whether it is nonzero.
  std::optional<double> clean;  // else just right
  template <class F>
  void fields(F& f) {
    f("eggtype", eggtype);
    f("mood", mood);
    f("wear", wear);
    f("clean", clean);
  }
};

// A new egg for each figure, so that figures share no state. Food, mood and energy go to their
// base values, which leaves the look alone to decide what is shown.
std::shared_ptr<modelEgg> contentEgg(const look& l) {
  auto egg = make<modelEgg>({.eggtype = l.eggtype, .noSave = true});
  for (const eggstat s : {eggstat::food, eggstat::mood, eggstat::energy}) egg->setRaw(s, egg->spec(s).base);
  egg->setRaw(eggstat::clean, l.clean.value_or(egg->bodydata().clean.base));
  return egg;
}

/// Where a player would drop it, in layer units.
point usualPlace(const ItemDef& item) {
  // The single ids are tested beside the broad type bits, and the monocle must come first: with an
  // eyewear bit it would otherwise land at {0, 170}.
  if (item.id == "eymonacleyellow") return {85, 190};
  if (item.type & DBTypes::EYEWEAR) return {0, 170};
  if (item.id == "acmoustache") return {0, 222};
  return item.type & DBTypes::STICKER ? point{-85, 330} : point{105, 60};
}

// Puts the actor into the layer, dresses it, then gives it its mood. An id that the database does
// not know is passed over, and the rest of the outfit still goes on.
std::shared_ptr<tumbkinactor> addFigure(const galleryPage& p, const look& l, const place& at) {
  const auto actor = make<tumbkinactor>({.model = contentEgg(l), .at = at});
  p.layer->add(actor);
  for (auto& id : l.wear)
    if (const auto item = loadDatabaseForId(id)) {
      // The usual place is converted into the clothes group's own coordinates, in which the prop
      // is then placed.
      const point drop = actor->clothui->toContent(usualPlace(*item));
      actor->addProp(item, {.x = drop.x, .y = drop.y});
    }
  actor->busy = true;
  actor->setMood(l.mood);
  return actor;
}

std::shared_ptr<label> addCaption(const galleryPage& p, const std::string& text, double size, point at) {
  return p.paper->add<label>(
      {.text = text, .font = face::Andes, .size = size, .ink = inks::text, .at = {.x = at.x, .y = at.y}});
}

/// Rows of small figures.
void sheetOf(const galleryPage& p, const std::vector<std::pair<std::string, look>>& all, std::size_t perRow) {
  // A figure counts as 530 units wide and is scaled to fill its column; a row is 1.26 columns
  // high.
  const double pitch = AS::width / static_cast<double>(perRow), scale = pitch / 530, rowHeight = pitch * 1.26;
  for (std::size_t i = 0; i < all.size(); ++i) {
    // With 8 in a row, entry 9 stands in the second column, at 1.5 pitches, and its feet in the
    // second row, at two row heights less 10. The caption goes 4 below that point.
    const point at{pitch * (static_cast<double>(i % perRow) + .5),
                   rowHeight * static_cast<double>(i / perRow + 1) - 10};
    addFigure(p, all[i].second, {.x = at.x, .y = at.y, .scale = scale});
    addCaption(p, all[i].first, 12, at + point{0, 4});
  }
}

/// As many pages as it takes.
void addSheets(std::vector<galleryEntry>& pages, const std::string& name,
               const std::vector<std::pair<std::string, look>>& all, std::size_t perRow) {
  // Half as many rows as columns: 8 in a row make 32 a page, 6 make 18, 4 make 8. `perRow` must be
  // at least 2, since 1 gives a page of none and the loop would not advance.
  const std::size_t perPage = perRow * perRow / 2;
  for (std::size_t first = 0; first < all.size(); first += perPage) {
    // The end is clipped to the list: 40 entries at 32 a page give 0 to 31 and then 32 to 39.
    const std::vector some(all.begin() + static_cast<long>(first),
                           all.begin() + static_cast<long>(std::min(first + perPage, all.size())));
    // The page's function keeps its own copy of its share, because `all` refers to a list that is
    // gone once `eggPages` has returned. Pages are numbered from 1, as in "eggtypes1".
    pages.push_back({name + std::to_string(first / perPage + 1), [=](auto& p) { sheetOf(p, some, perRow); }});
  }
}

// `types` is a mask of type bits; the ids come in the order in which the table returns the rows.
names clothesOf(unsigned types) {
  names ids;
  for (auto& row : itemTable("clothes").getByType(types)) ids.push_back(row->id);
  return ids;
}

/// One of each kind, in the order in which a person dresses.
names outfit(std::size_t number) {
  using namespace DBTypes;
  names worn;
  // Steps of 7 through each list keep neighbouring outfits from being neighbours in the table: of
  // 10 hats, outfit 1 takes index 7 and outfit 2 index 4. A kind without items is left out, which
  // also avoids a remainder by zero.
  for (const unsigned kind : {STICKER, ONSIE, HAIR, EYEWEAR, HAT, ACC})
    if (const names ids = clothesOf(kind); !ids.empty()) worn.push_back(ids[number * 7 % ids.size()]);
  return worn;
}

// Goes round in a circle: after the last comes the first, and a value that is not in the list also
// leads to the first. The list must not be empty.
template <class T>
T following(const std::vector<T>& all, const T& now) {
  const auto it = std::ranges::find(all, now);
  return it == all.end() || it + 1 == all.end() ? all.front() : *(it + 1);
}

/// One large egg. A tap on a line changes it, a tap on the egg rocks it.
class fittingRoom : public group {
 public:
  // The lines belong to this group on the paper, while the figure goes into the page's layer. Each
  // change below edits `shown` or sets a delayed action; the handler in `offer` then redraws.
  explicit fittingRoom(const galleryPage& p) : group({.at = {.parent = p.paper}}), page{p.paper, p.layer} {
    offer("type", [this] { shown.eggtype = following(lookupTypes(), shown.eggtype); });
    offer("mood", [this] { shown.mood = following(moodlist(), shown.mood); });
    offer("outfit", [this] { shown.wear = outfit(outfits++); });
    offer("dirt", [this] {
      // An unset value counts as 5000, the last in the list, so the first tap gives 3500, then
      // 2500, 1500, 0, 10000, 8000 and 5000 again.
      shown.clean = following<double>({3500, 2500, 1500, 0, 10000, 8000, 5000}, shown.clean.value_or(5000));
    });
    // The tap's handler calls `show` straight after this and so replaces the actor. The delay lets
    // the behaviour run on the new actor, which is looked up when the time comes.
    offer("idle", [this] { after(1, [this] { showBehavior(*actor); }); });
    offer("puke", [this] { after(1, [this] { actor->puke(); }); });
    show(shown);
  }

  // Replaces the whole figure instead of altering it. `l` may be `shown` itself, so nothing may
  // change `shown` before the new figure is built.
  void show(const look& l) {
    const auto old = std::exchange(actor, addFigure(page, l, {.x = AS::w50, .y = 612, .id = "egg"}));
    if (old) old->destroy();
    shown = l;
    // Each new actor needs its own handler. A touch left of the middle pushes with 60, one on the
    // right with -60.
    actor->ui->onTouch([this](touch& t) {
      if (t.phase == touch::began) actor->impulse(t.x < AS::w50 ? 60 : -60);
      return t.keep();
    });
  }

  look shown;
  std::shared_ptr<tumbkinactor> actor;

 private:
  // Lines stack by the number already there: the first stands at y 120, the second at 200, the
  // sixth at 520.
  void offer(const std::string& what, const std::function<void()>& change) {
    add<label>({.text = what,
                .font = face::BangoPro,
                .size = 40,
                .ink = inks::violet,
                .at = {.x = 100, .y = 120 + 80. * count()}})
        ->onTouch([this, change](touch& t) {
          if (t.phase == touch::began) {
            change();
            show(shown);
          }
          return t.keep();
        });
  }
  const galleryPage page;
  std::size_t outfits = 0;
};

// Set when the "egg" page is built. Being weak, it does not keep the room alive once the gallery
// drops it.
std::weak_ptr<fittingRoom> fitting;

// A room can be destroyed while somebody still holds it, so both are checked before a script may
// touch it.
std::shared_ptr<fittingRoom> openFitting() {
  const auto open = fitting.lock();
  if (!open || open->destroyed()) throw std::runtime_error("the gallery does not show the egg");
  return open;
}
const inspector::entry figureOffered(
    "figure", [] { return fieldWriter::write(openFitting()->shown); },
    [](const inspector::path& where, const json& value) {
      // One field is changed by way of the whole look: write the present one, put the value at its
      // path, read the result into a fresh look. Setting the mood thus keeps type and clothes, and
      // the figure stays as it is until reading is through.
      json tree = fieldWriter::write(openFitting()->shown);
      inspector::put(tree, where, value);
      look wanted;
      fieldReader::read(tree, wanted, "figure");
      openFitting()->show(wanted);
    });

void adoption(const galleryPage& p) {
  double x = 0;
  // `x` grows before it is used, so the eggs stand at 135, 365, 595 and 825.
  for (const char* type : {"normal", "mood", "golden", "moonstone"})
    p.layer->add(make<adoptionactor>({.eggtype = type, .at = {.x = (x += 230) - 95, .y = 450, .scale = .55}}));
}

void shellHalves(const galleryPage& p) {
  using half = tumbkinactor::half;
  addFigure(p, {.mood = "dead"}, {.x = 120, .y = 400, .rotation = 70, .scale = .5})->setDead(half::lower);
  addFigure(p, {.mood = "dead"}, {.x = 220, .y = 300, .rotation = 120, .scale = .5})->setDead(half::upper);
  const auto actor = addFigure(p, {}, {.x = 700, .y = 612});
  actor->showHit();
  actor->showSpinner();
  actor->spawnHealthParticles(p.layer);
}

/// The faces before today's.
void oldFaces(const galleryPage& p) {
  qvSpriteSheetManager ssman;
  registerEggparts(ssman);
  // `y` runs on across all parts, so the first move stands at 160 and each further one 100 lower.
  double y = 60;
  for (auto& part : eggparts())
    for (auto& move : part.sequences)
      p.paper
          ->add<sprite>(
              {.sheet = ssman.getSprite(part.name), .sequences = part.sequences, .at = {.x = AS::w50, .y = y += 100}})
          ->play(move.name);
}

/// Both ways in which the chart comes.
void personality(const galleryPage& p) {
  const auto egg = contentEgg({});
  // Six different values, so that no two corners of the chart lie equally far out; "cute" is the
  // strongest, and "dark" shows how a trait without points looks.
  egg->person = {{"normal", 200}, {"cute", 900}, {"dark", 0}, {"nerdy", 600}, {"athletic", 350}, {"pretty", 750}};
  const auto banner = p.paper->add<group>({.at = {.x = AS::w50, .y = 45}});
  for (const bool slide : {true, false})
    banner->add<personalityemblem>({.source = egg,
                                    .enabled = true,
                                    .host = p.paper,
                                    .slide = slide,
                                    .at = {.x = slide ? -220. : 220., .id = slide ? "sliding" : "fading"}});
}

std::vector<galleryEntry> eggPages() {
  std::vector<galleryEntry> pages = {{"egg", [](auto& p) { fitting = makeFrom<fittingRoom>(p); }},
                                     {"eggadoption", adoption},
                                     {"eggstates", shellHalves},
                                     {"eggpersonality", personality},
                                     {"eggparts", oldFaces}};
  std::vector<std::pair<std::string, look>> types, moods, dirt, clothes, outfits;
  for (auto& type : lookupTypes()) types.push_back({type, {.eggtype = type}});
  for (auto& mood : moodlist()) moods.push_back({mood, {.mood = mood}});
  for (const int clean : {10000, 8000, 5000, 3500, 2500, 1500, 0})
    dirt.push_back({std::to_string(clean), {.clean = 1. * clean}});
  // The eighth dirt figure, which fills the page of two rows of four.
  dirt.push_back({"dressed", {.wear = outfit(1), .clean = 0}});
  for (const unsigned kind :
       {DBTypes::HAT, DBTypes::HAIR, DBTypes::EYEWEAR, DBTypes::ONSIE, DBTypes::ACC, DBTypes::STICKER})
    for (auto& id : clothesOf(kind)) clothes.push_back({id, {.wear = {id}}});
  // These 13 and the five types below make 18, just one page at 6 in a row.
  for (std::size_t i = 0; i < 13; ++i) outfits.push_back({"outfit " + std::to_string(i + 1), {.wear = outfit(i)}});
  for (const char* type : {"fire", "cloud", "space", "yeti", "golden"})
    outfits.push_back({type, {.eggtype = type, .wear = outfit(2)}});
  addSheets(pages, "eggtypes", types, 8);
  addSheets(pages, "eggmoods", moods, 8);
  addSheets(pages, "eggdirt", dirt, 4);
  addSheets(pages, "eggclothes", clothes, 8);
  addSheets(pages, "eggoutfits", outfits, 6);
  return pages;
}

const galleryChapter eggChapter("egg", eggPages);

}  // namespace
