#include "framework/remoteaccel.h"
#include "framework/lvutil.h"
#include "stage/report.h"

qvRemoteAccel::qvRemoteAccel(const Args& a)
    : onRead(a.onRead ? a.onRead : [](const std::string& line) { printo("UNCAUGHT DATA: {}", line); }) {
  try {
    server = std::make_unique<lineListener>(a.address, a.port);
    printo("Socket server listening on: {}:{}", a.address, server->port());
  } catch (const std::runtime_error& e) {
    stage::report(std::string("Socket server ") + e.what());
  }
  eachFrame([this] { poll(); });
}

void qvRemoteAccel::close() {
  closeclient();
  server.reset();
}

void qvRemoteAccel::poll() {
  if (!server) return;
  if (auto next = server->accept()) {
    client = std::move(next);
    printo("Socket connected to: {}", client->peer());
  }
  if (!client) return;
  std::vector<std::string> lines;  // the handler may close this server
  client->serve([&](const std::string& line) { lines.push_back(line); });
  if (client->state() == lineSocket::states::closed) {
    printo("Socket closing on read.");
    closeclient();
  }
  for (auto& l : lines)
    if (!l.empty()) onRead(l);
}
