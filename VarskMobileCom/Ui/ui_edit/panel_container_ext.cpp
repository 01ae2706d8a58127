#include "VarskMobileCom/Ui/ui_edit/panel_container_ext.h"

#include <algorithm>
#include <cmath>

#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"
#include "kxtek/graphics/util_tool.h"

namespace {

/// Draws a child elsewhere and larger than it stands.
void visitAt(engine::Node& child, float x, float scale) {
    const engine::Point place = child.getPosition();
    const engine::Point size{child.getScaleX(), child.getScaleY()};
    child.setPosition({x, place.y});
    child.setScaleX(size.x * scale);
    child.setScaleY(size.y * scale);
    child.visit();
    child.setPosition(place);
    child.setScaleX(size.x);
    child.setScaleY(size.y);
}

}  // namespace

bool PanelContainerExt::willVisitVisiableNode(engine::Node* child) {
    const auto* const owner = dynamic_cast<const UIScrollNodeExt*>(getOwner());
    if (!owner) return true;
    const float zoom = owner->getPageViewScale();
    if (zoom == 1 || !owner->isViewPortAlignPage() || !owner->isHorizontalScroll()) return true;
    if (owner->isVerticalScroll()) return false;

    // Where the large page shows, in the content.
    const KXRect& window = owner->getWindowRect();
    const KXRect& page = owner->getPageRect();
    const KXRect shown{window.x + page.x, window.y + page.y, page.width * zoom, page.height * zoom};
    const engine::Point place = child->getPosition();
    const engine::Size size = child->getContentSize();
    const int side = UtilTool::caculateCollision(place.x, place.y, size.width, size.height, shown.x, shown.y,
                                                 shown.width, shown.height);
    const float growth = zoom - 1;
    if (side & 2) {  // left of it: makes room
        visitAt(*child, place.x - size.width * growth, 1);
        return false;
    }
    if (side != 0 || size.width <= 0) return true;
    // The child grows on its way from the right edge of the page to its place, and shrinks beyond.
    const float right = shown.x + shown.width;
    const bool enters = place.x + size.width >= right;
    const float inside =
        enters ? std::abs(right - place.x) : std::max(0.0f, size.width - (right - place.x - size.width));
    visitAt(*child, place.x - growth * (enters ? inside : size.width), 1 + growth * inside / size.width);
    return false;
}
