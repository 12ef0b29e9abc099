#include "app/train.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "game/workings.h"
#include "ui/nativefields.h"

static eggload& createEggLoad(std::shared_ptr<eggload>& load, const std::shared_ptr<group>& above) {
  if (!load)
    load =
        make<eggload>({.eggx = AS::w85 + 10, .eggy = AS::h80, .eggscale = 2, .at = {.parent = above, .id = "loading"}});
  return *load;
}

void Application::showLoad(std::function<void()> then, const std::string& text) {
  if (train && train->active()) {
    if (then) after(10, then);
    return;
  }
  own->lifting.cancel();
  eggload& load = createEggLoad(own->load, ui);
  load.setText(text.empty() ? L("Loading") : text);
  load.fadein(std::move(then));
}

void Application::loadView(const std::string& view, const viewArgs& args, const transitionMaker& transition,
                           bool noHistory) {
  showLoad([=, this] { gotoView(view, args, transition, noHistory); });
}

void Application::hideLoad(std::function<void()> then, double delay) {
  if (then) own->whenUncovered.push_back(std::move(then));
  const auto goOn = [this] {
    if (loading()) return;
    showNativeFields();
    for (auto& next : std::exchange(own->whenUncovered, {})) next();
  };
  if (train && train->active()) return train->stopTrainAnim(goOn);
  eggload& load = createEggLoad(own->load, ui);
  own->lifting.cancel();
  if (delay > 0)
    own->lifting = load.after(delay, [&load, goOn] { load.fadeout(goOn); });
  else
    load.fadeout(goOn);
}

bool Application::loading() const { return (own->load && own->load->shown()) || (train && train->active()); }

void Application::update() {
  if (own->load) own->load->update();
  if (loading()) hideNativeFields();  // also those of a screen that has just been made
}
