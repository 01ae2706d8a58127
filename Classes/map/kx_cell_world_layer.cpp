/*
 * Keeps the nodes of the map in a fixed row of groups and draws just those that the camera may
 * see. The camera is a rectangle in map pixels; moving it shifts the whole layer the other way.
 * Given bounds, its size and corner are held within the map, and because the corner's range
 * depends on the size, setCameraSize() should come before locateCamera().
 */
#include "Classes/map/kx_cell_world_layer.h"

#include <algorithm>

#include "kxtek/graphics/map_data.h"
#include "kxtek/graphics/util_tool.h"

KXCellWorldLayer::KXCellWorldLayer(const KXMapData* bounds) : bounds_(bounds) {
    setCameraSize(400, 400);
    for (int group = 0; group < kGroupCount; ++group) {
        groups_[group] = engine::Node::create();
        addChild(groups_[group].get(), group - kGroundGroup, group);
    }
}

void KXCellWorldLayer::setCameraSize(float width, float height) {
    camera_.width = bounds_ ? std::min(width, static_cast<float>(bounds_->getWidthPixel())) : width;
    camera_.height = bounds_ ? std::min(height, static_cast<float>(bounds_->getHeighPixel())) : height;
}

void KXCellWorldLayer::locateCamera(float x, float y) {
    const auto within = [](float place, int side, float shown) {
        // The inner max keeps the upper limit from falling below 0, which std::clamp doesn't
        // allow. A side of 1000 with 400 shown lets the corner go from 0 to 600.
        return std::clamp(place, 0.0f, std::max(0.0f, static_cast<float>(side) - shown));
    };
    camera_.x = bounds_ ? within(x, bounds_->getWidthPixel(), camera_.width) : x;
    camera_.y = bounds_ ? within(y, bounds_->getHeighPixel(), camera_.height) : y;
    setPosition(-camera_.x, -camera_.y);
}

engine::Node* KXCellWorldLayer::getChildByProp(int group) const {
    return group >= 0 && group < kGroupCount ? groups_[group].get() : nullptr;
}

void KXCellWorldLayer::addWorldChild(engine::Node* node, int z, int group) {
    // With a group out of range the node isn't added at all.
    if (engine::Node* const parent = getChildByProp(group)) parent->addChild(node, z, group);
}

/// By its parent, not its tag: a node may have been given another one since it came.
void KXCellWorldLayer::removeWorldChild(engine::Node* node) {
    if (node && node->getParent() && node->getParent()->getParent() == this) node->removeFromParent();
}

void KXCellWorldLayer::moveWorldChild(engine::Node* node, const engine::Point& point) {
    if (!node) return;
    node->setPosition(point);
    // Depth follows y, so that a node farther down the map is drawn over those behind it.
    node->setZOrder(static_cast<int>(point.y));
}

void KXCellWorldLayer::visit() {
    if (!isVisible()) return;
    beforeVisit();
    for (const engine::Ref<engine::Node>& group : groups_) {
        if (!group->isVisible()) continue;
        // Goes through the children itself instead of visiting the group, so that each can be
        // tested against the camera.
        group->eachChild([this](engine::Node* child) {
            if (sees(*child)) child->visit();
        });
    }
    afterVisit();
}

bool KXCellWorldLayer::sees(const engine::Node& node) const {
    const auto* const sized = dynamic_cast<const KXNode*>(&node);
    // Without a known size a node can't be ruled out, so it is drawn.
    if (!sized || sized->getRect().size.width == 0) return true;
    const engine::Rect& rect = sized->getRect();
    // The rectangle is relative to the node: at (100, 200) with an origin of (-20, -50), its
    // corner is (80, 150).
    const engine::Point corner = node.getPosition() + rect.origin;
    return UtilTool::isInRect(corner.x, corner.y, rect.size.width, rect.size.height, camera_.x, camera_.y,
                              camera_.width, camera_.height);
}
