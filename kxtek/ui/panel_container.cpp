#include "kxtek/ui/panel_container.h"

#include <algorithm>

#include "engine/gl/matrix.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/util_tool.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

PanelContainer::PanelContainer() : UIBaseComponent(100, 100) { setBaseRect(nullptr); }

KXUIScrollNode* PanelContainer::getOwner() const { return dynamic_cast<KXUIScrollNode*>(getParent()); }

void PanelContainer::setBounds(const KXRect& bounds) {
    bounds_ = bounds;
    boundsFixed_ = true;
}

void PanelContainer::resetBounds() {
    if (boundsFixed_) return;
    float left = 0, top = 0, right = 0, bottom = 0;
    eachChild([&](const engine::Node* child) {
        const engine::Point& place = child->getPosition();
        const engine::Size& size = child->getContentSize();
        left = std::min(left, place.x);
        top = std::min(top, place.y);
        right = std::max(right, place.x + size.width);
        bottom = std::max(bottom, place.y + size.height);
    });
    usedBounds_ = {left, top, right - left, bottom - top};
    const KXUIScrollNode* const owner = getOwner();
    const engine::Size least = owner ? owner->getContentSize() : engine::Size{};
    bounds_ = {left, top, std::max(right - left, least.width), std::max(bottom - top, least.height)};
}

void PanelContainer::visit() {
    KXUIScrollNode* const owner = getOwner();
    KXGraphics* const graphics = KXGraphics::getInstance();
    const float outerOpacity = graphics->setMultiOpacity(getAlpha());
    if (owner && owner->isClipBounds())
        visitWindow(*owner);
    else
        KXNode::visit();
    graphics->setOpacity(outerOpacity);
}

void PanelContainer::visitWindow(KXUIScrollNode& owner) {
    if (!isVisible()) return;
    beforeVisit();
    draw();
    const KXRect window = owner.getWindowRect();
    int shown = 0;
    eachChild([&](engine::Node* child) {
        const engine::Point& place = child->getPosition();
        const engine::Size& size = child->getContentSize();
        if (!UtilTool::isInRect(place.x, place.y, size.width, size.height, window.x, window.y, window.width,
                                window.height))
            return;
        ++shown;
        if (willVisitVisiableNode(child)) child->visit();
    });
    owner.renderChildsNum_ = shown;
    drawAfter();
    afterVisit();
}

void PanelContainer::beforeVisit() {
    engine::pushMatrix();
    engine::translateMatrix(getPosition().x, getPosition().y);
}

void PanelContainer::afterVisit() { engine::popMatrix(); }
