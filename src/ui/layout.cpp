#include "ui/layout.h"
#include "stage/report.h"

namespace {

template <class T>
void lay(std::optional<T>& base, const std::optional<T>& over) {
  if (over) base = over;
}
template <class T>
requires std::constructible_from<bool, const T&>
void lay(T& base, const T& over) {
  if (static_cast<bool>(over)) base = over;
}
void lay(std::vector<std::string>& base, const std::vector<std::string>& over) {
  if (base.size() < over.size()) base.resize(over.size());
  std::copy(over.begin(), over.end(), base.begin());
}
void lay(std::optional<anchor>& base, const std::optional<anchor>& over) {
  if (!over) return;
  if (!base) base.emplace();
  lay(base->alignment, over->alignment);
  lay(base->objects, over->objects);
  lay(base->offset, over->offset);
}
void lay(popupLayout& base, const popupLayout& over) { merge(base, over); }

template <class P>
auto fieldsOf(P& p) {
  return std::tie(p.type, p.x, p.y, p.width, p.height, p.layer, p.flipX, p.flipY, p.anchorX, p.anchorY, p.onCreated,
                  p.text, p.font, p.bold, p.fontSize, p.strokeWidth, p.maxtextwidth, p.labelXOffset, p.labelYOffset,
                  p.labelWidth, p.fontColor, p.strokeColor, p.align, p.noshadow, p.within, p.filename, p.over, p.object,
                  p.frames, p.tint, p.radius, p.fillColor, p.item, p.quantity, p.background, p.challenge, p.desaturate,
                  p.rapidPress, p.onRelease, p.onPress, p.onEvent, p.children);
}

rewardMaker& rewards() {
  static rewardMaker maker;
  return maker;
}

}  // namespace

void layoutPiece::merge(const layoutPiece& o) {
  if (!o.name.empty()) name = o.name;
  auto mine = fieldsOf(*this);
  const auto theirs = fieldsOf(o);
  [&]<std::size_t... i>(std::index_sequence<i...>) { (lay(std::get<i>(mine), std::get<i>(theirs)), ...); }
  (std::make_index_sequence<std::tuple_size_v<decltype(mine)>>());
}

layoutPiece layoutPiece::with(const layoutPiece& o) const {
  layoutPiece out = *this;
  out.merge(o);
  return out;
}

void merge(popupLayout& base, const popupLayout& over) {
  for (auto& o : over) {
    const auto it =
        std::find_if(base.begin(), base.end(), [&](auto& b) { return !o.name.empty() && b.name == o.name; });
    if (it == base.end())
      base.push_back(o);
    else
      it->merge(o);
  }
}

rewardEntry::rewardEntry(rewardMaker make) { rewards() = std::move(make); }

std::shared_ptr<node> makeReward(const rewardOptions& o) {
  if (rewards()) return rewards()(o);
  report("Nobody draws the reward " + o.item + ".");
  return make<group>({.at = {.loose = true}});
}
