// The player's saves as one archive of plain records, and back.
#pragma once
#include <filesystem>
#include <string>

/// Both return what went wrong; an empty text when all went well.
std::string packSaves(const std::filesystem::path& archive);
/// Unpacks, checks and enciphers everything aside, then puts it in the place of the device's saves in one step. Up to
/// that step nothing on the device has changed.
std::string restoreSaves(const std::filesystem::path& archive);
/// Completes a restore that was cut off after its one step. Called before the saves are read.
void finishRestore();
