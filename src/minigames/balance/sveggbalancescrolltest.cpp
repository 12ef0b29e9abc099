// For developers: the road on its own, with buttons for its values. No button of the game leads here.
#include <fmt/format.h>
#include "care/vgame.h"
#include "egg/tumbkinactor.h"
#include "framework/debugbar.h"
#include "minigames/balance/balancetuning.h"
#include "minigames/balance/scrollingbackground.h"
#include "minigames/minigameroom.h"
#include "ui/button.h"

namespace {

class svEggBalanceScrollTest : public minigameRoom {
 public:
  explicit svEggBalanceScrollTest(vGame& h)
      : minigameRoom(h, {}), road(ui->add<scrollingBackground>({.settings = EB.road})) {
    host.setBG();
    takeScreen(true);
    APP->addDebugBar();
    addButton("Exit", [this] { leave(); });
    addButton("L", [this] { road->tilt -= .2; });
    addButton("R", [this] { road->tilt += .2; });
    addButton("F", [this] { road->speed += 10; });
    addButton("S", [this] { road->speed = std::max(0., road->speed - 10); });
    addButton("U", [this] { road->scrollFactor = std::min(20., road->scrollFactor + .25); });
    addButton("D", [this] { road->scrollFactor = std::max(0., road->scrollFactor - .25); });
  }

  void update() override {
    speedText->write(fmt::format("scroll speed       : {}", road->speed));
    factorText->write(fmt::format("scroll line factor: {}", road->scrollFactor));
  }

 protected:
  void onDestroy() override {
    minigameRoom::onDestroy();
    takeScreen(false);
    if (APP) APP->removeDebugBar();
  }

 private:
  void takeScreen(bool taken) {
    actor->ui->visible = host.dbui->visible = !taken;
    host.noPhotoPrompt = taken;
  }

  void addButton(const std::string& name, std::function<void()> press) {
    ui->add<button>({.defaultFile = "art/menus/quickbtnbg.png",
                     .label = name,
                     .rapidPress = true,
                     .onRelease = std::move(press),
                     .at = {.x = nextButton += 110, .y = 100, .id = name}});
  }

  std::shared_ptr<label> addLine(double top) {
    const auto line = ui->add<label>({.font = systemFont(), .at = {.x = 100, .y = top}});
    line->anchorX = 0;
    return line;
  }

  const std::shared_ptr<scrollingBackground> road;
  const std::shared_ptr<label> speedText = addLine(180), factorText = addLine(215);
  double nextButton = 40;
};

const roomEntry eggbalancescrolltestEntry("eggbalancescrolltest", makeRoom<svEggBalanceScrollTest>,
                                          {.fillsScreen = true});

}  // namespace
