/*
 * Plays the minigames and makes the journeys by train. A game runs through playRound(), which
 * repeats one move until the exit button shows; the move reads the game's state and either taps
 * away the pages around it or plays a little. The helpers for skill draw from the same luck as the
 * rest of the visit. travel() signs up where there is no user name yet, and then makes one
 * payVisit() for each journey while tickets last.
 */
#include "../minigames/players.h"
#include "app/app.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/seasonkeeper.h"
#include "diary.h"
#include "errands.h"

namespace {

/// The pages that explain a game, and the choice of how hard it is.
void readPages(const std::string& difficulty) {
  hand::wait(300);
  // One tap at most for each call. Nothing is tapped once the exit button is there, because
  // playRound() waits for it.
  if (asked() && !sees("exitminigame") && !tapIfThere(difficulty) && !tapIfThere("next")) tapIfThere("ok");
}

// The move has to be short, or do nothing, when the game is not ready: it is called up to 3000
// times. The round is over only when the nursery is back, so the next errand starts on the care
// screen.
void playRound(const std::string& game, const std::function<void()>& move) {
  until(
      "the end of " + game, [] { return sees("exitminigame"); }, move, 3000);
  until(
      "the way out of " + game, [] { return look("care.room") == "nursery"; },
      [] {
        hand::wait(1500);
        tapIfThere("exitminigame", 1500);
      });
  settle();
}

}  // namespace

// Minigames

void errands::playSomething() {
  const auto game = anyOf<std::string>({"pattyegg", "razizuvizav", "eggbalance"});
  toRoom(game);
  if (game == "pattyegg")
    pattyEgg();
  else if (game == "razizuvizav")
    razizuvizav();
  else
    eggBalance();
  book.first(game);
}

void errands::pattyEgg() {
  constexpr std::array pads{"padUp", "padLeft", "padCenter", "padRight"};
  playRound("patty egg", [&] {
    if (look("pattyegg.state") != "input") return readPages("easy");
    const std::vector<int> pattern = look("pattyegg.pattern");
    for (const int pad : pattern) {
      const bool forgot = forgetsPad(static_cast<int>(pattern.size()), 6, luck);
      // Pads count from 1 in the pattern and from 0 here, so pad - 1 is right and pad % 4 is its
      // neighbour: for pad 4 that is index 0, padUp. The rest of the pattern is dropped after a
      // slip.
      tapIfThere(pads.at(forgot ? pad % 4 : pad - 1), 600);
      if (forgot) break;
    }
    hand::wait(1000);
  });
}

void errands::razizuvizav() {
  const bool known = look("razizuvizav.state") == "difficultySelect";  // the lesson is given until a secret is solved
  const difficultyRow& row = EM.difficulties.at(known ? luck.whole(0, now.day < 10 ? 1 : 2) : 0);
  guesser player{row, 12, 3 * row.slots * row.slots, drawSecret(row, luck)};
  playRound("razizuvizav", [&] {
    if (look("razizuvizav.state") != "input" || asked()) return readPages(row.key());
    for (int slot = 1; const int object : player.think(luck)) {
      const std::string place = "slot" + std::to_string(slot++), wanted = "object" + std::to_string(object);
      // The slot is tapped until the wanted object is on offer, with loading and popups settled
      // before each tap.
      until(
          wanted, [&] { return sees(wanted); },
          [&] {
            settle();
            tap(place, 300);
          });
      tap(wanted, 300);
    }
    tap("submit", 2000);
    const json got = look("razizuvizav.pins");
    // The answer goes back to the guesser before its next think().
    player.note({got.at(0), got.at(1)});
  });
}

