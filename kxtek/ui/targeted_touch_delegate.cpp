/*
 * Passes touches from the dispatcher on to one component, while each of the two holds a plain
 * pointer to the other. Whichever dies first cuts the link, so the handlers test component_ before
 * they call it. A touch is offered to doCacheTouch when it begins, goes through moveTouch, and
 * reaches tellEnded only if doCacheTouchEnded agrees.
 */
#include "kxtek/ui/targeted_touch_delegate.h"

#include "engine/run/director.h"
#include "kxtek/ui/base_component.h"

UITargetedTouchDelegate::UITargetedTouchDelegate(UIBaseComponent* component) : component_(component) {
    component->touchDelegate_ = this;
}

UITargetedTouchDelegate::~UITargetedTouchDelegate() {
    engine::Director::get().touches().removeDelegate(this);
    // A newer delegate may have taken this place, and its link must stay.
    if (component_ && component_->touchDelegate_ == this) component_->touchDelegate_ = nullptr;
}

bool UITargetedTouchDelegate::ccTouchBegan(engine::Touch* touch) {
    const engine::HeldFamily family(component_);
    if (!component_) return false;
    const UETouchEvent event = component_->lastTouchEvent_ = UETouchEvent::fromTouchEvent(component_, touch);
    if (!component_->doCacheTouch(event)) return false;
    component_->beginTouch(event);
    return true;
}

void UITargetedTouchDelegate::ccTouchMoved(engine::Touch* touch) {
    const engine::HeldFamily family(component_);
    if (component_)
        component_->moveTouch(touch, component_->enableDragDrop_ && component_->tryStartDragDrop(), nullptr);
}

void UITargetedTouchDelegate::ccTouchEnded(engine::Touch* touch) {
    const engine::HeldFamily family(component_);
    // When dropIfCarried returns true the touch is finished here, without tellEnded.
    if (!component_ || component_->dropIfCarried(touch)) return;
    const UETouchEvent event = component_->lastTouchEvent_ = UETouchEvent::fromTouchEvent(component_, touch);
    if (component_->doCacheTouchEnded(event)) component_->tellEnded(event);
}
