// The rules of patty egg and razizuvizav, and what scripted players of three kinds earn with them. With ECONOMY=1 their
// figures are printed.
#include <doctest/doctest.h>
#include <fmt/format.h>
#include "../care/withegg.h"
#include "data/itemdef.h"
#include "data/record.h"
#include "framework/qvmath.h"
#include "items/dbmanager.h"
#include "items/itembase.h"
#include "minigames/pattyegg/pattygame.h"
#include "minigames/razizuvizav/coderules.h"
#include "players.h"
#include "stage/image.h"

namespace {

constexpr int games = 100;

struct earnings {
  double seconds = 0, coins = 0, progress = 0;  // of all games
  double perHour() const { return coins / seconds * 3600; }
  earnings printed(const std::string& who) const {
    if (std::getenv("ECONOMY"))
      fmt::print("{:28} {:5.0f} s {:5.0f} coins {:5.1f} turns or guesses {:6.0f} an hour\n", who, seconds / games,
                 coins / games, progress / games, perHour());
    return *this;
  }
};

earnings playPattyEgg(int span, double secondsPerTap) {
  stage::dice dice(7);
  const double card = PE.peSlideInDuration + PE.peSlideHoldDuration + PE.peSlideOutDuration;
  earnings all;
  for (int n = 0; n < games; ++n) {
    pattyGame game;
    double ms = PE.peShowEndResults + 4000;  // and a look at the results
    for (bool right = true; right;) {
      game.beginTurn(dice);
      ms += card + PE.peDelayStartHighlight + 2 * PE.peShowTapResultDuration +
            game.currentLevel() * (PE.peHighlightDuration + PE.peDelayNextDuration);
      while (right && !game.repeated()) {
        const bool forgot = forgetsPad(game.currentLevel(), span, dice);
        right = game.tap(forgot ? static_cast<pad>(dice.whole(1, 4)) : game.expected());
        ms += secondsPerTap * 1000;
      }
    }
    all.seconds += ms / 1000, all.coins += game.total(), all.progress += game.turnsCompleted();
  }
  return all;
}

std::shared_ptr<const ItemDef> itemOf(const prizeRow& prize) { return APP->items->getItem(prize.name)->def; }

earnings playRazizuvizav(const difficultyRow& row, std::size_t memory, int patience, double secondsPerSlot) {
  stage::dice dice(7);
  const auto& prizes = EM.emRewardTable.at("normal");
  earnings all;
  for (int n = 0; n < games; ++n) {
    const code secret = drawSecret(row, dice);
    guesser player{row, memory, patience, drawSecret(row, dice)};
    do player.note(scoreGuess(secret, player.think(dice)));
    while (player.guess != secret && std::ssize(player.notes) < row.attempts);
    const int guesses = static_cast<int>(player.notes.size());
    const double thinking = EM.emExcitedDuration + EM.emSecretSlideDuration + EM.emShowResultDuration +
                            (guesses + 1) * EM.emConcentratingDuration;
    all.seconds += thinking / 1000 + 11 + guesses * row.slots * secondsPerSlot;  // 11: bubbles and dialogs
    all.progress += guesses;
    if (player.guess != secret) continue;
    const prizeRow& prize = prizes[drawByWeight(prizes, dice)];
    all.coins += row.payoutFor(guesses) + (prize.isCoins() ? prize.value : itemOf(prize)->cost);
  }
  return all;
}

}  // namespace

TEST_CASE("a guess gets a pin for each object at most once, exact ones first") {
  const std::vector<std::tuple<code, code, pins>> cases{{{1, 2, 3}, {3, 1, 2}, {0, 3}},
                                                        {{1, 1, 2}, {1, 2, 2}, {2, 0}},
                                                        {{2, 1, 1}, {1, 2, 3}, {0, 2}},
                                                        {{1, 2, 3}, {1, 1, 1}, {1, 0}},
                                                        {{1, 1, 2, 2}, {2, 2, 1, 1}, {0, 4}},
                                                        {{1, 2, 2, 3}, {2, 2, 2, 2}, {2, 0}},
                                                        {{8, 7, 8, 1, 2}, {8, 8, 7, 7, 3}, {1, 2}}};
  for (auto& [secret, guess, expected] : cases) CHECK(scoreGuess(secret, guess) == expected);
}

