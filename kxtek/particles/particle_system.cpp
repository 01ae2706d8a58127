/*
 * Runs an effect as a node: it holds one particle pool per layer, and its tick lets the layers
 * emit and then moves the living particles on, the new ones included. Particles of layers that
 * aren't local can be handed to a node further up, where they are drawn as its children; the rest
 * are drawn here. Drawing works out what can be seen around the effect and, unless its origin is
 * in sight, leaves out particles beyond that.
 */
#include "kxtek/particles/particle_system.h"

#include "engine/gl/matrix.h"
#include "engine/run/director.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/particles/appearance.h"
#include "kxtek/particles/display_node.h"
#include "kxtek/particles/effect.h"
#include "kxtek/particles/generate_layer.h"

namespace {

constexpr float kTick = 0.03f;  // seconds

engine::AffineTransform moved(KXPoint by) { return {1, 0, 0, 1, by.x, by.y}; }

/// From where is drawn now to the window.
engine::AffineTransform toWindow() {
    // The matrix is stored by columns, so 12 and 13 are the shift.
    const auto& m = engine::modelViewMatrix().m;
    return {m[0], m[1], m[4], m[5], m[12], m[13]};
}

/// All that the window shows, in design units. The UI uses the letter box, too.
KXRect wholeWindow() {
    const engine::Director& director = engine::Director::get();
    const engine::Point scale = director.getViewScale();
    const engine::Point& corner = director.getViewPosition();
    const engine::Size& pixels = director.getUISize();
    // With the view at (100, 0), a scale of 2 and 1000 by 600 pixels, this gives (-50, 0, 500,
    // 300).
    return {-corner.x / scale.x, -corner.y / scale.y, pixels.width / scale.x, pixels.height / scale.y};
}

}  // namespace

bool ParticleSystemExt::g_enableParticles = true;
KXRect ParticleSystemExt::showRect{0, 0, 0, 0};
const engine::Node* ParticleSystemExt::showSpace = nullptr;

ParticleSystemExt* ParticleSystemExt::node(const CPEffect& effect) {
    return engine::autoreleased(new ParticleSystemExt(effect));
}

ParticleSystemExt::ParticleSystemExt(const CPEffect& effect) {
    const auto& layers = effect.getLayers();
    // The first one drawn must be the bottom one, which the effect lists last.
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer)
        generators_.push_back(std::make_unique<GenerateParticleLayer>(**layer));
    const KXRect& bounds = effect.getBounds();
    setRect({bounds.x, bounds.y, bounds.width, bounds.height});
    schedule(&ParticleSystemExt::tick, kTick);
}

// Here and not in the header, where GenerateParticleLayer is incomplete and unique_ptr couldn't
// delete it.
ParticleSystemExt::~ParticleSystemExt() = default;

void ParticleSystemExt::setAnimateFrame(bool fixed, int animation, int frame) {
    for (const auto& generator : generators_) generator->setAnimateFrame(fixed, animation, frame);
}

void ParticleSystemExt::reloadImage() {
    for (const auto& generator : generators_)
        if (const ParticleBase* const appearance = generator->layer().appearance()) appearance->reloadImage();
}

int ParticleSystemExt::getParticlesCount() const {
    int count = 0;
    for (const auto& generator : generators_) count += generator->getCurrentCount();
    return count;
}

void ParticleSystemExt::onExit() {
    KXNode::onExit();
    // Nodes left behind hang from another parent and wouldn't go with this one.
    for (const auto& generator : generators_) generator->endApart();
}

// ---- Particles ----

void ParticleSystemExt::tick(float) {
    if (g_enableParticles) {
        for (const auto& generator : generators_) {
            // With a delay of 3 the layer emits on ticks 0, 3 and 6; 0 or less means every tick
            // and must be tested before the modulo.
            const ParticleShowLayer& layer = generator->layer();
            if (layer.isContinued() && (layer.delayFrames() <= 0 || ticks_ % layer.delayFrames() == 0))
                addParticle(range_.width > 0 ? &range_ : nullptr, *generator);
        }
        ++ticks_;
    }
    // Also while particles are off, so that those alive still age and end.
    for (const auto& generator : generators_) generator->update();
}

void ParticleSystemExt::generate(const KXRect* area) {
    for (const auto& generator : generators_) addParticle(area, *generator);
}

void ParticleSystemExt::addParticle(const KXRect* area, GenerateParticleLayer& generator) {
    const ParticleShowLayer& layer = generator.layer();
    engine::Node* const space = !layer.isLocal() && isDescendantOf(space_) ? space_ : nullptr;
    KXPoint place, offset;
    if (space) {
        place = space->convertToNodeSpace(convertToWorldSpace({}));
        // Subtracting place leaves only the offset, as scaled and turned between here and space.
        // Under a scale of 2 an offset of (10, 0) becomes (20, 0).
        offset = space->convertToNodeSpace(convertToWorldSpace(offset_)) - place;
    }
    for (int i = 0; i < layer.particlesPerFrame(); ++i) {
        const int particle = generator.generateNode(area);
        // A full pool ends the emission, so a layer may emit fewer than it asks for.
        if (particle < 0) return;
        if (!space) continue;
        ParticleDisplayNode* const node = generator.showApart(particle);
        node->setScaleX(spawnScale_.x);
        node->setScaleY(spawnScale_.y);
        node->setOffset(offset);
        node->setPosition(place);
        space->addChild(node, getZOrder());
    }
}

// ---- Drawing ----

ParticleSight ParticleSystemExt::sight() const {
    if (!isDescendantOf(showSpace)) return {moved(offset_).then(toWindow()), wholeWindow()};
    engine::AffineTransform place = moved(offset_);
    for (const engine::Node* node = this; node != showSpace; node = node->getParent())
        place = place.then(node->nodeToParentTransform());
    return {place, showRect};
}

void ParticleSystemExt::draw() {
    if (!g_enableParticles) return;
    const ParticleSight seen = sight();
    const bool all = seen.contains({});  // an effect whose origin can be seen is drawn whole
    KXGraphics* const graphics = KXGraphics::getInstance();
    graphics->pushTransform();
    graphics->translate(offset_.x, offset_.y);
    for (const auto& generator : generators_) generator->render(graphics, all ? nullptr : &seen);
    graphics->popTransform();
}
