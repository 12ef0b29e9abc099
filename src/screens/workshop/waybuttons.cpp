#include "screens/workshop/waybuttons.h"
#include "app/app.h"
#include "app/tuning.h"
#include "care/display/atedge.h"

std::shared_ptr<button> addSettingsButton(group& parent, double alpha) {
  const auto made = parent.add<button>({.defaultFile = "art/menus/bsettings.png",
                                        .onRelease = [] { APP->showLoad([] { APP->gotoView("vSettings"); }); },
                                        .at = {.alpha = alpha, .id = "settings"}});
  followWindow(*made, [it = made.get()](const box& window) {
    it->x = window.left + it->width() / 2 + B.edgeBuffer;
    it->y = window.top + it->height() / 2 + B.edgeBuffer;
  });
  return made;
}

std::shared_ptr<button> addEncycloButton(group& parent, double alpha, std::function<void()> notifFunc) {
  const auto open = [notifFunc = std::move(notifFunc)] {
    if (notifFunc) notifFunc();
    APP->showLoad([] { APP->gotoView("vEncyclopedia"); });
  };
  const auto made = parent.add<button>({.defaultFile = "art/menus/shelf/btn_encyclopedia.png",
                                        .onRelease = open,
                                        .at = {.x = AS::w50, .alpha = alpha, .id = "encyclopedia"}});
  made->y = AS::height - made->height() / 2 - 20;
  return made;
}
