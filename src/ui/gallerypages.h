// The pages of the gallery.
#pragma once
#include <functional>
#include <string>
#include <vector>
#include "framework/layer.h"

/// What a page is drawn on.
struct galleryPage {
  std::shared_ptr<group> paper;
  std::shared_ptr<qv2DLayer> layer;  // for particles
};

struct galleryEntry {
  std::string name;
  std::function<void(const galleryPage&)> show;
};

/// The pages of a higher floor enter themselves: `const galleryChapter eggChapter("egg", eggPages);`
struct galleryChapter {
  using maker = std::function<std::vector<galleryEntry>()>;
  galleryChapter(const std::string& name, maker make);
};

std::vector<galleryEntry> widgetPages();
std::vector<galleryEntry> popupPages();
std::vector<galleryEntry> dialogPages();
std::vector<galleryEntry> photoPages();
std::vector<galleryEntry> casePages();  // where scripted plays try things out
