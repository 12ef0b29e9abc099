/*
 * Turns an item's record into a picture: a frame of a shared sheet if it names one, else a single
 * image file.
 */
#include "egg/propitem.h"
#include "data/dbtable.h"
#include "data/dbtypes.h"
#include "data/itemdef.h"
#include "framework/appconsts.h"

using namespace stage;

std::shared_ptr<sheet> propSheet(const ItemDef& item) {
  if (item.sheet.empty()) return nullptr;
  // The general clothes bit is masked out, so that the first name left is the folder of the kind.
  const auto folders = DBTypes::getTypeNames(item.type & ~DBTypes::CLOTHES);
  return folders.empty() ? nullptr : sheet::load("art/props/" + folders.front() + "/" + item.sheet + ".png");
}

std::shared_ptr<node> propitem(const ItemDef& item, place at, std::optional<int> frame) {
  at.rotation += item.rot;
  if (item.sheet.empty()) {
    const auto* file = item.img ? std::get_if<std::string>(&*item.img) : nullptr;
    return make<image>({.file = file ? CONST::RES() + *file + ".png" : "", .at = at});
  }
  // The caller's frame wins, then the first number among the three pictures, then 1.
  for (auto& own : {item.img, item.imgf, item.imgb})
    if (const int* number = own ? std::get_if<int>(&*own) : nullptr; number && !frame) frame = *number;
  return make<sprite>({.sheet = propSheet(item), .frame = frame.value_or(1), .at = at});
}

std::shared_ptr<const ItemDef> findClothes(const std::string& id) { return itemTable("clothes").getById(id); }
