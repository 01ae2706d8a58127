/*
 * Holds what a template says about one layer and applies it to particles that
 * GenerateParticleLayer owns. A new particle gets random starting values within the template's
 * ranges, and each tick then moves it and takes it along the tracks for opacity, scale and turn.
 * Keys on a track are placed by the part of its life that a particle has behind it; the slope from
 * each key to the next is worked out once, while loading. Generating and updating leave the layer
 * unchanged, so several running effects can share it.
 */
#include "kxtek/particles/show_layer.h"

#include <algorithm>
#include <limits>

#include "kxtek/base/random.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/particles/appearance.h"
#include "kxtek/particles/influence.h"
#include "kxtek/particles/origin_shape.h"
#include "kxtek/particles/template_element.h"

namespace {

// In the order of ParticleTrack. A track without keys keeps its value from here for the whole
// life.
constexpr std::array<KXVValue, kParticleTracks> kAtBirth{{{1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 0}}};

/// Takes the particle on along a track, by one key a tick at most. In the tick that reaches the last one the value
/// stays.
void follow(const ParticleChangeData* track, float time, u16& key, KXVValue& value) {
    // track[key + 1] is there even at the last key, because findChanges() adds one that is never
    // reached.
    if (track[key + 1].position <= time && track[++key].last) return;
    const ParticleChangeData& now = track[key];
    value = now.value + now.change * (time - now.position);
}

}  // namespace

// A middle of 10 and a range of 2 give 8 to 12.
float ParticleShowLayer::Spread::draw() const { return middle + getRandomFloat(-range, range); }

ParticleShowLayer::ParticleShowLayer(const TemplateElement& element)
    : appearance_(ParticleBase::create(element.child("appearance"))),
      minAge_(element.integer("particle__min__age")),
      maxAge_(element.integer("particle__max__age")),
      particlesPerFrame_(element.integer("particles__per__frame")),
      delayFrames_(element.integer("particles__delay__frame")),
      capacity_(static_cast<u16>(element.integer("particles__capacity"))),
      continued_(element.flag("particles__continued")),
      local_(element.flag("is__local__coordinate")),
      shape_(ParticleShapeGeneration::create(element.child("origin__shape"))),
      origin_{element.number("origin__x"), element.number("origin__y")},
      originScale_{element.number("origin__scale__x"), element.number("origin__scale__y")},
      originRotation_(element.number("origin__rotation__angle")),
      awayFromOrigin_(element.flag("spawn__orgin__angle")),
      angle_{element.number("spawn__angle"), element.number("spawn__angle__range")},
      velocity_{element.number("spawn__velocity"), element.number("spawn__velocity__range")},
      acceleration_{element.number("spawn__acc"), element.number("spawn__acc__range")},
      damping_{element.number("spawn__damp"), element.number("spawn__damp__range")} {
    const TemplateElement timeline = element.child("timeline");
    // Nothing sorts the keys, so they have to be read in the order of their positions: start,
    // nodes, end.
    readTimeNode(timeline.child("start"));
    timeline.child("nodes").eachChild([this](const TemplateElement& node) { readTimeNode(node); });
    readTimeNode(timeline.child("end"));
    findChanges();
    element.child("affects").eachChild([this](const TemplateElement& affect) {
        if (auto influence = ParticleInfluence::create(affect)) influences_.push_back(std::move(influence));
    });
}

ParticleShowLayer::~ParticleShowLayer() = default;

void ParticleShowLayer::readTimeNode(const TemplateElement& node) {
    if (!node || node.isReference()) return;
    const struct {
        ParticleTrack track;
        const char* flag;
        KXVValue value;
    } kValues[] = {
        {ParticleTrack::Alpha, "enable__alpha", {node.number("alpha"), 0}},
        {ParticleTrack::Size, "enable__size", {node.number("scale__x"), node.number("scale__y")}},
        {ParticleTrack::Spin, "enable__spin", {UtilTool::radian2Degree(node.number("spin")), 0}},
        {ParticleTrack::EndSize, "end__size", {node.number("scale__end__x"), node.number("scale__end__y")}},
        {ParticleTrack::EndSpin, "end__spin", {node.number("spin__end"), 0}},  // the editor means degrees here
    };
    for (const auto& [track, flag, value] : kValues) {
        if (!node.flag(flag)) continue;
        const auto number = static_cast<std::size_t>(track);
        auto place = std::find_if(tracks_.begin(), tracks_.end(), [=](const Track& t) { return t.number == number; });
        if (place == tracks_.end()) place = tracks_.insert(place, {number, {}});
        place->keys.push_back({node.number("position"), value, {}, false});
    }
}

