// Stands in for the maker's native library where there is none: the whole community answers, with the same few players,
// and cloud save keeps its archives in a folder. Nothing leaves the device.
#pragma once
#include <filesystem>
#include <memory>
#include "app/library.h"

/// The folder beside the saves that is the cloud where no other one is chosen.
std::filesystem::path usualCloud();
std::shared_ptr<dedUdevude> makeStubDedUdevude(const std::filesystem::path& cloud = {});
