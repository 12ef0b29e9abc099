#include "minigames/razizuvizav/codedesk.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "framework/followwindow.h"
#include "stage/shape.h"

namespace {

constexpr int plain = 1, lit = 2;  // frames of the slots and of the submit button
constexpr double slotScale = .75;

constexpr std::array<point, 6> smallWheel{{{122, -6}, {52, 94}, {-52, 94}, {-122, -6}, {-62, -126}, {62, -126}}};
constexpr std::array<point, 8> largeWheel{
    {{142, -12}, {94, 78}, {0, 120}, {-94, 78}, {-142, -12}, {-100, -116}, {0, -160}, {100, -116}}};

}  // namespace

codeDesk::codeDesk(Args a) : group({.at = a.at}), args(std::move(a)) {
  desk = add<image>({.file = codeArt("desk"), .at = {.x = AS::w50, .y = (top + AS::height) / 2}});
  submitButton = add<sprite>({.file = codeArt("submitbutton"), .at = {.y = desk->y - 74, .id = "submit"}});
  answer(*submitButton, [this] { submit(); });
  selectGroup = add<group>({.at = {.y = AS::h50 - .9 * desk->height(), .visible = false}});
  followWindow(*this, [this](const box&) { arrange(); });
}

/// The slots share what the submit button leaves of the window.
void codeDesk::arrange() {
  const box window = AS::screen();
  desk->xScale = std::max(1., window.width() / desk->width());
  submitButton->x = window.right - submitButton->width() / 2;
  const double room = window.width() - submitButton->width();
  for (double share = .5; auto& s : itemSlots)
    s.ui->x = window.left + room * share++ / static_cast<double>(itemSlots.size());
  if (selectGroupTarget)
    selectGroup->x = std::max<double>(itemSlots.at(*selectGroupTarget).ui->x, window.left + selectGroup->width() / 2);
}

void codeDesk::answer(node& piece, std::function<void()> action) {
  piece.onTouch([this, action = std::move(action)](touch& t) {
    if (t.phase != touch::began || t.again || !args.listens()) return false;
    const bool closed = !wheelOpen();
    action();
    const bool opened = closed && wheelOpen();  // then the second half of a double tap would close it again
    fingers::countOnce(t, opened ? B.BUTTON_DELAY_TIME : 0);
    return true;
  });
}

void codeDesk::setupDifficulty(const difficultyRow& row) {
  clearSlots();
  for (std::size_t i = 0; i < static_cast<std::size_t>(row.slots); ++i) {
    slot s{add<group>({})};
    s.frame = s.ui->add<sprite>({.file = codeArt("itemslots"), .at = {.scale = slotScale}});
    s.ui->y = desk->y - slotScale * s.frame->height() / 2;
    s.object = args.objects.add(*s.ui, noObject, {.y = 10});
    const place onObject{.y = s.object->y, .id = "slot" + std::to_string(i + 1)};
    answer(*s.ui->add<touchArea>({.width = 132, .height = 144, .at = onObject}), [this, i] { slotTouched(i); });
    itemSlots.push_back(s);
  }
  arrange();
  buildWheel(row.objects);
}

void codeDesk::buildWheel(int objects) {
  const bool small = objects == std::ssize(smallWheel);
  selectGroup->clear();
  selectGroup->toFront();
  selectGroup->add<image>({.file = codeArt(small ? "objectwheelsmall" : "objectwheellarge")});
  // The eraser is painted somewhat higher, in the middle of the things.
  answer(*selectGroup->add<touchArea>({.width = 88, .height = 104, .at = {.y = -8, .id = "erase"}}),
         [this] { choose(noObject); });
  for (int object = 1; object <= objects; ++object) {
    const auto i = static_cast<std::size_t>(object - 1);
    const point at = small ? smallWheel.at(i) : largeWheel.at(i);
    const place there{.x = at.x, .y = at.y, .scale = small ? 1 : .88, .id = "object" + std::to_string(object)};
    answer(*args.objects.add(*selectGroup, object, there), [this, object] { choose(object); });
  }
}

void codeDesk::clearSlots() {
  closeWheel();
  for (auto& s : std::exchange(itemSlots, {})) s.ui->destroy();
  submitButton->setFrame(plain);
}

code codeDesk::guess() const {
  code objects;
  for (auto& s : itemSlots) objects.push_back(s.object->frame());
  return objects;
}

bool codeDesk::complete() const { return !itemSlots.empty() && std::ranges::count(guess(), noObject) == 0; }

void codeDesk::slotTouched(std::size_t which) {
  if (wheelOpen()) return closeWheel();
  selectGroupTarget = which;
  arrange();
  selectGroup->visible = true;
  itemSlots[which].frame->setFrame(lit);
  APP->audio->play("cork");
}

void codeDesk::choose(int object) {
  itemSlots.at(selectGroupTarget.value()).object->setFrame(object);
  closeWheel();
  submitButton->setFrame(complete() ? lit : plain);
  APP->audio->play("pop1");
}

void codeDesk::closeWheel() {
  selectGroupTarget.reset();
  selectGroup->visible = false;
  for (auto& s : itemSlots) s.frame->setFrame(plain);
}

void codeDesk::submit() {
  if (!complete()) return;
  APP->audio->play("mechclick");
  args.onSubmit();
}
