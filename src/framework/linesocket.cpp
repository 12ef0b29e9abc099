#include "framework/linesocket.h"
#include <fcntl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>
#include <cerrno>
#include <cstring>
#include <stdexcept>

namespace {

using addresses = std::unique_ptr<addrinfo, decltype(&freeaddrinfo)>;

addresses find(const std::string& address, int port, int flags) {
  addrinfo wanted{}, *found = nullptr;
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  wanted.ai_flags = flags;
  if (const int e = getaddrinfo(address.c_str(), std::to_string(port).c_str(), &wanted, &found))
    throw std::runtime_error(gai_strerror(e));
  return {found, freeaddrinfo};
}

int open(const addrinfo& a) {
  const int handle = socket(a.ai_family, a.ai_socktype | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (handle < 0) throw std::runtime_error(std::strerror(errno));
  const int on = 1;
  setsockopt(handle, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on);
  setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  return handle;
}

/// Address and port of one end of a connection.
std::pair<std::string, std::string> endOf(int handle, decltype(getpeername)* which) {
  sockaddr_storage end{};
  socklen_t size = sizeof end;
  char host[64] = "", service[16] = "0";
  which(handle, reinterpret_cast<sockaddr*>(&end), &size);
  getnameinfo(reinterpret_cast<sockaddr*>(&end), size, host, sizeof host, service, sizeof service,
              NI_NUMERICHOST | NI_NUMERICSERV);
  return {host, service};
}

bool ready(int handle, short what) {
  pollfd p{handle, what, 0};
  return poll(&p, 1, 0) > 0;
}

bool later() { return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR; }

}  // namespace

std::unique_ptr<lineSocket> lineSocket::to(const std::string& address, int port) {
  const auto where = find(address, port, 0);
  auto made = std::make_unique<lineSocket>(open(*where), states::connecting);
  if (connect(made->handle, where->ai_addr, where->ai_addrlen) == 0)
    made->now = states::connected;
  else if (errno != EINPROGRESS)
    throw std::runtime_error(std::strerror(errno));
  return made;
}

lineSocket::~lineSocket() { close(handle); }

std::string lineSocket::peer() const {
  const auto [host, service] = endOf(handle, getpeername);
  return host + ":" + service;
}

void lineSocket::send(const std::string& line) {
  if (now != states::closed) out += line + "\r\n";
}

std::vector<std::string> lineSocket::serve() {
  if (now == states::connecting && ready(handle, POLLOUT)) {
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(handle, SOL_SOCKET, SO_ERROR, &error, &size);
    now = error ? states::closed : states::connected;
  }
  if (now != states::connected) return {};
  write();
  read();
  std::vector<std::string> lines;
  for (auto end = in.find('\n'); end != std::string::npos; end = in.find('\n')) {
    std::string line = in.substr(0, end);
    in.erase(0, end + 1);
    if (line.ends_with('\r')) line.pop_back();
    lines.push_back(std::move(line));
  }
  return lines;
}

void lineSocket::write() {
  while (!out.empty()) {
    const auto n = ::send(handle, out.data(), out.size(), MSG_NOSIGNAL);
    if (n < 0) {
      if (!later()) now = states::closed;
      return;
    }
    out.erase(0, static_cast<std::size_t>(n));
  }
}

void lineSocket::read() {
  char piece[4096];
  for (;;) {
    const auto n = recv(handle, piece, sizeof piece, 0);
    if (n > 0) {
      in.append(piece, static_cast<std::size_t>(n));
      continue;
    }
    if (n == 0 || !later()) now = states::closed;
    return;
  }
}

lineListener::lineListener(const std::string& address, int port) {
  const auto where = find(address, port, AI_PASSIVE);
  handle = open(*where);
  const bool bound = bind(handle, where->ai_addr, where->ai_addrlen) == 0;
  if (!bound || listen(handle, 1)) {
    const std::string reason = std::strerror(errno);
    close(handle);
    throw std::runtime_error((bound ? "listen error: " : "bind error: ") + reason);
  }
  number = std::stoi(endOf(handle, getsockname).second);
}

lineListener::~lineListener() { close(handle); }

std::unique_ptr<lineSocket> lineListener::accept() {
  const int client = accept4(handle, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
  if (client < 0 && !later()) throw std::runtime_error(std::strerror(errno));
  return client < 0 ? nullptr : std::make_unique<lineSocket>(client);
}
