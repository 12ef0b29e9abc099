#include "image.h"
#include <librsvg/rsvg.h>
#include <png.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <set>
#include <stdexcept>
#include <vector>

namespace artkit {
namespace {

template <class Visit>
void eachBetween(const std::string& text, std::string_view before, char after, Visit visit) {
  for (auto at = text.find(before); at != text.npos; at = text.find(before, at)) {
    at += before.size();
    visit(text.substr(at, text.find(after, at) - at));
  }
}

void checkReferences(const std::string& text) {
  std::set<std::string> ids;
  eachBetween(text, " id=\"", '"', [&](const std::string& id) { ids.insert(id); });
  const auto check = [&](const std::string& id) {
    if (!ids.contains(id)) throw std::runtime_error("there is no #" + id);
  };
  eachBetween(text, "href=\"#", '"', check);
  eachBetween(text, "url(#", ')', check);
}

void toStraightAlpha(const std::uint32_t* from, std::size_t count, png_byte* to) {
  for (std::size_t i = 0; i < count; ++i, to += 4) {
    const std::uint32_t pixel = from[i], alpha = pixel >> 24;
    const auto channel = [&](int shift) {
      const std::uint32_t value = (pixel >> shift) & 255;
      return static_cast<png_byte>(alpha == 0 ? 0 : std::min((value * 255 + alpha / 2) / alpha, 255u));
    };
    to[0] = channel(16);
    to[1] = channel(8);
    to[2] = channel(0);
    to[3] = static_cast<png_byte>(alpha);
  }
}

}  // namespace

Image::Image(int width, int height) : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)) {
  if (cairo_surface_status(surface_.get()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error("no picture can be " + std::to_string(width) + " x " + std::to_string(height));
}

std::uint32_t* Image::row(int y) const {
  auto* bytes = cairo_image_surface_get_data(surface_.get()) +
                static_cast<std::ptrdiff_t>(y) * cairo_image_surface_get_stride(surface_.get());
  return reinterpret_cast<std::uint32_t*>(bytes);
}

Rect Image::visiblePart(Rect within) const {
  int left = within.x + within.width, right = within.x, top = within.y + within.height, bottom = within.y;
  for (int y = within.y; y < within.y + within.height; ++y)
    for (int x = within.x; x < within.x + within.width; ++x)
      if (row(y)[x] >> 24) {
        left = std::min(left, x);
        right = std::max(right, x + 1);
        top = std::min(top, y);
        bottom = y + 1;
      }
  return right > left ? Rect{left, top, right - left, bottom - top} : Rect{within.x, within.y, 0, 0};
}

void Image::copy(const Image& from, Rect part, int x, int y) {
  cairo_surface_flush(surface_.get());
  for (int line = 0; line < part.height; ++line)
    std::copy_n(from.row(part.y + line) + part.x, part.width, row(y + line) + x);
  cairo_surface_mark_dirty(surface_.get());
}

void Image::writePng(const fs::path& file) const {
  const auto draft = file.string() + ".new";
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> out(std::fopen(draft.c_str(), "wb"), std::fclose);
  if (!out) throw std::runtime_error("cannot write " + file.string());
  const auto columns = static_cast<std::size_t>(width());
  std::vector<png_byte> line(columns * 4);
  const auto fail = [](png_structp, png_const_charp reason) { throw std::runtime_error(reason); };
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, nullptr);
  png_infop info = png_create_info_struct(png);
  try {
    png_init_io(png, out.get());
    png_set_compression_level(png, 6);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_NONE);  // flat colours: filters make the files larger
    png_set_IHDR(png, info, static_cast<png_uint_32>(width()), static_cast<png_uint_32>(height()), 8,
                 PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    for (int y = 0; y < height(); ++y) {
      toStraightAlpha(row(y), columns, line.data());
      png_write_row(png, line.data());
    }
    png_write_end(png, info);
  } catch (...) {
    png_destroy_write_struct(&png, &info);
    throw;
  }
  png_destroy_write_struct(&png, &info);
  if (std::fflush(out.get()) != 0) throw std::runtime_error("cannot write " + file.string());
  fs::rename(draft, file);
}

std::string doubleId(const std::string& svg) {
  std::set<std::string> ids;
  std::string found;
  eachBetween(svg, " id=\"", '"', [&](const std::string& id) {
    if (!ids.insert(id).second) found = id;
  });
  return found;
}

void Svg::Release::operator()(RsvgHandle* handle) const { g_object_unref(handle); }

Svg::Svg(const std::string& text) {
  GError* error = nullptr;
  handle_.reset(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
  if (!handle_) {
    const std::string reason = error->message;
    g_error_free(error);
    throw std::runtime_error(reason);
  }
  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle_.get(), &width, &height))
    throw std::runtime_error("width and height are missing");
  width_ = static_cast<int>(std::lround(width));
  height_ = static_cast<int>(std::lround(height));
  checkReferences(text);
}

Image Svg::draw(double scale) const {
  const double width = width_ * scale, height = height_ * scale;
  Image image(static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height)));
  const std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(image.surface()), cairo_destroy);
  const RsvgRectangle area{0, 0, width, height};
  GError* error = nullptr;
  if (!rsvg_handle_render_document(handle_.get(), cairo.get(), &area, &error)) {
    const std::string reason = error->message;
    g_error_free(error);
    throw std::runtime_error(reason);
  }
  cairo_surface_flush(image.surface());
  return image;
}

}  // namespace artkit
