/*
 * Runs a tracker with two pages, tasks and team, of which g_bShowTeam picks the visible one and
 * g_bPosTag says whether the whole is slid in. Taps and outside calls change these flags through
 * showPage() and slide(), which redraw at once. Changes of the team only set dirty_, and the timer
 * picks that up, so several in a row cost one redraw. Task changes come as a reply or through the
 * task list's listener and rebuild the task page directly.
 */
#include "Classes/hud/panels/team_task_tip_ui.h"

#include <cmath>

#include "Classes/app/main_controller.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/tracker/task_page.h"
#include "Classes/hud/panels/tracker/team_messages.h"
#include "Classes/hud/panels/tracker/team_page.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/director.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kTrackerLayout{"pelk_mainui/ui_duiwu_renwu_1.gui.xml",
                                 {"totalcontainers", "duiwu", "renwu", "indent", "indent1", "dise", "duiyuan1232",
                                  "renwukuang", "line", "duiyuan1"}};

constexpr float kTrackerBelowTop = 172;
constexpr float kTrackerRefreshSeconds = 0.1f;

// False as well while there is no panel manager.
bool isAnyPanelInFront() { return running::panels() && running::panels()->getController(); }

void openMemberMenu(UIBaseComponent& row, const UETouchEvent& touch) {
    const TeamInfo* const member = TeamPage::memberOf(&row);
    if (!member) return;
    openTeamMemberMenu(member->roleId, member->name, TeamPage::menuEntries(*member, g_bIsLeader()),
                       row.convertToWorldSpace(touch.localPoint));
}

}  // namespace

TeamTaskTipUI* TeamTaskTipUI::node() { return initPanel(new TeamTaskTipUI); }

TeamTaskTipUI::TeamTaskTipUI() = default;

TeamTaskTipUI::~TeamTaskTipUI() {
    TaskListNotifify* const tasks = store().getTaskList(/*create=*/false);
    // Asking without creating keeps the destructor from making a new list. The listener is cleared
    // only if it is still this tracker, so one that has registered since isn't cut off.
    if (tasks && tasks->listener == this) tasks->listener = nullptr;
}

bool TeamTaskTipUI::init() {
    if (!openHudFlipped(kTrackerLayout, {"totalcontainers", "kuaijie"})) return false;
    // Of a change the world tells through the task list.
    onReply({{kTaskListNotice, [this] { taskPage_->rebuild(); }}});
    taskPage_ = std::make_unique<TaskPage>(ui, *this);
    teamPage_ = std::make_unique<TeamPage>(ui);
    teamMessages_ = std::make_unique<TeamMessages>([this] { updateLeftCavas(); });
    // Registered after the task page exists, because listUpdate() uses that page without a test.
    store().getTaskList(/*create=*/true)->listener = this;

    for (const char* const name : {"duiwu", "renwu", "indent", "indent1"}) withoutPressEffect(ui[name]);
    for (const char* const tab : {"duiwu", "renwu"}) uiSpecialBtn(getSurface(), tab);
    ui["duiwu"].show(store().isFuncUnlocked(kTeamFunction));
    setPositionY(MainUI::screen().maxY() - kTrackerBelowTop);
    // Takes up the position the flag already holds, so a tracker built anew stays slid out if it
    // was.
    slide(g_bPosTag);
    updateTeamUI();
    taskPage_->rebuild();
    schedule(&TeamTaskTipUI::update, kTrackerRefreshSeconds);
    return true;
}

// ---- Its place ----

engine::Size TeamTaskTipUI::getTeamTaskSize() const { return {layoutSize().width, teamPage_->rowHeight()}; }

bool TeamTaskTipUI::inInCavas(const engine::Point& point) const {
    const KXPoint local = getSurface()->getMainRoot()->screenToLocal(point);
    return getSurface()->getMainRoot()->includeBounds(local.x, local.y);
}

void TeamTaskTipUI::setTeamVisible(bool visible) { slide(visible); }

