#include "ui/parts/parts.h"
#include "app/app.h"
#include "app/mathx.h"
#include "framework/appsize.h"
#include "stage/clock.h"
#include "stage/picture.h"

void part2D::show(const std::shared_ptr<node>& p, bool onItsFoot) {
  picture = p;
  ui->insert(p);
  if (onItsFoot) p->y = -p->height() * p->yScale / 2;
  const double margin = std::max({10., p->width(), p->height()});
  const box all = AS::screen();
  edges = {all.left - margin, all.top - margin, all.right + margin, all.bottom + margin};
}

std::shared_ptr<image> part2D::show(const std::string& file, bool onItsFoot) {
  auto i = make<image>({.file = file, .at = {.loose = true}});
  show(std::shared_ptr<node>(i), onItsFoot);
  return i;
}

depth showOrder(const qvSpriteBase& s) {
  const auto* p = dynamic_cast<const part2D*>(&s);
  return {p ? static_cast<int>(p->kind) : 0, s.y};
}

std::shared_ptr<qvParticleBase> makePart(const std::string& name, particleArgs a) {
  a.at.loose = !a.at.parent;
  return particleClass(name)(a);
}

std::shared_ptr<void> preloadParts(const std::vector<std::string>& names) {
  static const std::map<std::string, std::vector<std::string>> files = {
      {"partballoon", {"confetti"}},        {"partconfetti", {"confetti"}},
      {"parthatchsparkle", {"hatchparts"}}, {"partsmoke", {"smoke1", "smoke2", "smoke3", "smoke4"}},
      {"partsparkle", {"sparkleA1"}},       {"parttrail", {"sparkleA1"}}};
  auto kept = std::make_shared<std::vector<std::shared_ptr<picture>>>();
  for (auto& n : names)
    for (auto& f : files.at(n)) {
      kept->push_back(picture::load("art/particles/" + f + ".png"));
      if (kept->back()) kept->back()->expect(false);
    }
  return kept;
}

double gameClock() { return APP ? APP->gtime : clock::now(); }
long long anyOf(long long low, long long high) { return stage::random().whole(low, high); }
std::string anyOf(const std::vector<std::string>& names) { return math::choose(names); }

std::string crumb(const particleOrder& order) {
  static const std::vector<std::string> usual{"foodred", "foodred2", "foodyellow", "foodtan"};
  return "art/particles/" + anyOf(order.imgs.empty() ? usual : order.imgs) + ".png";
}
