// The game's pages on the internet. Their addresses stand in the tuning table; an empty one says that there is none.
#pragma once
#include <string>

/// Opens it in the browser. When there is no such page, or no browser, a popup says so and the result is false.
bool openWebPage(const std::string& address);
