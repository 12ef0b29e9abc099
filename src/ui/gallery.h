// Everything that this folder offers, once: a page for each template, dialog, state and effect. The game opens it with
// --gallery; the arrow keys turn the pages, and so does `set gallery NAME` in a scripted play.
#pragma once
#include "framework/view.h"

class vGallery : public qvViewBase {
 public:
  explicit vGallery(const viewArgs& a);
  void update() override;
  void show(const std::string& page);
  const std::string& page() const { return shown; }
  void turn(int pages);

 private:
  void clear();
  std::string shown;
  std::shared_ptr<group> paper;
  std::shared_ptr<life> content;  // what a page holds beside its paper
};
