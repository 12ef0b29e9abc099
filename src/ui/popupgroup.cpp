#include <stdexcept>
#include "app/textbox.h"
#include "framework/log.h"
#include "stage/shape.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/popup.h"

namespace {

/// Fits a picture into the box that is asked for, in its own proportions.
void fit(node& n, std::optional<double> width, std::optional<double> height) {
  const double w = n.width(), h = n.height();
  if (w <= 0 || h <= 0) return;
  if (width && height)
    n.setScale(std::min(*width / w, *height / h));
  else if (width || height)
    n.setScale(width ? *width / w : *height / h);
}

double sizeOf(const node& n, bool across) {
  const box b = n.boundsInParent();
  return across ? b.width() : b.height();
}

std::shared_ptr<node> makeButton(const popupGroup& in, const std::shared_ptr<layoutPiece>& p) {
  const layoutPiece& a = *p;
  return make<button>({.defaultFile = a.filename.value_or(""),
                       .overFile = a.over.value_or(""),
                       .label = a.text.value_or(""),
                       .font = a.font.value_or(face::BangoPro),
                       .fontSize = a.fontSize.value_or(30),
                       .labelColor = a.fontColor.value_or(color{}),
                       .labelAlign = a.align.value_or(alignment::centre),
                       .labelXOffset = a.labelXOffset.value_or(0),
                       .labelYOffset = a.labelYOffset.value_or(0),
                       .labelWidth = a.labelWidth.value_or(0),
                       .rapidPress = a.rapidPress.value_or(false),
                       .onPress = a.onPress,
                       .onRelease =
                           [p, &in] {
                             if (auto* whole = popupOf(in)) whole->answer(*p);
                           },
                       .onEvent = a.onEvent,
                       .at = {.loose = true}});
}

std::shared_ptr<node> makeText(const layoutPiece& a, std::optional<double> width, std::optional<double> height) {
  return createFormattedText({.text = a.text.value_or(""),
                              .font = a.font.value_or(face::Andes),
                              .bold = a.bold.value_or(""),
                              .fontSize = a.fontSize.value_or(24),
                              .fontColor = a.fontColor.value_or(color{.243f, .192f, .467f}),
                              .strokeColor = a.strokeColor.value_or(color{0, 0, 0}),
                              .strokeWidth = a.strokeWidth.value_or(2),
                              .width = width.value_or(0),
                              .height = height.value_or(0),
                              .align = a.align.value_or(alignment::left),
                              .at = {.loose = true}});
}

std::shared_ptr<node> makeBox(const layoutPiece& a, double width, double height) {
  const painting look{.fill = a.fillColor.value_or(color{}),
                      .stroke = a.strokeWidth.value_or(0) > 0 ? a.strokeColor : std::nullopt,
                      .strokeWidth = a.strokeWidth.value_or(0)};
  return makeRectangle({.width = width,
                        .height = height,
                        .corner = a.type == pieces::roundedRect ? a.radius.value_or(0) : 0,
                        .look = look,
                        .at = {.loose = true}});
}

std::shared_ptr<node> makeSprite(const layoutPiece& a) {
  auto s = make<sprite>({.file = a.filename.value_or(""), .at = {.loose = true}});
  if (a.frames) s->play(*a.frames);
  return s;
}

std::shared_ptr<node> makePicture(const layoutPiece& a) {
  if (!a.object) return make<image>({.file = a.filename.value_or(""), .at = {.loose = true}});
  auto g = make<group>({.at = {.loose = true}});
  g->insert(a.object);
  return g;
}

}  // namespace

const popupGroup::held* popupGroup::at(const std::string& way) const {
  const auto dot = way.find('.');
  const auto it = named.find(way.substr(0, dot));
  if (it == named.end()) return nullptr;
  if (dot == std::string::npos) return &it->second;
  const auto* inner = dynamic_cast<const popupGroup*>(it->second.object.get());
  return inner ? inner->at(way.substr(dot + 1)) : nullptr;
}

std::shared_ptr<node> popupGroup::find(const std::string& way) const {
  const auto* h = at(way);
  return h ? h->object : nullptr;
}

layoutPiece* popupGroup::args(const std::string& way) {
  const auto* h = at(way);
  return h ? h->args.get() : nullptr;
}

void popupGroup::build(const popupLayout& layout) {
  // What is measured by its neighbours, or changed once it is made, comes after them.
  const auto waits = [](const layoutPiece& p) {
    return (p.width && p.width->waits()) || (p.height && p.height->waits()) || p.onCreated;
  };
  for (bool later : {false, true})
    for (auto& p : layout)
      if (p.type && waits(p) == later) buildPiece(p);
  layOut();
}

std::shared_ptr<node> popupGroup::create(const std::shared_ptr<layoutPiece>& p) {
  const auto size = [this](const std::optional<sizing>& s) {
    return s ? std::optional<double>(s->in(*this)) : std::nullopt;
  };
  const auto width = size(p->width), height = size(p->height);
  if (width) p->width = *width;
  if (height) p->height = *height;

  std::shared_ptr<node> made;
  switch (*p->type) {
    case pieces::rect:
    case pieces::roundedRect: return makeBox(*p, width.value_or(0), height.value_or(0));
    case pieces::text: return makeText(*p, width, height);
    case pieces::ribbon:
      return make<Banner>({.text = p->text.value_or(""),
                           .font = p->font.value_or(face::BangoPro),
                           .fontsize = p->fontSize.value_or(50),
                           .fontcolor = p->fontColor.value_or(color{.314f, .118f, .118f}),
                           .noshadow = p->noshadow.value_or(false),
                           .maxtextwidth = p->maxtextwidth.value_or(0),
                           .at = {.loose = true}});
    case pieces::group: {
      auto g = makeFrom<popupGroup>(place{.loose = true});
      g->build(p->children);
      return g;
    }
    case pieces::button: made = makeButton(*this, p); break;
    case pieces::image: made = makePicture(*p); break;
    case pieces::sprite: made = makeSprite(*p); break;
    case pieces::reward:
      made = makeReward({p->item.value_or(""), p->quantity.value_or(1), p->background.value_or(true),
                         p->challenge.value_or(false), p->desaturate.value_or(false)});
      break;
  }
  if (p->tint) made->tint = *p->tint;
  fit(*made, width, height);
  return made;
}

