#include "ui/webpage.h"
#include "framework/localizer.h"
#include "stage/device.h"
#include "ui/popups.h"

bool openWebPage(const std::string& address) {
  if (!address.empty() && stage::device::openLink(address)) return true;
  openPopup(popups::Ok, {.title = L("noWebPageTitle"), .body = L(address.empty() ? "noWebPageBody" : "noBrowserBody")});
  return false;
}
