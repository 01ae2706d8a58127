/*
 * Turns raw touches into calls of a component's hooks and then its listeners, and draws the
 * component with the opacity and clip of its place in the tree. A touch is offered to the children
 * first; the component that takes it keeps the latest event in lastTouchEvent_, from which a
 * cancel is told later. Moving, or a long tap counted while drawing, can hand the component to its
 * stage to be carried, and the end of such a touch is a drop. stage_ is set on entering the scene
 * and cleared on leaving, so code that runs after a hook has to look at it again.
 */
#include "kxtek/ui/base_component.h"

#include "engine/gl/state.h"
#include "engine/nodes/colored.h"
#include "engine/run/director.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/base_manager.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/each_listener.h"
#include "kxtek/ui/stage.h"
#include "kxtek/ui/targeted_touch_delegate.h"

// Overrides of setSize in subclasses don't run for this first size: while the base is being built,
// they don't exist yet.
UIBaseComponent::UIBaseComponent(u16 width, u16 height) {
    UIBaseComponent::setSize(width, height);
    frame_ = UIBaseManager::getInstance()->getDefaultRect(this);
}

UIBaseComponent::~UIBaseComponent() {
    // The delegate points back here and may outlive the component.
    if (touchDelegate_) touchDelegate_->component_ = nullptr;
}

void UIBaseComponent::setSize(u16 width, u16 height) {
    setContentSize({static_cast<float>(width), static_cast<float>(height)});
}

void UIBaseComponent::setBaseRect(std::unique_ptr<UIBaseRect> frame) { frame_ = std::move(frame); }

u16 UIBaseComponent::getBorderSize() const { return frame_ ? frame_->getBorderSize() : 0; }

void UIBaseComponent::setEnable(bool enable, int /*priority*/, bool /*swallow*/) { enable_ = enable; }

void UIBaseComponent::setEnableDragDrop(bool on, int tag) {
    setEnableDragDrop(on);
    dragDropTag_ = tag;
}

void UIBaseComponent::setEnableDragDrop(bool on, int tag, bool byLongTap) {
    setEnableDragDrop(on, tag);
    dragDropByLongTap_ = byLongTap;
}

void UIBaseComponent::setEnableAcceptDragDrop(bool on, int tag) {
    setEnableAcceptDragDrop(on);
    acceptDragDropTag_ = tag;
}

// A set, so a listener that is added twice is told once and needs one removal.
void UIBaseComponent::addTouchListener(ITouchListener* listener) { touchListeners_.insert(listener); }

void UIBaseComponent::removeTouchListener(ITouchListener* listener) { touchListeners_.erase(listener); }

engine::TargetedTouchDelegate* UIBaseComponent::getTouchDelegate() const { return touchDelegate_; }

void UIBaseComponent::copyNode(engine::Node* target) const {
    if (auto* const copy = dynamic_cast<UIBaseComponent*>(target)) {
        copy->setContentSize(getContentSize());
        copy->setClipBounds(clipBounds_);
        copy->setEnable(enable_);
        copy->setEnableChildren(enableChildren_);
        copy->setEnableDragDrop(enableDragDrop_, dragDropTag_);
        copy->setEnableAcceptDragDrop(acceptDragDrop_);
        // Both need a frame of their own, as each owns it. Without one here, the target keeps the
        // frame it has.
        if (frame_) copy->setBaseRect(frame_->copy());
    }
    KXNode::copyNode(target);
}

// ---- Place in the tree ----

void UIBaseComponent::onEnter() {
    KXNode::onEnter();
    // Entering can already have led out of the scene again. Then onExit has cleared stage_, and a
    // pointer set now would stay behind.
    if (isRunning()) stage_ = getUIStage();
}

void UIBaseComponent::onExit() {
    KXNode::onExit();
    // The focus goes back while the pointer is still there; the next line forgets the stage.
    if (stage_) stage_->clearFocuse(this);
    stage_ = nullptr;
}

UIBaseComponent* UIBaseComponent::getUIParent() const { return dynamic_cast<UIBaseComponent*>(getParent()); }

UIStage* UIBaseComponent::getUIStage() const {
    // The search begins at the parent, so a stage doesn't find itself.
    for (engine::Node* node = getParent(); node; node = node->getParent())
        if (auto* const stage = dynamic_cast<UIStage*>(node)) return stage;
    return nullptr;
}

KXPoint UIBaseComponent::screenToLocal(const KXPoint& viewPoint) const {
    return convertToNodeSpace(engine::Director::get().convertToGL(viewPoint));
}

bool UIBaseComponent::includeBounds(float x, float y) const {
    const engine::Size& size = getContentSize();
    return ignoreBounds_ || (x >= 0 && x <= size.width && y >= 0 && y <= size.height);
}

// Starts with the component's own state, then climbs. Its own enableChildren_ isn't asked, so it
// can take touches that its children can't. A parent with enable_ off doesn't block either; one
// with enableChildren_ off does.
bool UIBaseComponent::isEnableInSceneGraph() const {
    if (!enable_ || !isVisible() || !isRunning()) return false;
    for (const engine::Node* node = getParent(); node; node = node->getParent()) {
        if (!node->isVisible() || !node->isRunning()) return false;
        const auto* const component = dynamic_cast<const UIBaseComponent*>(node);
        if (component && !component->enableChildren_) return false;
    }
    return true;
}

