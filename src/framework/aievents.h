// Events whose names are texts, for what is written outside the program. Nothing in the game uses them: its own events
// have types (stage/bus.h).
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

struct qvAIEvent {
  std::string name = "ai";
  int priority = 1;
  bool cancelled = false;
  int bid = 0;
  nlohmann::json more;  // what else it tells
};

class qvAIEventDispatcher {
 public:
  using listener = std::shared_ptr<const std::function<void(qvAIEvent&)>>;

  /// Who is added twice is called twice.
  void addEventListener(const std::string& name, const listener& l) {
    if (!destroyed) listeners[name].push_back(l);
  }
  void removeEventListener(const std::string& name, const listener& l) {
    const auto all = listeners.find(name);
    if (all == listeners.end()) return;
    const auto one = std::find(all->second.begin(), all->second.end(), l);
    if (one != all->second.end()) all->second.erase(one);
    if (all->second.empty()) listeners.erase(all);
  }
  bool hasEventListener(const std::string& name) const { return listeners.contains(name); }
  /// In the order in which they were added, and `done` last. Without a listener it isn't called either.
  void dispatchEvent(qvAIEvent event, const std::function<void(qvAIEvent&)>& done = {}) {
    const auto found = listeners.find(event.name);
    if (found == listeners.end()) return;
    const auto all = found->second;  // they may come and go meanwhile
    for (auto& l : all) (*l)(event);
    if (done) done(event);
  }
  /// From now on nobody is heard or called.
  void destroy() {
    destroyed = true;
    listeners.clear();
  }

 private:
  std::map<std::string, std::vector<listener>> listeners;
  bool destroyed = false;
};
