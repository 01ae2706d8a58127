/*
 * Runs two buttons that each hold the id of a function, or 0 for none. loadFastFuncBtn has to fill
 * the store before initFastFuncArea builds the buttons from it. A change never edits a button but
 * replaces it in addButton; keep also writes the store and the role's file. Presses arrive with
 * the button as sender, and slotOf finds its slot: a tap opens the function, a long press starts
 * the shaking, and the badge shown then leads to resetFastFuncPanel.
 */
#include "Classes/hud/parts/quick_slots.h"

#include <algorithm>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/store/role_file.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/run/action.h"

namespace {

constexpr const char* kQuickSlotSection = "funcSet";
constexpr const char* kQuickSlotKeys[] = {"funcID1", "funcID2"};
constexpr int kDeleteBadgeTag = 1004;
constexpr int kSlotZ = 1;
constexpr int kLiftedSlotZ = 10005;

RoleFile quickSlotFile() { return {"cacheFastFuncID.ini", "fastFuncID.ini"}; }

u32& storedFunction(std::size_t slot) { return slot == 0 ? store().fastFuncBtn1 : store().fastFuncBtn2; }

}  // namespace

void QuickSlots::loadFastFuncBtn() {
    const RoleFile file = quickSlotFile();
    for (std::size_t slot = 0; slot < std::size(kQuickSlotKeys); ++slot) {
        const int funcId = file.getInt(kQuickSlotSection, kQuickSlotKeys[slot]);
        // Only the store gets the 0 for a locked function. The file keeps the id, so a later load
        // can still bring it back.
        storedFunction(slot) = isExistFuncWithUnLockFuncCache(funcId) ? static_cast<u32>(funcId) : 0;
    }
}

void QuickSlots::initFastFuncArea() {
    // This calls addButton and not keep, which would write the 0 of a locked function over its id
    // in the file.
    for (std::size_t index = 0; index < slots_.size(); ++index)
        addButton(index, static_cast<int>(storedFunction(index)), kSlotZ);
    show(false);
}

/// In place of the former one, and hidden if that is.
void QuickSlots::addButton(std::size_t index, int funcId, int z) {
    Slot& slot = slots_[index];
    // Both timers stop before the button goes: the first holds a bare pointer to it, and the
    // second would empty the slot's new content.
    slot.editTime.stop();
    slot.emptying.stop();
    slot.redPoint = {};
    // A slot without a button counts as visible, so the first build has to hide its buttons
    // afterwards.
    const bool hidden = slot.button && !slot.button->isVisible();
    if (slot.button) slot.button->removeFromParent();

    // Function 12 gives "ui_icon/icon120_1" and "ui_icon/icon120_2" when pressed; an empty slot
    // has "ui_icon/zidingyi" and "ui_icon/zidingyi_2".
    const std::string icon = "ui_icon/" + (funcId ? "icon" + std::to_string(funcId) + "0" : "zidingyi");
    slot.funcId = funcId;
    slot.button = hudButton(hud_, "fastFunc", funcId ? icon + "_1" : icon, icon + "_2", {0.5f, 0.5f});
    slot.button->setSoundIn(kHudTapSound);
    slot.button->setButtonLongTouch(true);
    slot.button->setNodeName(std::to_string(funcId));
    slot.button->setVisible(!hidden);
    const auto [width, height] = sizeOf(slot.button);
    // Slot 0 is the one next to the map. With a map 184 wide and buttons 60 wide, the middles lie
    // 184 + 7 + 30 = 221 and 184 + 7 + 90 = 281 from the right of the screen.
    const float fromRight = parts().panels.mapSizes().whole.width + 7 + (static_cast<float>(index) + 0.5f) * width;
    slot.button->setPosition(screenTopRight() - engine::Point{fromRight, 1.5f * height + 43});
    hud_.addChild(slot.button, z, kQuickSlotTag + static_cast<int>(index));
    if (funcId) slot.redPoint = {funcId, slot.button};
}

void QuickSlots::show(bool visible) {
    for (const Slot& slot : slots_) showNode(slot.button, visible);
}

bool QuickSlots::isVisibleWithFastBtn() const {
    return std::all_of(slots_.begin(), slots_.end(),
                       [](const Slot& slot) { return slot.button && slot.button->isVisible(); });
}

