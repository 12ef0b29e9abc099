// Stands in for the maker's native library where there is none: the whole community answers, with the same few players,
// and cloud save takes its steps without keeping anything. Nothing leaves the device.
#pragma once
#include <memory>
#include "app/library.h"

std::shared_ptr<dedUdevude> makeStubDedUdevude();
