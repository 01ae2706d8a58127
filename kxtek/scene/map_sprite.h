#pragma once

#include <array>

#include "kxtek/graphics/blend_mode.h"
#include "kxtek/scene/sprite_steps.h"
#include "kxtek/ui/node.h"

class KXGraphics;

/// Shows one frame of a sprite. Whoever holds it steps it on.
class EMapSprite : public KXNode, public SpriteSteps {
  public:
    /// The data is not owned and outlives the node.
    explicit EMapSprite(const KXSpriteData* data);
    ~EMapSprite() override;

    // How the picture is drawn. The node's own scale and the children are a matter apart.
    void setSpriteScale(float scale) { scale_ = scale; }
    [[nodiscard]] float getSpriteScale() const { return scale_; }
    void setSpriteOpacity(float opacity) { opacity_ = opacity; }
    [[nodiscard]] float getSpriteOpacity() const { return opacity_; }
    /// The drawing classes' draw colour; the opacity stands in for `a`.
    void setSpriteColor(float r, float g, float b, float a) { tint_ = {r, g, b, a}; }
    void setBlend(BlendMode blend) { blend_ = blend; }

    /// How many more times looping goes on to the next animation; without end when negative.
    void setChangeToNext(int count) { changeToNext_ = count; }
    [[nodiscard]] int getChangeToNext() const { return changeToNext_; }

    // Kept for those who play it: whether it goes when it has ended, and the UI sound of its start, 0 for none.
    void setAutoRemove(bool on) { autoRemove_ = on; }
    [[nodiscard]] bool isAutoRemove() const { return autoRemove_; }
    void setEffectTag(int sound) { effectTag_ = sound; }
    [[nodiscard]] int getEffectTag() const { return effectTag_; }

    using SpriteSteps::changeToNextFrameWithLoop;
    void changeToNextFrameWithLoop() override;

    void draw() override;
    /// The frame alone, through the node's shader program if it has one.
    virtual void render(KXGraphics* graphics);

    /// Seconds a frame for sprites that play by themselves: 0.1 unless somebody is in a hurry.
    static float s_fUpdateTime;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] BlendMode getBlend() const { return blend_; }

  private:
    BlendMode blend_;
    float scale_ = 1;
    float opacity_ = 1;
    std::array<float, 4> tint_{1, 1, 1, 0};
    int changeToNext_ = 0;
    bool autoRemove_ = false;
    int effectTag_ = 0;
};
