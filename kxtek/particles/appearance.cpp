/*
 * Turns a template element into something that can be drawn: a single image or an animated sprite.
 * create() picks the class by the element's kind, and the constructors only read settings. bind()
 * then looks the graphics up in a resource unit through the subclass's find(), and keeps the unit
 * only when that succeeds. render() uses the found pointers unchecked, so it may run only after a
 * bind() that gave true; renderBegin() tests for this and sets the blend.
 */
#include "kxtek/particles/appearance.h"

#include <algorithm>

#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/graphics/util_tool.h"
#include "kxtek/particles/particle.h"
#include "kxtek/particles/template_element.h"
#include "kxtek/resource/resource_unit.h"
#include "kxtek/texture/texture_2d_manager.h"

namespace {

/// One image of the set that a sprite is made of.
class ImageParticle : public ParticleBase {
  public:
    explicit ImageParticle(const TemplateElement& element)
        : ParticleBase(element), image_(element.integer("cpj__image__id")) {}

    [[nodiscard]] std::string notFound(const std::string& path) const override {
        return "Particle : Image not found " + placeIn(path) + std::to_string(image_);
    }

    void render(KXGraphics* graphics, const ParticleShow& /*particle*/) const override {
        images_->render(graphics, image_, offsetX_, offsetY_, 0);
    }

  private:
    bool find(const KXResourceUnit& unit) override {
        const KXSpriteConfig* const sprite = unit.getSetSprite(getSpriteName());
        images_ = sprite ? unit.getImages(sprite->images_name) : nullptr;
        // With 4 images the numbers 0 to 3 pass. A failure here makes bind() drop the unit.
        if (!images_ || image_ < 0 || image_ >= images_->getCount()) return false;
        // Half the size to the left and up puts the image's middle on the origin: a width of 40
        // gives -20.
        offsetX_ = -images_->getWidth(image_) / 2;
        offsetY_ = -images_->getHeight(image_) / 2;
        return true;
    }

    int image_;
    const KXBricks* images_ = nullptr;
    float offsetX_ = 0, offsetY_ = 0;
};

/// A sprite that plays one of its animations, or the frame that the particle is fixed to.
class SpriteParticle : public ParticleBase {
  public:
    explicit SpriteParticle(const TemplateElement& element)
        : ParticleBase(element), animation_(element.integer("sprite__anim")) {}

    [[nodiscard]] std::string notFound(const std::string& path) const override {
        return "Particle : Sprite not found " + placeIn(path);
    }

    void render(KXGraphics* graphics, const ParticleShow& particle) const override {
        // A fixed frame brings its own animation number, and neither animation_ nor the age
        // counts.
        if (particle.fixedFrame) return sprite_->render(graphics, particle.animation, particle.frame);
        // Ages 0 and 1 both give 0 ticks, and 2.7 gives 1. The max keeps age 0 from giving -1.
        const int ticks = std::max(0, static_cast<int>(particle.age) - 1);  // the first one shows the first frame
        const int frame = UtilTool::cycleValue(particle.frame, ticks, sprite_->getFrameCount(animation_));
        sprite_->render(graphics, animation_, frame);
    }

  private:
    bool find(const KXResourceUnit& unit) override {
        sprite_ = unit.getSpriteData(getSpriteName());
        return sprite_ != nullptr;
    }

    int animation_;
    const KXSpriteData* sprite_ = nullptr;
};

}  // namespace

std::unique_ptr<ParticleBase> ParticleBase::create(const TemplateElement& element) {
    const std::string kind = element.kind();
    if (kind == "com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeImage")
        return std::make_unique<ImageParticle>(element);
    if (kind == "com.vard.rpg.particle.ParticleAppearanceType$DisplayNodeSprite")
        return std::make_unique<SpriteParticle>(element);
    // An unknown kind gives null, which the caller has to expect.
    return nullptr;
}

// Every blend text but "SCREEN" means the effect blend, which is asked for once, here. Likewise
// each resource type but "ACTOR" and "AVATAR" counts as an effect.
ParticleBase::ParticleBase(const TemplateElement& element)
    : projectName_(element.text("cpj__project__name")),
      spriteName_(element.text("cpj__sprite__name")),
      blend_(element.text("blend") == "SCREEN" ? kBlendScreen : KXTexture2DManager::getEffectBlend()) {
    const std::string type = element.text("res__type");
    resource_ = type == "ACTOR" ? Resource::Actor : type == "AVATAR" ? Resource::Avatar : Resource::Effect;
}

bool ParticleBase::bind(KXResourceUnit* unit) {
    // A null unit or a failed search also clears an earlier binding, so renderBegin() refuses
    // instead of letting old pointers be drawn.
    unit_ = unit && find(*unit) ? unit : nullptr;
    return unit_ != nullptr;
}

std::string ParticleBase::placeIn(const std::string& path) const {
    return path + " : " + projectName_ + " : " + spriteName_ + " : ";
}

bool ParticleBase::renderBegin(KXGraphics* graphics) const {
    // On false the graphics state is untouched.
    if (!unit_) return false;
    unit_->renderResouce();
    graphics->setBlend(blend_);
    return true;
}

void ParticleBase::reloadImage() const {
    if (unit_) unit_->reload();
}
