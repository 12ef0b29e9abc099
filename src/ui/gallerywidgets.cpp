/*
 * Draws the pages that show the building blocks of the screens: buttons, switches, banners, texts,
 * bubbles, radial menus and particles. widgetPages() pairs page names with functions, and the
 * gallery calls such a function when its page is turned to. Each function puts its samples on the
 * page's paper or into its particle layer, so they go away with these when the page is cleared.
 * Samples that react write what happened into a label with an id, where it can be read back.
 */
#include "app/textbox.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/shape.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/gallerypages.h"
#include "ui/infobubble.h"
#include "ui/inks.h"
#include "ui/parts/parteggpiece.h"
#include "ui/parts/parts.h"
#include "ui/radialmenu.h"
#include "ui/switch.h"
#include "ui/transitions.h"

namespace {

void caption(const galleryPage& p, const std::string& text, double x, double y) {
  make<label>({.text = text,
               .font = face::AndesExtraBold,
               .size = 18,
               .ink = inks::text,
               .at = {.parent = p.paper, .x = x, .y = y}});
}

void buttonStates(const galleryPage& p) {
  const std::string ok = "art/menus/btn_ok.png";
  const auto count = make<label>(
      {.text = "0", .font = face::BangoPro, .size = 40, .at = {.parent = p.paper, .x = 130, .y = 260, .id = "count"}});
  // The count lives in the label's text alone: "0" is read, raised and written back as "1". The
  // label must therefore hold a number at all times, or std::stoi throws.
  make<button>({.defaultFile = ok,
                .onRelease = [count] { count->write(std::to_string(std::stoi(count->written()) + 1)); },
                .at = {.parent = p.paper, .x = 130, .y = 130, .id = "counter"}});
  caption(p, "at rest", 130, 215);
  const auto pressed = make<button>({.defaultFile = ok, .at = {.parent = p.paper, .x = 330, .y = 130}});
  // Runs the press on the face directly, so the pressed look needs no touch.
  transitions::buttonPress(*pressed->face);
  caption(p, "pressed", 330, 215);
  make<button>({.defaultFile = ok, .enabled = false, .at = {.parent = p.paper, .x = 530, .y = 130}});
  caption(p, "disabled", 530, 215);
  make<button>({.defaultFile = "art/menus/btn_green_long.png",
                .label = L("galleryButton"),
                .labelYOffset = -3,
                .at = {.parent = p.paper, .x = 770, .y = 130}});
  make<button>({.defaultFile = "art/menus/btn_green_long.png",
                .label = L("galleryButton"),
                .labelYOffset = -3,
                .enabled = false,
                .at = {.parent = p.paper, .x = 770, .y = 240}});
  // x is the left edge of the next button, while a button is placed by its centre. The width is
  // known once the button is made, so it is made first and moved afterwards. A first button 80
  // wide gets its centre at 20 + 40 = 60, and the next one starts at 20 + 80 + 12 = 112.
  double x = 20;
  for (auto* name : {"btn_cancel", "btn_coin", "nextarrow", "btn_back", "btn_exit", "bok", "bcancel"}) {
    const auto b =
        make<button>({.defaultFile = std::string("art/menus/") + name + ".png", .at = {.parent = p.paper, .y = 370}});
    b->x = x + b->width() / 2;
    x += b->width() + 12;
  }
  const std::string sheet = "art/menus/shelf/btn_music.png";
  // Starts as "off" to agree with the switch below, which is given no initial state.
  const auto state = make<label>({.text = "off",
                                  .font = face::BangoPro,
                                  .size = 30,
                                  .at = {.parent = p.paper, .x = 240, .y = 520, .id = "music"}});
  // The target of the touch is cast to a reference, so anything but a switch_ there would throw
  // std::bad_cast. The label is captured as a shared pointer and lives as long as the handler
  // does.
  make<switch_>(
      {.sheet = sheet,
       .onRelease = [state](touch& t) { state->write(dynamic_cast<switch_&>(*t.target).isOn() ? "on" : "off"); },
       .at = {.parent = p.paper, .x = 130, .y = 520, .id = "switch"}});
  make<switch_>({.sheet = sheet, .initialSwitchState = true, .at = {.parent = p.paper, .x = 380, .y = 520}});
  make<switch_>({.sheet = sheet, .initialSwitchState = true, .at = {.parent = p.paper, .x = 560, .y = 520}})
      ->setEnabled(false);
  caption(p, "switches: off, on, disabled", 400, 595);
}

void banners(const galleryPage& p) {
  double y = 20;
  // A very short text, a usual one and a doubled one, all under the same limit of 800, show how
  // the banner deals with length. They stand at y = 20, 130 and 240, which leaves y = 350 for the
  // banner in the other style.
  for (const std::string& text : {std::string("Bo"), L("galleryTitle"), L("galleryTitle") + " " + L("galleryTitle")}) {
    const auto b = make<Banner>({.text = text, .maxtextwidth = 800, .at = {.parent = p.paper, .y = y}});
    y += 110;
  }
  make<Banner>({.text = L("galleryTitle"),
                .fontsize = 45,
                .fontcolor = inks::ribbon,
                .noshadow = true,
                .maxtextwidth = 800,
                .at = {.parent = p.paper, .y = y}});
}

void texts(const galleryPage& p) {
  // A pale ground for a text. It is made before its text, so that the text comes later among the
  // paper's children.
  const auto sheet = [&](double x, double y, double w, double h) {
    makeRectangle({.width = w,
                   .height = h,
                   .corner = 12,
                   .look = {.fill = color{1, 1, 1, .8f}},
                   .at = {.parent = p.paper, .x = x, .y = y}});
  };
  double x = 170;
  // The columns are centred at x = 170, 480 and 790. With sheets 290 wide and steps of 310 a gap
  // of 20 stays between them, and a text 270 wide keeps 10 free on either side.
  for (const alignment side : {alignment::left, alignment::centre, alignment::right}) {
    sheet(x, 160, 290, 280);
    createFormattedText({.text = L("galleryMarked"),
                         .fontSize = 26,
                         .strokeColor = color{1, 1, .5f},
                         .width = 270,
                         .align = side,
                         .at = {.parent = p.paper, .x = x, .y = 160}});
    x += 310;
  }
  sheet(325, 400, 600, 150);
  // The braces around the title are meant as markup. The second line stands for something a player
  // typed, so it goes through escapeMarkup, which keeps its own braces and stars from being read
  // as markup.
  createFormattedText({.text = "{" + L("galleryTitle") + "}\n" + escapeMarkup("Player *{Bo}* writes *stars*"),
                       .fontSize = 40,
                       .fontColor = color{1, 1, .2f},
                       .width = 580,
                       .align = alignment::centre,
                       .at = {.parent = p.paper, .x = 325, .y = 400}});
  sheet(795, 400, 290, 150);
  createTruncatedTextbox({.text = L("galleryBody"),
                          .font = face::AndesExtraBold,
                          .size = 24,
                          .width = 270,
                          .at = {.parent = p.paper, .x = 795, .y = 370}});
  createTextWithShadow({.text = L("galleryButton"),
                        .font = face::BangoPro,
                        .size = 24,
                        .ink = inks::white,
                        .at = {.parent = p.paper, .x = 795, .y = 430}});
}

void bubbles(const galleryPage& p) {
  double x = 30;
  // The state also serves as the id of its bubble. The bubbles stand at x = 30, 270 and 510.
  for (auto* state : {"alert", "ellipses", "valentine"}) {
    make<infobubble>({.sequence = "minimized",
                      .minimized = state,
                      .titleText = "{" + L("galleryButton") + "}",
                      .bodyText = L("galleryBubble"),
                      .at = {.parent = p.paper, .x = x, .y = 90, .id = state}});
    x += 240;
  }
  // Names neither a sequence nor a minimized state, so these bubbles take the defaults, unlike the
  // row above. The four of them show each pairing of flip and mirror: flipped ones stand at y =
  // 500 and mirrored ones at x = 640.
  const infobubble::Args big{.titleText = "{" + L("galleryButton") + "}",
                             .bodyText = L("galleryBubble"),
                             .at = {.parent = p.paper, .x = 220, .y = 270}};
  make<infobubble>(big);
  // A copy, because big is const; from here on nothing but the place changes between the bubbles.
  auto other = big;
  other.at = {.parent = p.paper, .x = 220, .y = 500};
  make<infobubble>(other)->flip();
  other.at = {.parent = p.paper, .x = 640, .y = 270};
  make<infobubble>(other)->mirror();
  other.at = {.parent = p.paper, .x = 640, .y = 500};
  const auto both = make<infobubble>(other);
  both->flip();
  both->mirror();
}

void menus(const galleryPage& p) {
  // The id and the file are given apart because they can differ: "castle" uses the picture of
  // "home_castle".
  const auto place = [](const std::string& id, const std::string& file) {
    return radialChild{.id = id, .imagesheet = "art/menus/btn_LocNav_" + file + "_small.png", .first = 2, .second = 2};
  };
  auto home = place("home", "home");
  // Handlers must be set before the menu is made, since home and yard are copied into its list of
  // children. A later change to these variables would not reach the menu.
  home.onOpen = [](radialItem& i) { i.setEnabled(false); };
  const auto note = make<label>(
      {.text = "", .font = face::BangoPro, .size = 30, .at = {.parent = p.paper, .x = 480, .y = 60, .id = "chosen"}});
  auto yard = place("backyard", "backyard");
  // Writes the id of the chosen item into the label "chosen", which starts out empty.
  yard.onActivate = [note](radialItem& i) { note->write(i.id); };
  const auto small = make<radialmenu>(
      {.menu = {.startAngle = -10,
                .endAngle = 100,
                .radius = 210,
                .children = {place("neighborhood", "neighborhood"), yard, home, place("castle", "home_castle")}},
       .at = {.parent = p.paper, .x = 100, .y = 500, .id = "places"}});
  small->open();
  const auto room = [](const std::string& name) {
    return radialChild{.id = name, .imagesheet = "art/menus/btn_SuperNav_" + name + ".png"};
  };
  // Spreads its items over the half circle from 180 to 360, where the small menu takes -10 to 100.
  // The last child is a switch among plain items.
  const auto big = make<radialmenu>({.menu = {.startAngle = 180,
                                              .endAngle = 360,
                                              .radius = 225,
                                              .children = {room("bathroom"),
                                                           room("bedroom"),
                                                           room("playroom"),
                                                           room("wardrobe"),
                                                           {.type = radialChild::types::switch_,
                                                            .id = "games",
                                                            .imagesheet = "art/menus/btn_SuperNav_games.png",
                                                            .first = 1,
                                                            .second = 2}}},
                                     .at = {.parent = p.paper, .x = 800, .y = 330, .id = "rooms"}});
  big->open();
}

/// Every effect in a field of its own, again and again.
void particles(const galleryPage& p, const std::vector<std::string>& names) {
  // Four columns at x = 120, 360, 600 and 840. The next step gives 1080, which is over 900, so x
  // goes back to 120 and y from 220 to 510. Eight names fill these two rows; a ninth would land at
  // y = 800.
  double x = 120, y = 220;
  for (auto& name : names) {
    caption(p, name, x, y + 60);
    p.layer->emit({.classes = {name},
                   .rate = 180,
                   .x = x,
                   .y = y,
                   .forMin = {-120, -420, 0},
                   .forMax = {120, -300, 0},
                   .scale = {.6, 1},
                   .timek = 1});
    x += 240;
    if (x > 900) x = 120, y += 290;
  }
}

void pickups(const galleryPage& p) {
  const auto told = make<label>(
      {.text = "0", .font = face::BangoPro, .size = 40, .at = {.parent = p.paper, .x = 480, .y = 60, .id = "told"}});
  // The three arguments are ignored: each call of fn raises the label by one, whichever particle
  // it comes from.
  const particleOrder coin{.id = "coin", .fn = [told](qvParticleBase&, bool, bool) {
                             told->write(std::to_string(std::stoi(told->written()) + 1));
                           }};
  p.layer->emit({.classes = {"partrewardcoin"},
                 .rate = 60,
                 .count = 12,
                 .x = 300,
                 .y = 420,
                 .z = 100,
                 .forMin = {-200, -60, 300},
                 .forMax = {200, 60, 500},
                 .pargs = coin});
  // Copying the order keeps its id and fn, so both emitters count into the same label and just the
  // icon differs.
  auto icon = coin;
  icon.icon = "art/particles/health.png";
  p.layer->emit({.classes = {"parteggattribute"},
                 .rate = 60,
                 .count = 12,
                 .x = 700,
                 .y = 420,
                 .z = 100,
                 .forMin = {-200, -60, 300},
                 .forMax = {200, 60, 500},
                 .pargs = icon});
  // The sideways impulses run -250, -150, -50, 50, 150, 250, so the six pieces fly apart evenly to
  // both sides.
  for (int i = 0; i < 6; ++i) {
    const auto shell =
        makePolygon({.points = {{-30, -20}, {20, -30}, {35, 15}, {-10, 30}},
                     .look = {.fill = color{1, .92f, .77f}, .stroke = color{.35f, .32f, .27f}, .strokeWidth = 3},
                     .at = {.loose = true}});
    // Neither the shell nor the piece is given a parent here. The shell is handed to the piece,
    // and the piece joins the page through the layer's add() below.
    const auto piece = makeFrom<parteggpiece>(particleArgs{.at = {.x = 480, .y = 300, .loose = true}}, shell);
    piece->applyImpulseV({-250. + 100 * i, -400, 0});
    p.layer->add(piece);
  }
}

}  // namespace

// The order here is the order in which the arrow keys turn the pages, and the first entry is the
// page the gallery opens with. Names have to differ from those of other pages too, as show() stops
// at the first match.
std::vector<galleryEntry> widgetPages() {
  return {{"buttons", buttonStates},
          {"banners", banners},
          {"texts", texts},
          {"bubbles", bubbles},
          {"menus", menus},
          {"particles1",
           [](const galleryPage& p) {
             // Eight effects are as many as the two rows hold, so the rest have a page of their
             // own.
             particles(p, {"partballoon", "partbubbles", "partcandy", "partconfetti", "parthatchsparkle", "parthealth",
                           "partheart", "partfood"});
           }},
          {"particles2",
           [](const galleryPage& p) {
             particles(p, {"partshinystars", "partsmoke", "partsparkle", "partspit", "parttrail"});
           }},
          {"pickups", pickups}};
}