void popupGroup::buildPiece(const layoutPiece& p) {
  const auto description = std::make_shared<layoutPiece>(p);
  const auto made = create(description);
  insert(made, p.layer.value_or(0));
  made->x = p.x.value_or(0), made->y = p.y.value_or(0);
  if (p.flipX.value_or(false)) made->xScale = -made->xScale;
  if (p.flipY.value_or(false)) made->yScale = -made->yScale;
  made->id = p.name;
  if (!p.name.empty()) {
    if (const auto old = named.find(p.name); old != named.end()) old->second.object->destroy();
    named[p.name] = {description, made};
  }
  if (p.onCreated) p.onCreated(made);
  if (outlined && !p.name.empty() && !p.name.starts_with('_')) outline(p.name, *made);
}

void popupGroup::outline(const std::string& name, const node& piece) {
  buildPiece({.name = "_" + name + "_dbg_",
              .type = pieces::rect,
              .width = sizeOf(piece, true),
              .height = sizeOf(piece, false),
              .anchorX = anchor{standing::center, {name}},
              .anchorY = anchor{standing::center, {name}},
              .strokeWidth = 2,
              .strokeColor = color{1, 0, 1},
              .fillColor = color{1, 0, 1, .4f}});
}

void popupGroup::layOut() {
  placeAll();
  if (fitPieces()) placeAll();
}

void popupGroup::placeAll() {
  const auto all = children();
  for (auto& c : all) {
    c->x += shift.x;
    c->y += shift.y;
  }
  for (auto& [name, h] : named) {
    h.placed = false;
    h.object->x = h.args->x.value_or(0);
    h.object->y = h.args->y.value_or(0);
  }
  for (auto& c : all)
    if (named.contains(c->id)) resolve(c->id);
  shift = bounds().centre();
  for (auto& c : all) {
    c->x -= shift.x;
    c->y -= shift.y;
  }
}

void popupGroup::resolve(const std::string& name) {
  held& h = named.at(name);
  if (std::exchange(h.placed, true)) return;
  if (h.args->anchorX) h.object->x = anchored(*h.args->anchorX, true, h.object->x, sizeOf(*h.object, true));
  if (h.args->anchorY) h.object->y = anchored(*h.args->anchorY, false, h.object->y, sizeOf(*h.object, false));
}

double popupGroup::anchored(const anchor& a, bool across, double now, double size) {
  struct target {
    double middle, size;
  };
  std::vector<target> targets;
  for (auto& name : a.objects) {
    const auto it = named.find(name);
    if (it == named.end()) {
      Log::warn("Unable to find target '{}'", name);
      continue;
    }
    resolve(name);
    const node& n = *it->second.object;
    targets.push_back({across ? n.x : n.y, sizeOf(n, across)});
  }
  const double offset = a.offset ? a.offset->in(*this) : 0;
  if (targets.empty() || !a.alignment) return now + offset;
  const auto [middle, room] = targets.front();
  switch (*a.alignment) {
    case standing::left: return middle - (room - size) / 2 + offset;
    case standing::leftExternal: return middle - (room + size) / 2 + offset;
    case standing::right: return middle + (room - size) / 2 + offset;
    case standing::rightExternal: return middle + (room + size) / 2 + offset;
    case standing::center: return middle + offset;
    case standing::between: break;
  }
  if (targets.size() < 2) throw std::logic_error("'between' alignment requires two targets");
  const bool swapped = targets[1].middle < middle;
  const target &first = targets[swapped], &second = targets[!swapped];
  return (first.middle + first.size / 2 + second.middle - second.size / 2) / 2 + offset;
}

/// What must stand between two neighbours gets smaller until it does.
bool popupGroup::fitPieces() {
  bool changed = false;
  for (auto& [name, h] : named) {
    const auto& a = h.args->anchorY;
    const bool isText = h.args->type == pieces::text;
    const auto& limits =
        h.args->within.empty() && isText && a && a->alignment == standing::between ? a->objects : h.args->within;
    if (limits.size() >= 2 && named.contains(limits[0]) && named.contains(limits[1]))
      changed = fitBetween(h, limits) || changed;
  }
  return changed;
}

bool popupGroup::fitBetween(held& h, const std::vector<std::string>& limits) {
  constexpr double rim = 34, air = 24;  // of the paper that carries the pieces; around texts
  const box above = named[limits[0]].object->boundsInParent(), below = named[limits[1]].object->boundsInParent();
  double room = (below.top < above.bottom ? below.bottom - rim : below.top) - above.bottom;
  const anchor how = h.args->anchorY.value_or(anchor{});
  const double offset = how.offset ? how.offset->in(*this) : 0;
  if (how.alignment == standing::topExternal) room += offset;
  if (how.alignment == standing::bottomExternal) room -= offset;
  const double high = h.object->boundsInParent().height();
  if (room <= 0 || high <= room) return false;
  if (const auto text = std::dynamic_pointer_cast<formattedText>(h.object))
    text->fitInto(0, how.alignment == standing::between ? std::max(room - air, room * .8) : room);
  else
    h.object->setScale(room / high);
  return true;
}
