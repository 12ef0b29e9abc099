// Lines of text to and from another program. The log tells what becomes of the connection. Only the log console uses
// it.
#pragma once
#include <functional>
#include "framework/linesocket.h"
#include "stage/life.h"

class lvTCPClient : public stage::life {
 public:
  enum class states { off = 1, connecting, connected };
  struct Args {
    double timeout = 7000;  // milliseconds for a connection to come up
    std::function<void(lvTCPClient& client, states now, states before)> stateCallback;
    std::function<void(const std::string& line)> readCallback;
  };
  explicit lvTCPClient(const Args& a) : args(a) {
    eachFrame([this] { poll(); });
  }

  /// The reason why it can't; empty when the connection is on its way. One that there is must end first, unless `force`
  /// ends it.
  std::string connect(const std::string& address, int port, bool force = false);
  /// Lost before the first call of `connect` and after `close`.
  void send(const std::string& text);
  void close();
  states getState() const { return state; }
  /// "timeout" after a connection has not come up in time.
  const std::string& lasterror() const { return error; }

 protected:
  void onDestroy() override { close(); }

 private:
  void poll();
  void enter(states next, const char* told);
  const Args args;
  std::shared_ptr<lineSocket> socket;
  states state = states::off;
  std::string where, error;
  double since = 0;
};
