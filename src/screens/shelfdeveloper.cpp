#include "screens/shelfdeveloper.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/social.h"
#include "app/store.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "badges/addonachievementtracker.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/savefiles.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "seasons/hauntingevents.h"
#include "stage/label.h"
#include "stage/shape.h"

namespace {

modelUser& user() { return *APP->session.user; }

void skipTutorial() {
  user().endFirstPlay();
  user().sess("tutHouse", "done");
  APP->session.intutorial = APP->session.housetut = false;
}

void forceQuestions() {
  setLSItem("reviewed", nullptr);
  setLSItem("liked", nullptr);
  setLSItem("runs", B.startsUntilRateUs);
}

void dumpEggs() {
  for (auto& [id, house] : APP->manager->houses()) {
    Log::debug("HOUSE ({}) has {} eggs", id, house->eggs.size());
    for (auto& name : house->eggs)
      if (const auto egg = APP->manager->getEgg(name))
        Log::debug("    {}: {} wears {} things", name, egg->name, egg->visuals.size());
      else
        Log::debug("    <!> MISSING EGG DATA <!>");
  }
}

void removeEvents(const json& queried) {
  const json events = queried.value("resultdata", json::array());
  Log::debug("Queried : {}", events.size());
  if (events.empty()) return;
  APP->social->socialActionRemoveEvents(events, [](auto&) { Log::debug("All elements were removed!"); });
}

void deleteSave(const saveName& save) {
  printo("removing {}", save.file());
  removeSave(save);
}

template <class T>
void removeSaves(const std::map<std::string, std::shared_ptr<T>>& models) {
  for (auto& [id, model] : models) deleteSave({model->modelname, id});
}

struct action {
  std::string label;
  double x, y;
  std::function<void()> run;
  std::string message;
  const bool* state = nullptr;                // of a switch: the message ends with it
  std::function<std::string()> outcome = {};  // a message that is only known afterwards
};

/// Steps through the table, one badge at a time, and finishes the chosen one.
std::vector<action> badgeActions() {
  static std::string chosen;
  const auto step = [] {
    const auto& all = AchievementData::badges();
    if (int number = 0; chosen.empty())
      for (auto& [badge, tasks] : all) Log::debug("{} = {}", ++number, badge);
    const auto next = all.upper_bound(chosen);
    chosen = (next == all.end() ? all.begin() : next)->first;
  };
  return {{"Next Badge To Unlock", 250, 60, step, "", nullptr, [] { return "Set " + chosen + " as badge to unlock"; }},
          {"Unlock Badge", 450, 60, [] { APP->achievements->debugUnlockBadge(chosen); }, "", nullptr,
           [] { return chosen.empty() ? "" : "Unlocked " + chosen + " badge"; }}};
}

std::vector<action> actions() {
  const double right = AS::width - 400;
  std::vector<action> all{
      {"debug bar", AS::width - 370, 120, [] { APP->toggleDebugBar(); }, ""},
      {"micro debug", AS::width - 380, 180, [] { APP->microdebug = !APP->microdebug; }, "microgame debugging\n turned ",
       &APP->microdebug},
      {"skip tutorial", AS::width - 380, 240, skipTutorial, "Tutorial SKIPPED"},
      {"force rate/like us", AS::width - 410, 300, forceQuestions, "Rate Us and like us forced (NHood)!"},
      {"force notif msg", right, 360, [] { setLSItem("notificationMessage", 0); },
       "Notification message forced (NHood)!"},
      {"use staging server", right, 420, [] { APP->social->socialActionSetUsingStagingServer(true); },
       "Now connecting to the staging server"},
      {"use live server", right, 480, [] { APP->social->socialActionSetUsingStagingServer(false); },
       "Now connecting to the live server"},
      {"Start Haunt Event", right, 540, HauntingEvents::startHauntingNow, ""},
      {"Golden Trophy", 250, 120, [] { APP->achievements->debugUnlockTrophy(); }, ""},
      {"Reset Badges", 250, 180, [] { APP->achievements->debugResetBadges(); }, ""},
      {"New Challenge", 250, 240, [] { APP->achievements->selectChallenge(); }, ""},
      {"Dump Eggs to Log", 250, 300, dumpEggs, ""},
      {"SES", 215, 360,
       [] {
         deleteSave({"session", ""});
       },
       ""},
      {"USR", 285, 360,
       [] {
         deleteSave({"user", user()._id});
       },
       ""},
      {"HSE", 215, 420, [] { removeSaves(APP->manager->home.houses); }, ""},
      {"EGG", 285, 420, [] { removeSaves(APP->manager->home.eggs); }, ""},
  };
  if (const std::string name = user().wyndholm.userName; !name.empty()) {
    all.push_back({"Send Event", 250, 480,
                   [name] {
                     APP->social->socialActionSendValentine(name, "standard", "fdwater",
                                                            [](auto&) { Log::debug("Great Success!"); });
                   },
                   ""});
    all.push_back({"Query Events", 250, 540,
                   [name] { APP->social->socialActionGetValentinesGiftList(name, "standard", removeEvents); }, ""});
  }
  return all;
}

void say(const std::shared_ptr<group>& list, const std::string& message) {
  if (message.empty()) return;
  for (const double offset : {2., 0.}) {
    const color ink = offset > 0 ? color{0, 0, 0} : color{};
    const auto text = make<label>({.text = message,
                                   .font = "system bold",
                                   .size = 36,
                                   .ink = ink,
                                   .at = {.parent = list, .x = AS::w50 + offset, .y = AS::h85 + 50 + offset}});
    text->move(*text, {.alpha = 0, .time = 800, .delay = 1000, .onComplete = [t = text.get()] { t->destroy(); }});
  }
}

}  // namespace

void addDeveloperButtons(group& list, bool atEdges) {
  const auto into = std::static_pointer_cast<group>(list.self());
  auto all = actions();
  if (!atEdges) std::ranges::copy(badgeActions(), std::back_inserter(all));
  for (auto& a : all) {
    if (atEdges) a.x += a.x > AS::w50 ? 300 : -150, a.y -= 60;
    const auto one = make<group>({.at = {.parent = into, .x = a.x, .y = a.y, .id = a.label}});
    const auto text = one->add<label>({.text = a.label, .font = "system bold", .size = 20, .ink = {}});
    one->add<rectangle>(
        {.width = text->width() + 20,
         .height = 50,
         .corner = 16,
         .look = {.fill = color{.039f, .039f, .392f}, .stroke = color{1, 1, 1, .588f}, .strokeWidth = 2},
         .at = {.index = 1}});
    one->onTouch([a, list = std::weak_ptr(into)](touch& t) {
      if (t.phase != touch::began) return false;
      APP->audio->play("uibeep");
      a.run();
      if (const auto l = list.lock())
        say(l, (a.outcome ? a.outcome() : a.message) + (!a.state ? "" : *a.state ? "ON" : "OFF"));
      return true;
    });
  }
}
