/*
 * Takes a photo of the screen, sets it on a postcard, saves that and shows it for a moment.
 * captureScreen() finds the theme's card, hides the given nodes and captures twice: first the
 * scene, which inSeason() arranges when there is a card, then the postcard that asPostcard()
 * builds around it. The second capture goes to a file, and tellWhereItIs() can report the outcome
 * once the photo has gone. The scenery and the card are destroyed right after their own capture,
 * so they don't remain on the stage.
 */
#include "ui/screencapture.h"
#include <fmt/format.h>
#include "app/events.h"
#include "app/mathx.h"
#include "framework/appsize.h"
#include "framework/fields.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/image.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/popups.h"
#include "ui/scrim.h"
#include "ui/sounds.h"

namespace {

constexpr double timeToLook = 2250, flashTime = 333;
constexpr double tilt = 2, printScale = .88, printBorder = 12;

struct postcard {
  std::array<int, 2> from{}, to{};  // month and day, both included
  std::string camera, scenery;
  std::vector<std::string> stamps;  // one of them
  double stampX = 0, stampY = 0, stampScale = 1;
  bool logoBelow = false;  // where the season's stamp leaves room

  template <class F>
  void fields(F& f) {
    f("from", from);
    f("to", to);
    f("camera", camera);
    f("scenery", scenery);
    f("stamps", stamps);
    f("stampX", stampX);
    f("stampY", stampY);
    f("stampScale", stampScale);
    f.maybe("logoBelow", logoBelow);
  }
};

const std::map<std::string, postcard>& postcards() {
  // Read on the first call and kept from then on, so the pointers that cardFor() returns stay
  // valid.
  static const auto all = readData<std::map<std::string, postcard>>("data/postcards.json");
  return all;
}

/// None for the plain card.
const postcard* cardFor(const std::string& wish) {
  const std::string theme = wish == "seasonal" ? getSeasonalTheme() : wish;
  if (theme == "default") return nullptr;
  const auto card = postcards().find(theme);
  if (card == postcards().end())
    throw std::invalid_argument("Invalid theme ('" + theme + "') specified for screen capture");
  return &card->second;
}

/// A day that the year lacks is the next one.
int dayOfYear(int year, const std::array<int, 2>& date) {
  // Noon leaves hours on both sides, so a clock change can't move the date. Days count from 0: 1
  // March is 59, or 60 in a leap year.
  return clock::local(clock::parse(fmt::format("{}-{:02}-{:02}T12:00", year, date[0], date[1]))).tm_yday;
}

/// How many days the season lasts, if today is one of them.
std::optional<int> lengthToday(const postcard& p, const std::tm& today) {
  const int year = today.tm_year + 1900, day = today.tm_yday;
  const int from = dayOfYear(year, p.from), to = dayOfYear(year, p.to);
  // A season that ends earlier in the year than it begins runs over New Year. For 20 December to 5
  // January in a common year, from is 353 and to is 4, so the length is 4 - 353 + 365 = 16. A
  // season of one day gives 0, which still differs from none.
  const bool overNewYear = to < from;
  const bool holds = overNewYear ? day >= from || day <= to : day >= from && day <= to;
  if (!holds) return {};
  return to - from + (overNewYear ? 365 : 0);
}

/// The creature at home and upright, without its room, for as long as this lasts.
class posing {
 public:
  // The actor, eui and each room may be null. The host is kept by reference and must outlive this
  // object, with its rooms in the same order, because the destructor restores them by index.
  explicit posing(const photoHost& h) : host(h) {
    if (host.actor) {
      x = host.actor->x;
      y = host.actor->y;
      host.actor->x = host.oax;
      host.actor->y = host.oay;
    }
    if (host.eui) {
      rotation = host.eui->rotation;
      host.eui->rotation = 0;
    }
    for (auto& room : host.rooms) {
      shown.push_back(room && room->visible);
      if (room) room->visible = false;
    }
  }
  ~posing() {
    if (host.actor) host.actor->x = x, host.actor->y = y;
    if (host.eui) host.eui->rotation = rotation;
    for (std::size_t i = 0; i < shown.size(); ++i)
      if (host.rooms[i]) host.rooms[i]->visible = shown[i];
  }
  posing(const posing&) = delete;
  posing& operator=(const posing&) = delete;

