// Colours as whole numbers (0xRRGGBB) and as texts ("#274586").
#pragma once
#include <array>
#include <charconv>
#include <stdexcept>
#include <string>
#include "stage/geometry.h"

namespace qvUColor {

constexpr int RGBColor(int r, int g, int b) { return r << 16 | g << 8 | b; }  // nothing in the game calls it
constexpr int red(int colour) { return colour >> 16; }
constexpr int green(int colour) { return (colour & 0xff00) >> 8; }
constexpr int blue(int colour) { return colour & 0xff; }

/// Red, green, blue and opacity, from 0 to 255. The text is six hexadecimal digits, bare or behind "#" or "0x".
/// Nothing in the game uses it.
inline std::array<double, 4> tocolors(const std::string& text, double alpha = 1) {
  const std::size_t from = text.starts_with("#") ? 1 : text.starts_with("0x") ? 2 : 0;
  int all = 0;
  const char* end = text.data() + text.size();
  if (text.size() != from + 6) throw std::invalid_argument("tocolors: string is malformed: not long enough: " + text);
  if (std::from_chars(text.data() + from, end, all, 16).ptr != end || all < 0)
    throw std::invalid_argument("tocolors: string is malformed: " + text);
  return {1. * red(all), 1. * green(all), 1. * blue(all), alpha * 255};
}

/// To draw with.
constexpr stage::color ink(int colour) {
  return {float(red(colour)) / 255, float(green(colour)) / 255, float(blue(colour)) / 255};
}

}  // namespace qvUColor
