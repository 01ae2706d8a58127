#pragma once

#include <array>
#include <memory>
#include <vector>

#include "kxtek/graphics/shapes.h"
#include "kxtek/particles/particle.h"

class KXGraphics;
class ParticleBase;
class ParticleInfluence;
class ParticleShapeGeneration;
class TemplateElement;

/// A moment of a particle's life, as the share of it that is over, and a value that it has then.
struct ParticleChangeData {
    float position;
    KXVValue value;
};

/// One kind of particles of an effect: how many, where and how fast they are born, what happens to them and what they
/// look like. Every running copy of the effect uses the same one.
class ParticleShowLayer {
  public:
    explicit ParticleShowLayer(const TemplateElement& element);
    ~ParticleShowLayer();

    [[nodiscard]] int particlesPerFrame() const { return particlesPerFrame_; }
    [[nodiscard]] int delayFrames() const { return delayFrames_; }  // ticks from one emission to the next
    [[nodiscard]] u16 capacity() const { return capacity_; }
    /// Off: particles are born on request only.
    [[nodiscard]] bool isContinued() const { return continued_; }
    /// Particles move with their effect. Off: they stay in the map.
    [[nodiscard]] bool isLocal() const { return local_; }
    [[nodiscard]] ParticleBase* appearance() const { return appearance_.get(); }  // null for none

    /// For `area` see ParticleShapeGeneration.
    void generate(ParticleShow& particle, const KXRect* area) const;
    /// One tick of its life.
    void update(ParticleShow& particle) const;
    /// Between ParticleBase::renderBegin and the next one.
    void render(KXGraphics* graphics, const ParticleShow& particle) const;

  private:
    /// A value that is drawn anew for each particle.
    struct Spread {
        float middle, range;
        [[nodiscard]] float draw() const;
    };
    void readTimeNode(const TemplateElement& element);

    std::unique_ptr<ParticleBase> appearance_;
    int minAge_, maxAge_;  // ticks
    int particlesPerFrame_;
    int delayFrames_;
    u16 capacity_;
    bool continued_;
    bool local_;

    std::unique_ptr<ParticleShapeGeneration> shape_;
    KXVValue origin_;
    KXVValue originScale_;
    float originRotation_;

    bool awayFromOrigin_;
    Spread angle_;
    Spread velocity_;
    Spread acceleration_;
    Spread damping_;

    std::array<std::vector<ParticleChangeData>, kParticleTracks> tracks_;
    std::vector<std::unique_ptr<ParticleInfluence>> influences_;
};
