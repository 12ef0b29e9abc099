#include "places/yard/zoopanel.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "places/yard/zooitem.h"
#include "stage/image.h"
#include "stage/scrollview.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

// The book's page, on screen.
constexpr double pageLeft = 206, pageWidth = 690, pageMiddle = pageLeft + pageWidth / 2;
constexpr double listTop = 52, listHeight = 380, slotsY = 484, slotPitch = 113;

}  // namespace

void sortNewestFirst(zoopanel::entries& all) {
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a->timestamp > b->timestamp; });
}

zoopanel::zoopanel(const Args& a) : dialogBase({}), callback(a.callback) {
  createBackground("art/menus/Encyclopedia/encyclopediacase.png", 1);
  gui->add<label>({.text = L(a.numToReturn == 5 ? "PICK_FROM_ZOO_TITLE_FIVE" : "PICK_FROM_ZOO_TITLE_SIX"),
                   .font = face::BangoPro,
                   .size = 38,
                   .ink = inks::ribbon,
                   .at = {.x = pageMiddle, .y = 30}})
      ->shrinkTo(pageWidth - 40);
  addList(a.releasedCritters);
  gui->add<image>({.file = "art/menus/Encyclopedia/mask_encyclopedia.png",
                   .at = {.x = pageMiddle, .y = listTop + listHeight - 4, .xScale = .97}});
  confirm = gui->add<button>({.defaultFile = "art/menus/btn_ok.png",
                              .onRelease = [this] { ask(); },
                              .at = {.x = pageMiddle, .y = 592, .scale = .7, .id = "collect"}});
  for (int i = 0; i < a.numToReturn; ++i) {
    const double across = pageMiddle + (i - (a.numToReturn - 1) / 2.) * slotPitch;
    slots.push_back({gui->add<group>({.at = {.x = across, .y = slotsY}}), nullptr});
    fillSlot(slots.back(), nullptr);
  }
}

void zoopanel::addList(entries all) {
  sortNewestFirst(all);
  const auto list =
      gui->add<scrollview>({.width = pageWidth, .height = listHeight, .at = {.x = pageLeft, .y = listTop}});
  double down = 20 + B.invItemVPad;
  for (auto& entry : all) {
    const auto row =
        list->content()->add<zooitem>({.entry = entry, .at = {.x = pageWidth / 2, .id = "zoo_" + entry->instanceid}});
    const double high = row->children().front()->height();
    row->y = down + high / 2;
    down += high + B.invItemVPad;
    row->onTouch([this, it = std::weak_ptr(row)](touch& t) {
      if (t.phase == touch::began) touched = it;
      return true;
    });
  }
  list->setScrollHeight(down + 20);
  hear<scrollTouch>(list->events(), [this](const scrollTouch& e) {
    if (e.at.phase == touch::began || (e.at.phase == touch::moved && !e.scrolls)) return;
    const auto row = std::exchange(touched, {}).lock();
    if (row && e.at.phase == touch::ended && !e.scrolls) toggle(row);
  });
}

void zoopanel::toggle(const std::shared_ptr<zooitem>& row) {
  const auto holding = [&](const std::shared_ptr<zooitem>& r) {
    return std::find_if(slots.begin(), slots.end(), [&](auto& s) { return s.row == r; });
  };
  if (const auto own = holding(row); own != slots.end())
    fillSlot(*own, nullptr);
  else if (const auto free = holding(nullptr); free != slots.end())
    fillSlot(*free, row);
}

void zoopanel::fillSlot(slot& s, const std::shared_ptr<zooitem>& row) {
  if (s.row) s.row->setChosen(false);
  s.row = row;
  confirm->visible = std::all_of(slots.begin(), slots.end(), [](auto& each) { return each.row != nullptr; });
  s.ui->clear();
  s.ui->add<image>(
      {.file = row ? "art/menus/backyard/Itm_container.png" : "art/menus/backyard/Itm_container_empty.png"});
  if (!row) return;
  row->setChosen(true);
  addPortrait(*s.ui, *row->entry, {0, -12}, 100);
  s.ui->add<label>({.text = row->entry->name, .font = face::AndesExtraBold, .size = 17, .at = {.y = 48}})->shrinkTo(92);
  s.ui->add<button>({.defaultFile = "art/menus/bcancel.png",
                     .width = 150,  // small as it looks, a finger must find it
                     .height = 150,
                     .onRelease = [this, it = &s] { fillSlot(*it, nullptr); },
                     .at = {.x = 42, .y = -54, .scale = .3, .id = "unchoose_" + row->entry->instanceid}});
}

void zoopanel::ask() {
  entries chosen;
  std::vector<std::string> names;
  for (auto& s : slots) {
    chosen.push_back(s.row->entry);
    names.push_back(escapeMarkup(s.row->entry->name));
  }
  openPopup(popups::OkCancel,
            {.title = L("SURE_FROM_ZOO_TITLE"),
             .body = fill(L(slots.size() == 5 ? "SURE_FROM_ZOO_BODY_FIVE" : "SURE_FROM_ZOO_BODY_SIX"), names),
             .ok = whileHere([this, chosen] {
               callback(chosen);
               after(50, [this] { close(); });
             })});
}
