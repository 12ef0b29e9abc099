#include "data/old/mnnursery.h"
#include <cstdio>
#include "app/app.h"
#include "app/remote.h"
#include "framework/appconsts.h"

using nlohmann::json;

void mnnursery::request(const std::string& name, json fields, listener then) {
  fields["debug"] = APP && APP->netdebug;
  const message question{addonserverconfig().address(name), fields.dump()};
  post(question, [then = std::move(then)](int status, const std::string& text) {
    if (status == 0) return then({.errc = 1001});
    if (status != 200) {
      std::printf("Server Response:%d, %s\n", status, text.c_str());
      return then({.errc = 1002, .msg = std::to_string(status)});
    }
    const json data = json::parse(text, nullptr, false);
    if (data.is_discarded()) return then({.errc = 1003, .msg = "Bad JSON data returned."});
    then({.data = data});
  });
}

void mnnursery::updateInv(const json& data, listener then) {
  request("updateinv", {{"data", data}, {"deviceid", CONST::DEVICEID()}}, std::move(then));
}
void mnnursery::syncSession(const json& data, listener then) {
  request("syncsession", {{"data", data}, {"deviceid", CONST::DEVICEID()}}, std::move(then));
}
void mnnursery::checkoutEgg(const std::string& egg, listener then) {
  request("checkoutegg", {{"deviceid", CONST::DEVICEID()}, {"eggid", egg}, {"devicename", CONST::DEVICENAME()}},
          std::move(then));
}
void mnnursery::checkinEgg(const std::string& egg, listener then) {
  request("checkinegg", {{"deviceid", CONST::DEVICEID()}, {"eggid", egg}}, std::move(then));
}
void mnnursery::updateEgg(const json& data, listener then) {
  if (!data.is_object()) return then({.errc = 1000});
  request("updateegg", data, std::move(then));
}
void mnnursery::getNurseries(listener then) {
  request("nurseries", {{"deviceid", CONST::DEVICEID()}}, std::move(then));
}
void mnnursery::getNurseryState(const std::string& id, listener then) {
  if (id.empty()) return then({.errc = 1000});
  request("nursery", {{"id", id}}, std::move(then));
}
void mnnursery::initsession(listener then) {
  request("initsession", {{"deviceid", CONST::DEVICEID()}}, std::move(then));
}
