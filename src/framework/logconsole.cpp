#include "framework/logconsole.h"
#include "framework/log.h"
#include "stage/clock.h"

namespace {
constexpr double patience = 7000;  // milliseconds for a connection to come up

std::string lineOf(const nlohmann::json& record) {
  return record.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

nlohmann::json logged(const std::string& message, int level) {
  return {{"cname", "log"}, {"message", message}, {"level", level}};
}
}  // namespace

lvLumivar::lvLumivar(const Args& a) : introduction{{"cname", "init"}, {"app", a.app}, {"mods", a.mods}} {
  hear<lvLogEvent>([this](const lvLogEvent& e) {
    if (e.key.empty()) tell(logged(e.message, static_cast<int>(e.level)));
  });
  eachFrame([this] { poll(); });
}

bool lvLumivar::connect(const std::string& host, int port) {
  if (socket) {
    Log::warn("Lumivar: 'connect' called while already {} to {}", alreadyConnected(), where);
    return false;
  }
  where = host + ":" + std::to_string(port);
  try {
    socket = lineSocket::to(host, port);
  } catch (const std::runtime_error& e) {
    Log::warn("Lumivar: Socket didn't connect: '{}'", e.what());
    return false;
  }
  since = stage::clock::now();
  return true;
}

void lvLumivar::disconnect() {
  socket.reset();
  introduced = false;
}

void lvLumivar::send(const nlohmann::json& record) {
  if (introduced) socket->send(lineOf(record));
}

void lvLumivar::poll() {
  if (!socket) return;
  socket->serve([](const std::string& line) { Log::logk(logLevel::info, "read", "Data: {}", line); });
  const bool late = socket->state() == lineSocket::states::connecting && stage::clock::now() - since > patience;
  if (socket->state() == lineSocket::states::closed || late) {
    disconnect();
    Log::info("TCPClient: {} {}", late ? "timedout while trying to connect to" : "closing connection to", where);
  } else if (socket->state() == lineSocket::states::connected && !std::exchange(introduced, true)) {
    send(introduction);
    Log::info("TCPClient: connected to {}", where);
  }
}

void lvClient::tell(const nlohmann::json& message) {
  if (socket) socket->send(lineOf(message));
}

void lvClient::sendData() { tell(logged("A message to try the connection", int(stage::random().whole(0, 3)))); }
