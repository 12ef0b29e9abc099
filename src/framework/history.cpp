#include "framework/history.h"
#include "framework/log.h"

/// The entry whose place a view takes: that of a sister, or its own when it is opened twice in a row.
std::vector<historyEntry>::iterator viewHistory::replacedBy(const std::string& view) {
  for (auto& group : kin.sisters) {
    const auto belongs = [&](const std::string& v) { return std::find(group.begin(), group.end(), v) != group.end(); };
    if (belongs(view)) return std::find_if(past.begin(), past.end(), [&](auto& e) { return belongs(e.view); });
  }
  Log::debug("No tier information found for {}", view);
  return newest() == view ? past.end() - 1 : past.end();
}

void viewHistory::enter(const historyEntry& e) {
  if (!past.empty() && past.back().noHistory) past.pop_back();
  const auto passes = [this](const historyEntry& h) { return std::ranges::count(kin.passing, h.view) > 0; };
  if (!passes(e)) std::erase_if(past, passes);
  const auto place = replacedBy(e.view);
  if (place == past.end()) return past.push_back(e);
  if (place->view != e.view) *place = e;
  past.erase(place + 1, past.end());
}

std::optional<historyEntry> viewHistory::goBack() {
  if (past.size() < 2) return {};
  past.pop_back();
  return past.back();
}
