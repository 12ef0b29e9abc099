// Stands in for the maker's native library where there is none: the whole community answers, with the same few players,
// and cloud save keeps its archives in a folder. Nothing leaves the device.
#pragma once
#include <filesystem>
#include <memory>
#include "app/library.h"

/// Without a folder for the cloud it takes one beside the saves.
std::shared_ptr<dedUdevude> makeStubDedUdevude(const std::filesystem::path& cloud = {});
