/*
 * Listens on a socket and hands the lines that arrive to a handler, or prints them if none is
 * given. A poll in each frame first lets in a newcomer, then serves the current client.
 */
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

void qvRemoteAccel::letIn() {
  try {
    auto next = server->accept();
    if (!next) return;
    // A newcomer replaces the client before it, whose socket is released here.
    client = std::move(next);
    printo("Socket connected to: {}", client->peer());
  } catch (const std::runtime_error& e) {
    stage::report(std::string("Socket connection error: ") + e.what());
    closeclient();
  }
}

void qvRemoteAccel::poll() {
  if (!server) return;
  letIn();
  if (!client) return;
  const auto lines = client->serve();  // the handler may close this server
  if (client->state() == lineSocket::states::closed) {
    printo("Socket closing on read.");
    closeclient();
  }
  // Runs after the closing above, so the last lines of a client that has gone are still delivered.
  for (auto& l : lines)
    if (!l.empty()) onRead(l);
}
