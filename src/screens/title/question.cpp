#include "screens/title/question.h"
#include "app/textbox.h"
#include "framework/appsize.h"
#include "stage/image.h"
#include "stage/shape.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/inks.h"

namespace {
constexpr double boardScale = 1.75, ribbonSize = 45, textMargin = 10;
constexpr double boardWidth = 472 * boardScale;  // without the clear margins of its picture
}  // namespace

titleQuestion::titleQuestion(const Args& a)
    : group({.at = a.at}), onChosen(a.onChosen), onAnswer(a.onAnswer), onReady(a.onReady) {
  const auto board = add<image>(
      {.file = "art/menus/title/bgdialog.png", .fine = true, .at = {.x = AS::w50, .y = AS::h50, .scale = boardScale}});
  add<stage::touchArea>(
      {.width = boardWidth, .height = boardScale * board->height(), .at = {.x = board->x, .y = board->y}})
      ->onTouch([](stage::touch&) { return true; });
  write(a);
  const double bottom = AS::h50 + boardScale * board->height() / 2 - 60;
  for (const std::string key : {"cancel", "ok"}) {
    const bool yes = key == "ok";
    const auto b = add<button>(
        {.defaultFile = "art/menus/btn_" + key + ".png", .onRelease = [this, yes] { answer(yes); }, .at = {.id = key}});
    b->x = AS::w50 + (yes ? 1 : -1) * (b->width() + 30) / 2;
    b->y = bottom - b->height() / 2;
  }
}

void titleQuestion::write(const Args& a) {
  const auto ribbon = add<Banner>(
      {.text = a.title, .fontsize = ribbonSize, .fontcolor = inks::ribbon, .noshadow = true, .maxtextwidth = 760});
  ribbon->x = AS::w50;
  ribbon->y = AS::h50 - 280 + ribbon->height() / 2;

  const double top = ribbon->boundsInParent().bottom;
  for (const double offset : {1., 0.}) {  // a soft copy under the letters
    const auto text = add<formattedText>({.text = a.body,
                                          .fontSize = a.fontSize,
                                          .fontColor = offset > 0 ? color{1, 1, 1} : inks::text,
                                          .width = AS::w75,
                                          .align = alignment::centre,
                                          .at = {.x = AS::w50 + offset, .y = (top + a.bodyEnds) / 2 + offset}});
    text->fitInto(AS::w75, a.bodyEnds - top - 2 * textMargin);
  }
}

void titleQuestion::slideIn() {
  const double there = y;
  y = there + AS::height;
  move(*this, {.y = there, .time = 500, .ease = ease::outQuad, .onComplete = [this] { setReady(true); }});
}

void titleQuestion::setReady(bool now) {
  ready = now;
  if (onReady) onReady(now);
}

void titleQuestion::answer(bool yes) {
  if (!ready) return;
  setReady(false);
  if (onChosen) onChosen(yes);
  move(*this, {.alpha = 0, .time = 250, .onComplete = [this, yes] {
                 destroy();
                 onAnswer(yes);
               }});
}
