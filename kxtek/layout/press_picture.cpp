/*
 * Lays a picture over a widget as the answer to a press and animates it by its scale. lay() comes
 * first; as long as there is no sprite, the other calls do nothing. A press then uses shrink() or
 * hide(), and ends with springAway() or remove(). The sprite is held by the widget's parent as
 * well as by sprite_, so remove() has to take it out of there.
 */
#include "kxtek/layout/press_picture.h"

#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/layout/component.h"
#include "kxtek/texture/late_pictures.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr float kStepSeconds = 0.05f;

/// y points down in the UI.
engine::FiniteTimeAction* scaleUpright(float scale) { return engine::scaleTo(kStepSeconds, scale, -scale); }

}  // namespace

PressPicture::PressPicture() = default;
PressPicture::~PressPicture() { remove(); }

bool PressPicture::lay(const KXUIEComponent& widget, const UIBaseRect* frame, int tag) {
    remove();
    engine::Node* const parent = widget.getParent();
    if (!parent || !frame || !frame->getImage() || frame->getImgName().starts_with("#")) return false;
    const PicturesAtOnce atOnce;  // it answers the finger
    sprite_ = engine::Sprite::create("pelkui/res/" + frame->getImgName());
    if (!sprite_) return false;
    const engine::Size& size = widget.getContentSize();
    const engine::Point middle = widget.nodeToParentTransform().apply(engine::Point{size.width / 2, size.height / 2});
    // Where a list looks for its items: by their corners.
    sprite_->setIgnoreAnchorPointForPosition(true);
    // The corner goes here, not the anchor: a middle of (50, 40) and an anchor point at (10, 5)
    // give (40, 35).
    sprite_->setPosition(middle - sprite_->getAnchorPointInPoints());
    sprite_->setScaleY(-1);
    parent->addChild(sprite_.get(), widget.getZOrder() + 1, tag);
    return true;
}

void PressPicture::shrink() {
    if (sprite_) sprite_->runAction(scaleUpright(0.8f));
}

void PressPicture::hide() {
    if (!sprite_) return;
    // The scale at which shrink() ends, so that springAway() can start from the same size.
    sprite_->setScaleX(0.8f);
    sprite_->setScaleY(-0.8f);
    sprite_->setVisible(false);
}

void PressPicture::springAway() {
    if (!sprite_) return;
    sprite_->setVisible(true);
    // A shrink() still running would go on changing the same scale.
    sprite_->stopAllActions();
    engine::Sprite* const sprite = sprite_.get();
    // After the last action sprite_ still holds the sprite, but it has no parent, and by that
    // isLaid() turns false.
    sprite_->runAction(engine::sequence(
        {scaleUpright(1.25f), scaleUpright(1), engine::callFunction([sprite] { sprite->removeFromParent(); })}));
}

void PressPicture::remove() {
    if (sprite_) sprite_->removeFromParent();
    sprite_ = nullptr;
}

bool PressPicture::isLaid() const { return sprite_ && sprite_->getParent(); }
