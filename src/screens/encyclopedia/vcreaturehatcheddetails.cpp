// The page of one creature that the player has hatched: its picture, a framed one of the egg that it once was, and its
// gift; for one in a yard, how long it is to the next.
#include "app/app.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "data/eggmanager.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/wishes/creaturepage.h"
#include "egg/personalityemblem.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "screens/encyclopedia/creaturepage.h"
#include "stage/clock.h"
#include "ui/backdrop.h"

namespace {

const std::string hatchedArt = "art/menus/HatchedCreatureDetail/";
constexpr point frameAt{334, -164};  // from the middle of the backdrop

class vCreatureHatchedDetails : public creaturePage {
 public:
  explicit vCreatureHatchedDetails(const viewArgs& a)
      : creaturePage(a, a.as<creaturePageWish>().critter->id), data(a.as<creaturePageWish>().critter) {
    showEgg();
    const auto picture = addPortrait(420, 385);
    picture->x = AS::w55 + 20, picture->y = AS::h70 - 24;

    beginColumn();
    write({.text = data->name, .size = 40, .mostWide = 600});
    write({.text = L("critTitle_" + def.id), .font = face::AndesExtraBold, .size = 30, .mostWide = 590}, 0, 10);
    write({.text = L("critDesc_" + def.id), .font = face::AndesExtraBold, .size = 24, .width = 590, .mostHigh = 140},
          15, 10);
    writeGift(15, picture->boundsInParent().left);
    showGift();

    addBackButton(
        *ui, fromView == "encyclopedia" ? goBack : [] { APP->loadView("vBackyard", {}, {}, true); });
  }

  void update() override {
    creaturePage::update();
    if (clock::wall() % 60 == 0) updateGiftTime();
  }

 protected:
  void onDestroy() override {
    APP->manager->unloadEgg(data->egg_id);
    creaturePage::onDestroy();
  }

 private:
  /// It stands behind the backdrop, and is seen through the frame that is painted on that.
  void showEgg() {
    const auto behind = ui->add<group>({.at = {.x = AS::w50, .y = AS::sceneryY}});
    const auto picBG =
        behind->add<image>({.file = hatchedArt + "pictureframebg.png", .at = {.x = frameAt.x, .y = frameAt.y}});
    ui->add<steadyBackdrop>({.file = *houseType("standard").backyard.critterBackground.at(APP->session.houseMonth)});
    const auto before = ui->add<group>({.at = {.x = behind->x, .y = behind->y}});

    const box frame = picBG->boundsInParent();
    const auto egg = APP->manager->loadEgg(data->egg_id);
    const std::string date =
        egg ? clock::format(L("hatchDateFormat").c_str(), std::llround(egg->hatchTime())) : L("critInfoNoLoadEgg");
    addShadowed(*before, {.text = date,
                          .font = face::Andes,
                          .size = 24,
                          .mostWide = frame.width(),
                          .anchor = {.5, 0},
                          .at = {.x = frameAt.x, .y = frame.bottom + 24}});
    if (!egg) return Log::info("Unable to load egg with id: {}", data->egg_id);

    const auto actor = getActor(egg, {.at = {.parent = behind, .x = frameAt.x, .y = frame.bottom - 10, .scale = .33}});
    actor->update();
    if (egg->bodydata().tutorial) return;
    before->add<personalityemblem>({.source = egg, .at = {.x = frame.left + 40, .y = frame.top + 40, .id = "emblem"}});
  }

  void showGift() {
    const bool atHome = data->slot > 0;  // else there is no time to write on the plate
    const auto giftbox =
        column->add<image>({.file = atHome ? hatchedArt + "giftbox.png" : "art/menus/achievements/reward_container.png",
                            .at = {.x = margin}});
    giftbox->anchorX = 0;
    giftbox->y = pen + 20 + giftbox->height() / 2;
    const place at{.parent = column, .x = margin + 55, .y = giftbox->y};
    if (def.gift.item.empty())
      fitInto(*make<image>({.file = "art/menus/bank/b1.png", .at = at}), 80, 80);
    else if (const auto item = loadDatabaseForId(def.gift.item))
      fitInto(*ItemBase(item).getIcon(at), 80, 80);

    if (!atHome) return;
    countdown = column->add<group>({.at = {.x = margin + 176, .y = giftbox->y}});
    updateGiftTime();
  }

  void updateGiftTime() {
    if (!countdown) return;
    countdown->clear();
    addShadowed(*countdown, {.text = minutesText((data->timestamp - wallTime()) / 60),
                             .font = face::Andes,
                             .size = 24,
                             .mostWide = 136,
                             .anchor = {.5, .5}});
  }

  const std::shared_ptr<CritterRecord> data;
  std::shared_ptr<group> countdown;  // of a creature that lives in a yard
};

const viewEntry vCreatureHatchedDetailsEntry("vCreatureHatchedDetails", makeView<vCreatureHatchedDetails>);

}  // namespace
