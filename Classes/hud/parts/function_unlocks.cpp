#include "Classes/hud/parts/function_unlocks.h"

#include "Classes/hud/panels/kx_function_unlock.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/tool_bar_area.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/run/action.h"

void FunctionUnlocks::readMenuFunctions(NetDataPackage* package) {
    TeamTaskTipUI* const tracker = hud_.getTaskAndTeamPanel();
    for (int left = package->popAnByte(); left > 0; --left) {
        sUnLockInfo notice;
        notice.read(package);
        if (package->failed()) return;
        queue_.push_back(notice);
        store().readHeadFunc(package);
        if (notice.funcId == kTeamFunction) uiShowNode(surfaceOf(tracker), "duiwu", true);
        if (tracker) tracker->updateTeamUnLock();
    }
}

void FunctionUnlocks::readToolBarFunctions(NetDataPackage* package) {
    for (int left = package->popAnByte(); left > 0; --left) {
        sUnLockInfo notice;
        notice.read(package);
        if (package->failed()) return;
        queue_.push_back(notice);
        readList<u16>(package, store().funcUnlockCache.toolBarFuncs);
    }
}

void FunctionUnlocks::checkFuncBtnState() {
    if (playing_ || queue_.empty()) return;
    playing_ = true;
    KXTopMessage::getInstance()->closeNetWaiting();
    if (User* const hero = hudHero()) {
        hero->cancelAutoRun();
        hero->cancelFollow();
        if (queue_.front().toPortrait) hero->setUnControl(true);
    }
    activeFuncUnLock(queue_.front());
}

void FunctionUnlocks::activeFuncUnLock(const sUnLockInfo& notice) {
    const bool joinsGroup = notice.funcId == kWelfareFunction || notice.funcId == kActivityFunction;
    if (!notice.toPortrait && joinsGroup) uiShowNode(surfaceOf(hud_.getMainToolBar()), "zhankai", false);
    if (!notice.showPopUp) return finish();

    if (KXFunctionUnLock* const popUp = KXFunctionUnLock::node()) {
        popUp->createUnLockContent(notice);
        showPanel(popUp);
    }
    engine::Sprite* const icon =
        UIResourcesManage::spriteWithFile(hudPicture("ui_icon/icon" + std::to_string(notice.iconId) + "0"), false);
    if (!icon) return finish();
    icon->setPosition(screenMiddle());
    hud_.addChild(icon, 999999);
    icon->runAction(engine::sequence({engine::moveTo(kIconFlightSeconds, flightTarget(notice, sizeOf(icon))),
                                      engine::callWithNode([this](engine::Node* landed) {
                                          landed->removeFromParent();
                                          finish();
                                      })}));
}

engine::Point FunctionUnlocks::flightTarget(const sUnLockInfo& notice, const engine::Size& icon) const {
    const engine::Node* const frame = widgetOf(surfaceOf(hud_.getTouchHeroIcon()), "kuang");
    if (notice.toPortrait && frame) return middleOnHud(hud_, *frame);
    return screenTopRight() -
           engine::Point{parts().panels.mapSizes().whole.width + icon.width / 2 + 5, icon.height / 2};
}

void FunctionUnlocks::finish() {
    const sUnLockInfo notice = std::move(queue_.front());
    queue_.pop_front();
    playing_ = false;
    if (!notice.toPortrait) return parts().toolBar.addToolBarFuncBtn(notice.funcId);
    if (GameWorld* const world = running::world())
        world->excuteFunction("unlockFunc", static_cast<float>(notice.value16 ? notice.value16 : notice.funcId));
    if (User* const hero = hudHero()) hero->setUnControl(false);
}
