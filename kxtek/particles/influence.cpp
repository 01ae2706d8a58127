#include "kxtek/particles/influence.h"

#include "kxtek/particles/particle.h"
#include "kxtek/particles/template_element.h"

std::unique_ptr<ParticleInfluence> ParticleInfluence::create(const TemplateElement& element) {
    const std::string kind = element.name();
    if (kind == "com.v2q.display.particle.affects.Gravity") return std::make_unique<GravityInfluence>(element);
    if (kind == "com.v2q.display.particle.affects.Wind") return std::make_unique<WindInfluence>(element);
    if (kind == "com.v2q.display.particle.affects.Vortex") return std::make_unique<VortexInfluence>(element);
    return nullptr;
}

GravityInfluence::GravityInfluence(const TemplateElement& element) : push_{element.number("x"), element.number("y")} {}

void GravityInfluence::update(ParticleShow& particle) const { particle.velocity = particle.velocity + push_; }

WindInfluence::WindInfluence(const TemplateElement& element) : push_{element.number("x"), element.number("y")} {}

void WindInfluence::update(ParticleShow& particle) const { particle.position = particle.position + push_; }

VortexInfluence::VortexInfluence(const TemplateElement& element)
    : angle_(element.number("angle")), force_(element.number("force")) {}

void VortexInfluence::update(ParticleShow& particle) const {
    UtilTool::caculateMovePoint(particle.velocity, UtilTool::caculateDegree(particle.velocity) + angle_, force_);
}
