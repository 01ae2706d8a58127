/*
 * Runs the menu of functions: a board of buttons above a mask that fills the screen. takeButtons()
 * collects the buttons once, and updateFuncState() enables those unlocked and gives each an icon.
 * A tap uses the function named by the button's user tag, or closes the menu when it hits mask or
 * board. During a drag the icons wiggle in place of the enabled buttons, and a drop on the mask
 * puts the function into a quick slot.
 */
#include "Classes/hud/panels/kx_main_func_panel.h"

#include <algorithm>

#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"

namespace {

constexpr char kFuncMask[] = "zhezhao_di";
constexpr char kFuncBoard[] = "gnban_di";

/// Each button's user tag is the id of its function.
const PanelLayout kFuncLayout{
    "pelk_mainui/ui_jstouxiang_zhankai_2.gui.xml",
    {kFuncMask, kFuncBoard, "tishiwenzi", "beibao", "zhanling", "qianghua", "pelk", "mofang", "zahuopu", "baitan",
     "jiaoyihang", "zongmen", "shezhi", "hecheng", "chengjiu", "youjian", "zudui", "haoyou", "renwu"}};

constexpr int kFuncOpenSound = 121;
constexpr int kFuncCloseSound = 122;
constexpr int kFunctionDragTag = 5;
constexpr float kHoldToDragSeconds = 0.35f;

// The guild's red point goes out with the tap itself. The stall has a condition of its own, and
// nothing opens when that fails.
void useFunction(int id) {
    if (id == kGuildFunction) RedPoints::funcRedClicked(id);
    if (id != kStallFunction || mayOpenStall()) openFunction(id);
}

bool takesDroppedFunction(const MainUI* hud) {
    return hud && isExistFuncWithUnLockToolBar(kQuickSlotFunction) && hud->isVisibleWithFastBtn();
}

}  // namespace

// One menu at a time: if it is already there, it is returned as it is and showHint has no effect.
KXMainFuncPanel* KXMainFuncPanel::node(bool showHint) {
    if (!instance_) instance_ = initPanel(new KXMainFuncPanel(showHint));
    return instance_;
}

KXMainFuncPanel::~KXMainFuncPanel() {
    if (instance_ == this) instance_ = nullptr;
}

bool KXMainFuncPanel::init() {
    RedPoints::funcRedClicked(kFunctionMenu);
    if (!open(kFuncLayout)) return false;
    getSurface()->setTouchEnable(false);
    Widget(getSurface()->getMainRoot()).disable();
    // Undoes the root's offset so that the mask starts at the surface's corner: with the root at
    // (40, 20) it lies at (-40, -20). It accepts drops because onStopDragDropInUE() takes a drop
    // on it as one beside the board.
    if (auto* const mask = ui[kFuncMask].enable().as<UIBaseComponent>()) {
        // It covers screens of any shape.
        mask->setPosition(engine::Point{} - getSurface()->getMainRoot()->getPosition());
        mask->setContentSize(getSurface()->getContentSize());
        mask->setEnableAcceptDragDrop(true);
    }
    // setClosedEvent() makes the opposite call, so closing has to go through it.
    if (MainUI* const hud = running::hud()) hud->bkFadeAction(/*show=*/true);
    // The buttons must be collected before their state can be set.
    takeButtons();
    updateFuncState();
    return true;
}

void KXMainFuncPanel::takeButtons() {
    auto* const board = ui[kFuncBoard].as<UIBaseComponent>();
    if (!board) return;
    board->setEnableAcceptDragDrop(true);  // so that the mask below gets none of its drops
    // The user tag, not the name, tells which function a button stands for. Children of other
    // types are passed over.
    for (const engine::Ref<engine::Node>& child : board->getChildren()) {
        auto* const button = dynamic_cast<KXUIButtonExt*>(child.get());
        if (!button) continue;
        buttons_.push_back(button);
        Widget(button).showRedPoint(button->getEditUserTag());
        button->setEnableBtnDownScale(false);
        button->setEnableDragDrop(store().mainFuncPanelLongTouch, kFunctionDragTag, /*byLongTap=*/true);
        button->setLongTapSeconds(kHoldToDragSeconds);
    }
}

