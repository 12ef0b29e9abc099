// For programs that measure: a figure is a ratio to a reference that ran beside it, so it holds on any machine.
//
//   int main() {
//     bench::figure("a thousand eggs against one", bench::ratio([&] { thousand(); }, [&] { one(); }), 1100);
//     return bench::result();
//   }
#pragma once
#include <algorithm>
#include <cstdio>
#include <ctime>
#include <string>
#include <type_traits>
#include <vector>

namespace bench {

inline bool passedLimit = false;

/// Processor time, the same however busy the machine is: of all threads, or of this one alone.
inline double spent(clockid_t of = CLOCK_PROCESS_CPUTIME_ID) {
  timespec t{};
  clock_gettime(of, &t);
  return static_cast<double>(t.tv_sec) + static_cast<double>(t.tv_nsec) * 1e-9;
}

/// What this thread spends on a call. Filling triangles is the graphics card's work; without one, other threads do it.
template <class F>
double own(F f) {
  const double begin = spent(CLOCK_THREAD_CPUTIME_ID);
  f();
  return spent(CLOCK_THREAD_CPUTIME_ID) - begin;
}

/// What a call costs, in seconds. A function that answers with a number has measured itself.
template <class F>
double cost(F& f) {
  if constexpr (std::is_same_v<std::invoke_result_t<F&>, double>) return f();
  const double begin = spent();
  f();
  return spent() - begin;
}

/// How much longer `ours` takes than `reference`. They run in turns, and only the quickest rounds count.
template <class F, class G>
double ratio(F ours, G reference, int rounds = 100) {
  std::vector<double> a, b;
  for (int i = -rounds / 10; i < rounds; ++i) {  // the first ones only warm up
    const double x = cost(ours), y = cost(reference);
    if (i >= 0) {
      a.push_back(x);
      b.push_back(y);
    }
  }
  auto quick = [](std::vector<double>& v) {
    const auto at = v.begin() + static_cast<std::ptrdiff_t>(v.size() / 20);
    std::nth_element(v.begin(), at, v.end());
    return *at;
  };
  return quick(a) / quick(b);
}

inline void figure(const std::string& name, double value, double limit) {
  const bool held = value <= limit;
  std::printf("%-72s %8.3g  limit %-6g %s\n", name.c_str(), value, limit, held ? "ok" : "PASSED ITS LIMIT");
  std::fflush(stdout);
  passedLimit = passedLimit || !held;
}

inline void skipped(const std::string& name, const std::string& why) {
  std::printf("%-72s skipped: %s\n", name.c_str(), why.c_str());
  std::fflush(stdout);
}

inline int result() { return passedLimit ? 1 : 0; }

}  // namespace bench
