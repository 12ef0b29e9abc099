/*
 * Carries what lessons have in common: the running state, one popup, the question mark, the hand
 * and one delayed call. `start` and `stop` switch the lesson, and while it runs `frame` keeps it
 * in front and calls `watch`. Opening a popup clears the one before; answering it brings the
 * question mark back and runs the step's callback, which may open the next.
 */
#include "tutorial/lessons/tbase.h"
#include "app/app.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "stage/stage.h"
#include "ui/button.h"
#include "ui/popups.h"

tBase::tBase(qvViewBase& host) : qvSpriteBase(place{.parent = host.ui}) {
  eachFrame([this] { frame(); });
}

void tBase::start() {
  if (!std::exchange(started, true)) onStart();
}

void tBase::stop() {
  if (std::exchange(started, false)) onStop();
}

void tBase::finished() {
  if (started) onFinished();
}

void tBase::onDestroy() {
  // When the whole stage goes there is no application any more, and the popup goes with it.
  if (APP) closeDialog();
  // By default the hand is made without a parent, so it would not go with the lesson's children.
  removeHand();
  qvSpriteBase::onDestroy();
}

void tBase::frame() {
  if (!started) return;
  ui->toFront();
  if (onNext && dialog->destroyed()) answerStrip();  // by the back key
  watch();
}

void tBase::enter(const std::string& step) {
  now = step;
  // Otherwise a call put off by the last step could still fire in this one.
  putOff.cancel();
  removeHand();
}

void tBase::afterwards(double ms, std::function<void()> f) {
  putOff.cancel();
  putOff = after(ms, std::move(f));
}

// Popups

void tBase::closeDialog() {
  // Reset before the popup closes, or `frame` could take the closing for an answer.
  onNext.reset();
  if (const auto old = std::exchange(dialog, nullptr); old && !old->destroyed()) old->close(true);
}

void tBase::clearDialog() {
  closeDialog();
  removeQMark();
}

/// The next one waits in the queue, so it opens as soon as the old one begins to close.
std::shared_ptr<popup> tBase::replaceDialog(const std::shared_ptr<popup>& next) {
  clearDialog();
  return dialog = next;
}

std::shared_ptr<popup> tBase::openLargePopup(const largePopup& a) {
  const auto ok = [this, then = a.onRelease] {
    // Cleared before the callback, which may set a new dialog; the question mark comes only if it
    // has not.
    dialog.reset();
    if (then) then();
    if (!dialog) addQMark();
  };
  popupArgs args{
      .title = L(a.says.title), .body = L(a.says.body), .icon = a.icon, .ok = whileHere(ok), .onOpened = a.onOpened};
  if (a.height) args.more = {{.name = "background", .height = *a.height}};
  return replaceDialog(openPopup(popups::Ok, args));
}

std::shared_ptr<popup> tBase::openSmallPopup(const smallPopup& a) {
  clearDialog();
  const auto opened = [nobuttons = a.nobuttons, scale = a.scale](popup& p) {
    p.setScale(scale);
    p.piece("buttons")->visible = !nobuttons;
    bounceButton(p, 1000);
  };
  const layoutPiece acrossTheStrip{.name = "body",
                                   .width = AS::w80,
                                   .anchorX = anchor{standing::center, {"background"}, 0},
                                   .anchorY = anchor{standing::center, {"background"}, 27},
                                   .align = alignment::centre};
  dialog = openPopup(popups::SmallNext, {.title = L(a.says.title),
                                         .body = L(a.says.body),
                                         .next = whileHere([this] { answerStrip(); }),
                                         .stands = a.stands,
                                         .nobg = true,
                                         .onOpened = opened,
                                         .more = a.nobuttons ? popupLayout{acrossTheStrip} : popupLayout{}});
  // Even an empty function fills the optional, so `onNext` also tells that a strip is waiting for
  // its answer.
  onNext = a.onRelease;
  return dialog;
}

void tBase::answerStrip() {
  // Everything of the old strip is put away before the callback runs, because that may open
  // another strip and fill the same fields.
  const auto then = std::exchange(onNext, std::nullopt);
  dialog.reset();
  addQMark();
  if (then && *then) (*then)();
}

void tBase::bounceButton(popup& p, double delay) {
  node& row = *p.piece("buttons");
  for (int nudge = 0; nudge < 3; ++nudge) {
    // With a delay of 1000 the row goes right at 1000, 1200 and 1400 and back 100 later each time.
    // All targets are computed now, from the resting place.
    row.move(row, {.x = row.x + 10, .time = 50, .delay = delay + 200 * nudge});
    row.move(row, {.x = row.x + 0, .time = 50, .delay = delay + 200 * nudge + 100});
  }
}

tBase::showcase tBase::replaceIcon(popup& p) {
  const auto icon = p.piece("icon");
  // Measured before the icon is hidden; the new group stands at its centre.
  const box room = icon->boundsInParent();
  icon->visible = false;
  return {p.add<group>({.at = {.x = room.centre().x, .y = room.centre().y}}), {room.width(), room.height()}};
}

// The question mark

void tBase::addQMark() {
  if (qmark) return;
  qmark = ui->add<button>({.defaultFile = "art/menus/qmark.png",
                           .onRelease = [this] { onQMark(); },
                           .at = {.scale = .85, .alpha = 0, .id = "qmark"}});
  coinDisplay::keepClear(*qmark, true, qmarkInset);
  move(*qmark, {.alpha = 1, .time = 200});
}

void tBase::removeQMark() {
  // The field is emptied at once, so `addQMark` can make a new mark while the old one still fades.
  const auto old = std::exchange(qmark, nullptr);
  if (!old) return;
  old->hold(true);
  old->touchable = false;
  // The fade-in may still be running and would work against the fade-out.
  moves().cancel(*old);
  move(*old, {.alpha = 0, .time = 150, .onComplete = [it = old.get()] { it->destroy(); }});
}

// The hand

bool tBase::showsHand() const { return hand && !hand->destroyed(); }

std::shared_ptr<finger> tBase::showHand(const finger::Args& a) {
  removeHand();
  return hand = make<finger>(a);
}

void tBase::removeHand() {
  // Emptying the field first makes a second call harmless.
  if (const auto old = std::exchange(hand, nullptr)) old->destroy();
}
