#include "ui/popups.h"
#include "app/fonts.h"
#include "app/textbox.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "ui/inks.h"

namespace popups {

namespace {

constexpr color frameFill{1, 1, 1, .6f};
constexpr double unit = 32;  // of the distances in the basket's popup

double widthOf(const popupGroup& g, const std::string& name) {
  const auto n = g.piece(name);
  return n ? n->boundsInParent().width() : 0;
}

/// A text of so many lines or more is written smaller.
std::function<void(const std::shared_ptr<node>&)> smallerFrom(double lines, double size) {
  return [=](const std::shared_ptr<node>& n) {
    auto& text = dynamic_cast<formattedText&>(*n);
    if (text.height() >= lines * text.size()) text.setSize(size);
  };
}

layoutPiece frame(double width, double height) {
  return {.type = pieces::roundedRect,
          .width = width,
          .height = height,
          .strokeWidth = 3,
          .strokeColor = inks::white,
          .radius = 10,
          .fillColor = frameFill};
}

/// In a row without "cancel", as in `Ok`, the log warns that it is not found; nothing is wrong then.
layoutPiece besideCancel(const std::string& name, const std::string& file) {
  return {.name = name,
          .type = pieces::button,
          .anchorX = anchor{standing::rightExternal, {"cancel"}, 30},
          .filename = file};
}

popupLayout message(std::vector<layoutPiece> row) {
  return {background(), title(), body(), icon(), buttons(std::move(row))};
}

popupLayout with(popupLayout base, popupLayout more) {
  merge(base, more);
  return base;
}

/// In the middle of what the ribbon leaves of a strip.
double midwayDown(const popupGroup& g) {
  constexpr double highest = -10, rim = 34;  // the ribbon's ends hang lower than its middle; the frame
  const double top = g.piece("title")->boundsInParent().bottom + highest;
  const double room = g.piece("background")->boundsInParent().bottom - rim - top;
  return highest + std::max(0., room - g.piece("body")->height()) / 2;
}

/// The rewards stand in the middle, or as much lower as the words above them need.
double makeRoomAbove(const popupGroup& g) {
  const double above = g.piece("title")->boundsInParent().bottom, below = g.piece("buttons")->boundsInParent().top;
  const double spare = (below - above - g.piece("rewardGroup")->height()) / 2;
  const auto signature = g.piece<formattedText>("signature");
  const double free = signature && !signature->written().empty() ? 0 : std::max(0., spare - 15);
  return std::clamp(g.piece("body")->height() + 35 - spare, 0., free);
}

/// Words above and below the rewards.
popupLayout gift(std::vector<layoutPiece> rewards) {
  const layoutPiece above{.anchorX = anchor{standing::center, {"rewardGroup"}, 0},
                          .anchorY = anchor{standing::topExternal, {"rewardGroup"}, -15},
                          .onCreated = smallerFrom(2, 25),
                          .fontSize = 30,
                          .align = alignment::centre,
                          .within = {"title", "rewardGroup"}};
  const layoutPiece below{.name = "signature",
                          .anchorX = anchor{standing::center, {"rewardGroup"}, 0},
                          .anchorY = anchor{standing::bottomExternal, {"rewardGroup"}, 15},
                          .fontSize = 25,
                          .align = alignment::centre,
                          .within = {"rewardGroup", "buttons"}};
  const layoutPiece middle = rewardGroup(std::move(rewards)).with({.anchorY = anchor{.offset = sizing(makeRoomAbove)}});
  return {background(), title(), middle, buttons({ok()}), body().with(above), body().with(below)};
}

}  // namespace

inline namespace commonChildren {

layoutPiece background() {
  return {.name = "background", .type = pieces::image, .layer = 1, .filename = "art/menus/bgdialog.png"};
}

layoutPiece title() {
  return {.name = "title",
          .type = pieces::ribbon,
          .anchorX = anchor{standing::center, {"background"}},
          .anchorY = anchor{standing::top, {"background"}},
          .font = face::BangoPro,
          .fontSize = 45,
          .maxtextwidth = 760,
          .fontColor = inks::ribbon,
          .noshadow = true};
}

layoutPiece body() {
  return {.name = "body",
          .type = pieces::text,
          .width = sizing([](const popupGroup& g) { return .8 * widthOf(g, "background") - widthOf(g, "icon"); }),
          .anchorX = anchor{standing::leftExternal, {"icon"}, -15},
          .anchorY = anchor{standing::between, {"title", "buttons"}},
          .onCreated = smallerFrom(5, 30),
          .font = face::Andes,
          .bold = face::AndesExtraBold,
          .fontSize = 35,
          .fontColor = inks::text};
}

layoutPiece icon() {
  return {.name = "icon",
          .type = pieces::image,
          .width = 200,
          .height = 230,
          .layer = 2,
          .anchorX = anchor{standing::right, {"background"}, -70},
          .anchorY = anchor{standing::between, {"title", "buttons"}}};
}

layoutPiece buttons(std::vector<layoutPiece> row) {
  return {.name = "buttons",
          .type = pieces::group,
          .anchorX = anchor{standing::center, {"background"}},
          .anchorY = anchor{standing::bottom, {"background"}, -60},
          .children = std::move(row)};
}

layoutPiece cancel() { return {.name = "cancel", .type = pieces::button, .filename = "art/menus/btn_cancel.png"}; }
layoutPiece ok() { return besideCancel("ok", "art/menus/btn_ok.png"); }
layoutPiece next() { return besideCancel("next", "art/menus/nextarrow.png").with({.width = 146}); }
layoutPiece coin() { return besideCancel("coin", "art/menus/btn_coin.png"); }
layoutPiece showMeEgg() {
  return besideCancel("showMeEgg", "art/menus/btn_green_long.png")
      .with({.font = face::BangoPro, .fontSize = 30, .labelYOffset = -3});
}

layoutPiece eula() {
  constexpr double scroll = 44;  // the picture at the button's left end
  return {.name = "eula",
          .type = pieces::button,
          .anchorX = anchor{standing::between, {"ok", "cancel"}},
          .anchorY = anchor{standing::topExternal, {"cancel"}, -30},
          .font = face::BangoPro,
          .fontSize = 35,
          .labelXOffset = scroll / 2,
          .labelYOffset = -3,
          .labelWidth = 360,
          .fontColor = inks::text,
          .filename = "art/menus/btn_view_eula.png"};
}

layoutPiece plus() {
  return {.name = "plus",
          .type = pieces::text,
          .text = "+",
          .font = face::BangoPro,
          .fontSize = 80,
          .fontColor = inks::text};
}

layoutPiece reward(const std::string& name) {
  return {.name = name, .type = pieces::reward, .width = 135, .height = 135, .background = false};
}

layoutPiece rewardGroup(std::vector<layoutPiece> rewards) {
  layoutPiece box = frame(0, 0);
  box.name = "background";
  box.layer = 1;
  box.width = sizing([](const popupGroup& g) { return std::max(g.width() + 20, 500.); });
  box.height = sizing([](const popupGroup& g) { return g.height() + 20; });
  rewards.push_back(box);
  return {.name = "rewardGroup",
          .type = pieces::group,
          .anchorX = anchor{standing::center, {"title"}},
          .anchorY = anchor{standing::between, {"title", "buttons"}},
          .children = std::move(rewards)};
}

layoutPiece usesTag() {
  const layoutPiece badge{
      .name = "badge", .type = pieces::image, .filename = "art/menus/inventory/icon_stacking_large.png"};
  const layoutPiece label{.name = "label",
                          .type = pieces::text,
                          .anchorX = anchor{standing::center, {"badge"}},
                          .anchorY = anchor{standing::center, {"badge"}, -3},
                          .font = face::AndesExtraBold,
                          .fontSize = 30,
                          .fontColor = inks::white};
  return {.name = "usesTag",
          .type = pieces::group,
          .anchorX = anchor{standing::right, {"icon"}, -10},
          .anchorY = anchor{standing::bottom, {"icon"}, 10},
          .children = {badge, label}};
}

}  // namespace commonChildren

const popupLayout& Ok() {
  static const popupLayout it = message({ok()});
  return it;
}

const popupLayout& OkCancel() {
  static const popupLayout it = message({cancel(), ok()});
  return it;
}

const popupLayout& UseItem() {
  static const popupLayout it = with(OkCancel(), {usesTag()});
  return it;
}

const popupLayout& ReviveFailed() {
  static const popupLayout it = with(Ok(), {usesTag()});
  return it;
}

const popupLayout& Next() {
  static const popupLayout it =
      with(message({next()}), {{.name = "buttons", .anchorX = anchor{standing::right, {}, -60}}});
  return it;
}

const popupLayout& SmallNext() {
  static const popupLayout it = with(
      message({next().with({.width = 102})}),
      {{.name = "background", .width = AS::w90, .filename = "art/menus/bgmsg.png"},
       {.name = "title", .maxtextwidth = 430},  // it ends before the button
       {.name = "body",
        .width = sizing([](const popupGroup& g) { return .9 * widthOf(g, "background") - widthOf(g, "buttons") - 40; }),
        .anchorX = anchor{standing::leftExternal, {"buttons"}, -15},
        .anchorY = anchor{standing::bottomExternal, {"title"}, sizing(midwayDown)},
        .fontSize = 30,
        .within = {"title", "background"}},
       {.name = "buttons", .anchorX = anchor{standing::right, {}, -60}}});
  return it;
}

const popupLayout& OneReward() {
  static const popupLayout it = gift({reward("reward1")});
  return it;
}

const popupLayout& TwoReward() {
  static const popupLayout it =
      gift({plus(), reward("reward1").with({.anchorX = anchor{standing::leftExternal, {"plus"}, -15}}),
            reward("reward2").with({.anchorX = anchor{standing::rightExternal, {"plus"}, 15}})});
  return it;
}

const popupLayout& Valentine() {
  constexpr double width = 530;
  const auto paragraph = [&](int n, alignment side) {
    layoutPiece p{.name = "body" + std::to_string(n),
                  .type = pieces::text,
                  .width = width,
                  .font = face::Andes,
                  .bold = face::AndesExtraBold,
                  .fontSize = 30,
                  .fontColor = inks::text,
                  .align = side};
    if (n > 1) p.anchorY = anchor{standing::bottomExternal, {"body" + std::to_string(n - 1)}, 6};
    return p;
  };
  static const popupLayout it = {background().with({.filename = "art/menus/popup_valentine.png"}),
                                 title(),
                                 icon(),
                                 buttons({ok()}),
                                 {.name = "letter",
                                  .type = pieces::group,
                                  .anchorX = anchor{standing::leftExternal, {"icon"}, -15},
                                  .anchorY = anchor{standing::between, {"title", "buttons"}},
                                  .within = {"title", "buttons"},
                                  .children = {paragraph(1, alignment::left), paragraph(2, alignment::left),
                                               paragraph(3, alignment::right), paragraph(4, alignment::left)}}};
  return it;
}

const popupLayout& Eula() {
  static const popupLayout it = {background(), title(),
                                 body().with({.anchorX = anchor{standing::center, {"background"}, 0}}),
                                 buttons({cancel(), ok(), eula()})};
  return it;
}

const popupLayout& EggLaunch() {
  constexpr double width = 530;
  const layoutPiece words{.width = width,
                          .anchorX = anchor{standing::center, {"code"}, 0},
                          .fontColor = inks::violet,
                          .align = alignment::centre};
  const layoutPiece above = body().with(words).with({.name = "body1",
                                                     .anchorY = anchor{standing::bottomExternal, {"title"}, 8},
                                                     .fontSize = 25,
                                                     .within = {"title", "code"}});
  const layoutPiece below = body().with(words).with({.name = "body2",
                                                     .anchorY = anchor{standing::bottomExternal, {"code"}, 0},
                                                     .fontSize = 24,
                                                     .within = {"code", "buttons"}});
  const layoutPiece label{
      .name = "label",
      .type = pieces::text,
      .anchorX = anchor{standing::center, {"background"}},
      .anchorY = anchor{standing::center, {"background"}},
      .onCreated = [](const std::shared_ptr<node>& n) { dynamic_cast<formattedText&>(*n).fitInto(width - 20, 0); },
      .font = face::Andes,
      .bold = face::AndesExtraBold,
      .fontSize = 48,
      .fontColor = inks::violet};
  const layoutPiece box = frame(width, 0).with(
      {.name = "background", .height = sizing([](const popupGroup& g) { return g.height() + 10; }), .layer = 1});
  static const popupLayout it = {background(),
                                 title(),
                                 icon(),
                                 buttons({showMeEgg(), cancel()}),
                                 above,
                                 below,
                                 {.name = "code",
                                  .type = pieces::group,
                                  .anchorX = anchor{standing::leftExternal, {"icon"}, -25},
                                  .anchorY = anchor{standing::bottomExternal, {"title"}, 122},
                                  .children = {label, box}}};
  return it;
}

namespace {
layoutPiece basketQuantity() {
  constexpr color unseen{1, 1, 1, 0};  // it only keeps the place: there is one basket to buy
  const auto arrow = [](const std::string& name, const std::string& side, anchor beside) {
    return layoutPiece{.name = name,
                       .type = pieces::image,
                       .anchorX = beside,
                       .filename = "art/menus/inventory/btn_qty_arrow_" + side + ".png",
                       .tint = color{.25f, .25f, .25f, 0}};
  };
  layoutPiece box = frame(68, 64).with({.name = "background", .layer = 1, .strokeColor = unseen, .fillColor = unseen});
  return {.name = "quantity",
          .type = pieces::group,
          .anchorX = anchor{standing::center, {"iconBounds"}, 6},
          .anchorY = anchor{standing::between, {"iconBounds", "buttons"}, -22},
          .children = {box,
                       {.name = "label",
                        .type = pieces::text,
                        .text = " ",
                        .font = face::AndesExtraBold,
                        .fontSize = 40,
                        .fontColor = inks::text},
                       arrow("decrement", "left", {standing::leftExternal, {"background"}, -4}),
                       arrow("increment", "right", {standing::rightExternal, {"background"}, 4})}};
}

/// The tag and the price stand in the middle together.
layoutPiece basketCost() {
  const layoutPiece label{.name = "label",
                          .type = pieces::text,
                          .anchorY = anchor{.offset = 3},
                          .text = "0",
                          .font = face::AndesExtraBold,
                          .fontSize = 40,
                          .fontColor = inks::text};
  const layoutPiece box{.name = "background",
                        .type = pieces::roundedRect,
                        .width = 1,
                        .height = sizing([](const popupGroup& g) { return g.piece("label")->height() + 13; }),
                        .layer = 1,
                        .radius = 10,
                        .fillColor = color{1, 1, 1, 0}};
  const layoutPiece tag{.name = "tag",
                        .type = pieces::image,
                        .anchorX = anchor{standing::leftExternal, {"label"}},
                        .anchorY = anchor{standing::center, {"label"}, -3},
                        .filename = "art/menus/inventory/icon_cointag_large.png"};
  return {.name = "cost",
          .type = pieces::group,
          .anchorX = anchor{standing::center, {"background"}},
          .anchorY = anchor{standing::center, {"quantity"}, -6},
          .children = {label, box, tag}};
}

void warnOfPrice(const std::shared_ptr<node>& n) {
  auto& text = dynamic_cast<formattedText&>(*n);
  text.write(L("ITEMINFO_NOT_ENOUGH"));
  text.fitInto(0, 1.6 * text.size());  // on one line
}

layoutPiece basketText(const std::string& name, double less, double size, alignment align) {
  return {.name = name,
          .type = pieces::text,
          .width = sizing([=](const popupGroup& g) {
            return widthOf(g, "background") - widthOf(g, "iconBounds") * (name != "title") - less;
          }),
          .font = name == "title" ? face::BangoPro : face::Andes,
          .bold = face::AndesExtraBold,
          .fontSize = size,
          .fontColor = inks::text,
          .align = align};
}
}  // namespace

const popupLayout& Basket() {
  static const popupLayout it = {{.name = "background",
                                  .type = pieces::image,
                                  .width = 739,
                                  .height = 544,
                                  .layer = 1,
                                  .filename = "art/menus/inventory/popup_item_description.png"},
                                 {.name = "iconBounds",
                                  .type = pieces::rect,
                                  .width = 247,
                                  .height = 247,
                                  .anchorX = anchor{standing::left, {"background"}, .8 * unit},
                                  .anchorY = anchor{standing::top, {"background"}, 1.9 * unit},
                                  .fillColor = color{1, 1, 1, 0}},
                                 {.name = "icon",
                                  .type = pieces::image,
                                  .width = 170,
                                  .height = 170,
                                  .layer = 2,
                                  .anchorX = anchor{standing::center, {"iconBounds"}, 6},
                                  .anchorY = anchor{standing::center, {"iconBounds"}}},
                                 basketText("title", 2 * unit, 35, alignment::centre)
                                     .with({.anchorX = anchor{standing::rightExternal, {"iconBounds"}, -7.5 * unit},
                                            .anchorY = anchor{standing::top, {"iconBounds"}, -unit},
                                            .onCreated = smallerFrom(2, 30)}),
                                 basketText("body", unit + 40, 30, alignment::left)
                                     .with({.anchorX = anchor{standing::center, {"title"}, 3.5 * unit + 10},
                                            .anchorY = anchor{standing::bottomExternal, {"title"}, .1 * unit},
                                            .onCreated = smallerFrom(5, 25),
                                            .within = {"title", "cost"}}),
                                 basketQuantity(),
                                 basketCost(),
                                 basketText("warning", 4 * unit, 24, alignment::centre)
                                     .with({.anchorX = anchor{standing::center, {"cost"}, 150},
                                            .anchorY = anchor{standing::between, {"cost", "buttons"}, 3},
                                            .onCreated = warnOfPrice,
                                            .font = face::AndesExtraBold,
                                            .fontColor = inks::warning,
                                            .strokeColor = inks::white,
                                            .within = {"cost", "background"}}),
                                 buttons({cancel(), coin()}).with({.layer = 2, .anchorY = anchor{.offset = -55}})};
  return it;
}

const popupLayout& Cancel() {
  const layoutPiece words{.anchorX = anchor{standing::center, {"title"}, 0},
                          .font = face::Andes,
                          .fontColor = inks::violet,
                          .align = alignment::centre};
  static const popupLayout it = {
      background(), title(), buttons({cancel()}),
      body().with(words).with(
          {.name = "subtitle", .anchorY = anchor{standing::bottomExternal, {"title"}, 10}, .fontSize = 60}),
      body().with(words).with({.width = 580,
                               .anchorY = anchor{standing::bottomExternal, {"subtitle"}, 20},
                               .fontSize = 30,
                               .within = {"subtitle", "buttons"}})};
  return it;
}

const popupLayout& CritterReleasing() {
  static const popupLayout it = {
      background().with({.width = 986, .height = 634}),
      body().with({.width = sizing([](const popupGroup& g) { return .9 * g.piece("background")->width(); }),
                   .anchorX = anchor{standing::center, {"background"}, 10},
                   .anchorY = anchor{standing::top, {"background"}, 45},
                   .onCreated = smallerFrom(2, 25),
                   .align = alignment::centre}),
      icon().with({.name = "pic",
                   .width = 892,
                   .height = 409,
                   .anchorX = anchor{standing::center, {}, 14},
                   .anchorY = anchor{standing::center, {"background"}, 18}}),
      icon().with({.name = "critter",
                   .layer = 3,
                   .anchorX = anchor{standing::center, {}, 20},
                   .anchorY = anchor{standing::center, {"background"}, 0}}),
      buttons({cancel(), ok()})};
  return it;
}

point atUpperEdge(const box& window) { return {AS::w50, window.top + AS::h15 + 10}; }

const popupLayout* named(const std::string& name) {
  using maker = const popupLayout& (*)();
  static const std::map<std::string, maker> all = {{"Ok", Ok},
                                                   {"OkCancel", OkCancel},
                                                   {"UseItem", UseItem},
                                                   {"ReviveFailed", ReviveFailed},
                                                   {"Next", Next},
                                                   {"SmallNext", SmallNext},
                                                   {"OneReward", OneReward},
                                                   {"TwoReward", TwoReward},
                                                   {"Valentine", Valentine},
                                                   {"Eula", Eula},
                                                   {"EggLaunch", EggLaunch},
                                                   {"Basket", Basket},
                                                   {"Cancel", Cancel},
                                                   {"CritterReleasing", CritterReleasing}};
  const auto it = all.find(name);
  return it == all.end() ? nullptr : &it->second();
}

}  // namespace popups
