/*
 * Gathers the pages of this folder and of registered chapters into one list and shows one of them
 * at a time. Arrow keys and the inspector both end in show(), which clears the old page, makes a
 * new paper and particle layer and hands them to the page's function. The list is built on first
 * use and then kept, so a chapter must be registered before that.
 */
#include "ui/gallery.h"
#include "app/app.h"
#include "app/fonts.h"
#include "framework/appsize.h"
#include "framework/inspector.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/addondialog.h"
#include "ui/gallerypages.h"
#include "ui/inks.h"
#include "ui/popup.h"

namespace {

// A static inside a function is made on first call, so a galleryChapter built while another file's
// globals start up finds the map ready. Chapters come out in order of name, and a second one of
// the same name replaces the first.
std::map<std::string, galleryChapter::maker>& chapters() {
  static std::map<std::string, galleryChapter::maker> all;
  return all;
}

const std::vector<galleryEntry>& pages() {
  static const std::vector<galleryEntry> all = [] {
    std::vector<galleryEntry> out;
    const auto add = [&](const std::vector<galleryEntry>& some) { out.insert(out.end(), some.begin(), some.end()); };
    for (auto& some : {widgetPages(), popupPages(), dialogPages(), photoPages(), casePages()}) add(some);
    for (auto& [name, make] : chapters()) add(make());
    return out;
  }();
  return all;
}

// Weak, so it does not keep a closed gallery alive; the inspector then reports an empty page name.
std::weak_ptr<vGallery> open;

const viewEntry vGalleryEntry("vGallery", [](const viewArgs& a) {
  auto view = makeFrom<vGallery>(a);
  open = view;
  return view;
});

const inspector::entry galleryOffered(
    "gallery",
    [] {
      nlohmann::json names = nlohmann::json::array();
      for (auto& p : pages()) names.push_back(p.name);
      const auto view = open.lock();
      return nlohmann::json{{"page", view ? view->page() : ""}, {"pages", names}};
    },
    [](const inspector::path&, const nlohmann::json& page) {
      const auto view = open.lock();
      if (!view) throw std::runtime_error("the gallery is not open");
      view->show(page.get<std::string>());
    });

}  // namespace

galleryChapter::galleryChapter(const std::string& name, maker make) { chapters()[name] = std::move(make); }

vGallery::vGallery(const viewArgs& a) : qvViewBase(a) {
  const box all = AS::screen();
  makeRectangle({.width = all.width(),
                 .height = all.height(),
                 .look = {.fill = color{.74f, .88f, 1}, .below = color{.9f, .85f, 1}},
                 .at = {.parent = ui, .x = all.centre().x, .y = all.centre().y}});
  hear<keyEvent>([this](keyEvent& k) {
    if (!k.down || k.taken) return;
    if (k.name == "right") turn(1);
    if (k.name == "left") turn(-1);
  });
  show(pages().front().name);
}

void vGallery::update() {
  if (const auto layer = std::dynamic_pointer_cast<qv2DLayer>(content)) layer->update();
}

// Popups and dialogs are not children of the paper, so they are closed apart from it. The loop
// goes on until no popup is active.
void vGallery::clear() {
  while (const auto p = getActivePopup()) p->destroy();
  if (APP->dialogs) APP->dialogs->closeAllDialogs();
  if (content) content->destroy();
  if (paper) paper->destroy();
}

void vGallery::show(const std::string& page) {
  const auto it = std::find_if(pages().begin(), pages().end(), [&](auto& p) { return p.name == page; });
  // Thrown before clear(), so a wrong name leaves the present page standing.
  if (it == pages().end()) throw std::runtime_error("the gallery has no page " + page);
  clear();
  shown = page;
  paper = make<group>({.at = {.parent = ui}});
  make<label>({.text = page,
               .font = face::Andes,
               .size = 20,
               .ink = inks::violet,
               .at = {.parent = paper, .x = AS::w50, .y = 626}});
  const auto layer = make<qv2DLayer>({.at = {.parent = paper}, .order = flatParticlesInFront});
  content = layer;
  it->show({paper, layer});
}

void vGallery::turn(int by) {
  const auto it = std::find_if(pages().begin(), pages().end(), [&](auto& p) { return p.name == shown; });
  const auto n = static_cast<long>(pages().size());
  // Adding n keeps the remainder from going negative: with 10 pages, -1 from the first gives (0 -
  // 1 + 10) % 10 = 9, the last.
  show(pages()[static_cast<std::size_t>((it - pages().begin() + by + n) % n)].name);
}
