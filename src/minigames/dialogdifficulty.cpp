#include "minigames/dialogdifficulty.h"
#include "app/fonts.h"
#include "stage/image.h"
#include "stage/label.h"

namespace {
constexpr double choiceFadeTime = 250;
constexpr std::array<std::pair<const char*, const char*>, 3> choices{
    {{"easy", "Difficulty_Easy"}, {"medium", "Difficulty_Medium"}, {"hard", "Difficulty_Hard"}}};
}  // namespace

dialogDifficulty::dialogDifficulty(Args a)
    : dialogPlain({.title = a.title, .text = a.text, .bodyfontsize = 30, .buttons = {}}), wish(std::move(a)) {
  const auto addFrame = [this](const std::string& name, const place& at) {
    const auto picture = gui->add<sprite>({.file = "art/minigames/eggbalance/mg_eb_difficulty.png", .at = at});
    picture->setFrame(name);
    return picture;
  };
  const auto board = addFrame("Difficulty_BG", {.x = dbg->x, .y = dbg->y + (body ? 70 : -70)});
  for (std::size_t i = 0; i < choices.size(); ++i) {
    const double side = static_cast<double>(i) - 1;
    const auto [key, frame] = choices[i];
    const auto picture = addFrame(frame, {.x = board->x + 145 * side, .y = board->y + 5, .id = key});
    picture->onTouch([this](touch& t) {
      if (t.phase == touch::ended) choose(*t.target);
      return true;
    });
    if (wish.descriptions[i].empty()) continue;
    const auto words = gui->add<label>({.text = wish.descriptions[i],
                                        .font = face::AndesExtraBold,
                                        .size = 22,
                                        .width = 190,
                                        .at = {.x = board->x + 200 * side, .y = board->boundsInParent().bottom + 16}});
    words->anchorY = 0;
  }
}

void dialogDifficulty::appear() { move(*ui, {.alpha = 0, .time = choiceFadeTime, .from = true}); }

void dialogDifficulty::choose(node& picture) {
  if (std::exchange(chosen, true)) return;
  bounceDiffButton(picture, 50, 3);
}

void dialogDifficulty::bounceDiffButton(node& picture, double delay, int count) {
  if (count == 0) return fadeOut(picture.id);
  const double rest = picture.y;
  const auto again = [this, &picture, count] { bounceDiffButton(picture, 25, count - 1); };
  const auto fall = [this, &picture, rest, again] {
    move(picture, {.y = rest, .time = 100, .delay = 25, .ease = ease::inQuad, .onComplete = again});
  };
  move(picture,
       {.y = rest - picture.height() / 2, .time = 100, .delay = delay, .ease = ease::outQuad, .onComplete = fall});
}

void dialogDifficulty::fadeOut(const std::string& key) {
  if (wish.onChosen) wish.onChosen(key);
  move(*ui, {.alpha = 0, .time = choiceFadeTime, .onComplete = [this, key] {
               close();
               if (wish.onClosed) wish.onClosed(key);
             }});
}
