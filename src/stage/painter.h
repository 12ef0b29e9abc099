// Draws triangles: collects what shares a picture and a way of blending, and hands it to the renderer in one piece.
#pragma once
#include <SDL2/SDL.h>
#include <functional>
#include <span>
#include <vector>
#include "stage/geometry.h"
#include "stage/node.h"

namespace stage {

class cover;

/// A corner in an object's own units.
struct corner {
  point at;
  float u = 0, v = 0;
  color paint;
};

class painter {
 public:
  matrix now;       // from the object's units to pixels
  color paint;      // tint and opacity of all groups above
  double grey = 0;  // of all groups above
  std::size_t drawn = 0, calls = 0;

  explicit painter(SDL_Renderer* r);
  ~painter();

  void begin(const matrix& contentToPixels, int width, int height);
  /// Draws what was put off, then hands over everything.
  void end();
  /// Puts an object off until all others are drawn, in the state of now; no mask and no clip box holds it then.
  void later(node& n) { putOff.push_back({&n, now, paint, grey}); }

  void triangles(SDL_Texture* t, blending how, std::span<const corner> corners, std::span<const int> order);
  /// A rectangular piece of a texture (u, v from 0 to 1) on a box of the object's units. A turned one gets a soft rim.
  /// A texture that is `opaque` may take the place of what lies below, which is quicker than to blend.
  void rectangle(SDL_Texture* t, blending how, const box& where, const box& piece, const color& c, bool opaque = false);

  /// Draws `what` so that only the white of `mask` shows it, spread over `where` of the units of `place`.
  void masked(SDL_Texture* mask, const box& where, const matrix& place, const std::function<void()>& what);
  void clipped(const box& area, const std::function<void()>& what);

  /// Whether anything of this box would be seen.
  bool sees(const box& local) const;
  /// What is drawn from now on lies in front of it.
  void passed(const cover& c);

 private:
  struct putOffNode {
    node* what;
    matrix now;
    color paint;
    double grey;
  };
  /// What a mask holds is drawn on a layer first. Masks within masks have one each.
  struct layer {
    SDL_Texture* pixels;
    SDL_Rect stale, used{};  // what the mask before has left there; what this one has drawn to
  };
  /// The whole pixels that a cover will hide.
  struct hiddenArea {
    const cover* by;
    box pixels;
  };
  bool hidden(const box& pixels) const;
  void uncovered(const box& pixels, const box& piece, SDL_Color col);
  void flush();
  void use(SDL_Texture* t, SDL_BlendMode how);
  /// Room for `n` more corners.
  SDL_Vertex* room(std::size_t n);
  SDL_Color ink(const color& c) const;
  void soften(int first);
  void useClip();
  bool haveLayer();
  void aimAt(const SDL_Rect& area);
  void keepUnderWhite(SDL_Texture* mask, const box& where, const matrix& toMask);

  SDL_Renderer* renderer;
  std::vector<SDL_Vertex> vertices;  // only the first `corners` are in use
  std::size_t corners = 0;
  std::vector<int> indices;
  std::vector<putOffNode> putOff;
  std::vector<hiddenArea> ahead;
  SDL_Texture* current = nullptr;
  SDL_BlendMode currentBlend = SDL_BLENDMODE_NONE;
  SDL_BlendMode blends[3];
  SDL_BlendMode keepWhereWhite;
  int width = 0, height = 0;
  SDL_Texture* ground = nullptr;  // where the frame goes; none is the window
  std::vector<layer> layers;
  std::size_t depth = 0;  // masks around what is drawn now
  SDL_Rect clip{};
};

}  // namespace stage
