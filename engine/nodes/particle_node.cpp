/*
 * A particle system set up from a property list: small squares that are born, move, change size
 * and colour, and die. update() ages and moves the living, drops the dead and then emits what is
 * due; draw() turns the rest into one batch of quads. Each particle keeps the world point where
 * the node stood at its birth, so a moving node leaves a trail. If the file or its texture can't
 * be had, the node stays without settings and does nothing.
 */
#include "engine/nodes/particle_node.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <numbers>

#include "engine/gl/batch.h"
#include "engine/gl/state.h"
#include "engine/gl/texture.h"
#include "engine/nodes/plist.h"
#include "engine/nodes/texture_cache.h"

namespace engine {
namespace {

struct Tint {
    float r = 1, g = 1, b = 1, a = 1;
};

// Reading stops at the first field that doesn't parse, and the remaining ones keep 1: "0.2,0.5"
// gives (0.2, 0.5, 1, 1).
Tint tint(const std::string& text) {
    Tint t;
    std::sscanf(text.c_str(), "%f,%f,%f,%f", &t.r, &t.g, &t.b, &t.a);
    return t;
}

// The fraction is cut, not rounded: from 0 to 1 at share 0.25 gives 63.75, stored as 63.
std::uint8_t between(float from, float to, float share) {
    return static_cast<std::uint8_t>(std::clamp(from + (to - from) * share, 0.0f, 1.0f) * 255);
}

/// Middle plus or minus up to the variance. From the process's generator: a scripted run repeats.
float around(float middle, float variance) { return middle + static_cast<float>(drand48() * 2 - 1) * variance; }

}  // namespace

struct ParticleNode::Settings {
    explicit Settings(const Plist& file)
        : texture(TextureCache::shared().addImage(file.text("texture"))),
          additive(file.text("blendAdditive") == "true"),
          rate(file.number("rate")),
          duration(file.number("duration", -1)),
          most(static_cast<std::size_t>(std::clamp(file.number("maxParticles", 200), 0.0f, 5000.0f))),
          life(file.number("life", 1)),
          lifeVariance(file.number("lifeVariance")),
          angle(file.number("angle")),
          angleVariance(file.number("angleVariance")),
          speed(file.number("speed")),
          speedVariance(file.number("speedVariance")),
          gravity{file.number("gravityX"), file.number("gravityY")},
          spread{file.number("spreadX"), file.number("spreadY")},
          startSize(file.number("startSize", 16)),
          startSizeVariance(file.number("startSizeVariance")),
          endSize(file.number("endSize", startSize)),
          start(tint(file.text("startColor"))),
          end(tint(file.text("endColor"))) {}

    Ref<Texture> texture;
    bool additive;
    // The rate counts particles per unit of dt. A negative duration, the default, means that
    // emission has no end.
    float rate, duration;
    std::size_t most;
    float life, lifeVariance, angle, angleVariance, speed, speedVariance;
    Point gravity, spread;
    // endSize falls back on startSize, so it must be declared after it: members are initialised in
    // the order of declaration.
    float startSize, startSizeVariance, endSize;
    Tint start, end;
};

// emit() fills this by position, so the order of the fields matters.
struct ParticleNode::Particle {
    Point origin;  // in the world: where the node was
    Point offset;  // from there, in the node's own space
    Point velocity;
    float size;
    float age;
    float life;
};

ParticleNode::ParticleNode() = default;
ParticleNode::~ParticleNode() = default;

ParticleNode* ParticleNode::create(const std::string& plist) {
    auto* const node = autoreleased(new ParticleNode);
    const auto file = Plist::read(plist);
    if (!file) return node;
    auto settings = std::make_unique<Settings>(*file);
    // Settings are stored only with a texture, so draw() can rely on both once a particle exists.
    if (!settings->texture) return node;
    node->settings_ = std::move(settings);
    node->emitting_ = true;
    node->scheduleUpdate();
    return node;
}

std::size_t ParticleNode::getParticleCount() const { return particles_.size(); }

void ParticleNode::emit() {
    const Settings& s = *settings_;
    const float angle = around(s.angle, s.angleVariance) * std::numbers::pi_v<float> / 180;
    const float speed = around(s.speed, s.speedVariance);
    // Life stays at 0.01 or more because draw() divides by it.
    particles_.push_back({convertToWorldSpace({}),
                          {around(0, s.spread.x), around(0, s.spread.y)},
                          {std::cos(angle) * speed, std::sin(angle) * speed},
                          std::max(around(s.startSize, s.startSizeVariance), 0.0f),
                          0,
                          std::max(around(s.life, s.lifeVariance), 0.01f)});
}

void ParticleNode::update(float dt) {
    if (!settings_) return;
    const Settings& s = *settings_;
    for (Particle& particle : particles_) {
        particle.age += dt;
        // Velocity first, so gravity already counts in this step: from rest, with gravity -100 and
        // dt 0.1, velocity becomes -10 and the offset -1.
        particle.velocity = particle.velocity + s.gravity * dt;
        particle.offset = particle.offset + particle.velocity * dt;
    }
    // Done before emitting, so the places of the dead are free again in this same update.
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });

    elapsed_ += dt;
    // Only emission ends; living particles play on to the end of their life.
    if (s.duration >= 0 && elapsed_ > s.duration) emitting_ = false;
    if (!emitting_) return;
    // due_ carries fractions over: rate 30 and dt 0.05 add 1.5, so one particle is born and 0.5
    // stays. The limit is the free room, so a full system piles up no debt, and the inner minimum
    // keeps the unsigned difference from wrapping.
    due_ = std::min(due_ + s.rate * dt, static_cast<float>(s.most - std::min(s.most, particles_.size())));
    for (; due_ >= 1; --due_) emit();
}

void ParticleNode::draw() {
    if (particles_.empty()) return;
    const Settings& s = *settings_;
    if (!s.texture->glName()) return;  // its picture is still to come
    const Size whole = s.texture->glSize();
    const Size content = s.texture->contentSize();
    // The picture may fill only part of its texture: 100 of 128 ends at 0.78125.
    const Rect source(0, 0, content.width / whole.width, content.height / whole.height);
    // Births are stored in world space but quads belong in the node's own, so the origins are
    // taken back through the node's present transform.
    const AffineTransform fromWorld = nodeToWorldTransform().inverted();
    std::vector<Quad> quads;
    quads.reserve(particles_.size());
    for (const Particle& particle : particles_) {
        const float share = particle.age / particle.life;
        const float size = particle.size + (s.endSize - particle.size) * share;
        const Point middle = fromWorld.apply(particle.origin) + particle.offset;
        quads.push_back(Quad::of({middle.x - size / 2, middle.y - size / 2, size, size}, source,
                                 {between(s.start.r, s.end.r, share), between(s.start.g, s.end.g, share),
                                  between(s.start.b, s.end.b, share), between(s.start.a, s.end.a, share)}));
    }
    // Both modes add the source unscaled; the additive one keeps the whole background, the other
    // dims it by the source's alpha.
    gl::setBlend({GL_ONE, s.additive ? GLenum{GL_ONE} : GLenum{GL_ONE_MINUS_SRC_ALPHA}});
    Batch::add({getShaderProgram(), s.texture->glName(), s.texture->maskName()}, quads.data(), quads.size());
}

}  // namespace engine
