#pragma once

#include <array>

#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/node.h"

class KXMapData;

/// What stands on a map, in seven groups that are drawn one after the other; within a group by z, which is usually the
/// y of the feet. The layer's own space is that of the map's pixels.
///
/// A KXNode with a rectangle is drawn only while the camera sees that.
class KXCellWorldLayer : public KXNode {
  public:
    static constexpr int kGroupCount = 7;
    static constexpr int kGroundGroup = 3;  // of units, and of the editor's layer 0

    /// The camera stays within `bounds`, which is not owned and outlives the layer; null lets it go anywhere.
    explicit KXCellWorldLayer(const KXMapData* bounds);

    void setCameraSize(float width, float height);
    void locateCamera(float x, float y);  // its upper left corner
    void moveCamera(float dx, float dy) { locateCamera(camera_.x + dx, camera_.y + dy); }
    [[nodiscard]] engine::Point getMapCamera() const { return {camera_.x, camera_.y}; }
    [[nodiscard]] const KXRect& getCameraRect() const { return camera_; }

    // The group becomes the node's tag. Null, and a number that is no group, are ignored.
    void addWorldChild(engine::Node* node, int z, int group);
    void addWorldChild(engine::Node* node, int group) { addWorldChild(node, -1, group); }
    void removeWorldChild(engine::Node* node);
    /// Also gives it its place in the order of its group.
    void moveWorldChild(engine::Node* node, const engine::Point& point);
    [[nodiscard]] engine::Node* getChildByProp(int group) const;  // the group's node, or null

    void visit() override;

  private:
    [[nodiscard]] bool sees(const engine::Node& node) const;

    const KXMapData* bounds_;
    KXRect camera_{0, 0, 0, 0};
    std::array<engine::Ref<engine::Node>, kGroupCount> groups_;
};
