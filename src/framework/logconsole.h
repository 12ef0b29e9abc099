// Sends everything that is logged to a console on the developer's desk, a JSON record a line. Nothing in the game uses
// it.
#pragma once
#include <nlohmann/json.hpp>
#include "framework/linesocket.h"
#include "stage/life.h"

class lvLumivar : public stage::life {
 public:
  struct Args {
    nlohmann::json app, mods;  // how the application introduces itself
  };
  explicit lvLumivar(const Args& a);

  /// False when it is connected or connecting already, or when there is no such address.
  bool connect(const std::string& host, int port);
  void disconnect();
  bool isConnected() const { return socket != nullptr; }
  /// Nothing is sent before the console has come up.
  void send(const nlohmann::json& record);

 protected:
  void onDestroy() override { disconnect(); }

 private:
  void poll();
  const nlohmann::json introduction;
  std::unique_ptr<lineSocket> socket;
  std::string where;
  double since = 0;
  bool introduced = false;
};
