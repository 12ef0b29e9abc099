// The big book with its three tabs: all kinds of creature, all types of egg, and the creatures that the player has
// hatched. A tap on a row opens its page.
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "data/critterdata.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/stattables.h"
#include "data/wishes/adoption.h"
#include "data/wishes/creaturepage.h"
#include "framework/appsize.h"
#include "framework/dragarea.h"
#include "framework/followwindow.h"
#include "framework/inspector.h"
#include "framework/log.h"
#include "framework/touchbutton.h"
#include "items/coindisplay.h"
#include "items/iconscroller.h"
#include "screens/encyclopedia/creaturepage.h"
#include "screens/encyclopedia/encitem.h"
#include "ui/backdrop.h"

namespace {

const std::string bookArt = "art/menus/Encyclopedia/";

/// A row, and where it leads; nowhere without a view.
struct chapter {
  encEntry shown;
  std::string view;
  std::any wish;
};

std::vector<chapter> kinds() {
  std::vector<chapter> all;
  for (auto& kind : CDAT()) {
    const bool known = APP->session.user->encyc.hatchedeggs.contains(kind.id);
    all.push_back({encEntry::ofKind(kind, known), known ? "vCreatureDetails" : "", kindPageWish{kind.id}});
  }
  return all;
}

std::vector<chapter> eggTypes() {
  std::vector<chapter> all;
  for (auto& type : lookupTypes())
    if (findBody(type)) all.push_back({encEntry::ofEggType(type), "vAdoption", adoptionWish{.eggToView = type}});
  return all;
}

/// By their kinds; of one kind, the eldest first.
std::vector<chapter> hatched() {
  std::vector<std::shared_ptr<CritterRecord>> records;
  for (auto& entry : APP->session.user->encyc.releasedeggs) {
    const std::string id = entry->kind();
    if (!critterdata::getData(id)) {
      Log::info("Failed to obtain data for critter {}, {}, {}", id, entry->instanceid, entry->name);
      continue;
    }
    records.push_back(makeCritterData({.id = id, .egg_id = entry->instanceid, .name = entry->name}));
    records.back()->timestamp = entry->timestamp;
  }
  const auto rank = [](auto& r) { return std::pair(critterdata::getData(r->id)->critterno, r->timestamp); };
  std::stable_sort(records.begin(), records.end(), [&](auto& a, auto& b) { return rank(a) < rank(b); });

  std::vector<chapter> all;
  for (auto& r : records) all.push_back({encEntry::ofHatched(*r), "vCreatureHatchedDetails", creaturePageWish{r}});
  return all;
}

class vEncyclopedia : public qvViewBase {
 public:
  explicit vEncyclopedia(const viewArgs& a) : qvViewBase(a) {
    APP->audio->loadSound("pageturn2");
    ui->add<backdrop>({.file = "art/menus/hatch/bghatch.png"});
    const box book =
        ui->add<image>({.file = bookArt + "encyclopediacase.png", .at = {.x = AS::w50 - 40, .y = AS::h50 - 40}})
            ->boundsInParent();
    addBookAbove(book);
    const double inset = .005 * book.width();
    addTabs(book.right - inset);
    scroll =
        make<iconscroller>({.toppad = 4, .bottompad = 30, .mhide = true, .at = {.parent = ui, .x = book.left + inset}});
    followWindow(*this, [this, book](const box& window) {
      scroll->y = scroll->ui->y = window.top;
      scroll->resize(book.width() - 40, AS::height - scroll->y);
    });
    hear<moving>(scroll->ui->events(), [this] { itouched.reset(); });
    bback = addBackButton(*ui, goBack);
    bback->alpha = 0;
    bback->hold(true);
    changeTab(APP->session.encyclopediaTab);
  }

  void update() override {
    qvViewBase::update();
    scroll->update();
  }

  std::vector<std::string> names() const {
    std::vector<std::string> all;
    for (auto& row : list) all.push_back(row->item.name);
    return all;
  }

