#include "app/secrets.h"
#include "framework/fields.h"
#include "stage/files.h"

namespace {
/// The parser's own message would quote the file.
serviceSecrets read() {
  const std::string file = "data/secrets.json";
  const auto bytes = stage::files::read(stage::files::where().resources / file);
  if (!bytes) throw dataError(file, "is missing");
  const json all = json::parse(*bytes, nullptr, false);
  if (!all.is_object()) throw dataError(file, "can't be read");
  if (!all.contains("services")) throw dataError(file + ".services", "is missing");
  serviceSecrets s;
  fieldReader::read(all["services"], s, file + ".services");
  return s;
}
}  // namespace

const serviceSecrets& secrets() {
  static const serviceSecrets s = read();
  return s;
}