void TeamTaskTipUI::slide(bool in) {
    g_bPosTag = in;
    // Slid out, it lies one board width left of the screen's edge: with the edge at 0 and a width
    // of 220, x is -220. One of the two arrows is then shown, and each leads to the other state.
    setPositionX(MainUI::screen().minX() - (in ? 0 : ui["totalcontainers"].size().width));
    ui["indent"].show(in);
    ui["indent1"].show(!in);
}

// ---- Its pages ----

void TeamTaskTipUI::showPage(bool team) {
    g_bShowTeam = team;
    updateTeamUI();
}

void TeamTaskTipUI::update(float) {
    taskPage_->update();
    if (dirty_) updateTeamUI();
}

void TeamTaskTipUI::updateTeamUI() {
    // Cleared before the work, so that a change reported during the redraw is kept for the next
    // tick instead of being wiped at the end.
    dirty_ = false;
    taskPage_->show(!g_bShowTeam);
    teamPage_->show(g_bShowTeam);
    ui["duiwu"].check(g_bShowTeam);
    ui["renwu"].check(!g_bShowTeam);
    showTipAnimation(!g_bShowTeam);
    refreshTeamPanel();
    refreshDungeonChooserTeam();
    if (GameWorld* const world = running::world()) world->resetPlayerInfoShow();  // mates have green names
}

void TeamTaskTipUI::updateTeamUnLock() {
    if (store().isFuncUnlocked(kTeamFunction)) ui["duiwu"].enable().show();
}

void TeamTaskTipUI::invite(int roleId) {
    showPage(/*team=*/true);
    KXSenderHandler::inviteTeam(roleId);
}

void TeamTaskTipUI::listUpdate(TaskListNotifyMission*, int) { taskPage_->rebuild(); }

void TeamTaskTipUI::lookAt(int taskId) {
    // The page has to be in view and be the task page before it is scrolled to the task.
    slide(/*in=*/true);
    showPage(/*team=*/false);
    taskPage_->scrollTo(taskId);
}

void TeamTaskTipUI::onTouchInUE(const std::string& name, UIBaseComponent* widget, const UETouchEvent* event) {
    constexpr int kOwnTeamPage = 3;
    if (name == "indent" || name == "indent1") {
        slide(name == "indent1");
    } else if (name == "duiwu" || name == "renwu") {
        store().teamTrackHidden = name == "duiwu";
        showPage(name == "duiwu");
    } else if (name == "likaiduiwu") {
        teamMessages_->askToLeave();
    } else if (name == "duiyuan1") {
        openMemberMenu(*widget, *event);
    } else {
        // Every name not handled above opens the team panel; only "mianban" asks for its own page,
        // the rest for page 0.
        openPanel("TeamUI", {name == "mianban" ? kOwnTeamPage : 0});
    }
}

// ---- The finger ----

void TeamTaskTipUI::showTipAnimation(bool show) {
    // Hiding goes through at any time. Showing is dropped while a panel is in front, which leaves
    // the finger as it was, and on the team page it turns into hiding.
    if (!show || !isAnyPanelInFront()) taskPage_->showFinger(show && !g_bShowTeam);
}

void TeamTaskTipUI::ShowFingerAction() {
    const User* const hero = running::hero();
    if (g_bShowTeam || (hero && hero->showsAutoRunSign()) || isPanelOpen("NpcInterController")) return;
    if (!isPanelOpen("UnderCityChooseUI") && !isPanelOpen("TaskUI")) taskPage_->showFinger(true);
}

void TeamTaskTipUI::CheckIsLeaveMissionPos(const engine::Point& hero) {
    constexpr float kTilesAway = 6;
    const UserData& player = store();
    if (!player.missionTargetActive || isAnyPanelInFront() || g_bShowTeam) return;
    // The target is in tiles and the hero in map points, so his position is divided first. Five
    // tiles across and four down is a distance of about 6.4 and brings the finger back; four and
    // four is about 5.7 and doesn't.
    const float dx = static_cast<float>(player.missionTargetX) - hero.x / kTileSize;
    const float dy = static_cast<float>(player.missionTargetY) - hero.y / kTileSize;
    if (std::hypot(dx, dy) > kTilesAway) taskPage_->showFinger(true);
}
