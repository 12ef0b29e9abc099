#include "screens/title/saveselector.h"
#include <fmt/format.h>
#include "app/textbox.h"
#include "app/tuning.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "stage/shape.h"
#include "ui/button.h"
#include "ui/inks.h"

saveSelector::saveSelector(const Args& a) : group({.at = a.at}), saves(a.saves) {
  const double reach = AS::w85 - AS::w50;
  const auto arrow = [&](const std::string& file, int step) {
    return add<button>({.defaultFile = "art/menus/" + file + ".png",
                        .rapidPress = true,
                        .onRelease = [this, step] { selectSave(index + step); },
                        .at = {.x = step * reach, .id = step > 0 ? "next" : "previous"}});
  };
  const auto right = arrow("yellowarrow", 1);
  arrow("yellowarrow_left", -1);

  const double width = 2 * (reach - right->width()), height = right->height();
  add<rectangle>({.width = width,
                  .height = height,
                  .corner = height / 8,
                  .look = {.fill = color{}, .stroke = color{.6f, .6f, .6f}, .strokeWidth = 5}});
  here = add<formattedText>({.text = fmt::format("{{{}}}", L("CLOUDSAVE_THIS_ONE")),
                             .font = face::AndesExtraBold,
                             .fontSize = B.CLOUDSAVE_THISONE_FONTSIZE,
                             .fontColor = {1, .85f, .2f},
                             .strokeWidth = 3,
                             .align = alignment::centre});
  here->fitInto(width - 30, 0);
  name = add<label>({.font = face::Andes, .size = B.CLOUDSAVE_DEVICE_FONTSIZE, .ink = inks::text, .at = {.y = -20}});
  date =
      add<label>({.font = face::Andes, .size = B.CLOUDSAVE_SAVEDATE_FONTSIZE, .ink = {.4f, .4f, .4f}, .at = {.y = 22}});
  selectSave(0);
}

void saveSelector::selectSave(int i) {
  const int last = static_cast<int>(saves.size());
  index = i > last ? 0 : i < 0 ? last : i;
  here->visible = index == 0;
  name->visible = date->visible = index > 0;
  if (index == 0) return;
  const auto& save = saves[static_cast<std::size_t>(index) - 1];
  name->write(truncated(save.description, face::Andes, B.CLOUDSAVE_DEVICE_FONTSIZE, 450));
  date->write(clock::format(L("CLOUDSAVE_SAVED_ON").c_str(), static_cast<std::int64_t>(save.modified)));
}
