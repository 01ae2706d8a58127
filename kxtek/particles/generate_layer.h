#pragma once

#include <vector>

#include "engine/base/object.h"
#include "kxtek/graphics/shapes.h"
#include "kxtek/particles/particle.h"

class KXGraphics;
class ParticleDisplayNode;
class ParticleShowLayer;

/// What can be seen where an effect stands.
struct ParticleSight {
    engine::AffineTransform place;  // from the effect to the space of the rectangle
    KXRect shown;
    [[nodiscard]] bool contains(KXPoint point) const;  // in whole pixels, edges included
};

/// The particles of one layer in one running effect. Dead ones are used again, so that a full pool allocates nothing.
class GenerateParticleLayer {
  public:
    /// The layer is not owned.
    explicit GenerateParticleLayer(const ParticleShowLayer& layer);
    ~GenerateParticleLayer();
    GenerateParticleLayer(const GenerateParticleLayer&) = delete;
    GenerateParticleLayer& operator=(const GenerateParticleLayer&) = delete;

    [[nodiscard]] const ParticleShowLayer& layer() const { return layer_; }
    /// Particles made so far, dead ones included.
    [[nodiscard]] int getCurrentCount() const { return static_cast<int>(particles_.size()); }
    /// For particles born from now on, see ParticleShow.
    void setAnimateFrame(bool fixed, int animation, int frame);

    /// The number of a new particle; -1 while all that the layer may have are alive.
    int generateNode(const KXRect* area);
    /// A node that shows the particle from now on. It is the particle's: when that ends, the node leaves its parent.
    ParticleDisplayNode* showApart(int particle);
    /// Ends the particles that have nodes of their own.
    void endApart();

    void update();  // one tick
    /// All but those that have nodes of their own. Null: everything can be seen.
    void render(KXGraphics* graphics, const ParticleSight* sight) const;
    void renderNode(KXGraphics* graphics, int particle) const;

  private:
    void end(u16 particle);

    const ParticleShowLayer& layer_;
    std::vector<ParticleShow> particles_;
    std::vector<engine::Ref<ParticleDisplayNode>> nodes_;  // by particle; null for those that never had one
    // The dead ones wait in the order of their ends.
    u16 firstFree_;
    u16 lastFree_;
    std::vector<u16> ended_;  // in the present tick
    ParticleShow birth_;      // what a new one shows of its sprite
};
