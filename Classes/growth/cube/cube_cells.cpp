#include "Classes/growth/cube/cube_cells.h"

#include "Classes/growth/growth_looks.h"
#include "Classes/ui/util/ui_functions.h"

namespace cubeCells {

std::string picture(const std::string& name) { return "pelkui/res/picture/mofang/" + name + ".png"; }

engine::Node* blank(const engine::Size& size, const std::string& stamp) {
    enum { kGroundTag = 1, kStampTag };
    engine::Node* const cell = engine::autoreleased(new engine::Node);
    cell->setContentSize(size);
    updateIcon(cell, picture("tanchu_di2"), kGroundTag, /*fit=*/true, /*inside=*/true);
    updateIcon(cell, picture(stamp), kStampTag, /*fit=*/false, /*inside=*/true);
    return cell;
}

void flash(Widget cell) { growthLooks::playFor(cell, "shuaxinkuang", 1.5f); }

}  // namespace cubeCells
