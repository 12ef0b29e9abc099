// Lines of text over TCP, for tools on the developer's desk. Nothing here ever holds a frame. No player reaches it:
// only the log console and the remote tilt use it.
#pragma once
#include <memory>
#include <string>
#include <vector>

/// One end of a connection.
class lineSocket {
 public:
  enum class states { connecting, connected, closed };
  /// Throws std::runtime_error when there is no way to that address.
  static std::unique_ptr<lineSocket> to(const std::string& address, int port);
  explicit lineSocket(int handle, states state = states::connected) : handle(handle), now(state) {}
  ~lineSocket();
  lineSocket(const lineSocket&) = delete;
  lineSocket& operator=(const lineSocket&) = delete;

  states state() const { return now; }
  /// "127.0.0.1:8997"
  std::string peer() const;
  void send(const std::string& line);
  /// Writes what the other end takes, and answers the whole lines that have come.
  std::vector<std::string> serve();

 private:
  void read();
  void write();
  const int handle;
  states now;
  std::string out, in;
};

/// Waits for connections.
class lineListener {
 public:
  /// Port 0 takes a free one. Throws std::runtime_error when it can't listen: "bind error: …" or "listen error: …".
  lineListener(const std::string& address, int port);
  ~lineListener();
  lineListener(const lineListener&) = delete;
  lineListener& operator=(const lineListener&) = delete;
  int port() const { return number; }
  /// The next one who has come, if any. Throws std::runtime_error when he can't be let in.
  std::unique_ptr<lineSocket> accept();

 private:
  int handle = -1, number = 0;
};
