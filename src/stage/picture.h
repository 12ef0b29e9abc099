// Picture files in plain and double resolution, loaded in the background and shared by all who show them.
#pragma once
#include <array>
#include <cstddef>
#include <memory>
#include <string>
#include "stage/geometry.h"

struct SDL_Surface;
struct SDL_Texture;

namespace stage {

struct surfaceEnd {
  void operator()(SDL_Surface* s) const;
};
using surface = std::unique_ptr<SDL_Surface, surfaceEnd>;
struct textureEnd {
  int window = 0;  // the one it was made for: a texture ends with its window
  void operator()(SDL_Texture* t) const;
};
using texture = std::unique_ptr<SDL_Texture, textureEnd>;

class picture {
 public:
  /// By the path at which the game asks for it ("art/coin.png"); none when there is no such file.
  static std::shared_ptr<picture> load(const std::string& file);
  static std::shared_ptr<picture> mask(const std::string& file);
  /// A picture of pixels at hand, e.g. a capture; `scale` pixels are one point.
  static std::shared_ptr<picture> of(surface pixels, double scale);

  picture(std::string file, double width, double height, bool isMask);
  ~picture();

  const std::string name;
  const double width, height;  // points

  /// The pixels to draw with, when a point covers `scale` of them; `grey` 1 takes all colour out. While the best size
  /// is still being read, one that is at hand serves.
  SDL_Texture* pixels(double scale, bool fine, double grey);
  /// What `pixels` has handed out so far: the part that isn't clear (from 0 to 1), and whether nothing shines through.
  box inked = box::nothing();
  bool opaque = true;
  /// For pictures of the screen: waits for the best size.
  static inline bool patient = false;
  /// Begins to read the file in the background, for a picture that will be drawn soon.
  void expect(bool fine, double scale = 1);
  static inline bool readAhead = true;
  /// How much of a mask shows at a place of the picture.
  double opacityAt(point p);
  std::size_t bytes() const;

  /// Bytes of all pictures together.
  static std::size_t memory();
  /// Whether that is too much; `tidy` forgets those that nobody shows.
  static bool crowded(std::size_t room = 256u << 20);
  static void tidy();
  static void forgetAll();

 private:
  enum sizes { quarter, half, plain, twice };
  struct variant;
  sizes fitting(double scale, bool fine);
  variant& at(sizes s);
  SDL_Texture* make(variant& v, std::size_t greyStep);
  const bool isMask;
  bool lookedForTwice = false, hasTwice = false;
  std::array<std::unique_ptr<variant>, 4> variants;
};

/// Pixels in the order in which the stage keeps them, colours multiplied by their opacity.
surface multiplied(surface s);
texture upload(SDL_Surface* s);

}  // namespace stage
