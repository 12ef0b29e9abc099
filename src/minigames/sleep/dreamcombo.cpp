/*
 * Keeps a running tally of one swipe's cuts, from which count draws the points and text the
 * praise; a new swipe needs a new object.
 */
#include "minigames/sleep/dreamcombo.h"
#include "framework/localizer.h"
#include "minigames/sleep/sleeptuning.h"

namespace {
constexpr int comboFrom = 3;

double worthOf(bindleStyle style) {
  if (style == bindleStyle::PERSONALITY) return SM.SLEEPMG_PERSONALITY_PER_BINDLE;
  return style == bindleStyle::BIG ? SM.SLEEPMG_REST_PER_BIG_BINDLE : SM.SLEEPMG_REST_PER_SMALL_BINDLE;
}
}  // namespace

double dreamCombo::count(const evtRopeSevered& cut) {
  if (sliceCount++ == 0) firstStyle = cut.style;
  sameBindle = sameBindle && cut.style == firstStyle;
  // With 7 segments the middle is 7 / 2 + 1 = 4.
  middleRope = cut.index == SM.SLEEPMG_ROPE_NUM_SEGMENTS / 2 + 1;
  return worthOf(cut.style) * multiplier();
}

double dreamCombo::multiplier() const {
  // The third cut is worth 3 times its points and the fourth 4 times; earlier ones aren't raised
  // afterwards.
  if (sliceCount >= comboFrom) return sliceCount * (sameBindle ? SM.SLEEPMG_MATCH_MULTIPLIER : 1);
  return middleRope ? SM.SLEEPMG_PERFECT_CUT_MULTIPLIER : 1;
}

std::string dreamCombo::text() const {
  if (sliceCount < comboFrom) return middleRope ? L("smgComboText1") : "";
  return L(sameBindle ? "smgComboText3" : "smgComboText2") + " {x" + std::to_string(sliceCount) + "}";
}
