/*
 * Shows an egg's heart count on a button whose tap means something different at home and on a
 * visit. At home it opens an invitation to the community. On a visit the first tap gives a heart
 * and later ones show the count, told apart by the player's own record of hearted eggs. Giving
 * runs through one path: the heart shakes while the answer is awaited, then the gift is recorded,
 * and then the button shows the result. The record is kept apart from the display, since the
 * button may be gone when the answer comes.
 */
#include "care/display/eggheart.h"
#include "app/app.h"
#include "app/events.h"
#include "app/social.h"
#include "app/textbox.h"
#include "app/wyndholm.h"
#include "care/display/heartcount.h"
#include "community/profanityfilter.h"
#include "community/visits/visiting.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/appconsts.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "framework/lvutil.h"
#include "ui/parts/parts.h"
#include "ui/popups.h"

namespace {

constexpr const char* communityIcon = "art/menus/icon_wyndholm.png";

communityProfile& profile() { return APP->session.user->wyndholm; }
// Empty at home; this is how the code here tells a visit from the player's own egg.
std::optional<visitedPlayer>& visit() { return APP->manager->visit; }

/// None when the community has not told.
std::optional<int>& basketHearts(int basket) { return visit()->BH.at(static_cast<std::size_t>(basket - 1)); }

/// The first of a list's records that has this value.
json* entryWith(json& list, const char* key, const std::string& value) {
  // Walks over entries that are no objects or lack the key, so an odd record can't break the
  // search.
  for (json& entry : list)
    if (entry.is_object() && entry.contains(key) && entry[key] == value) return &entry;
  return nullptr;
}

// A missing or non-numeric count is taken as 0.
long long heartsOf(const json& entry) {
  return entry.contains("H") && entry["H"].is_number() ? entry["H"].get<long long>() : 0;
}

/// Also when the player has gone on meanwhile.
void recordHeart(const std::string& player, const std::string& egg, int basket) {
  book([&] {
    rememberHeart(profile().heartedEggs, egg);
    if (json* pal = entryWith(profile().friends, "UN", player)) (*pal)["H"] = heartsOf(*pal) + 1;
  });
  post(evtEggHearted{player, 1});
  // The player may have moved on to somebody else before the answer came; the counts of that visit
  // must not change.
  if (!visit() || visit()->UN != player) return;
  ++visit()->H;
  if (auto& count = basketHearts(basket)) ++*count;
}

void toCommunity() {
  APP->session.room.clear();
  rideTo("vSocial");
}

}  // namespace

// A visited egg's key joins the owner's name and the egg's id with "#". At home the key is empty
// and isn't used.
eggHeart::eggHeart(const Args& a)
    : button({.defaultFile = "art/menus/social/btn_heart.png", .onRelease = [this] { pressed(); }, .at = a.at}),
      heart(a),
      rest{a.at.x, a.at.y},
      heartedEggVar(visit() ? visit()->UN + "#" + a.egg->_id : "") {
  writing = face->add<group>({.at = {.x = CONST::IOS() ? 2. : -2., .y = CONST::IOS() ? 1. : -2.}});
  setHeartCount(visit() ? visitedCount() : a.egg->hearts);
}

// Takes the best source there is: the count told for this basket, then the egg's entry in the top
// list, and last the player's own record, which gives 1 if they have hearted it and 0 if not.
long long eggHeart::visitedCount() const {
  if (const auto told = basketHearts(heart.basket)) return *told;
  if (json& lists = profile().toplists; lists.contains("topEggs"))
    if (const json* top = entryWith(lists["topEggs"], "EID", heart.egg->_id)) return heartsOf(*top);
  return profile().heartedEggs.contains(heartedEggVar);
}

void eggHeart::setHeartCount(long long count) {
  hearts = count;
  const heartLook look = heartLookOf(count);
  setScale(look.scale);
  // The writing undoes the heart's scale, so the text keeps its size: at 1.25 the heart grows and
  // the writing is set to 0.8.
  writing->setScale(1 / look.scale);
  writing->clear();
  const auto write = [this](const std::string& text, double size, double below) {
    writing->add<label>({.text = text, .font = face::AndesExtraBold, .size = size, .ink = {}, .at = {.y = below}});
  };
  // A number alone is centred. With a unit it moves up by 6 to leave room for the word below.
  write(look.number, 24, look.unit.empty() ? 0 : -6);
  if (!look.unit.empty()) write(L(look.unit), 18, 13);
}

