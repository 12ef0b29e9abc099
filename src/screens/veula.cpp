// The licence agreement, as it stands in the file that comes with the game.
#include "app/app.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "framework/lvutil.h"
#include "stage/files.h"
#include "stage/label.h"
#include "stage/scrollview.h"
#include "ui/listview.h"

namespace {

class vEula : public vUsersListBase {
 public:
  explicit vEula(const viewArgs& a)
      : vUsersListBase(a, {.viewTitle = L("eulaTitle"), .titleSize = 35, .titleTop = 28, .scrollViewHeight = 520}) {
    double y = 0;
    for (auto& line : split(files::resource("eula_en.txt").value_or(""), "\n")) {
      const auto block = make<label>({.text = line,
                                      .font = face::Andes,
                                      .size = 18,
                                      .width = AS::w80,
                                      .align = alignment::left,
                                      .ink = ink,
                                      .at = {.parent = scrollView->content(), .x = scrollViewWidth / 2, .y = y}});
      block->anchorY = 0;
      y += std::max(block->height(), fonts::lineHeight(face::Andes, 18));
    }
    scrollView->setScrollHeight(y);
  }

 protected:
  void onStart() override {
    APP->hideLoad({}, B.appMinLoadSpinTime);
    startDone();
  }
  /// The title asks at once again when it is still not accepted.
  viewArgs goingBack() const override { return {.fromView = "vieweula"}; }
};

const viewEntry vEulaEntry("vEula", makeView<vEula>);

}  // namespace
