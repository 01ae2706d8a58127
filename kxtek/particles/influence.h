#pragma once

#include <memory>

class TemplateElement;
struct ParticleShow;

/// Pushes each particle of a layer once a tick: gravity, wind or a vortex.
class ParticleInfluence {
  public:
    /// Null when the element's name is no influence's.
    [[nodiscard]] static std::unique_ptr<ParticleInfluence> create(const TemplateElement& element);
    virtual ~ParticleInfluence() = default;
    virtual void update(ParticleShow& particle) const = 0;
};
