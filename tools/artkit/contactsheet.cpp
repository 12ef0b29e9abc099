#include "contactsheet.h"
#include <algorithm>
#include <cmath>
#include <optional>
#include <span>
#include "image.h"

namespace artkit {
namespace {

constexpr std::size_t pageSize = 60;
constexpr double largest = 240, margin = 10, captionHeight = 16;

struct Item {
  std::string name;
  std::optional<Image> image;
};

void drawCaption(cairo_t* cairo, const std::string& name, double x, double y, double width) {
  cairo_set_font_size(cairo, 12);
  cairo_text_extents_t size;
  cairo_text_extents(cairo, name.c_str(), &size);
  if (size.width > width) cairo_set_font_size(cairo, 12 * width / size.width);
  cairo_text_extents(cairo, name.c_str(), &size);
  cairo_move_to(cairo, x + (width - size.width) / 2, y);
  cairo_show_text(cairo, name.c_str());
}

void drawPage(std::span<const Item> items, const fs::path& file) {
  double cellWidth = 90, cellHeight = 30;
  for (const Item& item : items)
    if (item.image) {
      cellWidth = std::max(cellWidth, double(item.image->width()));
      cellHeight = std::max(cellHeight, double(item.image->height()));
    }
  const double stepX = cellWidth + margin, stepY = cellHeight + captionHeight + margin;
  const auto count = static_cast<int>(items.size());
  const int columns = std::clamp(static_cast<int>(std::lround(std::sqrt(count * 1.4 * stepY / stepX))), 1, count);
  const int rows = (count + columns - 1) / columns;

  const Image page(static_cast<int>(columns * stepX + margin), static_cast<int>(rows * stepY + margin));
  const std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(page.surface()), cairo_destroy);
  cairo_set_source_rgb(cairo.get(), 0xA9 / 255., 0xA5 / 255., 0xBC / 255.);
  cairo_paint(cairo.get());
  cairo_select_font_face(cairo.get(), "sans", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
  for (int i = 0; i < count; ++i) {
    const Item& item = items[static_cast<std::size_t>(i)];
    const double x = margin + i % columns * stepX, y = margin + i / columns * stepY;
    if (item.image) {
      cairo_set_source_surface(cairo.get(), item.image->surface(),
                               std::round(x + (cellWidth - item.image->width()) / 2),
                               std::round(y + cellHeight - item.image->height()));
      cairo_paint(cairo.get());
    }
    cairo_set_source_rgb(cairo.get(), item.image ? .15 : .8, 0, item.image ? .25 : 0);
    drawCaption(cairo.get(), item.image ? item.name : item.name + ": broken", x, y + cellHeight + 12, cellWidth);
  }
  cairo_surface_flush(page.surface());
  page.writePng(file);
}

}  // namespace

std::vector<fs::path> drawContactSheet(const fs::path& assets, const std::string& folder, const fs::path& out,
                                       std::vector<Problem>& problems) {
  const bool pattern = folder.find('*') != folder.npos;
  std::vector<Problem> all;
  std::vector<Drawing> drawings = readDrawings(assets, all);
  std::erase_if(drawings, [&](const Drawing& drawing) {
    return pattern ? !matches(folder, drawing.path)
                   : fs::path(drawing.path).parent_path() != folder && drawing.path != folder;
  });
  std::ranges::copy_if(all, std::back_inserter(problems), [&](const Problem& p) {
    return p.where.find(".family") != p.where.npos || matches(pattern ? folder : folder + "/*", p.where);
  });

  std::vector<Item> items(drawings.size());
  std::vector<std::string> faults(drawings.size());
  inParallel(drawings.size(), [&](std::size_t i) {
    items[i].name = pattern ? drawings[i].path : fs::path(drawings[i].path).filename().string();
    try {
      const Svg svg(drawings[i].svg);
      items[i].image = svg.draw(std::min(1., largest / std::max(svg.width(), svg.height())));
    } catch (const std::exception& fault) {
      faults[i] = fault.what();
    }
  });
  for (std::size_t i = 0; i < drawings.size(); ++i)
    if (!faults[i].empty()) problems.push_back({drawings[i].path, faults[i]});

  const std::size_t pages = (items.size() + pageSize - 1) / pageSize;
  std::vector<fs::path> files;
  for (std::size_t page = 0; page < pages; ++page) {
    const std::size_t first = page * items.size() / pages, end = (page + 1) * items.size() / pages;
    fs::path file = out;
    if (page > 0)
      file.replace_filename(out.stem().string() + "-" + std::to_string(page + 1) + out.extension().string());
    drawPage(std::span(items).subspan(first, end - first), file);
    files.push_back(file);
  }
  return files;
}

}  // namespace artkit
