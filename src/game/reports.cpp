#include "app/analytics.h"
#include "app/store.h"
#include "framework/fields.h"
#include "game/workings.h"

void Application::AT(const std::string& event) { AT(event, json::object()); }

void Application::AT(const std::string& event, json parameters) {
  const auto it = AE.find(event);
  if (it == AE.end()) return;
  parameters["deviceID"] = getLSItem("deviceid", "");
  analytics::log((env > ENV_BETA ? "debug_" : "") + it->second, parameters);
}
