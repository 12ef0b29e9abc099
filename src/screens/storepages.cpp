#include "screens/storepages.h"
#include <cstdlib>
#include "app/tuning.h"
#include "framework/appconsts.h"
#include "framework/log.h"
#include "ui/webpage.h"

static const std::string& ratePage() {
  const auto& d = device::about();
  if (CONST::ANDROID()) return d.appStore == "amazon" ? B.rateUsURLAmazon : B.rateUsURLAndroid;
  const auto digits = d.platformVersion.find_first_of("0123456789");
  const int major = digits == std::string::npos ? 0 : std::atoi(d.platformVersion.c_str() + digits);
  Log::debug("The platform's major version is {}", major);
  return major >= 7 ? B.rateUsURLiOS7 : B.rateUsURL;
}

bool openRatePage() {
  printo("rateUsURL");
  return openWebPage(ratePage());
}
bool openLikePage() { return openWebPage(B.likeUsURL); }