// The component's own box counts too if it clips. ignoreBounds_ on the component itself skips all
// clips above it; on a parent it opens just that parent's box.
bool UIBaseComponent::isScreenPointInClipBounds(const KXPoint& viewPoint) const {
    if (ignoreBounds_) return true;
    for (const engine::Node* node = this; node; node = node->getParent()) {
        const auto* const component = dynamic_cast<const UIBaseComponent*>(node);
        if (!component || !component->clipBounds_) continue;
        const KXPoint local = component->screenToLocal(viewPoint);
        if (!component->includeBounds(local.x, local.y)) return false;
    }
    return true;
}

// ---- Touches ----

bool UIBaseComponent::doCacheTouch(const UETouchEvent& event) {
    // The cheap test first: most components of a panel fail it.
    return includeBounds(event.localPoint.x, event.localPoint.y) && isEnableInSceneGraph() &&
           isScreenPointInClipBounds(event.screenPoint);
}

engine::Node* UIBaseComponent::on_ccTouchBegan(engine::Touch* touch) {
    if (enableChildren_)
        if (engine::Node* const child = KXNode::on_ccTouchBegan(touch)) return child;
    const UETouchEvent event = UETouchEvent::fromTouchEvent(this, touch);
    // A second finger on a held component: the dispatcher refuses it and asks what lies below.
    if (engine::Director::get().touches().isHoldingTouch(this) && !isHoldSeveralTouches())
        return doCacheTouch(event) ? this : nullptr;
    // Kept after the check for a second finger, which would otherwise overwrite the event of the
    // touch being held. A refused touch is still remembered here.
    lastTouchEvent_ = event;
    touchBeginPoint_ = event.localPoint;
    if (!doCacheTouch(event)) return nullptr;
    longTapTimer_ = 0;
    longTap_ = false;
    beginTouch(event);
    return this;
}

void UIBaseComponent::on_ccTouchMoved(engine::Touch* touch) {
    // With dragDropByLongTap_, moving carries the component once longTap_ is set. Otherwise
    // tryStartDragDrop is asked again at every move while enableDragDrop_ is on.
    moveTouch(touch, dragDropByLongTap_ ? longTap_ : enableDragDrop_ && tryStartDragDrop(), touch);
}

void UIBaseComponent::on_ccTouchEnded(engine::Touch* touch) {
    // A drop isn't told as an ended touch: the stage deals with it.
    if (dropIfCarried(touch)) return;
    const UETouchEvent event = lastTouchEvent_ = UETouchEvent::fromTouchEvent(this, touch);
    // What was hidden or disabled under the finger isn't pressed any more.
    if (isEnableInSceneGraph() && doCacheTouchEnded(event)) {
        // Reset before the hooks run, so isLongTap() is already false in onTouchEnded.
        longTapTimer_ = -1;
        longTap_ = false;
        tellEnded(event);
        return;
    }
    on_ccTouchForceCancel();
    // The cancel was told just above, hence no forced one here.
    engine::Director::get().touches().releaseTouch(this, /*forceCancel=*/false);
}

void UIBaseComponent::on_ccTouchForceCancel() {
    // A copy, since a hook may bring a new touch and change lastTouchEvent_ before the listeners
    // are told.
    const UETouchEvent event = lastTouchEvent_;
    onTouchCancelled(&event);
    if (getCancel2ListenerEnd()) tellListeners(&ITouchListener::onTouchEnded, event);
}

void UIBaseComponent::beginTouch(const UETouchEvent& event) {
    dragOffset_ = event.localPoint;
    tellBegan(event);
    // Read after the hooks: if one of them took the component out of the scene, stage_ is null by
    // now.
    if (stage_) stage_->setFocuse(this);
}

void UIBaseComponent::moveTouch(const engine::Touch* touch, bool mayBeCarried, const engine::Touch* carrier) {
    const UETouchEvent event = lastTouchEvent_ = UETouchEvent::fromTouchEvent(this, touch);
    if (mayBeCarried) {
        // Once carried, the distance no longer matters: going back to the grip still goes to the
        // stage. These moves don't reach the hook or the listeners.
        const bool carried = stage_ && stage_->getDraggedObject() == this;
        // The "duration" is used as a distance from the grip. Gripped at (10, 10) with the finger
        // now at (13, 14), the distance is 5: a limit of 5 starts the carrying, a limit of 6 tells
        // an ordinary move.
        if (carried || (stage_ && distance(dragOffset_, event.localPoint) >= stage_->getDragDropDuration()))
            return stage_->startDragDrop(this, carrier);
    } else if (enableDragging_ && getParent()) {
        // Keeps the gripped point under the finger: a finger at (50, 60) in the parent and a grip
        // at (10, 20) give the position (40, 40).
        setPosition(getParent()->convertToNodeSpace(touch->getLocation()) - dragOffset_);
    }
    tellMoved(event);
}

