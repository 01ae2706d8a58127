/*
 * Keeps one errand under way and one waiting, both in the store, and turns the first into a route
 * of the hero. send() replaces the errand and either asks the server for the way or plans it on
 * this map; when the steps are done, arrived() takes the errand out and runs its action. An action
 * that needs a free screen goes through whenFree() into the waiting slot, which update() empties
 * once no panel is in the way. Changes of map, line or task list drop or restart what is stored.
 */
#include "Classes/units/hero/errands.h"

#include <utility>

#include "Classes/app/game_scene.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/map/teleport.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/asked_about.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"
#include "Classes/world/route_requests.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_texts.h"
#include "engine/run/director.h"

namespace errands {
namespace {

void askForWay(GameWorld& world) {
    const Errand& errand = store().errand;
    store().flyActionActive = false;
    KXSenderHandler::getRoots(static_cast<s16>(errand.map), static_cast<s16>(errand.tileX),
                              static_cast<s16>(errand.tileY));
    world.part<RouteRequests>().ask();
    // User::update() lets a followed unit go before a route, so the way that comes would not be
    // walked while he still follows.
    world.getUser()->cancelFollow();
    if (FollowTarget* const former = world.getUser()->getAutoRun()) former->isSuperseded = true;
}

void walkThere(GameWorld& world) {
    world.IsAutoMove(true);
    User& hero = *world.getUser();
    const KXPoint place = tileCentre(store().errand.tileX, store().errand.tileY);
    store().flyActionActive = false;
    if (auto route = world.caculateAutoRun(hero.getPosition(), place)) return hero.setAutoRun(std::move(route), true);
    // In flight the errand is kept although no way was found: landed() plans again from where he
    // comes down.
    if (!hero.inFlight) end(world);
}

/// The dungeon gate that he stands at opens.
void enterGate(GameWorld& world) {
    Teleport* const gate = world.checkUndercityTeleport();
    if (!gate) return;
    // The player gets a choice; who follows his leader gets none. openGate() makes the
    // canOpenUnderCityUI() test itself.
    if (!store().getIsFollowLeader()) return openGate(world);
    if (canOpenUnderCityUI(gate)) followThroughGate(*gate);
}

void askToChangeLine(const Errand& errand) {
    const Text question = kChangeLineTo() + ":" + kNameOpens() + errand.place + kNameCloses();
    // The errand goes along with the question because arrived() has already taken it out of the
    // store. changeLine() puts it back.
    hangOn(askPlayer({.text = question, .named = {"changeLine", "cancel"}}), errand);
}

bool isTaskOver(const Errand& errand) {
    // Task 0 means that the errand hangs on no task. Otherwise it is over once the task has left
    // the list or changed its state: made for state 1, it ends when the list says 2.
    if (errand.task == 0) return false;
    const TaskListNotifyMission* const task = store().getTaskList(/*create=*/true)->getMissionFromId(errand.task);
    return !task || task->state != errand.taskState;
}

/// The HUD's function row is none.
bool hasToWait(const Errand& errand) {
    const MenuManage* const panels = running::panels();
    const MenuController* const first = panels ? panels->getInTheWay() : nullptr;
    if (!first || first == panels->findOpen("KXMainFuncPanel")) return false;
    return !errand.overMap || first != panels->findOpen("WorldMapManager");
}

}  // namespace

void send(GameWorld& world, Errand errand, Way way) {
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
    if (way == Way::Own) forget(world);
    store().waiting = {};
    // Stored only after forget(), which empties the same slot.
    store().errand = std::move(errand);
    if (way == Way::Asked) return askForWay(world);
    walkThere(world);
}

void meditate(GameWorld& world, std::optional<u64> stone) {
    const UserData& player = store();
    if (!player.sitAreaFlag) return warn(kNoPlaceToMeditate);
    // In the area he needs no route, so the action runs at once; otherwise the same action travels
    // with the errand.
    if (GameWorld::CheckIsInArea()) {
        end(world);
        return toMeditate(stone)(world);
    }
    send(world,
         {.map = player.mapId,
          .tileX = static_cast<u16>(player.sitAreaTileX),
          .tileY = static_cast<u16>(player.sitAreaTileY),
          .arrive = toMeditate(stone)},
         Way::Own);
}

std::function<void(GameWorld&)> toMeditate(std::optional<u64> stone) {
    return [stone](GameWorld&) {
        // Tested when the action runs, not when it is made: by then he may be outside the area,
        // and nothing opens.
        if (!GameWorld::CheckIsInArea()) return;
        openPanel("HaveSitUI");
        if (stone) KXSenderHandler::reqHaveSit(*stone);
    };
}

void whenFree(GameWorld& world, Errand errand) {
    // The errand needs an action here, as it is called without a test. If it has to wait, it
    // replaces the one that waited before.
    if (!hasToWait(errand)) return errand.arrive(world);
    store().waiting = std::move(errand);
}

void openGate(GameWorld& world) {
    const Errand& waiting = store().waiting;
    if ((waiting.aims && waiting.arrive) || !canOpenUnderCityUI(world.checkUndercityTeleport())) return;
    const auto choose = [](GameWorld& here) {
        // Looked up again, since he may have left the gate while a panel was open.
        if (Teleport* const gate = here.checkUndercityTeleport()) worldHooks::openUnderCityChoice(gate);
    };
    whenFree(world, {.arrive = choose, .overMap = true});
}

void arrived(GameWorld& world) {
    User& hero = *world.getUser();
    UserData& player = store();
    if (player.errand && player.errand.map != player.mapId) {  // it lies behind an exit
        // The errand stays in the store while the map changes, and resume() asks for the rest of
        // the way. Without an exit here it can't go on and ends.
        if (!hero.checkMapChange(/*force=*/true)) end(world), enterGate(world);
        return;
    }
    // Taken out before its action runs, so that the action can store a new errand without losing
    // it again.
    const Errand done = std::exchange(player.errand, {});
    const bool onOtherLine = done.line != 0 && done.line != player.lineId;
    world.IsAutoMove(false);
    hero.endRoute();
    // An errand that aims acts now, even on another line. One that doesn't acts last, and only on
    // the right line and when nothing has sent him on.
    if (done.aims && done.arrive) done.arrive(world);
    if (AutoFight* const fight = surroundings::autoFight()) fight->setOrigin();
    if (!onOtherLine) enterGate(world);
    if (hero.isAutoRunning() || world.part<RouteRequests>().isAwaited()) return;  // he was sent on
    hero.showAutoRunEffect(false);
    if (onOtherLine) return askToChangeLine(done);
    if (!done.aims && done.arrive) done.arrive(world);
}

void end(GameWorld& world) {
    forget(world);
    world.getUser()->endRoute();
    world.getUser()->showAutoRunEffect(false);
}

void forget(GameWorld& world) {
    store().errand = {};
    store().waiting = {};
    world.part<RouteRequests>().callOff();
    world.IsAutoMove(false);
}

/// Who was on his way to a place of that map has lost it, unless he only changes the line for it. Who was sent into a
/// dungeon or a battle isn't led out again.
void leaveMap(GameWorld& world) {
    UserData& player = store();
    const Errand& errand = player.errand;
    const bool changesLine = errand.line != 0 && errand.line == player.lineId;
    // The hero still has the id of the old map, the store that of the next. Going from map 5 to 7,
    // he loses an errand for 5; one for 9 survives only if 7 is a field.
    const bool wasThere = errand.map == world.getUser()->mapId && !changesLine;
    const bool leadsOut = errand.map != player.mapId && player.mapKind != map_kind::kField;
    if (wasThere || leadsOut) player.errand = {};
    player.waiting = {};
    // What he still does here counts for nothing.
    world.getUser()->forgetMapChange();
    if (FollowTarget* const route = world.getUser()->getAutoRun()) route->isSuperseded = true;
}

void resume(GameWorld& world) {
    world.part<RouteRequests>().beginMap();
    if (store().errand) askForWay(world);
}

void entered(GameWorld& world) {
    Errand& errand = store().errand;
    if (!errand.onEntry || errand.map != store().mapId) return;
    errand.onEntry = false;
    // The action is taken out as it runs, so it happens once. The errand itself stays, and
    // arrived() later finds no action in it.
    std::exchange(errand.arrive, nullptr)(world);
    engine::Director::get().touches().skipTouchEffect();
}

void landed(GameWorld& world) {
    const Errand& errand = store().errand;
    if (!errand || world.getUser()->isAutoRunning()) return;  // the way may have come while he flew
    // walkThere() looks at the tile alone, so a place on another map needs the server's way.
    if (errand.map != store().mapId) return askForWay(world);
    walkThere(world);
}

// Only the action goes; the run to the place continues. Errands that don't aim keep theirs.
void unitTapped() {
    for (Errand* const errand : {&store().errand, &store().waiting})
        if (errand->aims) errand->arrive = nullptr;
}

/// What waits for the panel that closes now would begin before the list is there.
void taskLeaves(u32 task, u8 state) {
    Errand& waiting = store().waiting;
    if (task != 0 && waiting.task == task && waiting.taskState == state) waiting = {};
}

void tasksChanged(GameWorld& world) {
    Errand& waiting = store().waiting;
    if (isTaskOver(waiting)) waiting = {};
    if (!isTaskOver(store().errand)) return;
    // end() empties the waiting slot as well, so what waits is put aside and stored again
    // afterwards.
    Errand next = std::exchange(waiting, {});  // the change may have begun it
    end(world);
    waiting = std::move(next);
}

void update(GameWorld& world) {
    const Errand& waiting = store().waiting;
    // Out of the slot before it acts, because the action may fill the slot anew.
    if (waiting.arrive && !hasToWait(waiting)) std::exchange(store().waiting, {}).arrive(world);
}

void changeLine(const Errand& errand) {
    // Empties the stored errand, so the parameter must not refer to that one. Stored again below,
    // it tells leaveMap() by its line that he only changes the line, and resume() then asks for
    // the way.
    end(*running::world());
    store().errand = errand;
    KXSenderHandler::selectPelkLine(static_cast<s32>(errand.line));
}

}  // namespace errands
