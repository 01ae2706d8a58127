/*
 * Runs the skip as a chain of delayed steps: beginFloor shows a number and starts updateIcon,
 * which fills one slot and calls itself for the next, and endFloor counts currentFloor_ up and
 * either begins again or closes the panel. The steps share currentFloor_, so the slots of a floor
 * must be filled before endFloor moves on. Prizes come from WizardConfig, the fight time from
 * KXWizardAfterBattle.
 */
#include "Classes/towers/war_god/results/jump_to_next.h"

#include "Classes/combat/panels/jump_ui.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/results/kx_wizard_after_battle.h"
#include "Classes/ui/helper/leave_parent.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "engine/run/action.h"

namespace {

const PanelLayout kSkipLayout{"pelk_pata/ui_wushentatiaoceng.gui.xml", {"tiaocengshuzi", "diaoluodi", "wenzi110"}};
const PanelOpener kSkipOpener{"JumpToNext", [](const OpenerArgs& args) { return JumpToNext::node(args[0], args[1]); }};

constexpr int kSkipSlots = 6;
// The frame's tag also marks a slot as filled, which clearDiaoluo looks for.
enum SlotTag { kSlotIconTag = 923, kSlotFrameTag = 924 };
constexpr int kAboveTheSlots = 100;
constexpr int kExperienceQuality = 5;
constexpr const char* kExperienceIcon = "pelkui/res/picture/pata1/exp.png";
constexpr engine::Point kFlyTarget{32, 32};  // of the orbs

}  // namespace

bool JumpToNext::init() {
    if (!openWindow(kSkipLayout)) return false;
    setHoldsGame(true);
    const Widget box = ui["tiaocengshuzi"];
    floorLabel_ = addDigits(box, towers::kFloorDigits, currentFloor_);
    Widget(floorLabel_).moveTo(box.size().width * 5 / 6 - 20, box.middle().y);
    ui.showAll({"diaoluodi", "tiaocengdi"});
    showText();
    beginFloor();
    return true;
}

// The first call sets JumpUI::canLeave; further calls while the panel is closing do nothing.
void JumpToNext::setClosedEvent() {
    if (isClosing()) return;
    JumpUI::canLeave = true;
    Panel::setClosedEvent();
}

void JumpToNext::after(float seconds, std::function<void()> step) {
    ui.node()->runAction(engine::sequence({engine::delay(seconds), engine::callFunction(std::move(step))}));
}

void JumpToNext::showText() const {
    ui["wenzi112"].setText(targetFloor_).show();
    ui["wenzi111"].setText(KXWizardAfterBattle::fightTime).show();
    const Widget title = ui["wenzi110"].show();
    towers::slideIn(title, -title.size().width, 0.3f);
}

void JumpToNext::beginFloor() {
    if (floorLabel_) {
        floorLabel_->setString(std::to_string(currentFloor_));
        floorLabel_->runAction(engine::sequence({engine::scaleTo(0.3f, 2, -2), engine::scaleTo(0.5f, 1, -1)}));
    }
    clearDiaoluo();
    // The floor reached yields nothing here. Six pictures would start at 0.1 to 0.5 seconds, 0.08
    // apart, well before endFloor at 1.1.
    if (currentFloor_ < targetFloor_) after(0.1f, [this] { updateIcon(0); });
    after(1.1f, [this] { endFloor(); });
}

void JumpToNext::endFloor() {
    ui["diaoluodi"].show(++currentFloor_ < targetFloor_);
    // Skipping from 3 to 5, floors 3 and 4 show prizes, 5 only its number, and the count to 6
    // closes the panel after about 3.3 seconds.
    if (currentFloor_ > targetFloor_)
        setClosedEvent();
    else
        beginFloor();
}

/// The first slot shows experience, so the last entry of a floor's list gets none.
void JumpToNext::updateIcon(std::size_t slot) {
    const guanqia* const floor = WizardConfig::getInstance(/*clear=*/false)->getguanqiaItem(currentFloor_);
    // This ends the chain. With an empty list nothing shows, not even experience.
    if (!floor || slot >= floor->huodeList.size()) return;
    const Widget canvas = ui.at("diaoluo", static_cast<int>(slot) + 1);
    // A slot that the layout lacks is passed over without a wait, and its entry is not shown.
    if (!canvas) return updateIcon(slot + 1);

    const dropItem* const item = slot > 0 ? &floor->huodeList[slot - 1] : nullptr;
    towers::fadeInPicture(canvas, item ? towers::iconFile(item->icon) : kExperienceIcon, kSlotIconTag, 0.3f, 0.2f);
    towers::fadeInPicture(canvas, towers::qualityFrameFile(item ? item->quality : kExperienceQuality), kSlotFrameTag,
                          0.3f, 0.2f);
    addStarEffect(placeOf(canvas));
    after(0.08f, [this, slot] { updateIcon(slot + 1); });
}

void JumpToNext::clearDiaoluo() {
    for (int number = 1; number <= kSkipSlots; ++number) {
        const Widget canvas = ui.at("diaoluo", number);
        // Only filled slots send off an orb, so the first floor starts with none.
        if (!canvas || !canvas.node()->getChildByTag(kSlotFrameTag)) continue;
        canvas.clear();
        addVanishEffect(placeOf(canvas));
    }
}

void JumpToNext::addStarEffect(const engine::Point& at) {
    KXBlinkSkill* const star = towers::makeFlash("tower_complete_star", at);
    star->setScale(0.5f);
    addChild(star, kAboveTheSlots);
}

void JumpToNext::addVanishEffect(const engine::Point& from) {
    KXBlinkSkill* const orb = towers::makeFlash("daojuguangqiu", from)->setIsBuff(true);
    addChild(orb, kAboveTheSlots);
    orb->runAction(engine::sequence({engine::moveTo(0.8f, kFlyTarget), leaveParent()}));
}

// Effects are children of the panel, not of the slot, so the slot's middle goes through world
// coordinates into the panel's own. Without a slot the result is the origin.
engine::Point JumpToNext::placeOf(Widget slot) {
    return slot ? convertToNodeSpace(slot.node()->convertToWorldSpace(slot.middle())) : engine::Point{};
}