// True means that the touch is used up and the caller must not tell its end.
bool UIBaseComponent::dropIfCarried(const engine::Touch* touch) {
    if (!enableDragDrop_ || !stage_ || stage_->getDraggedObject() != this) return false;
    stage_->stopDragDrop(touch, this);
    return true;
}

void UIBaseComponent::tellBegan(const UETouchEvent& event) {
    onTouchBegan(&event);
    tellListeners(&ITouchListener::onTouchBegan, event);
}

void UIBaseComponent::tellMoved(const UETouchEvent& event) {
    onTouchMoved(&event);
    tellListeners(&ITouchListener::onTouchMoved, event);
}

void UIBaseComponent::tellEnded(const UETouchEvent& event) {
    onTouchEnded(&event);
    tellListeners(&ITouchListener::onTouchEnded, event);
}

void UIBaseComponent::tellListeners(ListenerCall call, const UETouchEvent& event) {
    eachListener(touchListeners_, [&](ITouchListener* listener) { (listener->*call)(this, &event); });
}

// ---- Drawing ----

void UIBaseComponent::visit() {
    if (!isVisible()) return;
    KXGraphics* const graphics = KXGraphics::getInstance();
    // With 0.5 outside and an alpha of 0.5, everything below draws with 0.25. The outer value is
    // put back at the end, or the siblings drawn next would fade too.
    const float outerOpacity = graphics->setMultiOpacity(alpha_);
    if (clipBounds_)
        visitClipped();
    else
        KXNode::visit();
    graphics->setOpacity(outerOpacity);
}

void UIBaseComponent::visitClipped() {
    // Holds the stage by a reference: if drawing the children takes the component out, stage_
    // becomes null, but the clip must still be popped from the same stage.
    if (const engine::Ref<UIStage> stage = stage_) {
        stage->pushClip();
        stage->clipRect(this, 0, 0, getWidth(), getHeigh());
        KXNode::visit();
        stage->popClip();
        return;
    }
    const engine::gl::Scissor outer = engine::gl::scissor();
    clipLocalBounds();
    KXNode::visit();
    engine::gl::setScissor(outer);
}

void UIBaseComponent::clipLocalBounds() {
    const KXPoint top = convertToWorldSpace({0, 0});
    const float width = getWidth(), height = getHeigh();
    // The local origin is the top edge, while a scissor box starts at its bottom: with top.y at
    // 300 and a height of 100 it begins at 200. Cutting it with the scissor in force makes clips
    // nest.
    engine::gl::setScissor(engine::gl::within(engine::gl::scissor(), {top.x, top.y - height, width, height}));
}

void UIBaseComponent::draw() {
    KXGraphics* const graphics = KXGraphics::getInstance();
    render(graphics);
    countLongTap();
    fadeNativeChildren(graphics->getOpacity());
}

void UIBaseComponent::drawAfter() { fadeNativeChildren(alpha_); }

void UIBaseComponent::render(KXGraphics* graphics) {
    if (frame_) frame_->render(graphics, 0, 0, getWidth(), getHeigh());
}

void UIBaseComponent::renderDragAndDrop(KXGraphics* graphics) {
    // Halves are whole numbers: a width of 101 shifts by 50.
    graphics->translate(static_cast<float>(-(getWidth() / 2)), static_cast<float>(-(getHeigh() / 2)));
    graphics->setScale(1.5f, 1.5f);
    visitSelf();
}

// Runs from draw, so time counts in frames where the component is drawn. With 0.7 seconds and
// frames of 0.25, the third frame makes the long tap.
void UIBaseComponent::countLongTap() {
    if (longTapSeconds_ <= 0) return;
    engine::Director& director = engine::Director::get();
    if (!director.touches().isHoldingTouch(this)) {
        longTapTimer_ = -1;
        longTap_ = false;
        return;
    }
    longTapTimer_ += director.getFrameTime();
    if (longTapTimer_ < longTapSeconds_) return;
    longTapTimer_ = -1;
    longTap_ = true;
    // There is no touch at hand while drawing, so the carrier is null.
    if (dragDropByLongTap_ && stage_ && tryStartDragDrop()) stage_->startDragDrop(this, nullptr);
}

/// Plain labels and sprites don't know the opacity that components draw with.
void UIBaseComponent::fadeNativeChildren(float opacity) {
    if (!supportNativeAlpha_) return;
    const bool faded = KXGraphics::getInstance()->getOpacity() != 1;
    // After fading ends, one more pass runs to give the children full opacity again. Later frames
    // leave them alone, so an opacity set elsewhere stays.
    if (!faded && !nativeChildrenFaded_) return;
    nativeChildrenFaded_ = faded;
    // Cut, not rounded: 0.5 gives 127.
    const auto value = static_cast<u8>(opacity * 255);
    eachChild([value](engine::Node* child) {
        // Components take the opacity in their own visit; setting it here as well would fade them
        // twice.
        if (dynamic_cast<UIBaseComponent*>(child)) return;
        if (auto* const colored = dynamic_cast<engine::Colored*>(child)) colored->setOpacity(value);
    });
}
