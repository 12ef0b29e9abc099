// The pictures of items. Items of a kind share their sheets, which stay loaded while somebody shows them.
#pragma once
#include <optional>
#include "stage/image.h"

struct ItemDef;

/// "art/props/hat/hats01.png" for a hat; none for an item without a sheet.
std::shared_ptr<stage::sheet> propSheet(const ItemDef& item);

/// The item's picture: the given frame of its sheet, else the item's own.
std::shared_ptr<stage::node> propitem(const ItemDef& item, stage::place at = {}, std::optional<int> frame = {});

/// A row of the clothes table, whether that is on offer or not; none for an id that it does not know.
std::shared_ptr<const ItemDef> findClothes(const std::string& id);
