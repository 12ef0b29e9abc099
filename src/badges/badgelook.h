// What the pictures of the badges have in common.
#pragma once
#include "stage/image.h"
#include "stage/label.h"
#include "ui/inks.h"

using namespace stage;

inline std::string badgeArt(const std::string& name) { return "art/menus/achievements/" + name + ".png"; }

namespace badgeInks {
inline constexpr color yellow{1, .965f, .722f}, dark = inks::text;
}

/// Wrapped into a box, and made smaller until it fits.
std::shared_ptr<label> addFitted(group& to, label::Args text, double height);
/// Rays of this width that turn for as long as they last.
std::shared_ptr<image> addSpinner(group& to, const std::string& file, double width, point at = {});
std::string shortDate(std::int64_t when);
