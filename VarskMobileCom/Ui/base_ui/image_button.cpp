/*
 * Builds buttons from one or two nodes and turns touches into actions. The factories store the
 * nodes, and init then sizes the button and lays them in its middle. A press swaps the pictures
 * and may start a timer; the action is fired either by that timer or by a release inside the
 * button. The flag longTouchValid_ connects the two, so that a press which was held doesn't fire
 * again when it ends.
 */
#include "VarskMobileCom/Ui/base_ui/image_button.h"

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/base/log.h"
#include "engine/nodes/layer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/layout/ui_sound.h"

namespace {

/// Lays a node over the middle of a button. It stands on its head, as y points down in the UI.
void putInTheMiddle(ImageButton& button, engine::Node* node) {
    // With the anchor in its centre the node is turned over on the spot; around a corner it would
    // land beside its place. In a button of 100 by 40 it stands at (50, 20). A vertical scale that
    // the node had before is lost.
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition({button.getContentSize().width / 2, button.getContentSize().height / 2});
    node->setScaleY(-1);
    button.addChild(node);
}

}  // namespace

ImageButton::ImageButton() = default;
ImageButton::~ImageButton() = default;

// ---- Making one ----

ImageButton* ImageButton::buttonWithCCNode(engine::Node* normal, engine::Node* pressed) {
    auto* const button = engine::autoreleased(new ImageButton);
    // A button that fails is left to the pool, so returning null leaks nothing.
    return button->createButtonWithCCNode(normal, pressed) ? button : nullptr;
}

ImageButton* ImageButton::buttonWithCCNode(engine::Node* normal, engine::Node* pressed, const engine::Size& size) {
    auto* const button = engine::autoreleased(new ImageButton);
    return button->createButtonWithCCNode(normal, pressed, size) ? button : nullptr;
}

ImageButton* ImageButton::buttonWithFile(const std::string& file) {
    return buttonWithCCNode(UIResourcesManage::spriteWithFile(file), nullptr);
}

ImageButton* ImageButton::buttonWithFile(const std::string& file, const engine::Rect& rect) {
    // A missing file still gives a button here, as the piece of a picture comes back as an empty
    // sprite and not as null.
    return buttonWithCCNode(UIResourcesManage::spriteWithFile(file, rect), nullptr);
}

ImageButton* ImageButton::buttonWithTexture(engine::Texture* texture) {
    return buttonWithCCNode(engine::Sprite::create(texture), nullptr);
}

ImageButton* ImageButton::buttonWithTexture(engine::Texture* texture, const engine::Rect& rect) {
    return buttonWithCCNode(engine::Sprite::create(texture, rect), nullptr);
}

ImageButton* ImageButton::buttonWithSpriteFrameName(const std::string& frame) {
    engine::logDebug("ImageButton: %s", frame.c_str());
    return buttonWithCCNode(UIResourcesManage::spriteWithFrameName(frame), nullptr);
}

ImageButton* ImageButton::buttonWithColorRect(const engine::Color4& color, float width, float height, bool centred) {
    auto* const layer = engine::ColorLayer::create(color, {width, height});
    if (centred) layer->setIgnoreAnchorPointForPosition(false);
    return buttonWithCCNode(layer, nullptr);
}

bool ImageButton::createButtonWithCCNode(engine::Node* normal, engine::Node* pressed) {
    return normal && createButtonWithCCNode(normal, pressed, normal->getContentSize());
}

bool ImageButton::createButtonWithCCNode(engine::Node* normal, engine::Node* pressed, const engine::Size& size) {
    // Stored before init, which reads them from the members. A null pressed node is allowed; the
    // button then looks the same in both states.
    buttonSprite_ = normal;
    selectSprite_ = pressed;
    return normal && init(size);
}

bool ImageButton::init() { return buttonSprite_ && init(buttonSprite_->getContentSize()); }

bool ImageButton::init(const engine::Size& size) {
    // The size must be set before the nodes are placed, as their position is worked out from it.
    // The normal node must be there by now.
    setContentSize(size);
    putInTheMiddle(*this, buttonSprite_.get());
    if (selectSprite_) {
        selectSprite_->setVisible(false);
        putInTheMiddle(*this, selectSprite_.get());
    }
    setEnable(true);
    return true;
}

// The node becomes a further child and stays visible in both states, since showPressed switches
// only the button's own two.
void ImageButton::setTop(engine::Node* node) { putInTheMiddle(*this, node); }

void ImageButton::setBtnContentSize(const engine::Size& size) {
    setContentSize(size);
    buttonSprite_->setPosition({size.width / 2, size.height / 2});
}

// ---- Touches ----

void ImageButton::onTouchBegan(const UETouchEvent* event) {
    if (!includeBounds(event->localPoint.x, event->localPoint.y)) return;
    engine::logDebug("touch ok+++++++10000000");
    // Cleared at the start of a press and not at its end, so the answer about the last press lasts
    // until the next one.
    longTouchValid_ = false;
    if (longTouch_) schedule(&ImageButton::longTouchActionTick);
    showPressed(true);
}

void ImageButton::onTouchMoved(const UETouchEvent* event) {
    // Sliding back in doesn't bring the pressed picture back, but a release inside still fires.
    if (!includeBounds(event->localPoint.x, event->localPoint.y)) showPressed(false);
}

void ImageButton::longTouchActionTick(float dt) {
    longTouchElapsed_ += dt;
    if (longTouchElapsed_ <= longTouchTime_) return;
    // The timer is stopped before the action, so one press fires it once. The flag is set before
    // it too, as the listener may ask for it. With 0.7 seconds and ticks of 0.5, the first tick
    // passes and the second fires at 1.0.
    stopLongTouch();
    longTouchValid_ = true;
    doAction();
}

void ImageButton::onTouchEnded(const UETouchEvent* event) {
    showPressed(false);
    if (longTouchValid_) return;  // its action has been fired
    stopLongTouch();
    // The listener may remove the button, yet the report and the sound after it still need it.
    // Both also follow a release outside, where no action is fired.
    const engine::HeldFamily family(this);
    const std::string surface = surfaceFile();
    if (includeBounds(event->localPoint.x, event->localPoint.y)) doAction();
    reportEvent(surface, "touchEnd");
    showTouchSound();
    engine::Director::get().touches().skipTouchEffect();
}

void ImageButton::onTouchCancelled(const UETouchEvent*) {
    stopLongTouch();
    showPressed(false);
}

void ImageButton::stopLongTouch() {
    unschedule(&ImageButton::longTouchActionTick);
    // Without this the next press would go on counting: 0.5 seconds left over from a tap would
    // make it a long one after 0.2.
    longTouchElapsed_ = 0;
}

void ImageButton::showPressed(bool pressed) {
    // Without a pressed picture the normal one must stay, or the button would vanish under the
    // finger.
    if (!selectSprite_) return;
    buttonSprite_->setVisible(!pressed);
    selectSprite_->setVisible(pressed);
}

void ImageButton::showTouchSound() {
    if (getSoundIn() < 1000) playUISound(getSoundIn());
}
