// What the tracker does with a task: the run to it, and what follows on arrival.

#include <algorithm>
#include <cmath>

#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/tracker/task_page.h"
#include "Classes/map/tiles.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_errand.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"

namespace {

constexpr TextId kNoRunInMeditation{1, 256};
constexpr TextId kNoRunAtStall{1, 262};
constexpr TextId kTaskNeedsLevel{5, 121};
constexpr TextId kNoRunInDungeon{5, 122};
constexpr int kTaskTapSound = 100;
constexpr u32 kTaskPanelFunction = 200;

bool isInProgress(const TaskListNotifyMission& task) { return task.state == 1 && task.progress == 1; }

void openPanelOf(u32 task, u32 function) {
    // Any function but the task panel's own goes to the world. A task panel that is already open
    // stays as it is, even if it was opened for another task.
    if (function != kTaskPanelFunction) return GameWorld::openFunc(static_cast<int>(function));
    if (!isPanelOpen("TaskUI")) openPanel("TaskUI", {task}, /*closeCurrent=*/true);
}

/// Nothing that begins by itself closes what the player looks at.
void openWorkOf(const TaskListNotifyMission& task, u32 function, bool tapped) {
    // Keeps the id and not the task, since whenFree may call this later, when the task itself may
    // be gone.
    const auto open = [id = task.missionId, function](GameWorld&) { openPanelOf(id, function); };
    GameWorld& world = *running::world();
    if (tapped) return open(world);
    errands::whenFree(world, {.arrive = open, .task = task.missionId, .taskState = task.state});
}

/// True when the task leads to the dungeon gate that the hero stands on: there is nowhere to run.
bool enterGateOf(const MissionFindNextPos& place, GameWorld& world) {
    constexpr int kNearTiles = 3;
    // Only a place without a target id can mean the gate; without a gate at hand the caller goes
    // on to the run.
    Teleport* const gate = place.targetId == 0 ? world.checkUndercityTeleport() : nullptr;
    if (!gate) return false;
    // The choice is already on the screen, so the task counts as dealt with, whatever the
    // distance.
    if (isPanelOpen("UnderCityChooseUI")) return true;
    const KXPoint hero = world.getUser()->getPosition();
    // Fractions are dropped: 3 tiles across and 2 down are 3.6 and count as 3, still near, while 3
    // and 3 are 4.2 and count as 4, too far.
    const int tiles =
        static_cast<int>(std::hypot(place.tileX - tileOfPixel(hero.x), place.tileY - tileOfPixel(hero.y)));
    if (place.mapId != store().mapId || tiles > kNearTiles) return false;
    worldHooks::openUnderCityChoice(gate);
    return true;
}

}  // namespace

// Serves both taps and runs that begin by themselves; for the latter line is null, which is passed
// on as not tapped. The order of the checks matters: a busy hero only gets a warning, and a hero
// who is being led is stopped instead of sent elsewhere.
void TeamTaskTipUI::clickEvent(TaskListNotifyMission* task, ShowMissionNode* line) {
    GameWorld* const world = running::world();
    if (!task || !world) return;
    if (const HeroBusyState busy = store().heroBusyState())
        return warn(busy == kHeroMeditates ? kNoRunInMeditation : kNoRunAtStall);
    GameSoundSystem::getInstance()->playUIEffect(kTaskTapSound);
    if (isPlayerBeingLed(*world)) return cancelAutoRunMission();
    const bool tooLow = task->level > world->getUser()->getLevel();
    if (tooLow) warn(kTaskNeedsLevel);
    if (tooLow || world->getUser()->getDead()) return cancelAutoRunMission();
    // Leaves before the marks of the automatic task are set below, so they keep their old values.
    if (task->tracksMaps == 1 && task->progress == 1) return followMaps(*task);

    if (line || (running::panels() && running::panels()->getController())) taskPage_->showFinger(false);
    s_iAutoMissionOpen = true;
    s_iAutoMissionID = static_cast<int>(task->missionId);
    // The task's own function opens only while it is in progress. Before and after that, runToTask
    // decides.
    if (task->functionId != 0 && isInProgress(*task)) return openWorkOf(*task, task->functionId, /*tapped=*/line);
    runToTask(task, /*tapped=*/line);
}

