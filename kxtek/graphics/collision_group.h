#pragma once

#include <vector>

#include "kxtek/base/int_types.h"

struct CollisionShap;

/// The common base of tables whose parts are shown in frames: a frame lists the numbers of its parts. Frames and parts
/// that don't exist count as empty.
class CollisionGroup {
  public:
    using Frame = std::vector<s32>;

    /// Numbers without a part are left out.
    void setFrames(const std::vector<Frame>& frames);
    [[nodiscard]] int getFrameCount() const { return static_cast<int>(frames_.size()); }
    /// The number of parts in a frame.
    [[nodiscard]] int getComboFrameCount(int frame) const { return static_cast<int>(partsOf(frame).size()); }
    [[nodiscard]] const Frame& partsOf(int frame) const;

    /// The corners around all parts ever set and the origin's unit square. Kind and mask of `out` stay.
    void getAllBounds(CollisionShap& out) const;
    /// Whether the bounds of two groups, moved by these offsets, touch.
    [[nodiscard]] static bool touchArea(const CollisionGroup& a, float ax, float ay, const CollisionGroup& b, float bx,
                                        float by);

  protected:
    explicit CollisionGroup(int partCount) : partCount_(partCount) {}
    ~CollisionGroup() = default;
    void fixArea(float x1, float y1, float x2, float y2);

  private:
    int partCount_;
    std::vector<Frame> frames_;
    float left_ = 0, top_ = 0, right_ = 1, bottom_ = 1;
};
