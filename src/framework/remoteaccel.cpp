#include "framework/remoteaccel.h"
#include "stage/report.h"

qvRemoteAccel::qvRemoteAccel(const Args& a) : onRead(a.onRead) {
  try {
    server = std::make_unique<lineListener>(a.address, a.port);
  } catch (const std::runtime_error& e) {
    stage::report(std::string("Socket server listen error: ") + e.what());
  }
  eachFrame([this] { poll(); });
}

void qvRemoteAccel::close() {
  client.reset();
  server.reset();
}

void qvRemoteAccel::poll() {
  if (!server) return;
  if (auto next = server->accept()) client = std::move(next);
  if (!client) return;
  std::vector<std::string> lines;  // the handler may close this server
  client->serve([&](const std::string& line) { lines.push_back(line); });
  if (client->state() == lineSocket::states::closed) client.reset();
  for (auto& l : lines)
    if (!l.empty() && onRead) onRead(l);
}
