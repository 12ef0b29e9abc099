#include "stage/notices.h"
#include <SDL2/SDL.h>
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/foreign.h"
#include "stage/launch.h"
#include "stage/report.h"
#include "stage/stage.h"
#include "stage/timers.h"

namespace stage::notices {

namespace {

using nlohmann::json;

std::vector<notice> waiting, noted;
int lastId = 0, number = 0;
const auto always = std::make_shared<spanOfLife>();

/// In a folder of its own: the game clears and lists its saves.
std::filesystem::path listFile() { return files::where().documents / "device" / "notices.json"; }

json toJson(const notice& n) { return {{"alert", n.alert}, {"badge", n.badge}, {"custom", n.custom}, {"due", n.due}}; }

notice fromJson(const json& j) {
  notice n{j.at("alert"), j.value("badge", 0), j.value("custom", json::object())};
  n.due = j.value("due", std::int64_t{0});
  return n;
}

void keep() {
  json list = json::array();
  for (auto& n : waiting) list.push_back(toJson(n));
  const auto file = listFile(), part = std::filesystem::path(file.string() + ".part");
  std::error_code problem;
  // Not in place of the saves' own folder: when its disk has gone, the next saves would seem to succeed there.
  if (std::filesystem::exists(files::where().documents, problem)) problem = files::makeFolder(file.parent_path());
  if (files::jotDown(part, list.dump(1, ' ', false, json::error_handler_t::replace)))
    std::filesystem::rename(part, file, problem);
  else
    problem = std::make_error_code(std::errc::io_error);
  if (problem) report("The list of notifications can't be kept: " + problem.message());
}

/// Some desktops read marks in the text.
std::string plain(const std::string& text) {
  std::string out;
  for (char c : text) out += c == '&' ? "&amp;" : c == '<' ? "&lt;" : c == '>' ? "&gt;" : std::string(1, c);
  return out;
}

void show(const notice& n) {
  number = n.badge;
  auto known = std::find_if(noted.begin(), noted.end(), [&](auto& o) { return o.id == n.id; });
  if (known == noted.end()) known = noted.insert(known, n);
  known->shown = true;
  const std::string from = screen::window() ? SDL_GetWindowTitle(screen::window()) : "";
  if (!launch({"notify-send", "--app-name=" + from, "--", from, plain(n.alert)}))
    std::printf("Notification: %s\n", forTerminal(n.alert).c_str());
}

}  // namespace

void start() {
  waiting.clear();
  number = 0;
  if (const auto text = files::read(listFile())) try {
      for (auto& j : parseForeign(*text)) waiting.push_back(fromJson(j));
    } catch (const json::exception& e) {
      report("The list of notifications is broken: " + std::string(e.what()));
    }
  for (auto& n : waiting) n.id = ++lastId;
  // Who opens the game needs no call to it: what came due while it was closed has passed.
  std::erase_if(waiting, [](auto& n) { return n.due <= clock::wall(); });
  everySecond(showDue);                    // also while the game is suspended
  timers().add(always, 1000, 0, showDue);  // on a simulated clock
}

int schedule(double seconds, notice n) {
  n.id = ++lastId;
  n.due = clock::wall() + static_cast<std::int64_t>(std::ceil(std::clamp(seconds, 0., 1e10)));
  const auto later =
      std::upper_bound(waiting.begin(), waiting.end(), n, [](auto& a, auto& b) { return a.due < b.due; });
  waiting.insert(later, n);
  if (noted.size() == 1000) noted.clear();  // nobody asks
  noted.push_back(std::move(n));
  keep();
  return lastId;
}

void cancel(int id) {
  if (std::erase_if(waiting, [&](auto& n) { return n.id == id; })) keep();
}

void cancelAll() {
  if (waiting.empty()) return;
  waiting.clear();
  keep();
}

const std::vector<notice>& scheduled() { return waiting; }
int badge() { return number; }
void setBadge(int n) { number = n; }

void showDue() {
  const auto next = std::find_if(waiting.begin(), waiting.end(), [](auto& n) { return n.due > clock::wall(); });
  if (next == waiting.begin()) return;
  const std::vector<notice> due(waiting.begin(), next);
  waiting.erase(waiting.begin(), next);
  keep();
  for (auto& n : due) show(n);
}

std::vector<notice> takeNoted() { return std::exchange(noted, {}); }

std::optional<notice> fromText(const std::string& text) {
  try {
    return fromJson(parseForeign(text));
  } catch (const json::exception& e) {
    report("The notification that started the game can't be read: " + std::string(e.what()));
    return {};
  }
}

}  // namespace stage::notices
