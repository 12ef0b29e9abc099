#include "framework/fields.h"
#include "stage/files.h"

json readDataTree(const std::string& file) {
  const auto bytes = stage::files::read(stage::files::where().resources / file);
  if (!bytes) throw dataError(file, "is missing");
  try {
    return json::parse(*bytes, nullptr, true, true);
  } catch (const json::parse_error& e) {
    throw dataError(file, e.what());
  }
}
