#include <SDL2/SDL_timer.h>
#include "framework/log.h"
#include "framework/logconsole.h"
#include "framework/remoteaccel.h"
#include "onstage.h"

using namespace stage;

namespace {
struct wired : onStage {
  /// Lets frames pass until something is so, for the network takes its time.
  template <class F>
  bool until(F so) {
    for (int i = 0; i < 2000; ++i) {
      if (so()) return true;
      frames(1);
      SDL_Delay(1);
    }
    return false;
  }
};
}  // namespace

TEST_CASE_FIXTURE(wired, "a console on the desk reads the log") {
  const auto before = Log::debugLevel;
  Log::debugLevel = logLevel::info;
  lineListener desk("127.0.0.1", 0);
  const auto log = make<lvLumivar>({.app = {{"name", "game"}}});
  CHECK_FALSE(log->connect("..", 1));
  Log::info("too early");
  REQUIRE(log->connect("127.0.0.1", desk.port()));
  CHECK_FALSE(log->connect("127.0.0.1", desk.port()));

  std::unique_ptr<lineSocket> console;
  REQUIRE(until([&] { return (console = desk.accept()) != nullptr; }));
  std::vector<nlohmann::json> read;
  auto listen = [&](std::size_t n) {
    return until([&] {
      console->serve([&](auto& line) { read.push_back(nlohmann::json::parse(line)); });
      return read.size() >= n;
    });
  };
  REQUIRE(listen(2));
  CHECK(read[0] == nlohmann::json{{"cname", "init"}, {"app", {{"name", "game"}}}, {"mods", nullptr}});
  Log::warn("An egg \"{}\"\nhas fallen", "Bo");
  REQUIRE(listen(3));
  CHECK(read[2] == nlohmann::json{{"cname", "log"}, {"message", "An egg \"Bo\"\nhas fallen"}, {"level", 2}});

  std::string answer;
  log->hear<lvLogEvent>([&](auto& e) { answer = e.message; });
  console->send("hello");
  CHECK(until([&] {
    console->serve([](auto&) {});
    return answer == "Data: hello";
  }));
  console.reset();
  CHECK(until([&] { return !log->isConnected(); }));
  Log::debugLevel = before;
}

TEST_CASE_FIXTURE(wired, "the older console also reads what was logged while it connected") {
  lineListener desk("127.0.0.1", 0);
  const auto log = make<lvClient>({.app = "game"});
  Log::error("before");
  REQUIRE(log->connect("127.0.0.1", desk.port()));
  Log::error("meanwhile");
  std::unique_ptr<lineSocket> console;
  REQUIRE(until([&] { return (console = desk.accept()) != nullptr; }));
  std::vector<nlohmann::json> read;
  CHECK(until([&] {
    console->serve([&](auto& line) { read.push_back(nlohmann::json::parse(line)); });
    return read.size() == 2;
  }));
  CHECK(read[0]["message"] == "meanwhile");
  CHECK(read[1]["cname"] == "init");
}

TEST_CASE_FIXTURE(wired, "a tool feeds lines into the game; the last one who came is heard") {
  std::string heard;
  const auto server = make<qvRemoteAccel>({.port = 0, .onRead = [&](auto& line) { heard += line + "|"; }});
  REQUIRE(server->listening());
  auto first = lineSocket::to("127.0.0.1", server->port());
  first->send("0.1 0.2");
  first->send("");
  first->send("0.3 0.4");
  auto served = [&](lineSocket& s, const std::string& goal) {
    return until([&] {
      s.serve([](auto&) {});
      return heard == goal;
    });
  };
  CHECK(served(*first, "0.1 0.2|0.3 0.4|"));
  auto second = lineSocket::to("127.0.0.1", server->port());
  second->send("x");
  CHECK(served(*second, "0.1 0.2|0.3 0.4|x|"));
  second.reset();
  frames(5);
  auto third = lineSocket::to("127.0.0.1", server->port());
  third->send("y");
  CHECK(served(*third, "0.1 0.2|0.3 0.4|x|y|"));
  const auto same = make<qvRemoteAccel>({.port = server->port()});
  CHECK_FALSE(same->listening());
}
