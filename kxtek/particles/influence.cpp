/*
 * Changes a particle's velocity or place once a tick, after the layer has moved it. Gravity adds
 * to the velocity, so its effect builds up and is damped along with it; wind adds to the position
 * and leaves the velocity alone. A vortex adds a push that is turned from the present heading.
 */
#include "kxtek/particles/influence.h"

#include "kxtek/particles/particle.h"
#include "kxtek/particles/template_element.h"

namespace {

/// Makes it faster in one direction.
struct GravityInfluence : ParticleInfluence {
    explicit GravityInfluence(KXVValue value) : push(value) {}
    void update(ParticleShow& particle) const override { particle.velocity = particle.velocity + push; }
    const KXVValue push;
};

/// Carries it along.
struct WindInfluence : ParticleInfluence {
    explicit WindInfluence(KXVValue value) : push(value) {}
    void update(ParticleShow& particle) const override { particle.position = particle.position + push; }
    const KXVValue push;
};

/// Pushes at an angle to its flight: it turns and gets faster.
struct VortexInfluence : ParticleInfluence {
    VortexInfluence(float radians, float strength) : angle(radians), force(strength) {}
    void update(ParticleShow& particle) const override {
        // The force is added to the velocity at the given angle from it: at a right angle, a speed
        // of 3 and a force of 4 give 5.
        UtilTool::caculateMovePoint(particle.velocity, UtilTool::caculateDegree(particle.velocity) + angle, force);
    }
    const float angle, force;
};

}  // namespace

std::unique_ptr<ParticleInfluence> ParticleInfluence::create(const TemplateElement& element) {
    const std::string kind = element.name();
    const KXVValue push{element.number("x"), element.number("y")};
    if (kind == "com.v2q.display.particle.affects.Gravity") return std::make_unique<GravityInfluence>(push);
    if (kind == "com.v2q.display.particle.affects.Wind") return std::make_unique<WindInfluence>(push);
    if (kind == "com.v2q.display.particle.affects.Vortex")
        return std::make_unique<VortexInfluence>(element.number("angle"), element.number("force"));
    return nullptr;
}
