#include "framework/logconsole.h"
#include <stdexcept>
#include "framework/log.h"
#include "stage/clock.h"

namespace {
std::string lineOf(const nlohmann::json& record) {
  return record.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

nlohmann::json logged(const std::string& message, int level) {
  return {{"cname", "log"}, {"message", message}, {"level", level}};
}
}  // namespace

lvLumivar::lvLumivar()
    : client(stage::make<lvTCPClient>(
          {.stateCallback =
               [this](auto&, auto now, auto) {
                 introduced = now == lvTCPClient::states::connected;
                 if (introduced) client->send(lineOf(introduction));
               },
           .readCallback = [](auto& line) { Log::logk(logLevel::info, "read", "Data: {}", line); }})) {}

void lvLumivar::init(const settings& s) {
  if (isInitialized()) return Log::warn("Lumivar: attempting to call init when already initialized.");
  if (!s.app.is_object()) throw std::invalid_argument("Lumivar: app settings does not contain valid 'app' table.");
  if (!s.mods.is_object()) throw std::invalid_argument("Lumivar: app settings does not contain valid 'mods' table.");
  introduction = {{"cname", "init"}, {"app", s.app}, {"mods", s.mods}};
  hear<lvLogEvent>([this](const lvLogEvent& e) {
    if (e.key.empty()) tell(logged(e.message, static_cast<int>(e.level)));
  });
}

bool lvLumivar::connect(const std::string& host, int port) {
  if (isConnected()) {
    Log::warn(alreadyConnected(), where);
    return false;
  }
  const std::string refusal = isInitialized() ? client->connect(host, port) : "not initialized";
  if (!refusal.empty()) {
    Log::warn("Lumivar: Socket didn't connect: '{}'", refusal);
    return false;
  }
  where = host + ":" + std::to_string(port);
  return true;
}

void lvLumivar::disconnect() {
  if (std::exchange(where, {}).empty()) return;
  client->close();
}

void lvLumivar::send(const nlohmann::json& record) {
  if (introduced) client->send(lineOf(record));
}

void lvClient::tell(const nlohmann::json& message) { client->send(lineOf(message)); }

void lvClient::sendData() { tell(logged("A message to try the connection", int(stage::random().whole(0, 3)))); }
