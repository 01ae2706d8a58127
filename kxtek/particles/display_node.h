#pragma once

#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/node_leaf.h"

class GenerateParticleLayer;

/// Shows one particle away from its effect, which may move on. It stands where the effect was.
class ParticleDisplayNode : public KXNodeLeaf {
  public:
    /// The particle belongs to the layer.
    ParticleDisplayNode(const GenerateParticleLayer& layer, int particle) : layer_(&layer), particle_(particle) {}

    void setOffset(KXPoint offset) { offset_ = offset; }
    void draw() override;

  private:
    friend class GenerateParticleLayer;
    const GenerateParticleLayer* layer_;  // null when that is gone
    int particle_;
    KXPoint offset_;
};