 private:
  const photoHost& host;
  double x = 0, y = 0, rotation = 0;
  std::vector<bool> shown;
};

/// In the middle of the window, and as large as it must be to fill it.
void fillScreen(image& i) {
  if (i.missing()) return;
  const box all = AS::screen();
  i.x = all.centre().x, i.y = all.centre().y;
  // The larger ratio wins, so the image covers the window and may stick out along one axis. One of
  // 1000 by 800 in a window of 1200 by 800 gets scale 1.2; a larger image isn't shrunk.
  i.setScale(std::max({1., all.width() / i.width(), all.height() / i.height()}));
}

std::shared_ptr<picture> inSeason(const postcard& p, const photoHost& host) {
  // Holds the pose until the function returns, so the capture below still sees it.
  const posing still(host);
  const auto back = make<group>({.at = {.index = 1}}), front = make<group>();
  fillScreen(*make<image>({.file = p.scenery, .at = {.parent = back}}));
  const point middle = AS::screen().centre();
  make<image>({.file = math::choose(p.stamps),
               .at = {.parent = front, .x = middle.x + p.stampX, .y = middle.y + p.stampY, .scale = p.stampScale}});
  auto taken = screen::capture();
  back->destroy();
  front->destroy();
  return taken;
}

std::string photoFile() {
  screen::captureSaved();  // only then has the photo before taken its name
  const auto& folder = files::where().pictures;
  std::error_code ignored;  // saving will tell
  std::filesystem::create_directories(folder, ignored);
  const std::string name = clock::format("Tumbkin %Y-%m-%d %H.%M.%S", clock::wall());
  auto file = folder / (name + ".png");
  // Names go down to the second, so another photo within it gets (2), then (3). If the check
  // itself fails, exists() answers false and the loop ends.
  for (int n = 2; std::filesystem::exists(file, ignored); ++n) file = folder / fmt::format("{} ({}).png", name, n);
  return file;
}

/// The print lies on the card with its shadow, and the game's own stamp sticks on both.
std::shared_ptr<picture> asPostcard(const std::shared_ptr<picture>& print, bool logoBelow) {
  const auto card = make<group>();
  const box all = AS::screen();
  const point middle = all.centre();
  fillScreen(*make<image>({.file = "art/menus/postcard/bkg.png", .at = {.parent = card}}));
  const auto sheet = [&](double border, double shift, const painting& look) {
    makeRectangle(
        {.width = all.width() + border,
         .height = all.height() + border,
         .look = look,
         .at = {.parent = card, .x = middle.x + shift, .y = middle.y + shift, .rotation = tilt, .scale = printScale}});
  };
  // The shadow goes first, so that the sheet covers it except where the shift of 15 lets it show.
  // The border of 24 is scaled by .88 as well, which leaves about 10.6 on each side of the print.
  sheet(2 * printBorder, 15, {.fill = color{0, 0, 0, .26f}});
  sheet(2 * printBorder, 0, {});
  if (print)
    makeFrom<image>(print, place{.parent = card, .x = middle.x, .y = middle.y, .rotation = tilt, .scale = printScale});
  make<image>({.file = "art/menus/postcard/logo_stamp.png",
               .at = {.parent = card, .x = all.right - 120, .y = logoBelow ? 555 : all.top + 90, .scale = .9}});
  auto taken = screen::capture(photoFile());
  card->destroy();
  return taken;
}

void tellWhereItIs() {
  if (screen::captureSaved())
    openPopup(popups::Next, {.title = L("screenCapTitle"), .body = L("screenCapDesc"), .icon = "art/tut/minipod.png"});
  else
    openPopup(popups::Ok, {.title = L("screenCapLostTitle"), .body = L("screenCapLost")});
}

}  // namespace

std::string getSeasonalTheme() {
  const std::tm today = clock::local(clock::wall());
  std::string shortest = "default";
  // More than lengthToday() can return, so the first season that holds today is taken. After that
  // a shorter one wins, so 3 days within a season of 30 get their own card; on a tie the earlier
  // name stays.
  int length = 366;
  for (auto& [name, card] : postcards())
    if (const auto days = lengthToday(card, today); days && *days < length) {
      shortest = name;
      length = *days;
    }
  return shortest;
}

std::string getCameraIcon(const std::string& theme) {
  const postcard* const card = cardFor(theme);
  return card ? card->camera : "art/menus/camera.png";
}

std::shared_ptr<node> captureScreen(const captureArgs& a) {
  // Comes first because an unknown theme throws, and nothing has been hidden yet.
  const postcard* const card = cardFor(a.theme);

  std::vector<std::weak_ptr<node>> hidden;
  for (auto& n : a.hide) {
    // Nodes that are already invisible stay off the list, or they would appear when the photo
    // goes.
    if (!n || !n->visible) continue;
    n->visible = false;
    hidden.push_back(n);
  }
  const auto print = card ? inSeason(*card, a.game) : screen::capture();
  const auto taken = asPostcard(print, !card || card->logoBelow);

  const auto photo = make<group>({.at = {.id = "photo"}});
  // Keeps touches and the back key from what lies beneath while the photo is up.
  photo->onTouch([](touch&) { return true; });
  photo->hear<keyAbove>([](keyAbove& k) { k.taken = k.taken || k.name == "back"; });
  const auto shown = makeFrom<image>(taken, place{.parent = photo});
  followWindow(*shown, [i = shown.get()](const box&) { fillScreen(*i); });
  playSound("camera_click");
  const auto flash = makeVeil({.parent = photo}, {1, 1, 1});
  flash->move(*flash, {.alpha = 0, .time = flashTime});
  post(evtPhotoTaken{});
  photo->after(timeToLook, [photo = photo.get(), hidden, tell = a.showPrompt] {
    photo->destroy();
    // Held weakly, since a node may be destroyed while the photo is on show.
    for (auto& n : hidden)
      if (const auto still = n.lock()) still->visible = true;
    if (tell) tellWhereItIs();
  });
  return photo;
}
