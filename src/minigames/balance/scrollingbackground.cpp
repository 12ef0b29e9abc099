#include "minigames/balance/scrollingbackground.h"
#include "framework/followwindow.h"
#include "minigames/balance/balancetuning.h"

namespace {
constexpr double unitsPerPoint = 8;  // of the road, for one point that the ground moves on screen
constexpr std::size_t extraChunks = 11;
constexpr double groundScale = .5, groundSlope = .125, groundIntercept = 233;
constexpr double propSlope = .5, propIntercept = 260, beginLine = AS::h75;
constexpr double smallProp = 300;  // lower ones keep closer to the road as they grow
constexpr int mostWaiting = 4;     // while the road stands still

template <class T>
std::size_t anyPlaceIn(const std::vector<T>& all, dice& luck) {
  return static_cast<std::size_t>(luck.whole(0, static_cast<long long>(all.size()) - 1));
}
}  // namespace

scrollingBackground::scrollingBackground(const Args& a)
    : group({.at = a.at}),
      speed(a.speed),
      settings(a.settings),
      yDistortScale(AS::screen().width() * screen::scale() < 500 ? .6 : .85),
      luck(static_cast<std::uint64_t>(clock::wall())) {
  if (settings.images.empty()) throw std::logic_error("A road needs pictures of its ground.");
  touchable = false;
  meadow = add<image>({.file = balanceArt("mg_eb_background_bottom"), .at = {.x = AS::w50}});
  initScroll();
  sky = add<image>({.file = balanceArt("mg_eb_background_top"), .at = {.x = AS::w50}});
  propui = add<group>({});
  for (auto& set : settings.propSets) sheets.push_back(sheet::load(set.sheet + ".png"));
  populateInitialProps();
  followWindow(*this, [this](const box& window) { fitWindow(window); });
  eachFrame([this] { updateScroll(); });
}

/// A window that shows more than the landscape has gets a larger one, with the same horizon.
void scrollingBackground::fitWindow(const box& window) {
  const double aboveHorizon = horizon - AS::sceneryY + sky->height() / 2;
  const double scale = std::max({1., window.width() / sky->width(), (horizon - window.top) / aboveHorizon});
  for (auto& picture : {meadow, sky}) {
    picture->setScale(scale);
    picture->y = horizon - (horizon - AS::sceneryY) * scale;
  }
}

void scrollingBackground::updateScroll() {
  const double amount = speed * frameTime / 1000;
  if (amount > 0) {
    checkGroundList();
    for (auto& chunk : chunks) {
      chunk->y += amount / unitsPerPoint;
      shape(*chunk);
    }
  }
  if (amount > 0 || std::ranges::count(props, 0., &roadside::y) < mostWaiting) trySpawn(100, 100);
  for (auto& prop : props) moveProp(prop, amount);
  std::erase_if(props, [](const roadside& prop) {
    if (prop.y > AS::height + prop.picture->height()) prop.picture->destroy();
    return prop.picture->destroyed();
  });
}

// The ground

void scrollingBackground::initScroll() {
  const auto& images = settings.images;
  for (std::size_t i = 0; i < images.size() + extraChunks; ++i) {
    const std::string& file = images[i < images.size() ? i : anyPlaceIn(images, luck)];
    const auto chunk = add<image>({.file = file + ".png", .at = {.x = AS::w50, .scale = groundScale}});
    chunk->anchorY = 0;
    chunk->y = chunks.empty() ? AS::height + (yDistortScale - .5) * chunk->height() * groundScale
                              : chunks.back()->y - stripHeight(*chunk) + 1;
    shape(*chunk);
    chunks.push_back(chunk);
  }
}

double scrollingBackground::stripHeight(const image& chunk) const {
  return chunk.height() * groundScale * (1 - yDistortScale);
}

/// Neighbours overlap by one point, so that no line shows between them.
void scrollingBackground::checkGroundList() {
  for (auto& chunk : chunks) {
    if (chunk->y + stripHeight(*chunk) / 2 - 100 <= AS::height) continue;
    const auto farthest = std::ranges::min(chunks, {}, [](auto& c) { return c->y(); });
    chunk->y = farthest->y - stripHeight(*chunk) + 1;
  }
}

