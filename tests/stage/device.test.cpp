#include "stage/device.h"
#include <doctest/doctest.h>
#include <cstdlib>
#include "../freshfolders.h"

using namespace stage;

TEST_CASE("the device is the desktop unless it is told otherwise") {
  const freshFolders here;
  const std::string before = std::getenv("LC_ALL") ? std::getenv("LC_ALL") : "";
  struct {
    const char *locale, *language, *country;
  } cases[] = {{"de_AT.UTF-8", "de", "AT"},
               {"pt_BR", "pt", "BR"},
               {"es", "es", "US"},
               {"C.UTF-8", "en", "US"},
               {"POSIX", "en", "US"}};
  for (auto& c : cases) {
    setenv("LC_ALL", c.locale, 1);
    device::set({});
    CAPTURE(c.locale);
    CHECK(device::about().language == c.language);
    CHECK(device::about().country == c.country);
  }
  setenv("LC_ALL", before.c_str(), 1);

  const std::string id = device::about().id;
  CHECK(id.size() == 16);
  device::set({});
  CHECK(device::about().id == id);
  CHECK(device::freeDisk() > 0);

  device::set({.platform = device::platforms::ios, .id = "abc", .country = "AU", .freeDisk = 42});
  CHECK(device::about().id == "abc");
  CHECK(device::about().country == "AU");
  CHECK(device::freeDisk() == 42);
  device::set({});
}

TEST_CASE("only web and mail addresses are opened") {
  device::takeAsked();
  CHECK_FALSE(device::openLink("https://example.org/eggs?id=1"));  // asked for, but without a display no program opens
  device::openLink("mailto:egg@example.org");
  for (const char* bad :
       {"http://example.org", "file:///etc/passwd", "--help", "", "https://example.org/ x", "https://x\n"})
    CHECK_FALSE(device::openLink(bad));
  for (int i = 0; i < 3; ++i) device::vibrate();
  CHECK(device::takeAsked() ==
        std::vector<std::string>{"open https://example.org/eggs?id=1", "open mailto:egg@example.org", "vibrate"});
}
