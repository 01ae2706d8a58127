/*
 * Keeps the particles of one layer in a vector that only grows, and hands out their places again
 * through a list of dead ones linked by number. Each tick the layer moves the living and reports
 * which have ended; these then join the end of that list. A particle is drawn either here, with
 * its effect, or by a display node of its own, which is kept for the next time its number needs
 * one.
 */
#include "kxtek/particles/generate_layer.h"

#include <cmath>

#include "kxtek/graphics/graphics.h"
#include "kxtek/particles/appearance.h"
#include "kxtek/particles/display_node.h"
#include "kxtek/particles/show_layer.h"

namespace {

// No particle can have this number: the capacity is cast to u16, so the highest one is 65534.
constexpr u16 kNone = 0xFFFF;

/// Opacity and blend are what they were when it's over.
class DrawScope {
  public:
    explicit DrawScope(KXGraphics* graphics) : graphics_(graphics) { graphics->pushBlend(); }
    ~DrawScope() {
        graphics_->setOpacity(1);
        graphics_->popBlend();
    }
    DrawScope(const DrawScope&) = delete;
    DrawScope& operator=(const DrawScope&) = delete;

  private:
    KXGraphics* graphics_;
};

}  // namespace

bool ParticleSight::contains(KXPoint point) const {
    const KXPoint there = place.apply(point);
    return UtilTool::isRectCollision(shown.x, shown.y, shown.width, shown.height,
                                     {std::trunc(there.x), std::trunc(there.y)});
}

GenerateParticleLayer::GenerateParticleLayer(const ParticleShowLayer& layer)
    : layer_(layer), firstFree_(kNone), lastFree_(kNone) {}

GenerateParticleLayer::~GenerateParticleLayer() {
    endApart();
    // Others may still hold the nodes, so each one loses its pointer to the layer and draws
    // nothing from then on.
    for (const auto& node : nodes_)
        if (node) node->layer_ = nullptr;
}

void GenerateParticleLayer::setAnimateFrame(bool fixed, int animation, int frame) {
    birth_.fixedFrame = fixed;
    birth_.animation = animation;
    birth_.frame = frame;
}

// ---- Birth and end ----

int GenerateParticleLayer::generateNode(const KXRect* area) {
    int number = firstFree_;
    if (firstFree_ != kNone) {
        firstFree_ = particles_[number].nextFree;
    } else {
        number = getCurrentCount();
        if (number >= layer_.capacity()) return -1;
        particles_.emplace_back();
    }
    ParticleShow& particle = particles_[number];
    // The copy also resets the age, the keys, the velocity and the apart mark of the particle that
    // had this place before, which generate() relies on.
    particle = birth_;
    layer_.generate(particle, area);
    particle.active = true;
    return number;
}

ParticleDisplayNode* GenerateParticleLayer::showApart(int particle) {
    nodes_.resize(particles_.size());
    auto& node = nodes_[particle];
    if (!node) node = engine::Ref<ParticleDisplayNode>::adopt(new ParticleDisplayNode(*this, particle));
    particles_[particle].apart = true;
    return node.get();
}

void GenerateParticleLayer::end(u16 number) {
    ParticleShow& particle = particles_[number];
    if (particle.apart) nodes_[number]->removeFromParent(/*cleanup=*/false);
    particle.active = false;
    // New entries go to the tail. If 3 ends and then 5, firstFree_ is 3, its nextFree is 5 and
    // lastFree_ is 5.
    particle.nextFree = kNone;
    (firstFree_ == kNone ? firstFree_ : particles_[lastFree_].nextFree) = number;
    lastFree_ = number;
}

void GenerateParticleLayer::endApart() {
    for (int i = 0; i < getCurrentCount(); ++i)
        if (particles_[i].active && particles_[i].apart) end(static_cast<u16>(i));
}

void GenerateParticleLayer::update() {
    ended_.clear();
    layer_.update(particles_, ended_);
    for (const u16 number : ended_) end(number);
}

// ---- Drawing ----

void GenerateParticleLayer::render(KXGraphics* graphics, const ParticleSight* sight) const {
    const ParticleBase* const appearance = layer_.appearance();
    // Made before renderBegin(), which sets the blend that this scope has to take back.
    const DrawScope scope(graphics);
    if (!appearance || !appearance->renderBegin(graphics)) return;
    for (const ParticleShow& particle : particles_)
        if (particle.active && !particle.apart && (!sight || sight->contains(particle.position)))
            layer_.render(graphics, particle);
}

void GenerateParticleLayer::renderNode(KXGraphics* graphics, int particle) const {
    const ParticleBase* const appearance = layer_.appearance();
    const DrawScope scope(graphics);
    if (appearance && appearance->renderBegin(graphics)) layer_.render(graphics, particles_[particle]);
}
