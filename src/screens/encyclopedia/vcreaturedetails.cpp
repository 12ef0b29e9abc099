// The encyclopedia's page of one kind of creature: its picture, its story, its gift, its egg and its personality.
#include "data/critterdata.h"
#include "egg/eggshell.h"
#include "egg/personalityemblem.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "screens/encyclopedia/creaturepage.h"
#include "ui/backdrop.h"
#include "ui/inks.h"

namespace {

const std::string detailArt = "art/menus/CreatureDetail/";

class vCreatureDetails : public creaturePage {
 public:
  explicit vCreatureDetails(const viewArgs& a) : creaturePage(a, a.as<kindPageWish>().kind) {
    constexpr double podium = 200;  // right of the picture's middle
    ui->add<backdrop>({.file = detailArt + "critterBG.png", .whenWide = 1, .aside = podium});
    const auto picture = addPortrait(430, 525);
    picture->anchorX = picture->anchorY = 1;
    picture->x = AS::width - 16, picture->y = AS::h90;
    addStrip(*ui, detailArt + "critterFG.png", AS::height);

    const double right = picture->boundsInParent().left;
    beginColumn();
    write({.text = L("critTitle_" + def.id), .size = 40, .mostWide = AS::w70});
    write({.text = L("critDesc_" + def.id),
           .font = face::AndesExtraBold,
           .size = 32,
           .width = right - margin,
           .mostHigh = 230},
          15);
    writeGift(25, right);

    const point nest = addPanel("hatchesFrom", margin);
    const double scale = 80 / (eggshell::height + 25);
    make<tumbkinactor>({.eggtype = def.egg,
                        .noShadow = true,
                        .nospinner = true,
                        .at = {.parent = column, .x = nest.x, .y = nest.y + 42, .scale = scale}})
        ->update();
    if (def.id != "tutorial") {
      const point at = addPanel("adoptPersonalityTitle", margin + 246);
      column->add<personalityemblem>({.kind = def.id, .at = {.x = at.x, .y = at.y, .id = "emblem"}});
    }
    if (fromView == "encyclopedia") addBackButton(*ui, goBack, 1.5);
  }

 private:
  /// Answers the place for its picture.
  point addPanel(const char* token, double left) {
    const auto panel = column->add<image>({.file = detailArt + "hatchesfrom.png", .at = {.x = left}});
    panel->anchorX = 0;
    panel->y = pen + 10 + panel->height() / 2;
    const auto text = column->add<label>(
        {.text = L(token), .font = face::Andes, .size = 26, .ink = inks::text, .at = {.x = left + 80, .y = panel->y}});
    text->shrinkTo(130);
    if (const auto neighbour = std::exchange(caption, text)) {
      const double size = std::min(neighbour->size(), text->size());
      neighbour->setSize(size), text->setSize(size);
    }
    return {left + panel->width() - 48, panel->y};
  }

  std::shared_ptr<label> caption;  // of the last panel
};

const viewEntry vCreatureDetailsEntry("vCreatureDetails", makeView<vCreatureDetails>);

}  // namespace