void QuickSlots::lift(bool on) {
    for (const Slot& slot : slots_)
        if (slot.button) slot.button->setZOrder(on ? kLiftedSlotZ : kSlotZ);
}

// ---- Filling ----

void QuickSlots::updateFastFuncBtn(int slot, int funcId) {
    // A negative number turns into a huge index here and fails the check of the range below.
    const auto index = static_cast<std::size_t>(slot);
    if (index < slots_.size() && slots_[index].button) addButton(index, funcId, kLiftedSlotZ);
}

bool QuickSlots::isExistFastFuncBtn(int funcId) const {
    return funcId == slots_[0].funcId || funcId == slots_[1].funcId;
}

// The newest function takes slot 0 once both are full, and the older one moves over. From two
// empty slots, placing 7, 9 and 5 gives (7, 0), (7, 9) and then (5, 7), so 9 drops out. A function
// that is already in a slot changes nothing.
void QuickSlots::place(int funcId) {
    if (isExistFastFuncBtn(funcId)) return;
    const int first = slots_[0].funcId;
    if (first != 0 && slots_[1].funcId == 0) return keep(1, funcId, kLiftedSlotZ);
    if (first != 0) keep(1, first, kLiftedSlotZ);
    keep(0, funcId, kLiftedSlotZ);
}

void QuickSlots::keep(std::size_t index, int funcId, int z) {
    addButton(index, funcId, z);
    storedFunction(index) = static_cast<u32>(funcId);
    saveFastFuncBtn(index);
}

/// The file's other slot may hold a function that is still locked.
void QuickSlots::saveFastFuncBtn(std::size_t index) const {
    quickSlotFile().setInt(kQuickSlotSection, kQuickSlotKeys[index], slots_[index].funcId);
}

// ---- Presses ----

QuickSlots::Slot* QuickSlots::slotOf(const engine::Node* button) {
    // The check for null matters because a slot without a button holds null too and would match a
    // missing sender.
    for (Slot& slot : slots_)
        if (button && slot.button == button) return &slot;
    return nullptr;
}

void QuickSlots::onPressed(UIComponent* button) {
    Slot* const slot = slotOf(button);
    if (!slot) return;
    // A long press on an empty slot ends here without effect, as there is nothing to remove.
    if (slot->button->getIsLongTouchVaild()) {
        if (slot->funcId != 0) fastFuncAction(*slot);
        return;
    }
    if (slot->funcId != 0) return openFunction(slot->funcId);
    // A tap on an empty slot acts as a touch on the portrait. The flag is set first, so that it is
    // in place when that touch is handled.
    if (TouchHeroIcon* const portrait = hud_.getTouchHeroIcon()) {
        portrait->setFuncPanelFromCustomFlag();
        portrait->onTouchInUE("touxiang", nullptr);
    }
}

void QuickSlots::fastFuncAction(Slot& slot) {
    ImageButton* const button = slot.button;
    if (!button->getChildByTag(kDeleteBadgeTag)) {
        ImageButton* const badge = hudButton(hud_, "fastFuncDelete", "zhuangbei1/JIAN", "zhuangbei1/JIAN", {0, 0});
        badge->setScaleY(1);  // the slot is flipped
        button->addChild(badge, 1, kDeleteBadgeTag);
    }
    // A second long press finds the badge in place and only starts the shaking anew; without this
    // stop two swings would run at once.
    button->stopAllActions();
    button->runAction(
        engine::repeatForever(engine::sequence({engine::rotateTo(0.2f, -10), engine::rotateTo(0.2f, 10)})));
    slot.editTime.after(5, [button] {
        button->stopAllActions();
        // The stop can catch the button in mid-swing, so it is set upright again.
        button->setRotation(0);
        button->removeChildByTag(kDeleteBadgeTag);
    });
}

void QuickSlots::resetFastFuncPanel(UIComponent* badge) {
    // The badge is a child of the slot's button, so its parent tells which slot is meant.
    Slot* const slot = slotOf(badge ? badge->getParent() : nullptr);
    if (!slot) return;
    const auto index = static_cast<std::size_t>(slot - slots_.data());
    // keep removes the button together with the badge, so the wait also lets the badge's own press
    // finish first. The z order is read when the time is up, and the empty button thus stays
    // lifted or not, as the old one was.
    slot->emptying.after(0.5f, [this, index] { keep(index, 0, slots_[index].button->getZOrder()); });
}