void TeamTaskTipUI::followMaps(const TaskListNotifyMission& task) {
    if (task.trackedMaps.empty()) return;
    const auto showMap = [](GameWorld&) {
        store().worldMapDungeonInfo = true;
        if (!store().getIsSingleMode()) openPanel("WorldMapListener");
    };
    GameWorld& world = *running::world();
    // Being on any of the tracked maps is enough; otherwise the run goes to the first. With maps
    // 12 and 15, a hero on 15 sees the panel at once and one on 9 is sent to 12.
    if (std::ranges::count(task.trackedMaps, store().mapId, &track_MapId::mapId)) return showMap(world);
    errands::send(world, {.map = static_cast<u16>(task.trackedMaps.front().mapId),
                          .tileX = task.pathTarget.tileX,
                          .tileY = task.pathTarget.tileY,
                          .arrive = showMap,
                          .onEntry = true,
                          .task = task.missionId,
                          .taskState = task.state});
}

// Ends in one of four ways: a task without a place opens its panel, a dungeon map refuses the run,
// a gate underfoot offers its choice, and anything else sends the hero off. The refusal and the
// gate return early and so leave auto-fight untouched.
void TeamTaskTipUI::runToTask(TaskListNotifyMission* task, bool tapped) {
    GameWorld& world = *running::world();
    UserData& player = store();
    const MissionFindNextPos& place = task->pathTarget;
    if (!place.hasTarget) {
        openWorkOf(*task, kTaskPanelFunction, tapped);
    } else if (worldTools::isDungeonMap()) {
        warn(kNoRunInDungeon);
        return cancelAutoRunMission();
    } else if (enterGateOf(place, world)) {
        return;
    } else {
        errands::send(world, errandFor(*task));
        taskPage_->showFinger(false);
        player.missionTargetMap = place.mapId;
        player.missionTargetX = place.tileX;
        player.missionTargetY = place.tileY;
    }
    // Only for progress 0: a task in progress lets auto-fight go on.
    if (g_bAutoFight && task->progress == 0 && player.isAutoFighting()) player.autoFightActionStop(/*tellServer=*/true);
}

void TeamTaskTipUI::setAutoRunMission(TaskListNotifyMission* task) {
    // Checked before the task, so a busy hero or a dungeon map cancels the automatic run even when
    // task is null.
    if (store().heroBusyState() != kHeroIsFree || worldTools::isDungeonMap()) return cancelAutoRunMission();
    // A hero under the player's own steering is left alone, and nothing is cancelled.
    if (!task || (running::hero() && running::hero()->isSteered())) return;
    // Keeps the task alive until the last line, should the store drop it during clickEvent.
    const engine::Ref<TaskListNotifyMission> held(task);
    clickEvent(task, nullptr);
    tellOfChosenTask(*task);
}

// Picks the first match in the order of the list, or null if there is none. The pointer is not
// handed over: the store's list holds the task.
TaskListNotifyMission* TeamTaskTipUI::getFirstMission() {
    constexpr u32 kNeverByItself = 1001;
    constexpr u32 kPanelsThatWait[] = {kTaskPanelFunction, 310314, 310315, 400459};
    for (const engine::Ref<TaskListNotifyMission>& task : store().getTaskList(/*create=*/true)->missions) {
        if (task->missionId == kNeverByItself ||
            std::count(std::begin(kPanelsThatWait), std::end(kPanelsThatWait), task->functionId))
            continue;
        // A task of exactly the hero's level qualifies.
        if (task->state <= 1 && task->missionType == 1 && task->level <= store().level) return task.get();
    }
    return nullptr;
}

// With no fitting task the pointer is null and clickEvent returns at once.
void TeamTaskTipUI::runFirstMisstion() { clickEvent(getFirstMission(), nullptr); }
