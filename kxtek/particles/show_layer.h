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

/// What a particle has from a moment of its life on. Both count in whole lives: 0 is its birth, 1 its end.
struct ParticleChangeData {
    float position;
    KXVValue value;
    KXVValue change;  // in a whole life
    bool last;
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
    /// The same for all that are alive. Appends the numbers of those that end with it.
    void update(std::vector<ParticleShow>& particles, std::vector<u16>& ended) const;
    /// Between ParticleBase::renderBegin and the next one.
    void render(KXGraphics* graphics, const ParticleShow& particle) const;

  private:
    /// A value that is drawn anew for each particle.
    struct Spread {
        float middle, range;
        [[nodiscard]] float draw() const;
    };
    void readTimeNode(const TemplateElement& element);
    void findChanges();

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

    struct Track {
        std::size_t number;  // of a ParticleTrack
        std::vector<ParticleChangeData> keys;
    };
    std::vector<Track> tracks_;  // those that the template uses
    std::vector<std::unique_ptr<ParticleInfluence>> influences_;
};
