/*
 * Draws a bar of readings for the egg's needs and health, and a block of cheat buttons that write
 * straight into the egg, the house and the player's record. The constructor sets up both. After
 * that, update compares the egg with what was last written, each frame, so a change shows up
 * whether a cheat or the game made it. A changed reading is rewritten, and the difference floats
 * up from it.
 */
#include "care/display/devpanel.h"
#include "app/app.h"
#include "care/display/eggheart.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/lvutil.h"
#include "stage/shape.h"

namespace {

// Two decimals: 12.344 becomes 12.34.
std::string rounded(double value) { return numberText(std::round(value * 100) / 100); }

/// Steps that bring every digit of the count into play.
int heartStep(int hearts) {
  // Takes the largest power of ten up to the count and subtracts a ninth of one less: 250 gives
  // 100 - 99 / 9 = 89, and 5000 gives 1000 - 999 / 9 = 889.
  if (hearts < 10) return 1;
  // From here on the step stays fixed, so lead below never passes a million and lead * 10 stays
  // within an int.
  if (hearts >= 10'000'000) return 9'999'999;
  int lead = 10;
  while (lead * 10 <= hearts) lead *= 10;
  return lead - (lead - 1) / 9;
}

}  // namespace

devPanel::devPanel(vGame& h) : host(h) {
  constexpr double line = AS::height - 15;
  ui->add<rectangle>({.width = AS::width, .height = 30, .at = {.x = AS::w50, .y = line, .alpha = .7}});
  addReading(eggstat::energy, "Energy: ", {AS::w5, line});
  addReading(eggstat::mood, "Mood: ", {AS::w20, line});
  addReading(eggstat::food, "Food: ", {AS::w35, line});
  addReading(eggstat::clean1, "Clean: ", {AS::w50, line});
  addReading(eggstat::clean2, "", {AS::w65 + 10, line});
  addReading(eggstat::clean3, "", {AS::w75 + 10, line});
  addReading(eggstat::clean4, "", {AS::w85 + 10, line});
  addReading(eggstat::hp, "", {AS::width - 60, AS::height - 85});

  const double maxhp = host.egg->bodydata().maxhp;
  // One step past the sweet spot is the low end of comfortRange, and one less lies just outside
  // it. Health lands one below half, so complaintsOf reports it too.
  addCheat("Under", {760, 80}, [this, maxhp] { setAll(1, -1, maxhp / 2 - 1); });
  // The mirror image: just above the high end. Health at exactly half satisfies inBadWay but
  // raises no health complaint.
  addCheat("Over", {820, 80}, [this, maxhp] { setAll(-1, 1, maxhp / 2); });
  addCheat("-Cl", {820, 140}, [this] { host.egg->applyItem({.clean = -500}); });
  addCheat("-HP", {820, 200}, [this] { host.egg->set(eggstat::hp, 0); });
  addCheat("+H", {760, 140}, [this] { addHearts(); });
  addCheat("$$$", {880, 200}, [this] { host.house->adjustCoins({.coins = 100000}); });
  addCheat("S", {880, 260}, [this, maxhp] { setAll(0, 0, maxhp); });
  addCheat("Hatch", {880, 320}, [] { APP->loadView("vHatchEgg", {.fromView = "vGame"}); });
}

void devPanel::addReading(eggstat stat, const std::string& title, point at) {
  // Anchored at its left edge, so the text keeps its start when the number grows longer;
  // floatChange counts on this to find the middle.
  const auto text = ui->add<label>({.font = face::Andes, .size = 18, .ink = {0, 0, 0}, .at = {.x = at.x, .y = at.y}});
  text->anchorX = 0;
  readings.push_back({stat, title, text, {}});
}

void devPanel::addCheat(const std::string& title, point at, std::function<void()> act) {
  host.dbui->add<button>({.defaultFile = "art/menus/quickbtnbg.png",
                          .label = title,
                          .font = face::Andes,
                          .fontSize = 60,
                          .labelWidth = 84,
                          .rapidPress = true,
                          .onPress = std::move(act),
                          .at = {.x = at.x, .y = at.y, .scale = .6}});
}

void devPanel::setAll(int stepsOff, double beyond, double hp) {
  for (eggstat stat : {eggstat::food, eggstat::mood, eggstat::clean, eggstat::energy}) {
    const StatSpec& spec = host.egg->spec(stat);
    // With no steps off, the base value is taken and beyond is ignored. Needs that the egg's body
    // doesn't have are left alone.
    if (spec.has()) host.egg->set(stat, stepsOff == 0 ? spec.base : spec.step(spec.baseidx + stepsOff).val + beyond);
  }
  host.egg->set(eggstat::hp, hp);
}

void devPanel::addHearts() {
  // Keeps the sum inside an int: a billion plus the largest step, 9,999,999, still fits.
  if (host.egg->hearts > 1'000'000'000) return;
  const int more = heartStep(host.egg->hearts);
  host.egg->hearts += more;
  APP->session.user->wyndholm.hearts += more;
  // The banner has no heart during the first play; the cast then gives null and just the counts
  // change.
  if (const auto heart = std::dynamic_pointer_cast<eggHeart>(host.heartButton)) heart->setHeartCount(host.egg->hearts);
}

void devPanel::update() {
  for (reading& r : readings) {
    const double value = r.stat == eggstat::hp ? host.egg->hp : host.egg->at(r.stat).value;
    if (r.shown == value) continue;
    // The first value has nothing to be compared with, so nothing floats when the panel appears.
    // Later, a fall from 50 to 47.5 floats as -2.5.
    if (r.shown) floatChange(*r.text, value - *r.shown);
    r.shown = value;
    r.text->write(r.title + rounded(value));
  }
}

void devPanel::floatChange(const label& from, double change) {
  const auto text = ui->add<label>({.text = rounded(change),
                                    .font = face::AndesExtraBold,
                                    .size = 18,
                                    .ink = {0, 0, .2f},
                                    .at = {.x = from.x + from.width() / 2, .y = from.y - 30}});
  move(*text, {.y = text->y - 30, .alpha = 0, .time = 1300, .onComplete = [text] { text->destroy(); }});
}
