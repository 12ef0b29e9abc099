#include "ui/webpage.h"
#include "framework/localizer.h"
#include "stage/device.h"
#include "ui/popups.h"

static void tell(const char* body) { openPopup(popups::Ok, {.title = L("noWebPageTitle"), .body = L(body)}); }

bool openWebPage(const std::string& address) {
  if (!address.empty() && stage::device::openLink(address, [] { tell("noBrowserBody"); })) return true;
  tell(address.empty() ? "noWebPageBody" : "noBrowserBody");
  return false;
}
