#pragma once

#include <vector>

#include "engine/base/object.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/ui/node.h"

class GameStudio;
struct SpriteParticleEmitter;
struct TSprite;

/// The effects of a figure, each at the place that the figure's frame gives it.
class SpriteEffectNode : public KXNode {
  public:
    /// In the pool. The figure is not owned and outlives the node. Effects that `studio` doesn't have are left out.
    static SpriteEffectNode* node(const TSprite& figure, GameStudio& studio);
    SpriteEffectNode(const TSprite& figure, GameStudio& studio);

    /// What the figure shows now.
    virtual void setCurrentFrameIndex(int animation, int frame);
    /// Where particles stay behind, see ParticleSystemExt::setSpawnTargetSpace.
    void setParticleEffect(engine::Node* space);
    [[nodiscard]] float getOptical() const { return optical_; }

    void draw() override;

    // Only kept: nothing in the game calls these.
    void setOptical(float opacity) { optical_ = opacity; }
    void reloadImage();

  private:
    struct Attached {
        engine::Ref<ParticleSystemExt> effect;
        const SpriteParticleEmitter* emitter;
    };
    void place(const Attached& attached) const;
    /// Effects that somebody took out of this node are no longer its own.
    void forgetRemoved();

    std::vector<Attached> effects_;
    int animation_ = 0;
    int frame_ = 0;
    float optical_ = 1;
};
