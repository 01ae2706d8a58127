#pragma once

#include <memory>
#include <vector>

#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/node.h"

class CPEffect;
class GenerateParticleLayer;
struct ParticleSight;

/// A running particle effect. Its clock ticks every 0.03 s while it is on stage.
///
/// Particles of layers that aren't local can stay behind in a node further up, as nodes of their own. They go when they
/// end, and all of them when the effect leaves the stage.
class ParticleSystemExt : public KXNode {
  public:
    /// In the pool. The effect is not owned and outlives the node.
    static ParticleSystemExt* node(const CPEffect& effect);
    explicit ParticleSystemExt(const CPEffect& effect);
    ~ParticleSystemExt() override;

    /// Where particles are born from now on, in place of the template's measures; a width of 0 takes that back.
    void setRange(const KXRect& range) { range_ = range; }
    /// Where particles stay behind: a node above this one; null for none. Not owned, and only used while it is above.
    void setSpawnTargetSpace(engine::Node* space) { space_ = space; }
    /// Which frame of their sprite new particles show: always this one when `fixed`, else the frames from it on.
    void setAnimateFrame(bool fixed, int animation, int frame);
    /// Moves the effect, but not the node.
    void setOffset(KXPoint offset) { offset_ = offset; }
    [[nodiscard]] KXPoint getOffset() const { return offset_; }
    /// The scale of particles that stay behind.
    void setSpawnScale(KXPoint scale) { spawnScale_ = scale; }

    void draw() override;
    void onExit() override;

    /// Off: no effect emits or draws.
    static void setEnableParticleSystem(bool on) { g_enableParticles = on; }
    [[nodiscard]] static bool isEnabled() { return g_enableParticles; }

    /// What the camera shows of the map, and the node whose coordinates it has. Effects below that node are drawn
    /// within the rectangle, all others within the window. The map keeps both up to date; the node is null without a
    /// map.
    static KXRect showRect;
    static const engine::Node* showSpace;

    // Only kept: nothing in the game calls these.
    /// One emission of every layer, also of those that don't emit by themselves. An area as for setRange; null for
    /// none.
    void generate(const KXRect* area);
    void reloadImage();
    [[nodiscard]] int getParticlesCount() const;  // dead ones included
    [[nodiscard]] int getAllNodesCount() const { return isVisible() ? getParticlesCount() : 0; }

  private:
    void tick(float dt);
    void addParticle(const KXRect* area, GenerateParticleLayer& generator);
    [[nodiscard]] ParticleSight sight() const;

    static bool g_enableParticles;

    std::vector<std::unique_ptr<GenerateParticleLayer>> generators_;  // in drawing order
    unsigned ticks_ = 0;
    KXRect range_{0, 0, 0, 0};
    engine::Node* space_ = nullptr;
    KXPoint offset_;
    KXPoint spawnScale_{1, 1};
};
