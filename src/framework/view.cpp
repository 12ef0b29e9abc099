#include "framework/view.h"
#include <map>

namespace {
std::map<std::string, viewMaker>& viewMakers() {
  static std::map<std::string, viewMaker> all;
  return all;
}
}  // namespace

void qvViewBase::setState(states s) {
  const auto old = std::exchange(now, s);
  post(viewStateChange{self<qvViewBase>(), old, s});
}

void qvViewBase::start() {
  if (now != OFF) return;
  setState(START);
  onStart();
}

void qvViewBase::startDone() {
  if (now == START) setState(ON);
}

void qvViewBase::stop() {
  if (now != ON) return;
  setState(STOP);
  onStop();
}

void qvViewBase::stopDone() {
  if (now == STOP) setState(OFF);
}

viewEntry::viewEntry(const std::string& name, viewMaker make)
    : before(std::exchange(viewMakers()[name], std::move(make))) {}

bool viewExists(const std::string& name) {
  const auto it = viewMakers().find(name);
  return it != viewMakers().end() && it->second;
}

std::shared_ptr<qvViewBase> makeViewNamed(const std::string& name, const viewArgs& a) {
  const auto it = viewMakers().find(name);
  if (it == viewMakers().end() || !it->second) return {};
  auto view = it->second(a);
  view->name = name;
  return view;
}
