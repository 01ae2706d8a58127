// What the tracker does with a task: the run to it, and what follows on arrival.

#include <algorithm>
#include <cmath>

#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/tracker/task_page.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/director.h"

namespace {

constexpr TextId kNoRunInMeditation{1, 256};
constexpr TextId kNoRunAtStall{1, 262};
constexpr TextId kTaskNeedsLevel{5, 121};
constexpr TextId kNoRunInDungeon{5, 122};
constexpr int kTaskTapSound = 100;
constexpr u32 kTaskPanelFunction = 200;
constexpr u8 kNobodyToTalkTo = 2;

/// Where the task that was started last leads. The run may cross maps, and so outlive the tracker.
struct {
    MissionFindNextPos place;
    u8 arrivalMode = 0;
} s_pAutoMission;

bool isInProgress(const TaskListNotifyMission& task) { return task.state == 1 && task.progress == 1; }

/// A guide, or the flight of an unlocked function, has the player's attention.
bool isPlayerBeingLed(const GameWorld& world) {
    const MainUI* const hud = MainUI::getInstance();
    return world.getCurrnetMaskType() >= 0 || (hud && !hud->getFuncUnLockEndState());
}

/// By the player, and not by a way that he follows.
bool isSteered(const User& hero) {
    return hero.getMoveData().moving && !hero.isAutoRunning() && !hero.isFollowTarget();
}

/// From the hero's tile to the task's.
engine::Point tilesTo(const MissionFindNextPos& place, const User& hero) {
    return {static_cast<float>(place.tileX - tileOfPixel(hero.getPosition().x)),
            static_cast<float>(place.tileY - tileOfPixel(hero.getPosition().y))};
}

/// Whether the hero stands near enough for the run to have arrived.
bool checkAutoRunResult(const MissionFindNextPos& place, const User& hero) {
    constexpr float kReachInTiles = 4;
    const engine::Point way = tilesTo(place, hero);
    return std::max(std::abs(way.x), std::abs(way.y)) <= kReachInTiles;
}

void openTaskPanel(const TaskListNotifyMission& task) {
    if (!isPanelOpen("TaskUI")) openPanel("TaskUI", {task.missionId}, /*closeCurrent=*/true);
}

/// True when the task leads to the dungeon gate that the hero stands on: there is nowhere to run.
bool enterGateOf(const MissionFindNextPos& place, GameWorld& world) {
    constexpr int kNearTiles = 3;
    Teleport* const gate = place.targetId == 0 ? world.checkUndercityTeleport() : nullptr;
    if (!gate) return false;
    if (isPanelOpen("UnderCityChooseUI")) return true;
    const engine::Point way = tilesTo(place, *world.getUser());
    if (place.mapId != store().mapId || static_cast<int>(std::hypot(way.x, way.y)) > kNearTiles) return false;
    worldHooks::openUnderCityChoice(gate);
    return true;
}

void beginWorkOn(Unit* unit, GameWorld& world) {
    User& hero = *world.getUser();
    const auto* const monster = dynamic_cast<const Monster*>(unit);
    const auto* const material = dynamic_cast<const InteractMetiral*>(unit);
    if ((monster && monster->canChoose()) || (material && material->canGet())) {
        hero.setAim(unit);
        hero.followSet = true;
        hero.worldMoveMark = false;
        world.doInteract(&hero, hero.getAim());
    }
    if (monster && !store().isAutoFighting()) {
        g_bAutoFight = true;
        store().autoFightActionStop(/*tellServer=*/true);
        KXSenderHandler::startAutoFight();
    }
    if (hero.getAim()) hero.changeDirToAim();
    if (dynamic_cast<const Npc*>(unit) && s_pAutoMission.arrivalMode != kNobodyToTalkTo) {
        hero.setAim(unit);
        world.doInteract(&hero, hero.getAim());
    }
}

}  // namespace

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
    if (task->tracksMaps == 1 && task->progress == 1) return followMaps(*task);

    if (line || (running::panels() && running::panels()->getController())) taskPage_->showFinger(false);
    s_iAutoMissionOpen = true;
    s_iAutoMissionID = static_cast<int>(task->missionId);
    s_pAutoMission = {task->pathTarget, task->arrivalMode};
    if (task->functionId == 0 || !isInProgress(*task)) return runToTask(task);
    if (task->functionId == kTaskPanelFunction)
        openTaskPanel(*task);
    else
        GameWorld::openFunc(static_cast<int>(task->functionId));
}

