/*
 * Gives components built in code one action with one listener, limits their touches to the area of
 * the components around them, and puts the picture of a frame behind their children. A fired
 * action goes to the listener first, then the sound is played, then the world's UI listener gets a
 * report. The listener may take the component away, so whatever the later steps need is fetched
 * before it is called.
 */
#include "VarskMobileCom/Ui/base_ui/component.h"

#include <cstdarg>
#include <cstdio>

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/layout/ui_sound.h"
#include "kxtek/ui/base_rect.h"

// The cast gives null for a component without a stage and for a stage of another kind. Both end in
// an empty name, which reportUIEvent takes as a sign to stay silent.
std::string surfaceFileOf(const UIBaseComponent& component) {
    const auto* const surface = dynamic_cast<const TopUIEditNode*>(component.getUIStage());
    return surface ? surface->getConfigXmlName() : std::string();
}

void reportUIEvent(const std::string& surfaceFile, const std::string& component, const std::string& event) {
    UiListener* const listener = KXUIEditDecode::ms_pTouchListener;
    if (listener && !surfaceFile.empty()) listener->uiEventCallBack(surfaceFile, component, event);
}

UIComponent* UIComponent::node() { return engine::autoreleased(new UIComponent); }

UIComponent* UIComponent::node(u16 width, u16 height) { return engine::autoreleased(new UIComponent(width, height)); }

UIComponent::UIComponent(u16 width, u16 height) : UIBaseComponent(width, height) {}

UIComponent::~UIComponent() = default;

// ---- The action ----

void UIComponent::setAction(std::unique_ptr<Action> action) { action_ = engine::Ref<Action>::adopt(action.release()); }

// Replaces both the action and the listener. With a null listener the action stays, but doAction
// does nothing.
void UIComponent::setAction(const std::string& actionName, ActionListener* listener) {
    setAction(actionName);
    addActionListener(listener);
}

// The number itself is kept in the action's data pointer: tag 3 is stored as the address 3 and
// getEventActionTag casts it back. Nobody may dereference or free it. The action must be set
// first, since it is the new one that gets the tag.
void UIComponent::setEventActionByTag(long tag, ActionListener* listener, const std::string& actionName) {
    setAction(actionName, listener);
    action_->setActionData(reinterpret_cast<void*>(tag));
}

long UIComponent::getEventActionTag() const { return action_ ? reinterpret_cast<long>(action_->getActionData()) : 0; }

void UIComponent::doAction() {
    if (!actionListener_) return;
    // Held until the end, because the sound and the report still use this component after the
    // listener has run. The action has its own reference, as the listener may set another one
    // while the event points to this one.
    const engine::HeldFamily family(this);
    const engine::Ref<Action> action = action_;
    const std::string surface = surfaceFile();
    ActionEvent event{this, action.get()};
    actionListener_->itemAction(this, &event);
    if (getSoundIn() <= 1000) playUISound(getSoundIn());
    reportEvent(surface, "action" + (action ? action->toString() : std::string()));
}

// ---- Touches ----

void UIComponent::setTouchInParents(bool inParent, bool inAllParents) {
    touchInParent_ = inParent;
    touchInAllParents_ = inAllParents;
}

// Goes up from the nearest UI parent and stops after it unless all parents count. Without a UI
// parent there is nothing to fail, so the answer is true; the overload for a world point says
// false there.
bool UIComponent::checkTouchInParent(const UETouchEvent& event) const {
    const KXPoint world = convertToWorldSpace(event.localPoint);
    for (const UIBaseComponent* parent = getUIParent(); parent; parent = parent->getUIParent()) {
        const KXPoint local = parent->convertToNodeSpace(world);
        if (!parent->includeBounds(local.x, local.y)) return false;
        if (!touchInAllParents_) break;
    }
    return true;
}

bool UIComponent::checkTouchInParent(const KXPoint& world) const {
    const engine::Node* const parent = getParent();
    return parent && engine::Rect({}, parent->getContentSize()).contains(parent->convertToNodeSpace(world));
}

bool UIComponent::isTouchDelegateRealAdded() const {
    return engine::Director::get().touches().isRegistered(getTouchDelegate());
}

bool UIComponent::doCacheTouch(const UETouchEvent& event) {
    if (touchInParent_ && !checkTouchInParent(event)) return false;
    return UIBaseComponent::doCacheTouch(event);
}

bool UIComponent::doCacheTouchEnded(const UETouchEvent& event) {
    // The content of a dragged container moves with the finger: it is the container that a tap must end in.
    const auto* const container = dynamic_cast<const KXUIContainer*>(getParent());
    // Only a direct parent counts, and only while it is really moving. In a container at rest a
    // tap is judged like any other.
    if (container && container->getMoveType() > uiContainerMoveClick && container->getInMoveState() &&
        !checkTouchInParent(convertToWorldSpace(event.localPoint)))
        return false;
    return UIBaseComponent::doCacheTouch(event);
}

// ---- The frame ----

void UIComponent::setBaseRect(std::unique_ptr<UIBaseRect> frame, const std::string& folder) {
    // The former picture goes first, so a second call replaces it instead of adding another. A
    // null frame or one of another style leaves none.
    if (background_) background_->removeFromParent();
    background_ = nullptr;
    if (frame && frame->getStyle() == UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER) {
        // A reference into the frame, so it must be used up before the frame is moved away below.
        // Sprite sheets are asked first; with folder "ui" and image "a.png" the second try is
        // "ui/a.png".
        const std::string& image = frame->getImgName();
        background_ = UIResourcesManage::spriteWithFrameName(image);
        if (!background_) background_ = UIResourcesManage::spriteWithFile(folder + "/" + image);
    }
    if (background_) {
        background_->setScaleY(-1);
        background_->setPosition({getContentSize().width / 2, getContentSize().height / 2});
        addChild(background_.get(), -1, kBackgroundTag);
    }
    setBaseRect(std::move(frame));
}

void AddFormatValueToString(std::string& out, const char* format, ...) {
    char text[1000];
    std::va_list values;
    va_start(values, format);
    // The result is the length that the whole text needs, not what fitted: of 1200 bytes the first
    // 999 are appended. An empty text or a format error adds nothing.
    if (std::vsnprintf(text, sizeof text, format, values) > 0) out += text;
    va_end(values);
}
