// Sends everything that is logged to a console on the developer's desk, a JSON record a line. Nothing in the game uses
// it.
#pragma once
#include <nlohmann/json.hpp>
#include "framework/tcpclient.h"

class lvLumivar : public stage::life {
 public:
  lvLumivar();

  struct settings {
    nlohmann::json app, mods;  // how the application introduces itself
  };
  /// Begins to listen to the log. Once; throws std::invalid_argument when one of the two is no record.
  void init(const settings& s);
  bool isInitialized() const { return !introduction.is_null(); }
  /// False when there is no such address, and from one call that succeeded until `disconnect`.
  bool connect(const std::string& host, int port);
  void disconnect();
  /// Also when the console has gone since.
  bool isConnected() const { return !where.empty(); }
  /// Nothing is sent before the introduction.
  void send(const nlohmann::json& record);

 protected:
  virtual void tell(const nlohmann::json& message) { send(message); }
  virtual const char* alreadyConnected() const {
    return "Lumivar: 'connect' called while already connect(ing|ed) to {}";
  }
  void onDestroy() override { client->destroy(); }
  std::shared_ptr<lvTCPClient> client;

 private:
  nlohmann::json introduction;
  std::string where;
  bool introduced = false;
};

/// Its older twin: what is logged while it connects goes out before the introduction.
class lvClient : public lvLumivar {
 public:
  void send(const nlohmann::json& record) = delete;
  /// Any message, to try the connection.
  void sendData();

 protected:
  void tell(const nlohmann::json& message) override;
  const char* alreadyConnected() const override { return "Lumivar: 'connect' called while already connected to {}"; }
};