/// The corners of all strips lie on the same two lines.
void scrollingBackground::shape(image& chunk) const {
  const double lowerEdge = chunk.y + stripHeight(chunk);
  chunk.visible = lowerEdge > horizon && chunk.y < AS::height;
  const double above = (chunk.y - groundIntercept) / groundSlope, below = (lowerEdge - groundIntercept) / groundSlope;
  const double raised = -yDistortScale * chunk.height();
  chunk.bend({point{above, 0}, {-above, 0}, {-below, raised}, {below, raised}});
}

std::vector<std::pair<double, double>> scrollingBackground::strips() const {
  std::vector<std::pair<double, double>> all;
  for (auto& chunk : chunks)
    if (chunk->visible) all.emplace_back(chunk->y, chunk->y + stripHeight(*chunk));
  std::ranges::sort(all);
  return all;
}

// What stands beside the road

void scrollingBackground::populateInitialProps() {
  for (double row = AS::height; row > 0; row -= AS::h5) {
    roadside* const prop = trySpawn(50, 1000);
    if (!prop) continue;
    prop->y = row;
    prop->begun = row + prop->picture->height() / 2 >= horizon;
    if (prop->begun) prop->picture->alpha = prop->scale = 1;
    show(*prop);
  }
  propui->sort([](const node& a, const node& b) { return a.boundsInParent().bottom < b.boundsInParent().bottom; });
}

scrollingBackground::roadside* scrollingBackground::trySpawn(int outOf, double scale) {
  if (settings.propSets.empty()) return nullptr;
  const std::size_t set = anyPlaceIn(settings.propSets, luck);
  const roadProp& kind = settings.propSets[set].props[anyPlaceIn(settings.propSets[set].props, luck)];
  const double frequency = kind.frequency.value_or(settings.propDefaults.frequency);
  if (static_cast<double>(luck.whole(1, outOf)) >= frequency * scale) return nullptr;

  const double least = kind.min.value_or(kind.deadzone.value_or(settings.propDefaults.deadzone) / 2);
  const double inset = luck.between(least, AS::w25);
  const bool left = kind.side.empty() ? luck.chance(.5) : kind.side == "left";
  lastSide = lastSide != 0 ? -lastSide : left ? -1 : 1;
  const auto picture = propui->add<sprite>({.sheet = sheets[set], .at = {.alpha = 0}});
  picture->setFrame(kind.name);
  props.push_back(
      {.picture = picture, .side = lastSide, .offsetX = -lastSide * (AS::w25 - inset + 50), .mirrored = kind.flipX});
  return &props.back();
}

/// It travels unseen until its turn has come, and then appears behind all that came before.
void scrollingBackground::moveProp(roadside& prop, double amount) {
  prop.y += amount / unitsPerPoint;
  if (!prop.begun && prop.y + prop.picture->height() / 2 <= beginLine) return;
  if (!std::exchange(prop.begun, true)) prop.picture->toBack();
  prop.picture->alpha = std::min(1., prop.picture->alpha + amount * .01);
  growProp(prop, amount);
  show(prop);
}

/// To its full size on the horizon, where it stays meanwhile; then slowly, as it comes nearer.
void scrollingBackground::growProp(roadside& prop, double amount) {
  const double height = prop.picture->height(), moved = amount / unitsPerPoint;
  if (prop.scale < 1) {
    prop.scale = std::min(1., prop.scale + moved * .05);
    prop.y = horizon - height * prop.scale / 2;
    return;
  }
  const double growth = std::min(moved * .001, 2.5 - prop.scale);
  prop.scale += growth;
  prop.y -= height * growth / 2;
  if (height < smallProp) prop.offsetX -= prop.side * 4.25 * prop.picture->width() * growth;
}

void scrollingBackground::show(const roadside& prop) {
  sprite& picture = *prop.picture;
  const double foot = prop.scale < 1 ? horizon : prop.y + picture.height() / 2;
  picture.x = AS::w50 + prop.side * (foot - propIntercept) / propSlope + prop.offsetX;
  picture.y = prop.y;
  picture.xScale = prop.mirrored ? -prop.scale : prop.scale;
  picture.yScale = prop.scale;
}
