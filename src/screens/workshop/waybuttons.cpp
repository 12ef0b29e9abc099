#include "screens/workshop/waybuttons.h"
#include "app/app.h"
#include "app/tuning.h"
#include "framework/followwindow.h"
#include "ui/sounds.h"

std::shared_ptr<button> ButtonSettings(group& parent, double alpha) {
  const auto open = [] {
    APP->loadView("vSettings");
    playSound("uibeep");
  };
  const auto made = parent.add<button>(
      {.defaultFile = "art/menus/bsettings.png", .onRelease = open, .at = {.alpha = alpha, .id = "settings"}});
  followWindow(*made, [it = made.get()](const box& window) {
    it->x = window.left + it->width() / 2 + B.edgeBuffer;
    it->y = window.top + it->height() / 2 + B.edgeBuffer;
  });
  return made;
}

std::shared_ptr<qvImageButton> addEncycloButton(group& parent, double alpha,
                                                std::function<void(const click&)> notifFunc) {
  const auto open = [notifFunc = std::move(notifFunc)](const click& c) {
    if (notifFunc) notifFunc(c);
    APP->loadView("vEncyclopedia");
    playSound("uibeep");
  };
  const auto made = make<qvImageButton>(
      {.img = "art/menus/HatchedCreatureDetail/encyclopediabutton.png",
       .at = {.parent = std::static_pointer_cast<group>(parent.self()), .alpha = alpha, .id = "encyclopedia"},
       .clickFunc = open});
  made->setLoc(AS::w50, AS::height - made->ui->height() / 2 - 20);
  return made;
}
