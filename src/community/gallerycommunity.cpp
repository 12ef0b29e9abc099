#include "app/app.h"
#include "community/invitations/buttonreferral.h"
#include "community/invitations/dialogreward.h"
#include "community/station/buttontrain.h"
#include "community/visits/visitorscontrols.h"
#include "ui/addondialog.h"
#include "ui/gallerypages.h"

static void showPieces(const galleryPage& page) {
  make<ButtonTrain>({.at = {.parent = page.paper}});
  page.paper->add<ButtonReferral>({.at = {.x = 200, .y = 62}});
  page.paper->add<wyndholmprofile>({.avatar = 503, .username = "Mimi", .hearts = 1219, .at = {.x = 480, .y = 240}});
  page.paper->add<wyndholmprofile>({.username = "Somebody with a very long name", .at = {.x = 480, .y = 400}});
}

static std::vector<galleryEntry> pages() {
  return {{"community", showPieces},
          {"rewardReached", [](const galleryPage&) { APP->dialogs->open<dialogReward>({}); }},
          {"rewardLocked", [](const galleryPage&) {
             APP->dialogs->open<dialogReward>({.tier = {.invites = 2, .coins = 500, .reward = "tumbkin.egg.cloud"}});
           }}};
}

static const galleryChapter communityChapter("community", pages);
