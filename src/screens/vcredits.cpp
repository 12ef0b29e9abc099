#include "screens/vcredits.h"
#include <fmt/format.h>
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

/// The text begins after the last colon that is not the line's end.
std::vector<creditsLine> readCredits(const std::string& file) {
  std::vector<creditsLine> out;
  for (auto& line : split(file, "\n")) {
    const auto colon = line.size() < 3 ? std::string::npos : line.rfind(':', line.size() - 2);
    if (colon == std::string::npos || colon == 0) continue;
    const std::string form = line.substr(0, colon);
    out.push_back({form == "H1" || form == "h1", line.substr(colon + 1)});
  }
  return out;
}

namespace {

class vCredits : public vUsersListBase {
 public:
  explicit vCredits(const viewArgs& a) : vUsersListBase(a, {.viewTitle = L("creditsTitleText")}) {
    const double left = (scrollViewWidth - AS::w80) / 2;
    write({.text = fmt::format("v{}", Application::version), .font = face::Andes, .size = 32}, left, 10);
    double y = 0;
    for (auto& line : readCredits(files::resource("credits.txt").value_or(""))) {
      write({.text = localizer().has(line.text) ? L(line.text) : line.text,
             .font = line.heading ? face::AndesExtraBold : face::Andes,
             .size = line.heading ? 48. : 32.,
             .width = AS::w80},
            left, y);
      y += line.heading ? 60 : 48;
    }
    scrollView->setScrollHeight(y);
  }

 protected:
  void onStart() override {
    APP->hideLoad({}, B.appMinLoadSpinTime);
    APP->AT("viewcredits");
    startDone();
  }

 private:
  void write(label::Args text, double left, double top) {
    text.align = alignment::left;
    text.ink = ink;
    text.at = {.parent = scrollView->content(), .x = left, .y = top};
    const auto block = make<label>(text);
    block->anchorX = block->anchorY = 0;
  }
};

const viewEntry vCreditsEntry("vCredits", makeView<vCredits>);

}  // namespace
