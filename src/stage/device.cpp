#include "stage/device.h"
#include <SDL2/SDL.h>
#include <sys/utsname.h>
#include <unistd.h>
#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>
#include <random>
#include "stage/files.h"
#include "stage/launch.h"
#include "stage/report.h"

namespace stage::device {

namespace {

std::optional<traits> ours;
std::vector<std::string> asked;
bool mayDarken = true;

/// "de_AT.UTF-8" gives de and AT.
void fillLocale(traits& t) {
  std::string locale;
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* v = std::getenv(name); locale.empty() && v) locale = v;
  const auto letters = [&](std::size_t at) {
    return locale.size() >= at + 2 && std::isalpha(static_cast<unsigned char>(locale[at])) &&
           std::isalpha(static_cast<unsigned char>(locale[at + 1]));
  };
  const bool named = letters(0) && (locale.size() == 2 || !std::isalpha(static_cast<unsigned char>(locale[2])));
  if (t.language.empty()) t.language = named ? locale.substr(0, 2) : "en";
  if (t.country.empty())
    t.country = named && locale.size() > 2 && locale[2] == '_' && letters(3) ? locale.substr(3, 2) : "US";
}

std::string keptId() {
  const auto file = files::where().documents / "device" / "id";
  if (auto id = files::read(file); id && id->size() == 16) return *id;
  std::random_device chance;
  std::string id;
  for (int i = 0; i < 16; ++i) id += "0123456789abcdef"[chance() % 16];
  files::makeFolder(file.parent_path());
  if (!files::write(file, id)) report("The device id can't be kept in " + file.string());
  return id;
}

}  // namespace

void set(traits t) {
  utsname system{};
  ::uname(&system);
  if (t.name.empty()) t.name = system.nodename;
  if (t.model.empty()) t.model = std::string(system.sysname) + " " + system.machine;
  if (t.id.empty()) t.id = keptId();
  fillLocale(t);
  ours = std::move(t);
}

const traits& about() {
  if (!ours) set({});
  return *ours;
}

std::uint64_t freeDisk() {
  if (about().freeDisk) return *about().freeDisk;
  std::error_code problem;
  const auto space = std::filesystem::space(files::where().documents, problem);
  return problem ? 0 : space.available;
}

std::string clipboard() {
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}
void setClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

bool openLink(const std::string& address, std::function<void()> failed) {
  const bool known = address.starts_with("https://") || address.starts_with("mailto:");
  const bool clean = std::all_of(address.begin(), address.end(), [](unsigned char c) { return c > 32 && c < 127; });
  if (!known || !clean) {
    report("This is no address to open: " + address);
    return false;
  }
  asked.push_back("open " + address);
  return launch({"xdg-open", address}, std::move(failed));
}

void vibrate() {
  if (asked.empty() || asked.back() != "vibrate") asked.push_back("vibrate");
}

void setIdleTimer(bool on) {
  mayDarken = on;
  if (on)
    SDL_EnableScreenSaver();
  else
    SDL_DisableScreenSaver();
}
bool idleTimer() { return mayDarken; }

std::vector<std::string> takeAsked() { return std::exchange(asked, {}); }

}  // namespace stage::device
