#pragma once

#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/node.h"

class KXMapData;

/// Shows the part of a tile map that lies under its camera, whose corner is at the node. The camera never leaves the
/// map. All in pixels of the map.
class KXMapBase : public KXNode {
  public:
    /// The map is not owned and outlives the node. A camera larger than the map is cut to it.
    KXMapBase(const KXMapData* map, float width, float height);

    [[nodiscard]] const KXMapData* getMapData() const { return map_; }
    [[nodiscard]] const KXRect& getMapCamera() const { return camera_; }
    void setCameraSize(float width, float height);  // the position stays
    virtual void locateCamera(float x, float y);
    virtual void moveCamera(float dx, float dy) { locateCamera(camera_.x + dx, camera_.y + dy); }

  private:
    const KXMapData* map_;
    KXRect camera_{0, 0, 0, 0};
};
