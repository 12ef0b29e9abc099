#include <SDL2/SDL_timer.h>
#include "framework/log.h"
#include "framework/logconsole.h"
#include "framework/remoteaccel.h"
#include "framework/sprite.h"
#include "onstage.h"

using namespace stage;

namespace {
using nlohmann::json;

struct wired : onStage {
  const logLevel before = std::exchange(Log::debugLevel, logLevel::info);
  const std::shared_ptr<life> ear = makeFrom<qvSpriteBase>(place{});
  ~wired() { Log::debugLevel = before; }
  /// Everything that comes down a line until it has brought so much.
  bool read(lineSocket& from, std::vector<json>& into, std::size_t much) {
    return until([&] {
      for (auto& line : from.serve()) into.push_back(json::parse(line));
      return into.size() >= much;
    });
  }
  std::unique_ptr<lineSocket> caller(lineListener& at) {
    std::unique_ptr<lineSocket> one;
    REQUIRE(until([&] { return (one = at.accept()) != nullptr; }));
    return one;
  }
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
  lineListener desk("127.0.0.1", 0);
  const auto log = make<lvLumivar>();
  CHECK_FALSE(log->connect("127.0.0.1", desk.port()));
  CHECK_THROWS_WITH(log->init({.app = "game"}), "Lumivar: app settings does not contain valid 'app' table.");
  CHECK_THROWS_WITH(log->init({.app = json::object()}), "Lumivar: app settings does not contain valid 'mods' table.");
  log->init({.app = {{"name", "game"}}, .mods = json::object()});
  log->init({.app = {{"name", "other"}}, .mods = json::object()});
  CHECK_FALSE(log->connect("..", 1));
  Log::info("too early");
  REQUIRE(log->connect("127.0.0.1", desk.port()));
  CHECK_FALSE(log->connect("127.0.0.1", desk.port()));

  auto console = caller(desk);
  std::vector<json> lines;
  REQUIRE(read(*console, lines, 1));
  CHECK(lines[0] == json{{"cname", "init"}, {"app", {{"name", "game"}}}, {"mods", json::object()}});
  Log::warn("An egg \"{}\"\nhas fallen", "Bo");
  REQUIRE(read(*console, lines, 2));
  CHECK(lines[1] == json{{"cname", "log"}, {"message", "An egg \"Bo\"\nhas fallen"}, {"level", 2}});

  std::string heard;
  ear->hear<lvLogEvent>([&](auto& e) {
    if (!e.message.starts_with("Data")) return;
    heard += e.message;
    log->disconnect();  // in the middle of what has come
  });
  console->send("hello");
  console->send("and more");
  CHECK(until([&] {
    console->serve();
    return console->state() == lineSocket::states::closed;
  }));
  CHECK(heard == "Data: hello");
  CHECK_FALSE(log->isConnected());

  REQUIRE(log->connect("127.0.0.1", desk.port()));
  console = caller(desk);
  lines.clear();
  REQUIRE(read(*console, lines, 1));
  CHECK(lines[0]["cname"] == "init");
}

TEST_CASE_FIXTURE(wired, "the older console also reads what was logged while it connected") {
  lineListener desk("127.0.0.1", 0);
  const auto log = make<lvClient>();
  log->init({.app = json::object(), .mods = json::object()});
  Log::error("before");
  REQUIRE(log->connect("127.0.0.1", desk.port()));
  Log::error("meanwhile");
  const auto console = caller(desk);
  std::vector<json> lines;
  REQUIRE(until([&] {
    for (auto& line : console->serve()) lines.push_back(json::parse(line));
    return !lines.empty() && lines.back()["cname"] == "init";
  }));
  const auto said = [&](const char* message) {
    return std::ranges::any_of(lines, [&](auto& l) { return l.value("message", "") == message; });
  };
  CHECK(said("meanwhile"));
  CHECK_FALSE(said("before"));
}

TEST_CASE_FIXTURE(wired, "a client tells what becomes of its connection") {
  using states = lvTCPClient::states;
  lineListener desk("127.0.0.1", 0), other("127.0.0.1", 0);
  std::vector<states> went;
  const auto client = make<lvTCPClient>({.timeout = 1000, .stateCallback = [&](auto& c, states now, states before) {
                                           CHECK(c.getState() == now);
                                           CHECK(before == (went.empty() ? states::off : went.back()));
                                           went.push_back(now);
                                         }});
  CHECK(client->connect("127.0.0.1", desk.port()) == "");
  CHECK(until([&] { return client->getState() == states::connected; }));
  CHECK(client->connect("127.0.0.1", other.port()) == "already connected");
  CHECK(client->connect("127.0.0.1", other.port(), true) == "");
  auto peer = caller(other);
  CHECK(until([&] { return client->getState() == states::connected; }));
  peer.reset();
  CHECK(until([&] { return client->getState() == states::off; }));
  CHECK(client->lasterror() == "");
  CHECK(std::ranges::count(went, states::off) == 2);

  std::vector<std::unique_ptr<lineSocket>> crowd;  // as many as wait at a door; who comes later gets no answer
  for (int i = 0; i < 4; ++i) crowd.push_back(lineSocket::to("127.0.0.1", other.port()));
  SDL_Delay(20);
  CHECK(client->connect("127.0.0.1", other.port()) == "");
  pass(900);
  CHECK(client->getState() == states::connecting);
  pass(200);
  CHECK(client->getState() == states::off);
  CHECK(client->lasterror() == "timeout");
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
      s.serve();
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
