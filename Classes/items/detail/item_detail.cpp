#include "Classes/items/detail/item_detail.h"

ItemDetail* ItemDetail::nearestOf(const MenuManage*) { return nullptr; }
