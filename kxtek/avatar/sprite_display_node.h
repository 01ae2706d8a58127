#pragma once

#include "kxtek/avatar/sprite_effect_node.h"
#include "kxtek/scene/sprite_steps.h"

class KXResourceUnit;
struct SpritePart;

/// A whole figure: its body, what it wears, and its effects. It goes on by one frame with each drawing, over and over.
/// Everything follows the body's frames; parts that don't have one of them don't show in it.
class SpriteDisplayNode : public SpriteEffectNode, public SpriteSteps {
  public:
    /// As SpriteEffectNode::node. Sprites that `studio` doesn't have are left out.
    static SpriteDisplayNode* node(const TSprite& figure, GameStudio& studio);
    SpriteDisplayNode(const TSprite& figure, GameStudio& studio);

    void setCurrentFrameIndex(int animation, int frame) override {
        SpriteSteps::setCurrentFrameIndex(animation, frame);
    }
    void draw() override;

  private:
    struct Worn {
        KXResourceUnit* unit;
        const KXSpriteData* sprite;
    };
    const KXSpriteData* wear(KXResourceUnit* unit, const SpritePart& part);

    std::vector<Worn> worn_;  // the body first
};
