#include "app/events.h"
#include "app/social.h"
#include "app/wyndholm.h"
#include "oncarescreen.h"
#include "ui/button.h"
#include "ui/popup.h"

namespace {
struct visiting : onCareScreen {
  int counted = 0;

  /// The egg stands in the first basket.
  void visit(std::optional<int> hearts) {
    user().wyndholm.userName = "Me";
    user().wyndholm.friends = {{{"UN", "Zed"}, {"H", 0}}};
    APP->manager->visit = visitedPlayer{.UN = "Zed", .BH = {hearts}};
    APP->session.visiting = true;
    APP->hear<evtEggHearted>([this](auto& e) { counted += e.username == "Zed" ? e.numHearts : 0; });
    open();
  }
  void press(double wait = 4000) {
    view->heartButton->trigger();
    pass(wait);
  }
};
}  // namespace

TEST_CASE_FIXTURE(visiting,
                  "a visitor gives one heart; one that did not arrive counts nowhere, and can be given again") {
  visit(7);
  CHECK((!view->nav && !view->screenCapButton && !view->inv->ui->visible));
  APP->social->socialAction(kWyndholmRequestTopLists, json::object(), [](const json&) {});  // the line is busy
  press();
  CHECK(counted == 0);
  CHECK(user().wyndholm.heartedEggs.empty());
  press();
  CHECK(!getActivePopup());
  press();
  REQUIRE(getActivePopup());
  CHECK(getActivePopup()->body.ends_with("8."));
  CHECK(counted == 1);
  CHECK(APP->manager->visit->BH[0] == 8);
  CHECK(user().wyndholm.friends[0]["H"] == 1);
}

TEST_CASE_FIXTURE(visiting, "a heart is remembered though the visitor has gone on") {
  SUBCASE("sent to the community") { visit(0); }
  SUBCASE("for a basket of which it has not told") { visit({}); }
  press(70);
  APP->gotoView("vTitle");
  pass(4000);
  CHECK(user().wyndholm.heartedEggs.size() == 1);
  CHECK(counted == 1);
}