 protected:
  void onStart() override {
    auto coming = move(*bback, {.x = -150, .time = 300, .delay = 100, .ease = ease::outQuad, .from = true});
    hear<windowResized>([coming]() mutable { coming.cancel(); });
    move(*bback,
         {.alpha = 1, .time = 600, .delay = 100, .ease = ease::outQuad, .onComplete = [this] { bback->hold(false); }});
    APP->coind->hide();
    APP->hideLoad({}, B.appMinLoadSpinTime);
    startDone();
  }

 private:
  static constexpr std::array<const char*, 3> icons{"iconcritter", "iconegg", "iconhatched"};

  /// A tall window sees more of the book: its plain lower part once more, and again.
  void addBookAbove(const box& book) {
    constexpr double plain = 240;
    const double w = book.width(), from = book.height() - plain;
    const auto part = sheet::of(bookArt + "encyclopediacase.png", {{"", 0, from, w, plain, 0, 0, w, plain}});
    for (double y = book.top - plain / 2; y > -3 * AS::height; y -= plain)
      ui->add<sprite>({.sheet = part, .at = {.x = book.centre().x, .y = y}});
  }

  void addTabs(double left) {
    constexpr double scale = .85, width = 94 * scale;
    const double x = left + width / 2;
    for (int n = 1; n <= std::ssize(icons); ++n)
      make<qvImageButton>({.img = bookArt + "tabinactive.png",
                           .at = {.parent = ui, .x = x, .y = tabY(n), .scale = scale, .id = "tab" + std::to_string(n)},
                           .clickFunc = [this, n](const click&) { onTabTouch(n); }});
    tabActive = ui->add<image>({.file = bookArt + "tabactive.png", .at = {.x = x - 3}});
    for (int n = 0; const char* icon : icons)
      ui->add<image>({.file = bookArt + icon + ".png", .at = {.x = x - 2, .y = tabY(++n)}});
  }

  static double tabY(int n) { return AS::h50 - 200 + (n - 1) * 176 * .85; }

  void onTabTouch(int n) {
    if (n == APP->session.encyclopediaTab) return;
    APP->audio->play("pageturn2");
    changeTab(n);
  }

  void changeTab(int n) {
    APP->session.encyclopediaTab = n;
    tabActive->y = tabY(n);
    populateList(n == 1 ? kinds() : n == 2 ? eggTypes() : hatched());
  }

  void populateList(const std::vector<chapter>& chapters) {
    list.clear();
    scroll->sui->clear();
    scroll->reset();
    double y = 20 + B.invItemVPad;
    for (auto& c : chapters) {
      const std::string id = "row" + std::to_string(list.size() + 1);
      const auto row = make<encitem>({.item = c.shown, .at = {.parent = scroll->sui, .x = 20, .y = y, .id = id}});
      row->ui->onTouch([this, c](touch& t) { return onItemTouch(c, t); });
      y += row->dh + B.invItemVPad;
      list.push_back(row);
    }
  }

  bool onItemTouch(const chapter& c, const touch& t) {
    if (t.phase == touch::moved) return false;
    const auto began = std::exchange(itouched, t.phase == touch::began ? t.target->self() : nullptr).lock();
    if (t.phase != touch::ended) return false;
    APP->audio->play("uibeep");
    if (began.get() == t.target && !c.view.empty()) APP->loadView(c.view, {.fromView = "encyclopedia", .more = c.wish});
    return false;
  }

  std::shared_ptr<iconscroller> scroll;
  std::vector<std::shared_ptr<encitem>> list;
  std::weak_ptr<node> itouched;
  std::shared_ptr<node> tabActive;
  std::shared_ptr<button> bback;
};

const viewEntry vEncyclopediaEntry("vEncyclopedia", makeView<vEncyclopedia>);

const inspector::entry rowsOffered("rows", [] {
  const auto view = std::dynamic_pointer_cast<vEncyclopedia>(APP->currentView);
  return view ? json(view->names()) : json();
});

}  // namespace