TEST_CASE("the tutorial's first guess has one pin green and never solves the secret") {
  CHECK(rigSecret({3, 4, 5}, {6, 6, 6}, 6) == code{6, 1, 2});
  for (int n = 0; n < 6 * 6 * 6; ++n) {
    const code guess{n % 6 + 1, n / 6 % 6 + 1, n / 36 + 1}, secret = rigSecret({1, 2, 3}, guess, 6);
    REQUIRE(scoreGuess(secret, guess).exact == 1);
    REQUIRE(std::set(secret.begin(), secret.end()).size() == 3);
  }
}

TEST_CASE("secrets repeat an object only where that is allowed") {
  stage::dice dice;
  for (const int duplicates : {0, 1}) {
    std::set<int> seen;
    bool repeated = false;
    for (int n = 0; n < 50; ++n) {
      const code secret = drawSecret({.slots = 4, .objects = 7, .duplicates = duplicates}, dice);
      seen.insert(secret.begin(), secret.end());
      repeated |= std::set(secret.begin(), secret.end()).size() < 4;
    }
    CHECK(repeated == (duplicates == 1));
    CHECK(seen == std::set{1, 2, 3, 4, 5, 6, 7});
  }
}

TEST_CASE("payouts go by the guesses, prizes by their weights, and points have commas") {
  const difficultyRow row{.payout = {30, 20, 10}};
  CHECK(std::vector{row.payoutFor(1), row.payoutFor(3), row.payoutFor(5)} == std::vector{30, 10, 10});
  std::vector<std::size_t> drawn;
  for (int draw = 1; draw <= 10; ++draw)
    drawn.push_back(rowAt(std::vector<prizeRow>{{"a", 3}, {"b", 1}, {"c", 6}}, draw));
  CHECK(drawn == std::vector<std::size_t>{0, 0, 0, 1, 2, 2, 2, 2, 2, 2});
  CHECK(format_num(999) + " " + format_num(1234567) == "999 1,234,567");
}

TEST_CASE_FIXTURE(withEgg, "a partial record of razizuvizav is completed, and its best only gets better") {
  codeRecord record = codeRecord::from(json::parse(R"({"stats": [{"gamesCompleted": 4, "fewestGuesses": 3}, {}]})"));
  record.countSolved(0, 5);
  record.countSolved(1, 6);
  CHECK(recordWriter::write(record)["stats"] ==
        json{{{"gamesCompleted", 5}, {"fewestGuesses", 3}},
             {{"gamesCompleted", 1}, {"fewestGuesses", 6}},
             {{"gamesCompleted", 0}, {"fewestGuesses", EM.difficulties[2].attempts}}});
}

TEST_CASE_FIXTURE(withEgg, "every prize is the item that its picture shows, and worth 500 at most") {
  for (const std::string personality : lookupPerst) {
    const auto pictures = stage::sheet::load("art/minigames/razizuvizav/code_objects_" + personality + ".png");
    REQUIRE(pictures);
    for (int place = 0; auto& prize : EM.emRewardTable.at(personality)) {
      CAPTURE(prize.name);
      ++place;
      CHECK((prize.isCoins() ? prize.value : itemOf(prize)->cost) <= 500);
      if (!prize.isCoins()) CHECK(pictures->getFrameIndex(prize.name) == place);
    }
  }
}

TEST_CASE_FIXTURE(withEgg, "a beginner plays about a minute, practice pays, and an hour earns pocket money") {
  const auto judge = [](const earnings& beginner, const earnings& middling, const earnings& master) {
    CHECK(middling.perHour() > 1.15 * beginner.perHour());
    CHECK(master.perHour() > 1.4 * middling.perHour());
    CHECK(middling.perHour() > 3500);
    CHECK(middling.perHour() < 9500);
    CHECK(master.perHour() < 18000);
  };
  const earnings clapping = playPattyEgg(3, 1).printed("patty egg, beginner");
  judge(clapping, playPattyEgg(6, .8).printed("patty egg, middling"),
        playPattyEgg(16, .45).printed("patty egg, master"));
  CHECK(clapping.seconds / games == doctest::Approx(60).epsilon(.3));

  for (auto& row : EM.difficulties) {
    CAPTURE(row.name);
    const earnings guessing = playRazizuvizav(row, 4, 4 * row.slots, 2.6).printed(row.name + ", beginner");
    judge(guessing,
          playRazizuvizav(row, 12, 3 * row.slots * row.slots, .7 * row.slots).printed(row.name + ", middling"),
          playRazizuvizav(row, 12, 400, .55 * row.slots).printed(row.name + ", master"));
    if (row.name == "Easy") CHECK(guessing.seconds / games == doctest::Approx(60).epsilon(.35));
  }
}
