#include "app/audio.h"
#include "app/events.h"
#include "app/settings.h"
#include "app/train.h"
#include "running.h"
#include "stage/sound.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

struct travelling : running {
  std::vector<std::string> events;
  travelling()
      : running({.language = "en"}, {"vTitle", "vNhood", "vHouse", "vBackyard", "vGame", "vAdoption", "vEncyclopedia",
                                     "vResurrect", "vDeadEgg", "vCredits", "vSocial"}) {
    const auto name = [](auto& view) { return view ? view->name : "nothing"; };
    APP->hear<evtViewClosed>([=, this](auto& e) { events.push_back("-" + name(e.view)); });
    APP->hear<evtViewOpened>([=, this](auto& e) { events.push_back("+" + name(e.view)); });
    heard();
  }
  void go(const std::string& way) {
    APP->gotoView(way);
    pass(100);
  }
  std::string past() const {
    std::string all;
    for (auto& h : APP->history.entries()) all += h.view[1];
    return all;
  }
  std::vector<std::string> heard() const {
    std::vector<std::string> names;
    for (auto& s : stage::sound::takePlayed()) names.push_back(std::filesystem::path(s.file).stem());
    return names;
  }
  std::string popupTitle() const {
    const auto p = getActivePopup();
    return p ? p->title : "";
  }
};

using list = std::vector<std::string>;

}  // namespace

TEST_CASE_FIXTURE(travelling, "sister views stand at most once in the history") {
  CHECK(past() == "T");
  const struct {
    list ways;
    const char* past;
  } cases[] = {
      {{"vNhood", "vHouse", "vBackyard"}, "TNB"},       {{"vNhood", "vHouse", "vGame", "vAdoption"}, "TNHA"},
      {{"vNhood", "vHouse", "vGame", "vHouse"}, "TNH"}, {{"vNhood", "vHouse", "vBackyard", "vHouse", "PREV"}, "TN"},
      {{"vNhood", "vHouse", "vNhood"}, "TN"},           {{"vNhood", "vEncyclopedia", "vGame", "PREV"}, "TNE"},
      {{"vNhood", "vGame", "vHouse", "PREV"}, "TN"},    {{"vNhood", "vHouse", "vGame", "vCredits"}, "TNHC"},
      {{"vNhood", "vHouse", "vSocial"}, "TNS"},
  };
  for (auto& c : cases)
    for (const double startTime : {0., 150.}) {  // a way that begins while another view still starts waits for its turn
      emptyView::startTime = startTime;
      CAPTURE(c.past);
      CAPTURE(startTime);
      APP->gotoView("vTitle");
      for (auto& w : c.ways) APP->gotoView(w);
      pass(2000);
      CHECK(past() == c.past);
      CHECK(APP->currentView->name == APP->history.newest());
    }
}

TEST_CASE_FIXTURE(travelling, "going back never leads to a screen that is over") {
  for (auto view : {"vNhood", "vHouse", "vGame", "vResurrect"}) go(view);
  APP->gotoView("vDeadEgg", {}, {}, true);
  SUBCASE("by way of the house") {
    APP->gotoView("vHouse", {}, {}, true);
    go("vCredits");
  }
  SUBCASE("straight on") { go("vCredits"); }
  SUBCASE("straight back") {}
  go("PREV");
  pass(300);
  CHECK(APP->currentView->name == "vHouse");
  CHECK(past() == "TNH");
}

TEST_CASE_FIXTURE(travelling, "a way that is asked for while a screen closes goes on afterwards") {
  bool once = true;
  APP->hear<evtViewClosed>([&] {
    if (std::exchange(once, false)) APP->gotoView("vHouse");
  });
  go("vNhood");
  pass(300);
  CHECK(events == list{"-vTitle", "+vNhood", "-vNhood", "+vHouse"});
  CHECK_FALSE(APP->changingView());
  go("PREV");
  CHECK(APP->currentView->name == "vNhood");
}

TEST_CASE_FIXTURE(travelling, "each way is told and heard once") {
  go("vNhood");
  CHECK(events == list{"-vTitle", "+vNhood"});
  CHECK(heard() == list{"swoosh2"});
  go("vHouse");
  events.clear();
  heard();
  go("PREV");
  CHECK(events == list{"-vHouse", "+vNhood"});
  CHECK(heard() == list{"swoosh3"});
  events.clear();
  APP->showLoad([] { APP->gotoView("vNowhere"); });
  pass(1500);
  CHECK(events.empty());
  CHECK_FALSE(APP->loading());  // nobody else would uncover the screen
  setOn(::heard::sfx, false);
  CHECK((stage::sound::volume(4) == 1 && stage::sound::volume(17) == 0));  // the music plays on
}

