// The addresses of the game's own web services. No player reaches it: only data/old/ uses it.
#pragma once
#include <fmt/format.h>
#include <string>
#include "app/tuning.h"

struct addonserverconfig {
  std::string SERVERROOT = B.SERVERROOT, PORT = ":5000";
  bool HTTPS = false, DEBUG = false;
  int version = 1;  // of the services

  /// "http://host:5000/ws1/nurseries.json/"
  std::string address(const std::string& name, const std::string& extension = "json") const {
    return fmt::format("http{}://{}{}/ws{}/{}.{}/", HTTPS ? "s" : "", SERVERROOT, PORT, version, name, extension);
  }
};
