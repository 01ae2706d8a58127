/*
 * Turns a task into an errand: a place to run to and a callback for the arrival. The callbacks run
 * later, so they capture ids and copies instead of the task, and look the unit up in the world
 * again. An NPC gets a second errand that waits until the player is free; any other target, or
 * none, goes to fightOrGather(). noteTask() records the task for an automatic run, and
 * isPlayerBeingLed() holds back both this and the deeds on arrival.
 */
#include "Classes/tasks/task_errand.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/running.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

constexpr u8 kNobodyToTalkTo = 2;

// Each axis counts by itself: from tile 10 a place at 14 is near and one at 15 is not, while 4
// tiles off on both axes still is.
bool isNear(const MissionFindNextPos& place, const User& hero) {
    constexpr int kReachInTiles = 4;
    return std::abs(place.tileX - tileOfPixel(hero.getPositionX())) <= kReachInTiles &&
           std::abs(place.tileY - tileOfPixel(hero.getPositionY())) <= kReachInTiles;
}

void talkAbout(GameWorld& world, u32 task, u32 npcTemplate) {
    Unit* const npc = world.getSpFromTemId(npcTemplate);
    // Asked again although the arrival has asked already, since this may run later, after a wait.
    if (!npc || isPlayerBeingLed(world)) return;
    store().talkTask = task;
    world.getUser()->setAim(npc);
    world.doInteract(world.getUser(), npc);
}

void fightOrGather(GameWorld& world, Unit* unit) {
    User& hero = *world.getUser();
    // The unit may be null. Both casts then give null, and the hero merely turns to an aim he
    // already has.
    const auto* const monster = dynamic_cast<const Monster*>(unit);
    const auto* const material = dynamic_cast<const InteractMetiral*>(unit);
    if ((monster && monster->canChoose()) || (material && material->canGet())) {
        hero.setAim(unit);
        hero.followSet = true;
        hero.worldMoveMark = false;
        world.doInteract(&hero, hero.getAim());
    }
    // Needs only a monster, even one that can't be chosen just now; a running auto fight isn't
    // started twice.
    if (monster && !store().isAutoFighting()) {
        g_bAutoFight = true;
        store().autoFightActionStop(/*tellServer=*/true);
        KXSenderHandler::startAutoFight();
    }
    if (hero.getAim()) hero.changeDirToAim();
}

}  // namespace

Errand errandFor(const TaskListNotifyMission& task) {
    const MissionFindNextPos& place = task.pathTarget;
    const bool listed = store().getTaskList(/*create=*/true)->isMissionExist(&task);  // an escort isn't
    Errand errand{.map = static_cast<u16>(place.mapId),
                  .tileX = place.tileX,
                  .tileY = place.tileY,
                  .aims = true,
                  .task = listed ? task.missionId : 0,
                  .taskState = task.state};
    // Takes the real id, so that talk about an unlisted escort works although its errand carries
    // task 0.
    const auto talk = [id = task.missionId, npc = place.targetId](GameWorld& world) { talkAbout(world, id, npc); };
    const Errand talkThere{.arrive = talk, .aims = true, .task = errand.task, .taskState = errand.taskState};
    errand.arrive = [place, talkThere, talks = task.arrivalMode != kNobodyToTalkTo](GameWorld& world) {
        // Judged on arrival, not when the errand is made: a hero who stopped more than 4 tiles
        // away does nothing here.
        if (isPlayerBeingLed(world) || !isNear(place, *world.getUser())) return;
        Unit* const unit = place.targetId != 0 ? world.getSpFromTemId(place.targetId) : nullptr;
        // A target id of 0 leaves the unit null, which takes this way too.
        if (!dynamic_cast<Npc*>(unit)) return fightOrGather(world, unit);
        if (talks) errands::whenFree(world, talkThere);
    };
    return errand;
}

void noteTask(const TaskListNotifyMission& task) {
    // Comes before the dungeon check, so in a dungeon the earlier note is dropped and no new one
    // made.
    TrackerState::cancelAutoRunMission();
    if (worldTools::isDungeonMap()) return;
    // While a guide leads the player nothing is noted, yet the scripts are still told below.
    if (running::world() && !isPlayerBeingLed(*running::world())) {
        TrackerState::s_iAutoMissionOpen = true;
        TrackerState::s_iAutoMissionID = static_cast<int>(task.missionId);
    }
    tellOfChosenTask(task);
}

void tellOfChosenTask(const TaskListNotifyMission& task) {
    if (UiListener* const scripts = KXUIEditDecode::ms_pTouchListener)
        scripts->uiEventCallBack("clickTask", std::to_string(task.missionId), "setAutoTask");
}

bool isPlayerBeingLed(const GameWorld& world) {
    const MainUI* const hud = MainUI::getInstance();
    // A mask type of 0 or more means a guide is up. Without a HUD only the mask counts.
    return world.getCurrnetMaskType() >= 0 || (hud && !hud->getFuncUnLockEndState());
}
