#include "Classes/world/waiting_panels.h"

#include <utility>

#include "Classes/app/game_scene.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"

namespace {

constexpr TextId kIdleSeconds{6, 901};

MenuController* frontPanel() { return running::panels() ? running::panels()->getController() : nullptr; }

void openWaiting(WaitingPanels::Maker& waiting, bool closeCurrent) {
    MenuController* const panel = std::exchange(waiting, nullptr)();
    if (MenuManage* const panels = running::panels()) panels->setMenuController(panel, closeCurrent, /*toFront=*/true);
}

void openActivityNotice(u8 id, const std::string& text) {
    openPanel("ActivityNoticeUI", {id, text}, /*closeCurrent=*/false, /*toFront=*/false);
}

}  // namespace

void GameWorld::hideDuringEvents(MenuController* panel) { part<WaitingPanels>().hideDuringEvents(panel); }

WaitingPanels::WaitingPanels(GameWorld& world) : world_(world), idleLimit_(stringToFloat(kIdleSeconds.str())) {}

void WaitingPanels::showDungeonScore(Maker panel) {
    dungeonScore_ = std::move(panel);
    dungeonScoreAge_ = 0;
}

void WaitingPanels::hideDuringEvents(MenuController* panel) {
    hidden_ = panel ? panel->link() : WeakLink<MenuController>();
}

void WaitingPanels::clear() {
    dungeonScore_ = contestResult_ = nullptr;
    hidden_ = {};
}

void WaitingPanels::update(float dt) {
    updateDungeonScore(dt);
    if (contestResult_ && world_.getEventFlag() == 0 && !frontPanel())
        openWaiting(contestResult_, /*closeCurrent=*/false);
    updateEventVisibility();
}

void WaitingPanels::updateDungeonScore(float dt) {
    if (!dungeonScore_) return;
    dungeonScoreAge_ += dt;
    if (dungeonScoreAge_ <= worldTools::tuning("set6", "v1")) return;
    YQEventManager::getEventManager()->clearEvents();
    openWaiting(dungeonScore_, /*closeCurrent=*/true);
}

void WaitingPanels::updateEventVisibility() {
    const bool eventRuns = world_.getEventFlag() > 0;
    for (MenuController* const panel : {hidden_.get(), worldHooks::getSharePanel()})
        if (panel && (eventRuns || panel == frontPanel())) panel->setVisible(!eventRuns);
    if (!eventRuns && hidden_.get() == frontPanel()) hidden_ = {};
}

void WaitingPanels::checkActivityNotice() {
    UserData& data = store();
    const bool mayOpen = !worldHooks::isActivityNoticeOpen() && !data.isInDungeon();
    if (notice_ && mayOpen && GameScene::m_isAllFunctionOver) {
        const Notice notice = *std::exchange(notice_, std::nullopt);
        return openActivityNotice(notice.id, notice.text);
    }
    const bool busy = engine::Director::get().touches().isCurTouchDown() || data.stallOpen || frontPanel() ||
                      data.heroBusyState() != kHeroIsFree;
    if (mayOpen && !busy && data.activityNoticeTimer <= idleLimit_) return;
    data.activityNoticeTimer = 0;
    if (mayOpen && !busy) openActivityNotice(0, "");
}
