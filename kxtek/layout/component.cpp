/*
 * Sets up a widget from the attributes of its layout element, and gives widgets their search by
 * name, their copying and the shrinking during a press. A press runs from shrink through growBack
 * to endShrinking; while press_ is set, scaleAtRest_ and anchorMoved_ hold what has to be put
 * back. cancelTouch can give a touch up before it ends: touchGivenUp_ then holds back its further
 * events until on_ccTouchBegan clears it.
 */
#include "kxtek/layout/component.h"

#include <algorithm>

#include "engine/gl/matrix.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/layout/edit.h"
#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr float kPressSeconds = 0.05f;

/// "z" holds two things: from 1 to below 100 it is the z order, else its whole part and its three decimals are the
/// sounds of entering and leaving.
void readZ(KXUIEComponent& widget, float z) {
    constexpr float kMost = 2e9f;  // what an int holds
    // Clamped first, because converting a float that an int can't hold is undefined. A z of 120.5
    // gives 120500: sounds 120 and 500, order 0. A z of 7.5 gives 7500: order 7, and the sounds
    // stay as they were.
    const int code = static_cast<int>(std::clamp(z * 1000, -kMost, kMost));
    const int whole = code / 1000;
    const bool isOrder = whole >= 1 && whole <= 99;
    widget.setZOrder(isOrder ? static_cast<int>(z) : 0);
    if (isOrder) return;
    widget.setSoundIn(whole);
    widget.setSoundOut(code - whole * 1000);
}

}  // namespace

KXUIEComponent::KXUIEComponent() : UIBaseComponent(100, 100) {}
KXUIEComponent::~KXUIEComponent() = default;

void KXUIEComponent::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    const LayoutReader read(edit, element);
    float width = 0, height = 0, z = 0;
    bool clips = false, enable = false, focus = false, children = false, visible = false;
    std::unique_ptr<UIBaseRect> frame;

    className_ = element.getName();
    read("name", name_);
    read("clipbounds", clips);
    read("width", width);
    read("height", height);
    read("x", originPos_.x);
    read("y", originPos_.y);
    read("z", z);
    read("userData", editUserData_);
    read("userTag", editUserTag_);
    read("enable", enable);
    read("enable_focus", focus);
    read("enable_childs", children);
    read("visible", visible);
    read("layout", frame);
    uiAnchor_ = stringToUiAnchor(read.text("uiAnchor"));

    setClipBounds(clips);
    setSize(saturated<u16>(width), saturated<u16>(height));
    setPosition(originPos_);
    readZ(*this, z);
    // The editor's lock leaves "enable_focus" out of it.
    const bool locked = read.has("lock");
    // Without a lock the widget needs both flags. With "enable" alone it is disabled itself, but
    // its children can still be enabled.
    setEnable(enable && (locked || focus));
    setEnableChildren(children && (locked || enable));
    setVisible(visible);
    setBaseRect(std::move(frame));
}

void KXUIEComponent::onReadComplete(KXUIEdit& edit, const XMLNode& element) {
    const LayoutReader read(edit, element);
    if (read.has("uiEffect")) addChild(edit.getEffectNode(this, read.text("uiEffect")));
}

// ---- What it holds ----

KXUIEComponent* KXUIEComponent::findChild(const std::string& name, bool recursive) const {
    const Children& children = getComponents();
    // Direct children win over deeper ones of the same name, and later ones over earlier ones.
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        auto* const widget = dynamic_cast<KXUIEComponent*>(child->get());
        if (widget && widget->name_ == name) return widget;
    }
    if (!recursive) return nullptr;
    // A child's whole subtree is searched before the child ahead of it, so between two subtrees
    // the later wins, however deep its match lies.
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        const auto* const widget = dynamic_cast<KXUIEComponent*>(child->get());
        KXUIEComponent* const found = widget ? widget->findChild(name, /*recursive=*/true) : nullptr;
        if (found) return found;
    }
    return nullptr;
}

void KXUIEComponent::clearUnUEChirdren(bool recursive) {
    // A list without rows may hold something itself.
    const Children nodes = getComponents().empty() ? getChildren() : getComponents();
    // nodes is a copy of the list, since removeFromParent changes the original during the loop.
    for (const engine::Ref<engine::Node>& node : nodes) {
        auto* const widget = dynamic_cast<KXUIEComponent*>(node.get());
        if (widget && recursive) widget->clearUnUEChirdren(/*recursive=*/true);
        if (!widget && !verifyNode(node.get())) node->removeFromParent();
    }
}

void KXUIEComponent::copyNode(engine::Node* target) const {
    auto* const copy = dynamic_cast<KXUIEComponent*>(target);
    if (copy) {
        copy->name_ = name_;
        copy->editUserData_ = editUserData_;
        copy->editUserTag_ = editUserTag_;
        copy->myEdit_ = myEdit_;
        copy->id_ = id_;
        copy->uiAnchor_ = uiAnchor_;
    }
    UIBaseComponent::copyNode(target);
    // During a press this widget is shrunk and its anchor may be moved to the middle. The copy
    // gets the values at rest, as no action would grow it back.
    if (!copy || !press_) return;
    copy->setScaleX(scaleAtRest_.x);
    copy->setScaleY(scaleAtRest_.y);
    if (anchorMoved_) copy->setAnchorPoint({});
}

