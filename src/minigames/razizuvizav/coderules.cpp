#include "minigames/razizuvizav/coderules.h"
#include <numeric>
#include "data/record.h"

minigameTuning<codeTuning> EM("razizuvizav");

std::string difficultyRow::key() const { return static_cast<char>(std::tolower(name.front())) + name.substr(1); }

int difficultyRow::payoutFor(int guesses) const {
  return payout.at(std::min(static_cast<std::size_t>(guesses), payout.size()) - 1);
}

code drawSecret(const difficultyRow& row, stage::dice& dice) {
  code secret, left(static_cast<std::size_t>(row.objects));
  std::iota(left.begin(), left.end(), 1);
  for (int slot = 0; slot < row.slots; ++slot) {
    const auto drawn = left.begin() + dice.whole(0, std::ssize(left) - 1);
    secret.push_back(*drawn);
    if (row.duplicates != 1) left.erase(drawn);
  }
  return secret;
}

code rigSecret(code secret, const code& guess, int objects) {
  secret[0] = guess[0];
  for (const std::size_t slot : {1u, 2u}) {
    secret[slot] = guess[slot];
    do secret[slot] = secret[slot] % objects + 1;
    while (secret[slot] == secret[0] || secret[slot] == secret[slot - 1]);
  }
  return secret;
}

pins scoreGuess(const code& secret, const code& guess) {
  pins got;
  std::array<int, 9> inSecret{}, inGuess{};  // by object, on the slots that are not exact
  for (std::size_t slot = 0; slot < secret.size(); ++slot) {
    if (secret[slot] == guess[slot]) {
      ++got.exact;
      continue;
    }
    ++inSecret.at(static_cast<std::size_t>(secret[slot]));
    ++inGuess.at(static_cast<std::size_t>(guess[slot]));
  }
  for (std::size_t object = 1; object < inSecret.size(); ++object)
    got.misplaced += std::min(inSecret[object], inGuess[object]);
  return got;
}

codeRecord codeRecord::from(json table) {
  codeRecord record;
  recordReader::read(table, record);
  record.stats.resize(EM.difficulties.size());
  for (std::size_t i = 0; i < record.stats.size(); ++i)
    if (record.stats[i].fewestGuesses < 1) record.stats[i].fewestGuesses = EM.difficulties[i].attempts;
  return record;
}

void codeRecord::countSolved(std::size_t difficulty, int guesses) {
  tutorialCompleted = 1;
  tally& mine = stats.at(difficulty);
  ++mine.gamesCompleted;
  mine.fewestGuesses = std::min(mine.fewestGuesses, guesses);
}
