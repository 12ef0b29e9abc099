// Typed events: a listener names the event's struct, so a mistyped name does not compile.
#pragma once
#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>
#include "stage/span.h"

namespace stage {

namespace detail {
struct listening {
  lifespan span;
  std::function<void(void*)> call;
  bool cancelled = false;
  bool lasts() const { return !cancelled && span->lasts; }
};
}  // namespace detail

/// What `hear` returns: lets the listener stop before its object ends.
class listener {
 public:
  listener() = default;
  explicit listener(std::weak_ptr<detail::listening> l) : it(std::move(l)) {}
  void cancel() {
    if (auto l = it.lock()) l->cancelled = true;
    it.reset();
  }

 private:
  std::weak_ptr<detail::listening> it;
};

class bus {
 public:
  bus() = default;
  bus(const bus&) = delete;
  bus& operator=(const bus&) = delete;

  /// Calls every listener of E at once, in the order in which they began to listen. Listeners may change the event.
  template <class E>
  void post(E&& event) {
    auto& e = event;
    using T = std::remove_cvref_t<E>;
    if constexpr (std::is_const_v<std::remove_reference_t<E>>) {
      T copy = e;
      deliver(typeid(T), &copy);
    } else {
      deliver(typeid(T), &e);
    }
  }

  template <class E, class F>
  listener add(const lifespan& span, F f) {
    auto l = std::make_shared<detail::listening>();
    l->span = span;
    l->call = [f = std::move(f)](void* e) mutable {
      if constexpr (std::is_invocable_v<F&, E&>)
        f(*static_cast<E*>(e));
      else
        f();
    };
    enrol(typeid(E), l);
    return listener(l);
  }

 private:
  struct circle {
    std::vector<std::shared_ptr<detail::listening>> all;
    int calling = 0;  // events under way: until they are through, nobody is struck off
    void strikeOff();
  };
  void enrol(std::type_index type, std::shared_ptr<detail::listening> l);
  void deliver(std::type_index type, void* event);
  std::unordered_map<std::type_index, circle> heard;
};

/// The bus on which the whole game posts.
bus& applicationBus();
template <class E>
void post(E&& event) {
  applicationBus().post(std::forward<E>(event));
}

}  // namespace stage
