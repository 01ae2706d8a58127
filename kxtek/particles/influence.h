#pragma once

#include <memory>

#include "kxtek/graphics/util_tool.h"

class TemplateElement;
struct ParticleShow;

/// Pushes each particle of a layer once a tick.
class ParticleInfluence {
  public:
    /// Null when the element's name is no influence's.
    [[nodiscard]] static std::unique_ptr<ParticleInfluence> create(const TemplateElement& element);
    virtual ~ParticleInfluence() = default;
    virtual void update(ParticleShow& particle) const = 0;
};

/// Makes it faster in one direction.
class GravityInfluence : public ParticleInfluence {
  public:
    explicit GravityInfluence(const TemplateElement& element);
    void update(ParticleShow& particle) const override;

  private:
    KXVValue push_;
};

/// Carries it along.
class WindInfluence : public ParticleInfluence {
  public:
    explicit WindInfluence(const TemplateElement& element);
    void update(ParticleShow& particle) const override;

  private:
    KXVValue push_;
};

/// Pushes at an angle to its flight: it turns and gets faster.
class VortexInfluence : public ParticleInfluence {
  public:
    explicit VortexInfluence(const TemplateElement& element);
    void update(ParticleShow& particle) const override;

  private:
    float angle_;
    float force_;
};
