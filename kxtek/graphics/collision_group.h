#pragma once

#include <vector>

#include "kxtek/base/int_types.h"

struct CollisionShap;

/// The common base of tables whose parts are shown in frames: a frame lists the numbers of its parts. Frames that don't
/// exist are empty.
class CollisionGroup {
  public:
    using Frame = std::vector<s32>;

    [[nodiscard]] int getFrameCount() const { return static_cast<int>(frames_.size()); }
    /// The parts of a frame; each exists.
    [[nodiscard]] const Frame& getFrame(int frame) const;

    /// Numbers that no part has are left out.
    void setFrames(std::vector<Frame> frames);

    /// Corners around all parts and the origin's unit square. Kind and mask of `out` stay.
    void getAllBounds(CollisionShap& out) const;

    // Only kept: nothing in the game calls these.
    void clearFrames() { frames_.clear(); }
    /// Whether the bounds of two groups, moved by these offsets, touch.
    [[nodiscard]] static bool touchArea(const CollisionGroup& a, float ax, float ay, const CollisionGroup& b, float bx,
                                        float by);

  protected:
    CollisionGroup(std::vector<Frame> frames, std::size_t partCount);
    ~CollisionGroup() = default;
    void fixArea(float x1, float y1, float x2, float y2);

  private:
    std::vector<Frame> frames_;
    s32 partCount_;
    float left_ = 0, top_ = 0, right_ = 1, bottom_ = 1;
};