TEST_CASE_FIXTURE(travelling, "dialogs and questions leave with their screen, messages stay") {
  go("vNhood");
  bool answered = false;
  const auto answer = [&] { answered = true; };
  const std::weak_ptr<dialogBase> left = APP->dialogs->openDialog({.callback = answer});
  APP->dialogs->queueDialog({.callback = answer});
  openPopup(popups::OkCancel, {.title = "Really?", .ok = answer, .cancel = answer});
  openPopup(popups::OkCancel, {.title = "Truly?", .ok = answer, .cancel = answer});
  openPopup(popups::Ok, {.title = "News"});
  go("vHouse");
  pass(1000);
  CHECK(APP->dialogs->dialogs().empty());
  CHECK(APP->dialogs->waiting() == 0);
  CHECK(left.expired());  // nothing keeps or updates it any more
  CHECK(popupTitle() == "News");
  key("back");
  pass(1000);
  CHECK(popupTitle() == "");
  CHECK_FALSE(answered);
}

TEST_CASE_FIXTURE(travelling, "what comes in front takes the input") {
  int presses = 0;
  const point there{30, 600};
  APP->currentView->ui->add<button>(
      {.width = 100, .height = 100, .onRelease = [&] { ++presses; }, .at = {.x = there.x, .y = there.y}});
  int expected = 0;
  fingers::press(0, there);
  SUBCASE("the overlay") { APP->showLoad(); }
  SUBCASE("the train") { APP->train->startTrainAnim({}); }
  SUBCASE("a dialog") { APP->dialogs->openDialog(dialogArgs{}); }
  SUBCASE("a popup") { openPopup(popups::Ok); }
  SUBCASE("but no strip") {
    openPopup(popups::SmallNext, {.stands = popups::atUpperEdge, .nobg = true});
    expected = 1;
  }
  fingers::lift(0);
  fingers::press(0, there);  // before anything of it can be seen
  fingers::lift(0);
  CHECK(presses == expected);
}

TEST_CASE_FIXTURE(travelling, "neither train nor dialog buries a popup") {
  const auto news = openPopup(popups::Ok, {.title = "News"});
  pass(1000);
  SUBCASE("train") { APP->train->startTrainAnim({}); }
  SUBCASE("dialog") { APP->dialogs->openDialog(dialogArgs{}); }
  pass(1000);
  fingers::press(0, news->piece("buttons.ok")->contentBounds().centre());
  fingers::lift(0);
  pass(1000);
  CHECK(popupTitle() == "");
}

TEST_CASE_FIXTURE(travelling, "of covering and uncovering, the later wish holds") {
  list done;
  const auto note = [&](const char* what) { return [&done, what] { done.push_back(what); }; };
  SUBCASE("a way that is chosen before the overlay lifts") {
    APP->hideLoad(note("uncovered"), 300);
    pass(100);
    APP->showLoad(note("covered"));
    pass(2000);
    CHECK(done == list{"covered"});
    APP->hideLoad();
    pass(1000);
    CHECK(done == list{"covered", "uncovered"});
  }
  SUBCASE("a ride that is stopped") {
    APP->train->startTrainAnim(note("arrived"));
    pass(100);
    APP->hideLoad(note("uncovered"));
    pass(2000);
    CHECK(done == list{"uncovered"});
  }
}

TEST_CASE_FIXTURE(travelling, "the back key") {
  go("vNhood");
  go("vHouse");
  SUBCASE("is not heard while the screen is covered") {
    APP->showLoad();
    key("back");
    CHECK(past() == "TNH");
    APP->hideLoad();
    pass(500);
    key("back");
    pass(100);
    CHECK(past() == "TN");
  }
  SUBCASE("answers a popup before the view") {
    bool no = false;
    openPopup(popups::OkCancel, {.title = "Really?", .cancel = [&] { no = true; }});
    pass(1000);
    key("back");
    pass(1000);
    CHECK(no);
    CHECK(popupTitle() == "");
    CHECK(past() == "TNH");
  }
  SUBCASE("is left to the view") {
    emptyView::backAnswer = "";
    key("back");
    CHECK(past() == "TNH");
    emptyView::backAnswer = "vGame";
    key("back");
    pass(100);
    CHECK(past() == "TNHG");
  }
  SUBCASE("asks before it ends the game") {
    go("PREV");
    key("back");
    pass(1000);
    CHECK(popupTitle() == "Leaving Already?");
    key("back");
    pass(1000);
    CHECK(popupTitle() == "");
    CHECK_FALSE(stage::quitting());
    key("back");
    pass(1000);
    getActivePopup()->piece<button>("buttons.ok")->trigger();
    pass(100);
    CHECK(stage::quitting());
  }
  SUBCASE("ends the game on the title") {
    go("vTitle");
    key("back");
    CHECK(stage::quitting());
  }
}
