#include "screens/workshop/imgsplash.h"
#include "app/app.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "framework/view.h"
#include "stage/image.h"

namespace {

class imgSplash : public qvViewBase {
 public:
  explicit imgSplash(const viewArgs& a) : qvViewBase(a), wish(a.as<splashWish>()) {
    const auto picture = ui->add<image>({.file = wish.img, .at = {.x = AS::w50, .y = AS::h50, .scale = wish.imgscale}});
    if (picture->missing()) Log::error("WOAH! No img: {}", wish.img);
  }

 protected:
  void onStart() override {
    after(wish.delay, [] { APP->gotoView("NEXT"); });
    startDone();
  }

 private:
  const splashWish wish;
};

const viewEntry imgSplashEntry("imgSplash", makeView<imgSplash>);

}  // namespace
