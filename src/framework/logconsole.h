// Sends everything that is logged to a console on the developer's desk, a JSON record a line. Nothing in the game uses
// it.
#pragma once
#include <nlohmann/json.hpp>
#include "framework/linesocket.h"
#include "stage/life.h"

struct consoleArgs {
  nlohmann::json app, mods;  // how the application introduces itself
};

class lvLumivar : public stage::life {
 public:
  using Args = consoleArgs;
  explicit lvLumivar(const Args& a);

  /// False when it is connected or connecting already, or when there is no such address.
  bool connect(const std::string& host, int port);
  void disconnect();
  bool isConnected() const { return socket != nullptr; }
  /// Nothing is sent before the console has come up.
  void send(const nlohmann::json& record);

 protected:
  virtual void tell(const nlohmann::json& message) { send(message); }
  virtual const char* alreadyConnected() const { return "connect(ing|ed)"; }
  void onDestroy() override { disconnect(); }
  std::unique_ptr<lineSocket> socket;

 private:
  void poll();
  const nlohmann::json introduction;
  std::string where;
  double since = 0;
  bool introduced = false;
};

/// Its older twin: what is logged while it connects goes out before the introduction.
class lvClient : public lvLumivar {
 public:
  using lvLumivar::lvLumivar;
  void send(const nlohmann::json& record) = delete;
  /// Any message, to try the connection.
  void sendData();

 protected:
  void tell(const nlohmann::json& message) override;
  const char* alreadyConnected() const override { return "connected"; }
};