void eggHeart::pressed() {
  if (!visit()) return invite();
  if (!profile().heartedEggs.contains(heartedEggVar)) return give();
  openPopup(popups::Ok, {.title = L("HEARTCOUNT_POPUP_TITLE"),
                         .body = fill(L("HEARTCOUNT_" + fameOf(hearts) + "_WH_POPUP_BODY"),
                                      {escapeMarkup(censorWord(heart.egg->name)), N(hearts)}),
                         .icon = communityIcon});
}

void eggHeart::invite() {
  // Below ten there is a text of its own, since fameOf would already answer "10".
  const bool few = hearts < 10;
  const std::string body = few ? "wyndholmHeartCountToolTipBody" : "HEARTCOUNT_" + fameOf(hearts) + "_POPUP_BODY";
  openPopup(popups::OkCancel, {.title = L(few ? "wyndholmHeartCountToolTipTitle" : "HEARTCOUNT_POPUP_TITLE"),
                               .body = fill(L(body), {escapeMarkup(heart.egg->name), N(hearts)}),
                               .icon = communityIcon,
                               .ok = toCommunity});
}

void eggHeart::give() {
  // The shake doubles as the sign that a heart is on its way, so further taps do nothing until the
  // answer.
  if (shaking.running()) return;
  const std::string player = visit()->UN;
  printo("Giving heart to {}.", player);
  shake();
  // Player, egg and basket are copied, because the visit can change before the answer. The
  // recording stands outside whileHere and so doesn't depend on this button; the display does.
  const auto done = [player, egg = heartedEggVar, basket = heart.basket,
                     show = whileHere([this](bool given) { answered(given); })](bool given) {
    if (given) recordHeart(player, egg, basket);
    show(given);
  };
  // Where the community told no count, no request is sent, and the heart counts as given after
  // half a second.
  if (!basketHearts(heart.basket)) {
    APP->after(500, [done] { done(true); });
    return;
  }
  APP->social->socialActionHeartEgg({{"UN", player}, {"B", heart.basket}},
                                    [done](const json& result) { done(result["resultcode"] == kResultSuccess); });
}

void eggHeart::shake() {
  // The two offsets always multiply to 1.44, so a small one goes with a large one: 1 gives about
  // 1.9 across and 0.8 down, 3 gives about -0.2 and -8.4.
  const double slope = std::tan(static_cast<double>(anyOf(1, 6)));
  // Each jolt starts the next and aims from the resting place, so the heart doesn't wander. It
  // goes on until answered cancels it.
  shaking = move(*this,
                 {.x = rest.x + 1.2 * slope, .y = rest.y + 1.2 / slope, .time = 70, .onComplete = [this] { shake(); }});
}

void eggHeart::answered(bool given) {
  // Stop first, then put back: a running move would pull the heart away from its resting place
  // again.
  shaking.cancel();
  x = rest.x, y = rest.y;
  if (!given) return;
  // Without the burst flag each call makes one heart, so 25 fly from the button's own position.
  for (int i = 0; i < 25; ++i) heartParticles(toContent({}));
  setHeartCount(hearts + 1);
}

void eggHeart::heartParticles(std::optional<point> at, bool burst) {
  const auto any = [](double low, double high) {
    return static_cast<double>(anyOf(std::llround(low), std::llround(high)));
  };
  // Chosen once, so all ten hearts of a burst start around the same point.
  const point from = at ? *at : point{any(0, AS::width), any(0, AS::height)};
  for (int i = 0; i < (burst ? 10 : 1); ++i) {
    const point off{any(-5, 5), any(-10, 2)};
    // The heart flies the way it was offset, mostly upwards. An offset of 3, -4 at speed 400 gives
    // an impulse of 240 across and 320 in y, whose sign is turned around.
    const double angle = std::atan2(off.y, off.x), speed = any(300, 575);
    const auto part = makePart("partheart", {.at = {.x = from.x + off.x, .y = from.y + off.y}, .timek = 1.5});
    part->applyImpulseV({speed * std::cos(angle), -speed * std::sin(angle), 0});
    heart.layer->add(part);
  }
}
