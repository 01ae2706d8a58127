/*
 * Turns single toggles into radio groups and reports their touches to the loader. Members share
 * one list of plain pointers, which joinGroup alone changes; setChecked goes through it to uncheck
 * the others. A lifted finger toggles the button first, then is reported, and only then reaches
 * the group's callback, by which time a listener may have closed the panel.
 */
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"

#include <algorithm>

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/array.h"

// Leaves the shared list, or the other members would later call a dead button.
KXUISwitchButtonExt::~KXUISwitchButtonExt() { joinGroup(nullptr); }

void KXUISwitchButtonExt::setMySurface(const TopUIEditNode* surface, KXUIEditDecode* loader) {
    setMyEdit(loader ? loader : KXUIEditDecode::getInstance());
    setId(surface->getId());
}

// ---- Radio groups ----

void KXUISwitchButtonExt::joinGroup(const std::shared_ptr<Group>& group) {
    // Leaving first also keeps a button that is passed twice from being listed twice.
    if (group_) std::erase(*group_, this);
    group_ = group;
    if (group_) group_->push_back(this);
}

void KXUISwitchButtonExt::formGroup(const std::vector<KXUISwitchButtonExt*>& buttons) {
    const auto group = std::make_shared<Group>();
    KXUISwitchButtonExt* checked = nullptr;
    for (KXUISwitchButtonExt* const button : buttons) {
        if (!button) continue;
        button->setSelectedTouchInvalid(true);
        button->joinGroup(group);
        if (button->getIsChecked()) checked = button;
    }
    // Done once all have joined, so that it reaches everyone: with A and C checked among A, B and
    // C, `checked` ends as C, and this unchecks A.
    if (checked) checked->setChecked(true);
}

std::vector<KXUISwitchButtonExt*> KXUISwitchButtonExt::togglesOf(const engine::Array* buttons) {
    std::vector<KXUISwitchButtonExt*> toggles;
    if (!buttons) return toggles;
    for (const auto& button : *buttons)
        if (auto* const toggle = dynamic_cast<KXUISwitchButtonExt*>(button.get())) toggles.push_back(toggle);
    return toggles;
}

void KXUISwitchButtonExt::mutexCheckedState(std::initializer_list<KXUISwitchButtonExt*> buttons) { formGroup(buttons); }

void KXUISwitchButtonExt::mutexCheckedState(const engine::Array* buttons) { formGroup(togglesOf(buttons)); }

void KXUISwitchButtonExt::mutexCheckedState(const std::vector<engine::Array*>& buttons) {
    std::vector<KXUISwitchButtonExt*> all;
    for (const engine::Array* const some : buttons) {
        const auto toggles = togglesOf(some);
        all.insert(all.end(), toggles.begin(), toggles.end());
    }
    formGroup(all);
}

void KXUISwitchButtonExt::setChecked(bool checked) {
    KXUISwitchButton::setChecked(checked);
    if (!checked || !group_) return;
    // A copy that holds the members, since unchecking one may run code that changes the group or
    // lets go of a button.
    const std::vector<engine::Ref<KXUISwitchButtonExt>> members(group_->begin(), group_->end());
    // Members outside a stage are left as they are. The calls don't go round in circles, as
    // unchecking returns before this loop.
    for (const auto& member : members)
        if (member != this && member->getUIStage()) member->setChecked(false);
}

// ---- Touches ----

void KXUISwitchButtonExt::onTouchBegan(const UETouchEvent* event) {
    KXUISwitchButton::onTouchBegan(event);
    reportTouch(this, WidgetTouch::Began, event);
}

void KXUISwitchButtonExt::onTouchMoved(const UETouchEvent* event) {
    KXUISwitchButton::onTouchMoved(event);
    reportTouch(this, WidgetTouch::Moved, event);
}

void KXUISwitchButtonExt::onTouchEnded(const UETouchEvent* event) {
    // Lifted outside: the press is dropped, with no toggle and no report.
    if (!includeBounds(event->localPoint.x, event->localPoint.y)) return forgetPress();
    if (getIsChecked() && selectedTouchInvalid_) return;
    // Both are held because the toggle and the report may release the button or the target while
    // this method still needs them.
    const engine::Ref<KXUISwitchButtonExt> self(this);
    const engine::Ref<engine::Object> target(mutexTarget_);
    KXUISwitchButton::onTouchEnded(event);
    reportTouch(this, WidgetTouch::Ended, event);
    // Asked anew after the report, which may have unchecked the button, changed its group or set
    // another target.
    if (getIsChecked() && group_ && group_->size() > 1 && target && target == mutexTarget_)
        (mutexTarget_->*mutexCallback_)(this);
}
