// What tiles, popups and panels share in showing an item.
#pragma once
#include "stage/node.h"

struct ItemDef;

std::string itemTitle(const ItemDef& item);
std::string itemDescription(const ItemDef& item);

/// "99+" from a hundred on.
std::string stackText(int count);
/// The violet disc with the number of pieces. `crowdedSize` is that of "99+".
std::shared_ptr<stage::group> stackBadge(int count, double discScale, double size, double crowdedSize,
                                         const stage::place& at);

/// Scales it evenly so that it just fits, but to no more than `most`.
void fitInto(stage::node& n, double width, double height, double most = 1000);
