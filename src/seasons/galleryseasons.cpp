// The seasons' pages of the gallery.
#include "app/app.h"
#include "framework/localizer.h"
#include "seasons/dialogvalentine.h"
#include "ui/addondialog.h"
#include "ui/gallerypages.h"

namespace {

galleryEntry letter(const std::string& name, bool shadow) {
  return {
      name, [shadow](const galleryPage&) {
        APP->dialogs->open<dialogValentine>({.title = fill(L("VALENTINE_GIFT_TITLE"), {"Bo"}), .bodyshadow = shadow});
      }};
}

const galleryChapter seasonsChapter("seasons", [] {
  return std::vector{letter("dialogValentine", false), letter("dialogValentineShadow", true)};
});

}  // namespace
