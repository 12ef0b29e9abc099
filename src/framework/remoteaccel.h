// Lets a tool on the developer's desk feed the running game with lines of text, such as readings of a real device's
// tilt. Nothing in the game uses it.
#pragma once
#include <functional>
#include "framework/linesocket.h"
#include "stage/life.h"

class qvRemoteAccel : public stage::life {
 public:
  struct Args {
    std::string address = "127.0.0.1";
    int port = 8997;
    std::function<void(const std::string&)> onRead;  // gets every line that is not empty; else the terminal does
  };
  /// Listens at once; `listening` tells whether it could.
  explicit qvRemoteAccel(const Args& a);
  bool listening() const { return server != nullptr; }
  int port() const { return server ? server->port() : 0; }
  void closeclient() { client.reset(); }
  void close();

 protected:
  void onDestroy() override { close(); }

 private:
  void poll();
  void letIn();
  const std::function<void(const std::string&)> onRead;
  std::unique_ptr<lineListener> server;
  std::unique_ptr<lineSocket> client;  // the last one who came
};
