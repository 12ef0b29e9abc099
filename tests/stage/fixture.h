// A stage for one test: with a window or without, and nothing left of it afterwards.
#pragma once
#include <SDL2/SDL.h>
#include <doctest/doctest.h>
#include <string>
#include <vector>
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/label.h"
#include "stage/node.h"
#include "stage/picture.h"
#include "stage/report.h"
#include "stage/shape.h"
#include "stage/stage.h"

struct bareStage {
  std::vector<std::string> reports;
  bareStage() {
    stage::onReport([this](const std::string& r) { reports.push_back(r); });
    stage::files::setFolders({.resources = SOURCE_FOLDER "/tests/stage/art"});
    stage::fonts::define("plain", "none", {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
    stage::clock::simulate(1000);
  }
  ~bareStage() {
    stage::close();
    stage::onReport({});
  }
  void frames(int n) {
    for (int i = 0; i < n; ++i) stage::step();
  }
  static std::shared_ptr<stage::shape> plate(double x, double y, double size,
                                             const std::shared_ptr<stage::group>& in = {}, stage::color c = {}) {
    return stage::makeRectangle(
        {.width = size, .height = size, .look = {.fill = c}, .at = {.parent = in, .x = x, .y = y}});
  }
};

struct shownStage : bareStage {
  explicit shownStage(int width = 960, int height = 640) { REQUIRE(stage::open({.width = width, .height = height})); }
  void draw() {
    stage::picture::patient = true;
    for (int i = 0; i < 2; ++i) stage::screen::draw();
    stage::picture::patient = false;
  }
  /// "r g b" in tenths, at a place in content coordinates: 10 is full.
  std::string at(double x, double y) {
    const double k = stage::screen::scale();
    const stage::point o = stage::screen::origin();
    const SDL_Rect one{int((x - o.x) * k), int((y - o.y) * k), 1, 1};
    Uint8 p[4] = {};
    SDL_RenderReadPixels(stage::screen::renderer(), &one, SDL_PIXELFORMAT_ABGR8888, p, 4);
    auto tenth = [](Uint8 v) { return std::to_string((v * 10 + 127) / 255); };
    return tenth(p[0]) + " " + tenth(p[1]) + " " + tenth(p[2]);
  }
};
