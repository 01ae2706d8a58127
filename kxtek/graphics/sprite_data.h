#pragma once

#include <array>
#include <string>
#include <vector>

#include "kxtek/graphics/all_collisions.h"
#include "kxtek/graphics/animates.h"

struct KXSpriteConfig;

/// One sprite of the content editor: named animations of frames. A frame shows parts, has an opacity and up to four
/// lists of collision boxes. It never changes; the nodes that show it don't own it. Animations and frames that don't
/// exist are empty and draw nothing.
class KXSpriteData {
  public:
    /// What the collision boxes of a frame are for.
    enum Boxes : u8 { MapBoxes, AttackBoxes, DefenceBoxes, ExtraBoxes };

    /// At most 255 animations: of more, the count's low 8 bits say how many are taken. For `bricks` see KXAnimates.
    KXSpriteData(const KXSpriteConfig& config, const KXBricks* bricks);

    /// The editor's name of the blend mode, empty when it has none.
    [[nodiscard]] const std::string& getBlendName() const { return blendName_; }

    [[nodiscard]] int getAnimateCount() const { return static_cast<int>(animations_.size()); }
    /// The last one of that name; -1 for none.
    [[nodiscard]] int getAnimateIndex(const std::string& name) const;
    [[nodiscard]] int getFrameCount(int animation) const;

    // Corners around the parts of a frame, of all frames of an animation, of everything. Kind and mask of `out` stay.
    // The first two answer false, with `out` unchanged, when there is nothing to see.
    bool getVisibleBounds(int animation, int frame, CollisionShap& out) const;
    bool getVisibleBounds(int animation, CollisionShap& out) const;
    void getVisibleBounds(CollisionShap& out) const { animates_.getAllBounds(out); }
    void getCDBounds(CollisionShap& out) const { collides_.getAllBounds(out); }

    /// For `program` see KXBricks::render.
    void render(KXGraphics* graphics, int animation, int frame, engine::Program* program = nullptr) const;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] const KXAnimates& getAnimates() const { return animates_; }
    [[nodiscard]] const AllCollisions& getCollides() const { return collides_; }
    [[nodiscard]] const KXBricks* getTiles() const { return animates_.getKXBricks(); }
    [[nodiscard]] std::string getAnimateName(int animation) const;

    // The collision boxes of a frame: -1 and false for other kinds than the four.
    [[nodiscard]] int getFrameCDCount(int animation, int frame, int boxes) const;
    bool getFrameCD(int animation, int frame, int boxes, int k, CollisionShap& out) const;

    /// The collision boxes, a colour for each kind, and a cross at the origin.
    void renderDebug(KXGraphics* graphics, int animation, int frame) const;

  private:
    struct Frame {
        s32 parts = -1;                            // a frame of animates_
        std::array<s32, 4> boxes{-1, -1, -1, -1};  // frames of collides_
        float alpha = 1;
    };
    struct Animation {
        std::string name;
        std::vector<Frame> frames;
    };
    [[nodiscard]] const Animation& find(int animation) const;
    [[nodiscard]] const Frame& find(int animation, int frame) const;
    bool boundsOf(const Frame* frames, int count, CollisionShap& out) const;

    KXAnimates animates_;
    AllCollisions collides_;
    std::vector<Animation> animations_;
    std::string blendName_;
};
