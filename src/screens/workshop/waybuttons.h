// Buttons for a screen that has no shelf. Only the gallery shows them.
#pragma once
#include "framework/touchbutton.h"
#include "ui/button.h"

/// To the settings; in the window's upper left corner.
std::shared_ptr<button> ButtonSettings(group& parent, double alpha = 1);
/// To the encyclopedia; at the lower middle. `notifFunc` hears of it first.
std::shared_ptr<qvImageButton> addEncycloButton(group& parent, double alpha = 1,
                                                std::function<void(const click&)> notifFunc = {});
