#include "app/app.h"
#include "community/buttonreferral.h"
#include "community/buttontrain.h"
#include "community/visitorscontrols.h"
#include "ui/gallerypages.h"

static void showPieces(const galleryPage& page) {
  make<ButtonTrain>({.at = {.parent = page.paper}});
  page.paper->add<ButtonReferral>({.at = {.x = 200, .y = 62}});
  page.paper->add<wyndholmprofile>({.avatar = 503, .username = "Mimi", .hearts = 1219, .at = {.x = 480, .y = 240}});
  page.paper->add<wyndholmprofile>({.username = "Somebody with a very long name", .at = {.x = 480, .y = 400}});
}

static const galleryChapter here("community", [] { return std::vector<galleryEntry>{{"community", showPieces}}; });
