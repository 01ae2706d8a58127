/*
 * Draws a tree of components, moves focus and drags among them, and keeps a clip rectangle in step
 * with the GL scissor. A drag lives in draggedObject_ from startDragDrop to stopDragDrop; visit()
 * paints it after the tree and ends it once the touch is gone. While the tree draws, clipRect and
 * popClip change clip_ and the scissor together, so each pushClip needs its popClip. The scissor
 * found around the stage bounds them all and comes back after the visit.
 */
#include "kxtek/ui/stage.h"

#include <cmath>

#include "engine/run/director.h"
#include "kxtek/graphics/blend_mode.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/base_component.h"
#include "kxtek/ui/each_listener.h"

namespace {

// Converts two opposite corners, so that the node's y down becomes the world's y up, and cuts the
// size to whole points. Corners that land at (10, 300) and (110.6, 249.5) give x 10, y 250, width
// 100 and height 50.
KXRect worldRectOf(const engine::Node* node, float x, float y, float width, float height) {
    const KXPoint top = node->convertToWorldSpace({x, y});
    const KXPoint bottom = node->convertToWorldSpace({x + width, y + height});
    const float w = std::abs(std::trunc(bottom.x - top.x));
    const float h = std::abs(std::trunc(bottom.y - top.y));
    return {top.x, top.y - h, w, h};
}

}  // namespace

UIStage::UIStage() {
    const engine::Size& view = engine::Director::get().getWinSize();
    setContentSize(view);
    clip_ = {0, 0, view.width, view.height};
}

UIStage::~UIStage() = default;

// ---- Focus ----

void UIStage::setFocuse(UIBaseComponent* component) {
    // Both are held here, for onLostFocus may let go of them; focus_ still names the former one
    // during that call.
    const engine::Ref<UIBaseComponent> next(component);
    if (const engine::Ref<UIBaseComponent> former = focus_) former->onLostFocus();
    focus_ = next;
    if (next) next->onFocused();
}

void UIStage::clearFocuse(const UIBaseComponent* component) {
    if (focus_ == component) focus_ = nullptr;
    if (draggedObject_ == component) draggedObject_ = nullptr;
}

// ---- Drag and drop ----

void UIStage::startDragDrop(UIBaseComponent* component, const engine::Touch* touch) {
    // Set before the early return, for this is how a repeated call moves the drag.
    dragPoint_ = touch ? touch->getLocation() : engine::Director::get().touches().getTouchingPoint();
    if (draggedObject_) return;
    // The component must not be null. It is held, and already is the dragged object, when the
    // callbacks run.
    const engine::Ref<UIBaseComponent> dragged = draggedObject_ = component;
    component->onStartDragDrop();
    eachListener(dragListeners_, [=](KXDragListener* listener) { listener->onStartDragDrop(component); });
}

void UIStage::stopDragDrop(const engine::Touch* touch, UIBaseComponent* component) {
    if (const engine::Ref<UIBaseComponent> dragged = draggedObject_) {
        engine::Ref<UIBaseComponent> receiver;
        if (touch) tryAcceptDragDrop(touch, this, component, receiver);
        dragged->onStopDragDrop(receiver.get());
        eachListener(dragListeners_,
                     [&](KXDragListener* listener) { listener->onStopDragDrop(receiver.get(), dragged.get()); });
    }
    // Cleared last: a startDragDrop out of the callbacks above finds a drag still going and only
    // moves the point.
    draggedObject_ = nullptr;
}

// Goes depth first and from the last child to the first, so a component is asked only after its
// children refused, or at once when they are disabled. Nodes that are no components are searched
// but can't receive.
bool UIStage::tryAcceptDragDrop(const engine::Touch* touch, engine::Node* node, UIBaseComponent* dragged,
                                engine::Ref<UIBaseComponent>& receiver) {
    auto* const component = dynamic_cast<UIBaseComponent*>(node);
    if (!component || component->isEnableChildren()) {
        const Children children = node->getChildren();
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (tryAcceptDragDrop(touch, child->get(), dragged, receiver)) return true;
    }
    if (!component || !component->isEnableAcceptDragDrop() || !component->tryAcceptDragDrop(dragged) ||
        !component->doCacheTouch(UETouchEvent::fromTouchEvent(component, touch)))
        return false;
    receiver = component;
    component->onAcceptDragDrop(dragged);
    return true;
}

// ---- Clip ----

void UIStage::pushClip() { clipStack_.push_back(clip_); }

void UIStage::popClip() {
    if (clipStack_.empty()) return;
    clip_ = clipStack_.back();
    clipStack_.pop_back();
    scissorWorld(clip_);
}

void UIStage::clipRect(const engine::Node* node, float x, float y, float width, float height) {
    if (drawsDraggedObject_) return;  // it is drawn elsewhere than it stands
    clip_ = KXRect::intersect(clip_, worldRectOf(node, x, y, width, height));
    scissorWorld(clip_);
}

void UIStage::setClip(const engine::Node* node, float x, float y, float width, float height) {
    clip_ = worldRectOf(node, x, y, width, height);
    scissorWorld(clip_);
}

void UIStage::scissorWorld(const KXRect& world) {
    engine::gl::setScissor(engine::gl::within(outerScissor_, {world.x, world.y, world.width, world.height}));
}

// ---- Drawing ----

void UIStage::visit() {
    if (!isVisible()) return;
    // A touch that was taken away tells nobody about its end.
    if (draggedObject_ && !engine::Director::get().touches().isCurTouchDown())
        stopDragDrop(nullptr, draggedObject_.get());
    engine::gl::setBlend(kBlendNormal);
    // Read before scissorWorld overwrites it. For a stage within another this is what the outer
    // one has set.
    outerScissor_ = engine::gl::scissor();
    scissorWorld(clip_);
    KXNode::visit();
    if (draggedObject_) drawDraggedObject();
    engine::gl::setScissor(std::exchange(outerScissor_, {}));
}

void UIStage::drawDraggedObject() {
    KXGraphics* const graphics = KXGraphics::getInstance();
    const KXPoint finger = convertToNodeSpace(dragPoint_);
    drawsDraggedObject_ = true;
    beforeVisit();
    // A finger at (300, 200) in the stage's space puts the origin of the picture at (250, 150).
    graphics->translate(finger.x - 50, finger.y - 50);
    draggedObject_->renderDragAndDrop(graphics);
    afterVisit();
    drawsDraggedObject_ = false;
}
