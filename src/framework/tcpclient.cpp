#include "framework/tcpclient.h"
#include <stdexcept>
#include "framework/log.h"
#include "stage/clock.h"

namespace {
const char* nameOf(lvTCPClient::states s) {
  return s == lvTCPClient::states::off ? "off" : s == lvTCPClient::states::connecting ? "connecting" : "connected";
}
}  // namespace

std::string lvTCPClient::connect(const std::string& address, int port, bool force) {
  if (state != states::off) {
    if (!force) return "already connected";
    Log::info("TCPClient: socket connection being forced. [{}:{}]", address, port);
    close();
  }
  Log::debug("TCPClient: creating socket with IOtimeout of 0 and keepalive=true");
  Log::debug("TCPClient: attempting to connect to {}:{}", address, port);
  try {
    socket = lineSocket::to(address, port);
  } catch (const std::runtime_error& e) {
    return e.what();
  }
  where = address + ":" + std::to_string(port);
  since = stage::clock::now();
  const bool up = socket->state() == lineSocket::states::connected;
  enter(up ? states::connected : states::connecting, up ? "TCPClient: connected to {}" : "TCPClient: connecting to {}");
  return {};
}

void lvTCPClient::send(const std::string& text) {
  if (socket && !text.empty()) socket->send(text);
}

void lvTCPClient::close() {
  if (!std::exchange(socket, nullptr)) return;
  enter(states::off, "TCPClient: closing connection to {}");
}

/// Whoever hears of it may close the connection, or begin another.
void lvTCPClient::enter(states next, const char* told) {
  const states before = std::exchange(state, next);
  Log::info(told, where);
  Log::debug("TCPClient: state changed from '{}' to '{}'", nameOf(before), nameOf(next));
  if (state == next && args.stateCallback) args.stateCallback(*this, next, before);
}

void lvTCPClient::poll() {
  const auto served = socket;
  if (!served) return;
  const auto lines = served->serve();
  if (state == states::connecting && served->state() == lineSocket::states::connected) {
    enter(states::connected, "TCPClient: connected to {}");
  } else if (served->state() == lineSocket::states::connecting && stage::clock::now() - since > args.timeout) {
    error = "timeout";
    socket.reset();
    enter(states::off, "TCPClient: timedout while trying to connect to {}");
  }
  for (auto& line : lines)
    if (socket == served && args.readCallback) args.readCallback(line);
  if (socket == served && served->state() == lineSocket::states::closed) close();
}
