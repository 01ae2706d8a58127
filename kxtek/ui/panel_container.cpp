/*
 * Measures the items of a scroll node and draws those that touch its window. Measuring waits until
 * bounds are asked for and is kept until resetBounds. Drawing works on a list of boxes that is
 * rebuilt when the set of children has changed.
 */
#include "kxtek/ui/panel_container.h"

#include <algorithm>

#include "engine/gl/matrix.h"
#include "engine/gl/witness.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

namespace {

KXRect boxOf(const engine::Node& child) {
    const engine::Point& place = child.getPosition();
    const engine::Size& size = child.getContentSize();
    return {place.x, place.y, size.width, size.height};
}

}  // namespace

PanelContainer::PanelContainer() : UIBaseComponent(100, 100) { setBaseRect(nullptr); }

KXUIScrollNode* PanelContainer::getOwner() const { return dynamic_cast<KXUIScrollNode*>(getParent()); }

void PanelContainer::setBounds(const KXRect& bounds) {
    bounds_ = bounds;
    boundsFixed_ = true;
}

const KXRect& PanelContainer::getBounds() {
    measure();
    return bounds_;
}

const KXRect& PanelContainer::getUsedBounds() {
    measure();
    return usedBounds_;
}

void PanelContainer::measure() {
    if (measured_) return;
    measured_ = true;
    // Starting from zero puts the origin into the range even if all children lie away from it.
    float left = 0, top = 0, right = 0, bottom = 0;
    eachChild([&](const engine::Node* child) {
        const KXRect box = boxOf(*child);
        left = std::min(left, box.x);
        top = std::min(top, box.y);
        right = std::max(right, box.x + box.width);
        bottom = std::max(bottom, box.y + box.height);
    });
    const KXUIScrollNode* const owner = getOwner();
    const engine::Size least = owner ? owner->getContentSize() : engine::Size{};
    usedBounds_ = {left, top, right - left, bottom - top};
    // With children up to 300 x 80 in a scroll node of 200 x 100, the range is 300 x 100 and the
    // used bounds are 300 x 80. A fixed range stays, though the used bounds are still measured.
    if (!boundsFixed_) bounds_ = {left, top, std::max(right - left, least.width), std::max(bottom - top, least.height)};
}

void PanelContainer::visit() {
    KXUIScrollNode* const owner = getOwner();
    KXGraphics* const graphics = KXGraphics::getInstance();
    const float outerOpacity = graphics->setMultiOpacity(getAlpha());
    if (owner && owner->isClipBounds())
        visitWindow(*owner);
    else
        KXNode::visit();
    // The alpha applies to the container and its items; what is drawn afterwards gets the former
    // opacity back.
    graphics->setOpacity(outerOpacity);
}

void PanelContainer::visitWindow(KXUIScrollNode& owner) {
    if (!isVisible()) return;
    beforeVisit();
    engine::DrawWitness::tell(*this);
    draw();
    if (takeChildrenChanged()) {
        places_.clear();
        eachChild([this](engine::Node* child) { places_.push_back({boxOf(*child), child}); });
    }
    const KXRect& window = owner.getWindowRect();
    const float right = window.x + window.width, bottom = window.y + window.height;
    // Moved into a local list, which holds references: an item may remove others while it is
    // drawn, and they must not be freed during the loop.
    std::vector<engine::Ref<engine::Node>> shown = std::move(shown_);
    for (const auto& [box, child] : places_)
        if (box.x <= right && box.x + box.width >= window.x && box.y <= bottom && box.y + box.height >= window.y)
            shown.emplace_back(child);
    // Counts the items in the window before an override of willVisitVisiableNode turns some down.
    owner.renderChildsNum_ = static_cast<int>(shown.size());
    for (const auto& child : shown)
        if (child->getParent() == this && willVisitVisiableNode(child.get())) child->visit();
    // Drops the references but gives the memory back to shown_ for the next frame.
    shown.clear();
    shown_ = std::move(shown);
    drawAfter();
    afterVisit();
}

void PanelContainer::beforeVisit() {
    engine::pushMatrix();
    engine::translateMatrix(getPosition().x, getPosition().y);
}

void PanelContainer::afterVisit() { engine::popMatrix(); }
