#pragma once

#include "kxtek/graphics/shapes.h"
#include "kxtek/resource/world_records.h"
#include "kxtek/ui/node.h"

class KXBricks;

/// A picture that a scene file placed on the map. It can drift along, and with a parallax factor p it follows the layer
/// that its parent stands in by only 1 - p of each movement.
class KXWorldImage : public KXNode {
  public:
    /// The brick set is not owned and outlives the node.
    KXWorldImage(const KXBricks* bricks, const KXWorldMaptImage& record);

    /// The picture as it is drawn, relative to the node.
    [[nodiscard]] const KXRect& getImageRect() const { return imageRect_; }

    void setSpeed(float pixelsPerFrame) { speed_ = pixelsPerFrame; }
    /// Who drifts to the right beyond this x comes in again from the left.
    void setWrapX(int x) { wrapX_ = x; }

    void draw() override;
    void beforeVisit() override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] const KXWorldMaptImage& getRecord() const { return record_; }

  private:
    const KXBricks* bricks_;
    KXWorldMaptImage record_;
    KXRect imageRect_;
    float speed_ = 0;
    int wrapX_ = 0;
    bool placed_ = false;  // it started from where the layer stood at its first visit
};
