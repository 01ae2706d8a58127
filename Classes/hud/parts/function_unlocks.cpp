/*
 * Two messages fill a queue of notices, and a check in each frame plays them one after another.
 * checkFuncBtnState starts the front notice when none is playing, and activeFuncUnLock either ends
 * it at once or sends off an icon whose landing calls finish. A playing notice stays at the front
 * of the queue, and the methods pass references to it. finish alone removes it and lets the next
 * one start, so every way out of activeFuncUnLock has to lead there.
 */
#include "Classes/hud/parts/function_unlocks.h"

#include "Classes/hud/panels/kx_function_unlock.h"
#include "Classes/hud/panels/kx_main_func_panel.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/tool_bar_area.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/script/script_services.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"

void FunctionUnlocks::readMenuFunctions(NetDataPackage* package) {
    TeamTaskTipUI* const tracker = hud_.getTaskAndTeamPanel();
    for (int left = package->popAnByte(); left > 0; --left) {
        sUnLockInfo notice;
        notice.read(package);
        // Ends the whole message, but the notices queued before this one still play.
        if (package->failed()) return;
        unLockInfoQueue_.push_back(notice);
        // Stands inside the loop because this part of the package follows each notice; read later,
        // the next notice would start at the wrong place.
        store().readHeadFunc(package);
        if (notice.funcId == kTeamFunction) Widget(surfaceOf(tracker))["duiwu"].show();
        if (tracker) tracker->updateTeamUnLock();
    }
    if (KXMainFuncPanel* const menu = KXMainFuncPanel::getInstance()) menu->updateFuncState();
}

void FunctionUnlocks::readToolBarFunctions(NetDataPackage* package) {
    for (int left = package->popAnByte(); left > 0; --left) {
        sUnLockInfo notice;
        notice.read(package);
        if (package->failed()) return;
        unLockInfoQueue_.push_back(notice);
    }
    // Unlike the menu message, this one has a single list, after the last notice.
    readList<u16>(package, store().funcUnlockCache.toolBarFuncs);
}

void FunctionUnlocks::checkFuncBtnState() {
    if (!funcUnLockEnd_ || unLockInfoQueue_.empty()) return;
    // A notice with a pop-up waits at the front until the HUD is visible, and those behind it wait
    // too. One without a pop-up is played even while the HUD is hidden.
    const bool storyHidesIt = unLockInfoQueue_.front().showPopup && !hud_.isVisible();
    if (!storyHidesIt) funcUnLock();
}

void FunctionUnlocks::funcUnLock() {
    funcUnLockEnd_ = false;
    KXTopMessage::getInstance()->closeNetWaiting();
    if (GameWorld* const world = running::world()) {
        scriptServices::cancelAutoRun(*world);
        // finish releases this hold under the same byScript condition; the two have to stay a
        // pair.
        if (unLockInfoQueue_.front().byScript) world->getUser()->hold(User::kUnlocks);
    }
    activeFuncUnLock(unLockInfoQueue_.front());
}

void FunctionUnlocks::activeFuncUnLock(const sUnLockInfo& notice) {
    const bool joinsGroup = notice.funcId == kWelfareFunction || notice.funcId == kActivityFunction;
    if (!notice.byScript && joinsGroup && hud_.getMainToolBar()) hud_.getMainToolBar()->closeGroup();
    // finish destroys the element that notice refers to, so nothing may read notice after this
    // call.
    if (!notice.showPopup) return finish();

    if (KXFunctionUnLock* const popUp = KXFunctionUnLock::node()) {
        popUp->createUnLockContent(notice);
        showPanel(popUp);
    }
    // The id is followed by a fixed 0: iconId 12 asks for ui_icon/icon120.
    engine::Sprite* const icon =
        UIResourcesManage::spriteWithFile(hudPicture("ui_icon/icon" + std::to_string(notice.iconId) + "0"));
    if (!icon) return finish();
    icon->setPosition(screenMiddle());
    hud_.addChild(icon, 999999);
    // The target is worked out now and the callback captures no notice, so the flight doesn't
    // depend on the reference.
    icon->runAction(
        engine::sequence({engine::moveTo(kIconFlightSeconds, flightTarget(notice, sizeOf(icon))),
                          engine::callWithNode([this](engine::Node* landed) { callbackUnLockAction(landed); })}));
}

void FunctionUnlocks::callbackUnLockAction(engine::Node* icon) {
    icon->removeFromParent();
    finish();
}

engine::Point FunctionUnlocks::flightTarget(const sUnLockInfo& notice, const engine::Size& icon) const {
    const engine::Node* const frame = widgetOf(surfaceOf(hud_.getTouchHeroIcon()), "kuang");
    if (notice.byScript && frame) return middleOnHud(hud_, *frame);
    // With a map 200 wide and an icon of 60 by 60, the target lies 200 + 30 + 5 = 235 left of the
    // screen's right edge and 30 below its top.
    return screenTopRight() -
           engine::Point{parts().panels.mapSizes().whole.width + icon.width / 2 + 5, icon.height / 2};
}

void FunctionUnlocks::finish() {
    // Moved out first, since pop_front destroys the element and the rest of the method still needs
    // its values.
    const sUnLockInfo notice = std::move(unLockInfoQueue_.front());
    unLockInfoQueue_.pop_front();
    funcUnLockEnd_ = true;
    if (!notice.byScript) return parts().toolBar.addToolBarFuncBtn(notice.funcId);
    // A scriptArg other than 0 takes the place of the function's id: 7 with funcId 12 passes 7,
    // while 0 passes 12.
    if (GameWorld* const world = running::world())
        world->excuteFunction("unlockFunc", static_cast<float>(notice.scriptArg ? notice.scriptArg : notice.funcId));
    if (User* const hero = running::hero()) hero->release(User::kUnlocks);
}
