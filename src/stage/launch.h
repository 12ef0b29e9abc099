// What the desktop does for the game: it starts programs and shows messages.
#pragma once
#include <functional>
#include <string>
#include <vector>

namespace stage {

/// Goes on at once; no shell reads the arguments. False when there is no such program, and always without a display:
/// nobody would see what it shows. Some start, and say only some moments later that they can't do it: that is `failed`.
bool launch(std::vector<std::string> programAndArguments, std::function<void()> failed = {});

/// The program was told to run without a display, as tests are.
bool meantToRunUnseen();
/// Waits until the desktop's own message box is closed. Not every desktop has one.
void tellOnDesktop(const std::string& title, const std::string& message);

}  // namespace stage