void TeamTaskTipUI::followMaps(const TaskListNotifyMission& task) {
    if (task.trackedMaps.empty()) return;
    UserData& player = store();
    player.worldMapDungeonInfo = true;
    if (std::any_of(task.trackedMaps.begin(), task.trackedMaps.end(),
                    [&](const track_MapId& tracked) { return tracked.mapId == player.mapId; })) {
        if (!player.getIsSingleMode()) openPanel("WorldMapListener");
        return;
    }
    player.mapScaleTargetMap = task.trackedMaps.front().mapId;
    running::world()->setAutoRun(static_cast<u16>(player.mapScaleTargetMap), task.pathTarget.tileX,
                                 task.pathTarget.tileY, 0, "", 0);
    player.autoRunDoneAction = kOpenWorldMapOnArrival;
}

void TeamTaskTipUI::runToTask(TaskListNotifyMission* task) {
    GameWorld& world = *running::world();
    UserData& player = store();
    const MissionFindNextPos& place = task->pathTarget;
    if (!place.hasTarget) {
        openTaskPanel(*task);
    } else if (worldTools::isDungeonMap()) {
        warn(kNoRunInDungeon);
        return cancelAutoRunMission();
    } else if (enterGateOf(place, world)) {
        return;
    } else {
        world.setAutoRun(static_cast<u16>(place.mapId), place.tileX, place.tileY, 0, "", 0);
        world.getUser()->setAutoRunTargetLiser(this, nullptr);
        taskPage_->showFinger(false);
        player.missionTargetMap = place.mapId;
        player.missionTargetX = place.tileX;
        player.missionTargetY = place.tileY;
    }
    if (g_bAutoFight && task->progress == 0 && player.isAutoFighting()) player.autoFightActionStop(/*tellServer=*/true);
}

void TeamTaskTipUI::setAutoRunMission(TaskListNotifyMission* task) {
    if (store().heroBusyState() != kHeroIsFree || worldTools::isDungeonMap()) return cancelAutoRunMission();
    if (!task || (hero_ && isSteered(*hero_))) return;
    const engine::Ref<TaskListNotifyMission> held(task);
    clickEvent(task, nullptr);
    if (UiListener* const scripts = KXUIEditDecode::ms_pTouchListener)
        scripts->uiEventCallBack("clickTask", std::to_string(task->missionId), "setAutoTask");
}

bool TeamTaskTipUI::autoRunFinishCallback(void*) {
    GameWorld* const world = running::world();
    if (s_iAutoMissionID == 0 || !world || isPlayerBeingLed(*world)) return false;
    const MissionFindNextPos& place = s_pAutoMission.place;
    if (place.hasTarget && !checkAutoRunResult(place, *world->getUser())) return false;
    beginWorkOn(place.targetId != 0 ? world->getSpFromTemId(place.targetId) : nullptr, *world);
    return true;
}

TaskListNotifyMission* TeamTaskTipUI::getFirstMission() {
    constexpr u32 kNeverByItself = 1001;
    constexpr u32 kPanelsThatWait[] = {kTaskPanelFunction, 310314, 310315, 400459};
    for (const engine::Ref<TaskListNotifyMission>& task : store().getTaskList(/*create=*/true)->missions) {
        if (task->missionId == kNeverByItself ||
            std::count(std::begin(kPanelsThatWait), std::end(kPanelsThatWait), task->functionId))
            continue;
        if (task->state <= 1 && task->missionType == 1 && task->level <= store().level) return task.get();
    }
    return nullptr;
}

void TeamTaskTipUI::runFirstMisstion() { clickEvent(getFirstMission(), nullptr); }
