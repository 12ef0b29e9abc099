/*
 * Opens the popups and dialogs with sample texts, one page for each, and offers a page of buttons
 * for cases that need several steps. Most page functions ignore the paper they are given, because
 * a window is opened through openPopup or APP->dialogs and not drawn on it. That is why the
 * gallery closes windows separately when it leaves a page. Shared helpers supply the usual title,
 * body and rewards, and a page adds what its layout needs beyond them.
 */
#include "app/app.h"
#include "app/textbox.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/textfield.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/gallerypages.h"
#include "ui/inks.h"
#include "ui/popups.h"

namespace {

// Built anew at each call, so the texts are looked up when a page is shown and not when the list
// of pages is made.
popupArgs words() {
  return {.title = L("galleryTitle"), .body = L("galleryBody"), .icon = "art/menus/icon_wyndholm.png"};
}

/// Pictures stand in for the rewards, which are drawn by the floor of the items.
popupLayout gifts() {
  const auto picture = [](const std::string& name, const std::string& file) {
    return layoutPiece{.name = name, .type = pieces::image, .filename = file};
  };
  // The outer list holds one piece, the group, and the pictures are its children; oneReward()
  // relies on this nesting.
  return {{.name = "rewardGroup",
           .children = {picture("reward1", "art/iap/iconcoins.png"), picture("reward2", "art/iap/lifepotion.png")}}};
}

// Takes the layout function itself and passes it on without calling it. Capturing by reference is
// fine although plain() returns at once: the reference is to a function, which lasts as long as
// the program.
galleryEntry plain(const std::string& name, const popupLayout& (&layout)()) {
  return {name, [&layout](const galleryPage&) { openPopup(layout, words()); }};
}

void oneReward(const galleryPage&) {
  auto more = gifts();
  // Drops "reward2" from the group, which leaves "reward1" as the single gift.
  more[0].children.pop_back();
  openPopup(popups::OneReward,
            {.title = L("galleryTitle"), .body = L("galleryLine"), .signature = L("galleryButton"), .more = more});
}

void twoReward(const galleryPage&) {
  openPopup(popups::TwoReward, {.title = L("galleryTitle"), .body = L("galleryLine"), .more = gifts()});
}

void smallNext(const galleryPage&) {
  openPopup(popups::SmallNext,
            {.title = L("galleryTitle"), .body = L("galleryLine"), .stands = popups::atUpperEdge, .nobg = true});
}

// Shows the same popup for a player who can pay and for one who cannot. The two pieces are
// switched after opening because they are looked up in the finished popup: true shows the coin
// button and hides the warning, false does the reverse. Both names must exist in the Basket
// layout.
void basket(bool rich) {
  const auto p = openPopup(popups::Basket, {.title = L("galleryTitle"),
                                            .body = L("galleryLine"),
                                            .icon = "art/menus/house/basket_standard_sale.png",
                                            .cost = N(25000)});
  p->piece("buttons.coin")->visible = rich;
  p->piece("warning")->visible = !rich;
}

void valentine(const galleryPage&) {
  openPopup(popups::Valentine,
            {.title = L("galleryTitle"),
             .paragraphs = {L("galleryBubble"), L("galleryBubble"), L("galleryButton"), L("galleryBubble")},
             .icon = "art/iap/iconcoins.png"});
}

void eggLaunch(const galleryPage&) {
  openPopup(popups::EggLaunch, {.title = L("galleryTitle"),
                                .paragraphs = {L("galleryLine"), L("galleryLine")},
                                .icon = "art/menus/icon_transfer.png",
                                .code = "W7KQM2XD44PR9TZA",
                                .showMeEggLabel = L("galleryButton")});
}

void cancelOnly(const galleryPage&) {
  openPopup(popups::Cancel, {.title = L("galleryTitle"),
                             .body = L("galleryLine"),
                             .more = {{.name = "subtitle", .text = L("galleryButton")}}});
}

// Here the extra pieces carry a name and a file but no type, while those of gifts() state theirs.
void releasing(const galleryPage&) {
  openPopup(popups::CritterReleasing, {.body = L("galleryLine"),
                                       .more = {{.name = "pic", .filename = "art/menus/postcard/cardbkg_summer.png"},
                                                {.name = "critter", .filename = "art/menus/icon_wyndholm.png"}}});
}

// Title and text are overwritten, so a caller can set anything but these two. The body loses its
// markup here, whereas the popups get the same text with it.
void sampleDialog(const dialogArgs& more) {
  auto a = more;
  a.title = L("galleryTitle");
  a.text = withoutMarkup(L("galleryBody"));
  APP->dialogs->openDialog(a);
}

/// A button of a case that a scripted play tries out.
void act(const galleryPage& p, const std::string& id, int row, std::function<void()> f) {
  // Rows are 100 apart: row 0 stands at y = 70 and row 4 at y = 470. The id doubles as the label
  // and is not translated, so a script and a person see the same name.
  make<button>({.defaultFile = "art/menus/btn_green_long.png",
                .label = id,
                .labelYOffset = -3,
                .onRelease = std::move(f),
                .at = {.parent = p.paper, .x = 250, .y = 70. + row * 100, .id = id}});
}

void cases(const galleryPage& p) {
  // Asks for three popups in one go, before any of them is answered; the titles tell their order.
  act(p, "three", 0, [] {
    for (auto* title : {"first", "second", "third"})
      openPopup(popups::OkCancel, {.title = title, .body = L("galleryLine")});
  });
  // Both kinds are switched off first and then asked for, so the requests arrive while windows are
  // held back. Turning the page does not switch them on again; "released" does.
  act(p, "held", 1, [] {
    enablePopups(false);
    APP->dialogs->enableDialogs(false);
    openPopup(popups::Ok, {.title = "patient", .body = L("galleryLine")});
    APP->dialogs->openDialog({.title = "waiting", .text = L("galleryLine")});
  });
  act(p, "released", 2, [] {
    enablePopups(true);
    APP->dialogs->enableDialogs(true);
  });
  // The callback answers true for "ok" alone, so "cancel" gets false.
  act(p, "stubborn", 3, [] {
    APP->dialogs->openDialog({.title = "stubborn",
                              .text = L("galleryLine"),
                              .buttons = {"cancel", "ok"},
                              .callback = [](const std::string& key) { return key == "ok"; }});
  });
  // Answers false at every press of ok, where "stubborn" lets the key decide.
  act(p, "row", 4,
      [] { openPopup(popups::OkCancel, {.title = "again", .body = L("galleryLine"), .ok = [] { return false; }}); });
  make<textfield>({.width = 360,
                   .height = 54,
                   .font = face::Andes,
                   .size = 28,
                   .placeholder = "…",
                   .at = {.parent = p.paper, .x = 700, .y = 320, .id = "field"}});
}

}  // namespace

