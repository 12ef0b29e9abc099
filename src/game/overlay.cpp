#include "app/train.h"
#include "framework/localizer.h"
#include "game/workings.h"

static eggload& overlay(std::shared_ptr<eggload>& load, const std::shared_ptr<group>& above) {
  if (!load) load = make<eggload>({.at = {.parent = above, .id = "loading"}});
  return *load;
}

void Application::showLoad(std::function<void()> then, const std::string& text) {
  if (train && train->active()) {
    if (then) after(10, then);
    return;
  }
  eggload& load = overlay(own->load, ui);
  load.setText(text.empty() ? L("Loading") : text);
  load.fadein(std::move(then));
}

void Application::hideLoad(std::function<void()> then, double delay) {
  if (train && train->active()) return train->stop(std::move(then));
  eggload& load = overlay(own->load, ui);
  if (delay > 0)
    load.after(delay, [&load, then] { load.fadeout(then); });
  else
    load.fadeout(std::move(then));
}

bool Application::loading() const { return (own->load && own->load->shown()) || (train && train->active()); }

void Application::update() {
  if (own->load) own->load->update();
}
