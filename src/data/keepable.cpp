#include "data/keepable.h"
#include <algorithm>
#include <cmath>

using nlohmann::json;

namespace {

constexpr int deepest = 100;
const json nothing;

bool isText(const std::string& bytes) {
  if (std::all_of(bytes.begin(), bytes.end(), [](unsigned char c) { return c < 128; })) return true;
  try {
    return !json(bytes).dump().empty();
  } catch (const json::type_error&) {
    return false;
  }
}

bool isKeepable(const json& value, int depth) {
  if (value.is_number_float()) return std::isfinite(value.get<double>());
  if (value.is_string()) return isText(value.get_ref<const std::string&>());
  return !value.is_discarded() && depth < deepest;
}

bool mend(json& value, const json& saved, int depth) {
  if (!isKeepable(value, depth)) {
    value = saved;
    return true;
  }
  bool mended = false;
  if (value.is_array()) {
    for (std::size_t i = 0; i < value.size(); ++i)
      mended |= mend(value[i], saved.is_array() && i < saved.size() ? saved[i] : nothing, depth + 1);
  } else if (value.is_object()) {
    auto& fields = value.get_ref<json::object_t&>();
    mended = std::erase_if(fields, [](auto& field) { return !isText(field.first); }) > 0;
    for (auto& [key, field] : fields) mended |= mend(field, saved.contains(key) ? saved[key] : nothing, depth + 1);
  }
  return mended;
}

}  // namespace

bool makeKeepable(json& record, const json& saved) { return mend(record, saved, 0); }