// plain() serves the layouts that need no more than title, body and icon; the others bring their
// own arguments.
std::vector<galleryEntry> popupPages() {
  return {
      plain("Ok", popups::Ok),
      {"OkWithoutIcon",
       [](const galleryPage&) { openPopup(popups::Ok, {.title = L("galleryButton"), .body = L("galleryBody")}); }},
      plain("OkCancel", popups::OkCancel),
      {"UseItem",
       [](const galleryPage&) {
         openPopup(popups::UseItem, {.title = L("galleryTitle"),
                                     .body = L("galleryLine"),
                                     .icon = "art/menus/icon_instahatch.png",
                                     .count = "12"});
       }},
      {"ReviveFailed",
       [](const galleryPage&) {
         openPopup(
             popups::ReviveFailed,
             {.title = L("galleryTitle"), .body = L("galleryLine"), .icon = "art/iap/lifepotion.png", .count = "3"});
       }},
      plain("Next", popups::Next),
      {"SmallNext", smallNext},
      {"OneReward", oneReward},
      {"TwoReward", twoReward},
      {"Valentine", valentine},
      {"Eula",
       [](const galleryPage&) {
         openPopup(popups::Eula, {.title = L("galleryTitle"), .body = L("galleryBody"), .eulaLabel = L("galleryLink")});
       }},
      {"EggLaunch", eggLaunch},
      {"Basket", [](const galleryPage&) { basket(true); }},
      {"BasketTooDear", [](const galleryPage&) { basket(false); }},
      {"Cancel", cancelOnly},
      {"CritterReleasing", releasing}};
}

std::vector<galleryEntry> dialogPages() {
  // Empty arguments leave the choice of buttons to the dialog's defaults.
  return {{"dialog", [](const galleryPage&) { sampleDialog({}); }},
          {"dialogTwo",
           [](const galleryPage&) {
             sampleDialog({.buttons = {"cancel", "ok"}});
           }},
          {"dialogThree",
           [](const galleryPage&) {
             sampleDialog({.bodyshadow = true, .buttons = {"exitminigame", "playagain", "next"}});
           }},
          {"dialogFour",
           [](const galleryPage&) {
             // The link leads to "vGallery", the name under which the gallery's own view is
             // registered.
             sampleDialog(
                 {.buttons = {"no", "yes", "prev", "house"}, .linktext = L("galleryLink"), .linktarget = "vGallery"});
           }},
          {"dialogSmall",
           [](const galleryPage&) {
             // Chooses the dialog by its type, while the entry after it chooses one by name.
             APP->dialogs->open<dialogSmallBase>({.title = L("galleryTitle"), .text = L("galleryLine")});
           }},
          {"dialogAssetDownloader", [](const galleryPage&) { APP->dialogs->openDialog("dialogAssetDownloader", {}); }}};
}

std::vector<galleryEntry> casePages() { return {{"cases", cases}}; }
