#include "screens/workshop/eraseuserdata.h"
#include "app/app.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "framework/log.h"

void eraseUserData() {
  APP->manager->clearUserData([] {
    APP->session.user = APP->manager->currentuser;
    Log::info("New user created and set as default user! {}", APP->session.user->_id);
    APP->gotoView("vTitle");
  });
}
