// The rules of adopting: which eggs are on offer, what they cost, where one goes, and the one step in which it is paid
// and put there.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class modelEgg;
class modelHouse;

struct eggOffer {
  std::string eggtype;
  std::map<std::string, double> perst;  // the personality with which it starts
  int cost = 0;
  bool awaitsTrophy = false;  // it can be looked at, but not adopted yet
};

/// In the order of the carousel. The golden egg is the prize that comes with the trophy.
std::vector<eggOffer> adoptionList();
eggOffer tutorialOffer();
/// One type without a personality. The phantom of a running haunting costs nothing.
eggOffer singleOffer(const std::string& eggtype);

/// The wanted basket if it is unlocked and empty, else the first such one.
std::optional<int> basketFor(const modelHouse& house, int wanted);

/// Pays, puts the egg into the session's basket and makes it the session's egg. Nothing, and nothing changed, when
/// coins or basket are lacking or the step can't be saved.
std::shared_ptr<modelEgg> adopt(const eggOffer& offer, const std::string& name,
                                const std::function<void(const std::shared_ptr<modelEgg>&)>& note = {});

/// The two largest units: "3D 00H", "1M 30S".
std::string getHatchTime(double seconds);

enum class mark { full, half, empty };
std::vector<mark> difficultyMarks(double difficulty);
