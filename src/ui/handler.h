// What is called when the player answers. The function may leave out what it would be told, and may answer false or
// nothing: `.onRelease = [this] { leave(); }`.
#pragma once
#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>

template <class... A>
class handler {
 public:
  handler() = default;
  template <class F>
  requires(!std::same_as<std::remove_cvref_t<F>, handler> && (std::invocable<F&> || std::invocable<F&, A...>))
      handler(F f) {
    if constexpr (requires { f.target_type(); })
      if (!f) return;  // a std::function that holds none
    call = [f = std::move(f)]([[maybe_unused]] A... a) mutable {
      if constexpr (std::invocable<F&>)
        return answer(f);
      else
        return answer([&]() -> decltype(auto) { return f(std::forward<A>(a)...); });
    };
  }

  explicit operator bool() const { return static_cast<bool>(call); }
  /// False only when the function returns false.
  bool operator()(A... a) const { return !call || call(std::forward<A>(a)...); }

 private:
  template <class G>
  static bool answer(G&& g) {
    if constexpr (std::same_as<decltype(g()), bool>) {
      return g();
    } else {
      g();
      return true;
    }
  }
  std::function<bool(A...)> call;
};
