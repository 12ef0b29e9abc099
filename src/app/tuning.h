// The tuning table: prices, times, limits and looks in one place. `B.eggSaveFreq` is checked by the compiler; the
// values stand in assets/data/tuning/, in files by floor or by subject.
#pragma once
#include "app/tuning/activities.h"
#include "app/tuning/badges.h"
#include "app/tuning/care.h"
#include "app/tuning/community.h"
#include "app/tuning/data.h"
#include "app/tuning/egg.h"
#include "app/tuning/items.h"
#include "app/tuning/places.h"
#include "app/tuning/screens.h"
#include "app/tuning/seasons.h"
#include "app/tuning/shell.h"
#include "app/tuning/tutorial.h"
#include "app/tuning/ui.h"

struct tuning : shellTuning,
                uiTuning,
                dataTuning,
                eggTuning,
                itemsTuning,
                screensTuning,
                placesTuning,
                careTuning,
                activitiesTuning,
                tutorialTuning,
                badgesTuning,
                seasonsTuning,
                communityTuning {};

/// Nothing changes it while the game runs, but for scripts that try values out.
extern tuning B;

void loadTuning();
json tuningTree();
/// False when there is no such key; a value of another kind throws a dataError.
bool setTuning(const std::string& key, const json& value);
