// Moods: the named faces that screens, care activities and minigames ask a creature to show, and the face for each tier
// of what it needs. They stand in assets/data/moods.json.
#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "data/eggstats.h"

struct StatSpec;

/// In the order of an eye sheet's frames. `opened` leaves the eye as it is.
enum class eyestate { open, closed, sad, angry, sleepy, dizzy, surprised, happy, content, shut, hyper, opened };
/// `undefined` leaves the mouth as it is.
enum class mouthstate {
  smile,
  sad,
  normal,
  angry,
  disgruntled,
  opensmile,
  eating,
  full,
  surprised,
  confused,
  cute,
  tongue,
  hit,
  undefined
};

struct eggMood {
  eyestate left = eyestate::open, right = eyestate::open;
  mouthstate mouth = mouthstate::normal;
};

/// Throws a dataError for a table that does not fit.
void loadMoods();
/// None for an unknown name. "default" is none: it hands the face back to what the egg needs.
const eggMood* findMood(std::string_view name);
const std::vector<std::string>& moodlist();

/// The tier of a value, by its name: the last one of the list that still reaches it.
const std::string& tierOf(const StatSpec& stat, double value);
/// The face for a tier of food, mood or energy; none for a tier that the stat does not know.
const eggMood* tierExpression(eggstat stat, std::string_view tier);