void ParticleShowLayer::findChanges() {
    for (auto& [number, keys] : tracks_) {
        // There is a last key, since a track is only made to take one.
        keys.back().last = true;
        for (std::size_t i = 0; i + 1 < keys.size(); ++i) {
            // Two keys at one position make a jump: with 1 at 0, then 0.4 and 1 both at 0.5, the
            // first slope is -1.2 and the second key takes the value 1. Its slope stays 0, which
            // avoids dividing by 0.
            const float span = keys[i + 1].position - keys[i].position;
            if (span == 0)
                keys[i].value = keys[i + 1].value;
            else
                keys[i].change = (keys[i + 1].value - keys[i].value) * (1 / span);
        }
        keys.push_back({std::numeric_limits<float>::infinity(), {}, {}, false});  // nobody gets there
    }
}

void ParticleShowLayer::generate(ParticleShow& particle, const KXRect* area) const {
    particle.values = kAtBirth;

    KXVValue& place = particle.position;
    if (shape_) place = shape_->getRandomPosition(area);
    // Scaling and turning come before the shift, so that they act on the shape and not on origin_.
    UtilTool::zoomZValue(place, originScale_.x, originScale_.y);
    UtilTool::revolve(place, originRotation_);
    place = place + origin_;

    const float speed = velocity_.draw();
    // The direction away from the origin is taken from the finished place, so this has to follow
    // the shift.
    UtilTool::caculateMovePoint(particle.velocity, awayFromOrigin_ ? UtilTool::caculateDegree(place) : angle_.draw(),
                                speed);
    UtilTool::moveTo(particle.acceleration, particle.velocity.x, particle.velocity.y, acceleration_.draw());
    particle.damping = damping_.draw();
    particle.life = getRandomFloat(static_cast<float>(minAge_), static_cast<float>(maxAge_));
}

void ParticleShowLayer::update(ParticleShow& particle) const {
    // The place changes by the old velocity. From a velocity of 10, an acceleration of 2 and a
    // damping of 0.5 the particle moves 10 and goes on with 6.
    particle.position = particle.position + particle.velocity;
    particle.velocity = (particle.velocity + particle.acceleration) * particle.damping;
    // A life of 0 counts as over, which also avoids dividing by 0.
    const float time = particle.life > 0 ? particle.age / particle.life : 1;
    for (const auto& [number, keys] : tracks_)
        follow(keys.data(), time, particle.keys[number], particle.values[number]);
    for (const auto& influence : influences_) influence->update(particle);
    // With a life of 10 the particle is updated at the ages 0 to 10 and ends when this makes it
    // 11.
    ++particle.age;
}

void ParticleShowLayer::update(std::vector<ParticleShow>& particles, std::vector<u16>& ended) const {
    for (ParticleShow& particle : particles) {
        if (!particle.active) continue;
        update(particle);
        if (particle.isEnd()) ended.push_back(static_cast<u16>(&particle - particles.data()));
    }
}

void ParticleShowLayer::render(KXGraphics* graphics, const ParticleShow& particle) const {
    const KXVValue& size = particle.at(ParticleTrack::Size);
    const KXVValue& endSize = particle.at(ParticleTrack::EndSize);
    graphics->pushTransform();
    // The DrawScope of the caller sets this back to 1.
    graphics->setOpacity(particle.at(ParticleTrack::Alpha).x);
    graphics->translate(particle.position.x, particle.position.y);
    graphics->setScale(size.x, size.y);
    graphics->setRotate(particle.at(ParticleTrack::Spin).x);
    graphics->setScale(endSize.x, endSize.y);
    graphics->setRotate(particle.at(ParticleTrack::EndSpin).x);
    // Not tested for null here: both callers in GenerateParticleLayer do that first.
    appearance_->render(graphics, particle);
    graphics->popTransform();
}