void KXMainFuncPanel::updateFuncState() {
    // Icons of an earlier call are removed first, or each refresh would lay a second set over
    // them.
    for (engine::Node* const icon : std::exchange(wigglers_, {})) icon->removeFromParent();
    for (KXUIEComponent* const button : buttons_) {
        const int id = button->getEditUserTag();
        const bool unlocked = isExistFuncWithUnLockFuncCache(id);
        // A locked function keeps its button, disabled, and gets no icon.
        Widget(button).enable(unlocked);
        if (!unlocked) continue;
        engine::Sprite* const icon =
            UIResourcesManage::spriteWithFile(kxStringFormat("pelkui/res/picture/ui_icon/icon{0%d}0.png", id));
        if (!icon) continue;
        // Turns the picture over, as y points down on the board.
        icon->setScaleY(-1);
        // Moves the icon by half the button's width and half its own height: for a button 80 wide
        // and an icon 60 high, by (40, 30).
        icon->setPosition(button->getPosition() +
                          engine::Point{button->getWidth() / 2.0f, icon->getContentSize().height / 2});
        ui[kFuncBoard].node()->addChild(icon, 0, id);
        wigglers_.push_back(icon);
    }
    // The new icons must take on the state of a drag that may be going on.
    actionDragBtn(dragging_);
}

void KXMainFuncPanel::setUIAppearEffect() {
    growFromMiddle();
    GameSoundSystem::getInstance()->playUIEffect(kFuncOpenSound);
}

void KXMainFuncPanel::appearDone(UIAppear* done) {
    ui["tishiwenzi"].show(showHint_);
    MenuController::appearDone(done);
}

void KXMainFuncPanel::setClosedEvent() {
    if (MainUI* const hud = running::hud()) hud->bkFadeAction(/*show=*/false);
    Panel::setClosedEvent();
}

void KXMainFuncPanel::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (!hasAppeared() || !takesTaps_) return;
    // In single mode a tap on whatever widget just closes the menu, without the sound.
    if (store().isInSingleMode()) return setClosedEvent();
    if (const auto* const button = dynamic_cast<const KXUIButtonExt*>(widget))
        return useFunction(button->getEditUserTag());
    // While the world's event flag is set, a tap beside the buttons leaves the menu open.
    if ((name != kFuncMask && name != kFuncBoard) || (running::world() && running::world()->getEventFlag() != 0))
        return;
    setClosedEvent();
    GameSoundSystem::getInstance()->playUIEffect(kFuncCloseSound);
}

// ---- Dragging a function to a quick slot ----

void KXMainFuncPanel::onStartDragDropInUE(UIBaseComponent* dragged) {
    auto* const button = dynamic_cast<KXUIButtonExt*>(dragged);
    if (!button) return;
    button->on_ccTouchForceCancel();  // it is no longer pressed
    dragging_ = true;
    dragCompleted_ = false;
    actionDragBtn(/*dragging=*/true);
}

void KXMainFuncPanel::onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) {
    // The buttons come back first, wherever the drop landed, since the checks below may return
    // early.
    dragging_ = false;
    actionDragBtn(/*dragging=*/false);
    const auto* const button = dynamic_cast<const KXUIButtonExt*>(dragged);
    // A drop on the board has the board as its receiver and so places nothing.
    if (!button || receiver != ui[kFuncMask].node() || !takesDroppedFunction(running::hud())) return;
    dragCompleted_ = true;
    running::hud()->placeFastFunc(button->getEditUserTag());
}

void KXMainFuncPanel::actionDragBtn(bool dragging) {
    constexpr float kWiggleSeconds = 0.2f;
    constexpr float kWiggleDegrees = 10;
    // During a drag just the disabled buttons stay in view, since the enabled ones have icons in
    // their stead; afterwards all are visible again.
    for (KXUIEComponent* const button : buttons_) button->setVisible(!dragging || !button->isEnable());
    for (engine::Node* const icon : wigglers_) {
        // A repeated call must not stack a second swing on the first, and an icon stopped in
        // mid-swing would stay tilted without the reset.
        icon->stopAllActions();
        icon->setRotation(0);
        icon->setVisible(dragging);
        if (dragging)
            icon->runAction(
                engine::repeatForever(engine::sequence({engine::rotateTo(kWiggleSeconds, -kWiggleDegrees),
                                                        engine::rotateTo(kWiggleSeconds, kWiggleDegrees)})));
    }
}
