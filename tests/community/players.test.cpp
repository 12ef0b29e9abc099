#include "../game/running.h"
#include "community/icons.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "community/station/dialogsocialregistration.h"
#include "community/visits/ticketcounter.h"
#include "community/visits/visiting.h"
#include "data/critterdata.h"

TEST_CASE_FIXTURE(running, "rude words are starred out, also in disguise") {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""},
      {"Cassie Saturday 🥚", "Cassie Saturday 🥚"},
      {"BigSHITter", "BigS***ter"},
      {"Sh1t & s_h_i_t, sh!t", "S*** & s******, s***"},
      {"Scheiße", "S******e"},
  };
  for (auto& [name, shown] : cases) CHECK(censorWord(name) == shown);
  CHECK(checkWord("mierda shit")->start == 8);
}

TEST_CASE_FIXTURE(running, "the sign-up says what is wrong first") {
  const std::string cases[][3] = {
      {"", "Alf", "whErrMissingFields"},
      {"a@b.", "A", "whErrEmailInvalid"},
      {"a@b.c", "  Al ", "whErrUsernameTooShort"},
      {"a@b.c", "B1TCH", "whErrUsernameProfanity"},
      {"a@b.c", "Mr WYNDHOLM", "whErrUsernameRestricted"},
      {"@b.c", " Jö ", ""},
  };
  for (auto& [email, name, error] : cases) CHECK(signUpError({email, name}) == error);
}

TEST_CASE_FIXTURE(running, "every creature has its avatar, under the number that other players know") {
  CHECK(getAvatarIconDefs().size() == CDAT().size());
  for (auto& def : getAvatarIconDefs())
    CHECK_MESSAGE((critterdata::getData(def.key) && stage::files::exists(def.img)), def.key);
  CHECK(getAvatarInfo(25).def->key == "firepretty");
  CHECK((getAvatarInfo(503).trophy && getAvatarInfo(503).def == getAvatarInfo(3).def));
  for (int none : {-1, 0, 134, 500}) CHECK_FALSE(getAvatarInfo(none).def);
}

TEST_CASE_FIXTURE(running, "the arrow walks a list in a circle and passes the player") {
  ownProfile().userName = "Me";
  takeTopLists({{"TU1UN", "Me"},
                {"TE1UN", "X"},
                {"TE1EID", "a"},
                {"TE2UN", "X"},
                {"TE2EID", "b"},
                {"TE3UN", "Me"},
                {"TE5UN", "behind a gap"}});
  const auto after = [](const std::string& egg) { return nextVisit({kWyndholmVisitModeTopEgg, "X", egg})->EID; };
  CHECK(after("a") == "b");
  CHECK(after("b") == "a");
  CHECK(after("gone") == "a");
  CHECK_FALSE(nextVisit({kWyndholmVisitModeTopUser, "X"}));
  for (auto* name : {"P", "P", "Q", "P", "R"}) user().acceptedInvites.push_back({{"username", name}});
  for (auto [last, next] : {std::pair{"P", "Q"}, {"Q", "R"}, {"R", "P"}})
    CHECK(nextVisit({kWyndholmVisitModeReferral, last})->UN == next);
}

TEST_CASE_FIXTURE(running, "the countdown to a ticket never shows 0:00") {
  for (auto [left, shown] : {std::pair{59, "1:00"}, {0, "0:01"}, {3664, "61:05"}}) {
    ownProfile().nextTicketTime = static_cast<double>(stage::clock::wall() + left);
    CHECK(timeToNextTicket() == shown);
  }
}
