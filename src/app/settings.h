// What the player has decided for good: music and noises, reminders, and the copy of the saves in the cloud.
#pragma once
#include <string>

enum class heard { music, sfx };
double volumeOf(heard what);
bool isOn(heard what);
void setOn(heard what, bool on);

bool remindersOn();
void setReminders(bool on);

/// The name of the copy to which these saves belong; empty when they have none.
std::string cloudCopy();
void setCloudCopy(const std::string& name);
/// The player wants no copy now, though there may be one.
bool cloudDeclined();
void setCloudDeclined(bool declined);
/// As if the title had never asked about the cloud.
void forgetCloudChoice();
