#include "screens/adoption/dialogeggnaming.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "framework/appconsts.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "stage/image.h"
#include "stage/textfield.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/parts/parts.h"
#include "ui/popups.h"

namespace {

constexpr double fieldY = 300, keyboardRoom = 80;

std::string anyName() {
  const std::string first = anyOf({"Sir", "Lady", "Little", "Captain", "Doctor", "Wobbly", "Sunny", "Sleepy", "Baby"});
  return first + " " + anyOf({"Pip", "Yolko", "Pebble", "Bean", "Dot", "Muffin", "Noodle", "Button"});
}

}  // namespace

dialogEggNaming::dialogEggNaming(const Args& a)
    : dialogBase({.title = a.title.empty() ? L("nameCongratsTitle") : a.title}), fn(a.fn) {
  createBackground("art/menus/bgdialog.png", 1);
  createTitleText(title);
  const auto prompt = makeBodyText(a.text.empty() ? L("nameEggTitle") : a.text, AS::w50, top + 125);
  prompt->anchorX = .5;
  prompt->shrinkTo(dw - 140);
  gui->onTouch([this](touch& t) {
    if (t.phase == touch::began && !t.again) hidein();
    return false;
  });
  createField();

  gui->add<button>({.defaultFile = "art/menus/nextarrow.png",
                    .onRelease = [this] { submit(); },
                    .at = {.x = AS::width - 184, .y = AS::height - 195, .id = "next"}});
  if (CONST::SIM())
    gui->add<button>({.defaultFile = "art/menus/loadingegg1.png",
                      .onRelease = [this] { accept(anyName()); },
                      .at = {.x = right - 90, .y = AS::h15 + 50}});
  showin();
  followWindow(*this, [this](const box& window) { makeRoom(window); });
}

std::shared_ptr<image> dialogEggNaming::createCritterShadow(node& picture) {
  const box size = picture.boundsInParent();
  return picture.parent()->add<image>(
      {.file = "art/eggmain/body/eggshadow.png",
       .at = {.x = size.centre().x, .y = size.bottom, .alpha = .6, .index = picture.parent()->indexOf(picture)}});
}

void dialogEggNaming::createField() {
  input = gui->add<textfield>({.width = dw - 180,
                               .height = CONST::ANDROID() ? 120. : 80.,
                               .font = face::AndesExtraBold,
                               .size = 48,
                               .align = alignment::centre,
                               .ink = inks::text,
                               .maxBytes = static_cast<std::size_t>(B.maxEggNameLength),
                               .at = {.x = AS::w50, .y = fieldY, .id = "name"}});
  move(*input, {.alpha = 0, .time = 200, .from = true});
  hear<fieldEvent>(input->events(), [this](const fieldEvent& e) {
    if (e.phase == fieldEvent::began) showin(true);
    if (e.phase == fieldEvent::submitted || e.phase == fieldEvent::ended) hidein();
  });
}

void dialogEggNaming::slideTo(double to) {
  if (std::exchange(slidesTo, to) == to) return;
  sliding.cancel();
  sliding = move(*gui, {.y = to, .time = 200});
}

/// It makes room for a keyboard, as far as its title stays in the window.
void dialogEggNaming::makeRoom(const box& window) {
  if (typing) slideTo(-std::min(keyboardRoom, y + banner->boundsInParent().top - window.top));
}

void dialogEggNaming::showin(bool noFocus) {
  typing = true;
  makeRoom(AS::screen());
  input->visible = true;
  if (!noFocus) after(100, [this] { input->focus(); });
}

void dialogEggNaming::hidein() {
  after(1, [this] {
    input->blur();
    typing = false;
    slideTo(0);
  });
}

void dialogEggNaming::submit() {
  const std::string name = input->text();
  const auto bytes = std::ssize(name);
  if (bytes >= B.minEggNameLength && bytes <= B.maxEggNameLength) return accept(name);
  input->visible = false;
  openPopup(popups::Ok, {.title = L("dialogOopsTitle"),
                         .body = L(bytes < B.minEggNameLength ? "nameTooShort" : "nameTooLong"),
                         .ok = whileHere([this] { after(B.POPUP_TRANSITION_TIME, [this] { showin(); }); })});
}

void dialogEggNaming::accept(const std::string& name) {
  close();
  if (fn) fn(name);
}
