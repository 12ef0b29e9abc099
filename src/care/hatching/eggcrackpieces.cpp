#include "care/hatching/eggcrackpieces.h"
#include <array>
#include "egg/eggshell.h"
#include "stage/picture.h"

using namespace stage;

namespace eggcrackpieces {

namespace {

constexpr const char* file = "art/eggmain/hatch/all.png";

std::string maskFile(int piece) { return "art/eggmain/hatch/crackmask" + std::to_string(piece) + ".png"; }

std::shared_ptr<sprite> addCracks(group& into, int piece, point at, int index) {
  return into.add<sprite>(
      {.file = file, .frame = piece, .fine = true, .at = {.x = at.x, .y = at.y, .scale = 2, .index = index}});
}

}  // namespace

point placeOf(int piece) {
  static constexpr std::array<point, total> places{{{-22, 87}, {-82, 242}, {-37, 335}, {79, 315}, {39, 187}}};
  return places.at(static_cast<std::size_t>(piece - 1));
}

std::shared_ptr<sprite> getPiece(int piece, group& bodyui) { return addCracks(bodyui, piece, placeOf(piece), 2); }

std::shared_ptr<group> cutOut(int piece, const std::string& bodyimg, color tint) {
  const auto all = make<group>({.at = {.loose = true}});
  const auto shell = all->add<group>({});
  const auto body = eggshell::addBody(*shell, bodyimg);
  body->x -= placeOf(piece).x;
  body->y -= placeOf(piece).y;
  body->tint = tint;
  shell->setMask({.file = maskFile(piece), .xScale = eggshell::maskScale, .yScale = eggshell::maskScale});
  addCracks(*all, piece, {}, 0);
  return all;
}

std::shared_ptr<void> preload() {
  auto kept = std::make_shared<std::vector<std::shared_ptr<picture>>>(1, picture::load(file));
  for (int piece = 1; piece <= total; ++piece) kept->push_back(picture::mask(maskFile(piece)));
  for (auto& p : *kept)
    if (p) p->expect(p == kept->front());
  return kept;
}

}  // namespace eggcrackpieces
