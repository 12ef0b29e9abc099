// Pixels: drawn from SVG, cut, joined and written as PNG.
#pragma once
#include <cairo.h>
#include <memory>
#include <string>
#include "files.h"
#include "frames.h"

typedef struct _RsvgHandle RsvgHandle;

namespace artkit {

class Image {
 public:
  Image(int width, int height);

  int width() const { return cairo_image_surface_get_width(surface_.get()); }
  int height() const { return cairo_image_surface_get_height(surface_.get()); }
  cairo_surface_t* surface() const { return surface_.get(); }

  /// The smallest part of `within` that holds everything visible; empty if nothing is.
  Rect visiblePart(Rect within) const;
  void copy(const Image& from, Rect part, int x, int y);
  void writePng(const fs::path& file) const;

 private:
  std::uint32_t* row(int y) const;

  struct Release {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
  };
  std::unique_ptr<cairo_surface_t, Release> surface_;
};

/// An id that two parts of a drawing share, or nothing.
std::string doubleId(const std::string& svg);

class Svg {
 public:
  /// Throws for text that is not SVG, has no size of its own or points to parts that it lacks: those would just stay
  /// away.
  explicit Svg(const std::string& text);

  int width() const { return width_; }
  int height() const { return height_; }
  Image draw(double scale) const;

 private:
  struct Release {
    void operator()(RsvgHandle* handle) const;
  };
  std::unique_ptr<RsvgHandle, Release> handle_;
  int width_ = 0, height_ = 0;
};

}  // namespace artkit
