#pragma once

#include <string>
#include <vector>

#include "engine/nodes/node.h"

namespace engine {

class Texture;

/// A fountain of small pictures that a file describes. Particles stay where they left the node, so a moving one draws
/// a trail. The file is a plist with these keys; angles in degrees, counter-clockwise with y up, times in seconds:
///   texture (a picture's name), blendAdditive,
///   rate (particles a second), duration (below 0: for ever), maxParticles,
///   life, lifeVariance, angle, angleVariance, speed, speedVariance, gravityX, gravityY, spreadX, spreadY,
///   startSize, startSizeVariance, endSize, startColor and endColor ("r,g,b,a" in 0..1).
class ParticleNode : public Node {
  public:
    /// Never null: without its file the node is empty and still runs its actions.
    static ParticleNode* create(const std::string& plist);
    ~ParticleNode() override;

    /// Ends the emission; what flies lives on.
    void stop() { emitting_ = false; }
    [[nodiscard]] std::size_t getParticleCount() const;

    void update(float dt) override;
    void draw() override;

  private:
    struct Settings;
    struct Particle;
    ParticleNode();
    void emit();

    std::unique_ptr<Settings> settings_;  // null: an empty node
    std::vector<Particle> particles_;
    float elapsed_ = 0;
    float due_ = 0;  // particles that the rate owes
    bool emitting_ = false;
};

}  // namespace engine
