// Starts a program of the desktop and goes on at once. No shell reads the arguments.
#pragma once
#include <string>
#include <vector>

namespace stage {

/// False when there is no such program, and always without a display: nobody would see what it shows.
bool launch(std::vector<std::string> programAndArguments);

}  // namespace stage