void KXUIEComponent::addLabel(engine::Label* label, KXImgAnchor anchor, bool antialias) {
    // Label::getTexture would draw the text, long before it shows.
    KXUIEdit::toTextAntialias(label->Sprite::getTexture(), antialias);
    label->setScaleY(-1);
    KXUIEdit::reSetAnchorWithImageAnchor(anchor, label, this);
    addChild(label);
}

// ---- Drawing ----

engine::Point KXUIEComponent::topLeft() const {
    // When the anchor is ignored for the position, the position already is the corner.
    return isIgnoreAnchorPointForPosition() ? getPosition() : getPosition() - getAnchorPointInPoints();
}

void KXUIEComponent::beforeVisit() {
    if (enableTransForm_) return UIBaseComponent::beforeVisit();
    // With enableTransForm_ off only the shift to the corner is applied here, no scale or
    // rotation.
    const engine::Point place = topLeft();
    engine::pushMatrix();
    engine::translateMatrix(place.x, place.y);
}

// ---- Presses ----

void KXUIEComponent::shrink() {
    // A new press may begin while the widget still grows back. scaleAtRest_ is kept then: reading
    // the scale at that moment, say 0.9 instead of 1, would leave the widget smaller for good.
    if (press_) {
        stopAction(press_.get());
    } else {
        scaleAtRest_ = {getScaleX(), getScaleY()};
        // Scaling should go towards the middle, not the corner. With the anchor at the corner the
        // position is the corner either way, so moving the anchor and ignoring it for the position
        // doesn't shift the widget.
        anchorMoved_ = getAnchorPoint() == engine::Point{} && !isIgnoreAnchorPointForPosition();
        if (anchorMoved_) {
            setAnchorPoint({0.5f, 0.5f});
            setIgnoreAnchorPointForPosition(true);
        }
    }
    press_ = runAction(engine::scaleTo(kPressSeconds, 0.8f * scaleAtRest_.x, 0.8f * scaleAtRest_.y));
}

void KXUIEComponent::growBack() {
    if (!press_) return;
    stopAction(press_.get());
    // press_ stays set while the widget grows, so shrink and touchAtRest still know the scale at
    // rest. endShrinking clears it at the end.
    press_ = runAction(engine::sequence({engine::scaleTo(kPressSeconds, scaleAtRest_.x, scaleAtRest_.y),
                                         engine::callFunction([this] { endShrinking(); })}));
}

void KXUIEComponent::endShrinking() {
    if (!press_) return;
    // onExit can call this halfway through, so the action is stopped and the scale is set
    // outright.
    stopAction(std::exchange(press_, nullptr).get());
    setScaleX(scaleAtRest_.x);
    setScaleY(scaleAtRest_.y);
    if (!anchorMoved_) return;
    setAnchorPoint({});
    setIgnoreAnchorPointForPosition(false);
}

KXPoint KXUIEComponent::touchAtRest(const UETouchEvent& event) const {
    if (!press_ || scaleAtRest_.x == 0) return event.localPoint;
    const engine::Point pivot = getAnchorPointInPoints();
    // Undoes the shrinking about the anchor; x will do for both axes, which shrink by the same
    // factor. With the pivot at 50, a scale of 0.8 and 1 at rest, a local x of 110 becomes 50 + 60
    // * 0.8 = 98, still inside a width of 100.
    return pivot + (event.localPoint - pivot) * (getScaleX() / scaleAtRest_.x);
}

void KXUIEComponent::cancelTouch() {
    if (engine::Director::get().touches().releaseTouch(this, /*forceCancel=*/true)) return;
    // The touch is that of a list, which goes on telling its items. One that can be carried away may still be.
    touchGivenUp_ = !isEnableDragDrop();
    // Nothing was released above, so the widget ends its own press here.
    on_ccTouchForceCancel();
}

engine::Node* KXUIEComponent::on_ccTouchBegan(engine::Touch* touch) {
    // Without this, a touch given up once would silence the later ones too.
    touchGivenUp_ = false;
    return UIBaseComponent::on_ccTouchBegan(touch);
}

void KXUIEComponent::on_ccTouchMoved(engine::Touch* touch) {
    if (!touchGivenUp_) UIBaseComponent::on_ccTouchMoved(touch);
}

void KXUIEComponent::on_ccTouchEnded(engine::Touch* touch) {
    if (!touchGivenUp_) UIBaseComponent::on_ccTouchEnded(touch);
}

void KXUIEComponent::onExit() {
    // The growing can't be relied on to finish once the widget leaves, so scale and anchor are put
    // back now.
    endShrinking();
    UIBaseComponent::onExit();
}