void errands::eggBalance() {
  const auto difficulty = anyOf<std::string>({"easy", "medium", "hard"});
  const double bored = stage::clock::now() + 200000;
  playRound("egg balance", [&] {
    if (look("balance.state") != "playing") return readPages(difficulty);
    const double lean = look("balance.lean");
    hand::frames(1);
    // Two readings one frame apart give the speed, taking 30 frames to the second: from 4 to 4.5
    // makes 15 a second.
    const double wanted = middlingWalker.correction(lean, (look("balance.lean").get<double>() - lean) * 30, luck);
    hand::wait(middlingWalker.pause(luck));
    if (std::abs(wanted) < 6 || stage::clock::now() > bored) return;
    stage::tilt::lean(walker::tiltFor(wanted));
    hand::wait(400);
    // Level again after each correction, or the tilt would go on working during the next readings.
    stage::tilt::lean(0);
  });
}

void errands::dream() {
  hand::wait(700);
  tap("dream", 2000);
  const double bored = stage::clock::now() + 90000;
  until(
      "the end of the dream", [] { return look("care.room") != "sleepmg"; },
      [&] {
        const auto room = std::dynamic_pointer_cast<svSleepMinigame>(roomOnScreen());
        if (!room || asked()) {
          hand::wait(1000);
          return settle();
        }
        // After its time the player quits as soon as the button is there, and until then plays on.
        if (stage::clock::now() > bored && tapIfThere("quit", 1500)) return;
        middlingDreamer.play(*room, luck);
      },
      3000);
  settle();
  book.first("dream");
}

// By train

void errands::travel() {
  // A reference, so the name from signUp() and the tickets used up by each journey are seen in the
  // loop below.
  const communityProfile& me = APP->session.user->wyndholm;
  if (houseAt(cottage)->eggs.empty()) return;
  toStreet(cottage);
  if (!me.userName.empty()) knockAtDoors();
  for (int n = 0; n < habits.journeys && me.tickets > 0; ++n) {
    until(
        "the station", [] { return inView("vSocial") && !APP->session.visiting; },
        [&] {
          // The journey before may have ended at another player's; that visit is left before the
          // way to the station begins.
          if (APP->session.visiting) {
            settle();
            return leaveScreen();
          }
          toStreet(station);
          tap("building4", 2000);
        });
    if (me.userName.empty()) signUp();
    until(
        "the station's board",
        [] {
          settle();
          return sees("randomegg");
        },
        [] { hand::wait(1000); });
    hand::wait(1500);
    payVisit();
  }
}

void errands::signUp() {
  tap("email");
  write("family@home.org");
  tap("username");
  write("The Family");
  tap("ok", 6000);
  waitFor("the sign-up", [] { return !APP->session.user->wyndholm.userName.empty(); });
  book.note("sign-up");
}

void errands::payVisit() {
  const bool toADoor = luck.chance(.5);
  if (toADoor && seasonKeeper::onDuty->isHolidayEventActive("valentinesDay")) {
    tap("topusers", 2000);
    tap("cell" + std::to_string(luck.whole(1, 4)), 800);
  } else if (!toADoor || !tapIfThere("pail", 800)) {
    tap("randomegg", 800);
  }
  settle();
  if (!APP->session.visiting) return;
  book.first("visit");
  hand::wait(1000);
  // The plain settle() would take cancel first and so turn the question down.
  if (luck.chance(.3) && tapIfThere("addFriend", 800)) settle(answer::yes);
  if (!inView("vGame")) return knockAtDoors();
  if (tapIfThere("heart", 4500)) settle();
  tickle([] { return sees("tickleGift"); });
}

/// The bowl and the mailbox of the house in front, in their seasons.
void errands::knockAtDoors() {
  const std::string slot = look("nhood.slot").dump();
  if (tapIfThere("bowl" + slot, 5000)) book.first(APP->session.visiting ? "trick or treat" : "Halloween");
  if (tapIfThere("mailbox" + slot, 9000)) {
    book.first("Valentine");
    if (!tapIfThere("collect", 15000)) tapIfThere("gift_fdcandy", 5000);
    if (APP->session.user->wyndholm.valentinesSent > 0) book.first("Valentine sent");
  }
  settle();
}
