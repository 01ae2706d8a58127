// What the server says about the hero's tasks.
#include "Classes/combat/level_ups.h"
#include "Classes/net/records/tasks/mission_change_notify.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/net/records/tasks/task_list_update_listener.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_hooks.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/errands.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "kxtek/net/net_data_package.h"

namespace {

// Handing this one in also puts away the tracker's tip and the finger on the task panel.
constexpr u32 kLastGuidedTask = 31;
// Taking this one is announced like others, but calls no script.
constexpr u32 kUnscriptedTask = 32;

void onTaskTaken(GameWorld& world, NetDataPackage& package) {
    // The player has been warned by then, so a refusal needs nothing more here.
    if (taskStepRefused(&package)) return;
    const u32 id = package.popU32();
    // Stands before the event check, so errands learn of the taken task even in a world whose
    // event flag suppresses the announcement and the script.
    errands::taskLeaves(id, kTaskOffered);
    if (world.getEventFlag() != 0) return;
    EffectCartoon::announce(Cartoon::TaskAccepted, EffectCartoon::kUpper);
    if (id != kUnscriptedTask) world.excuteFunction("takeInTask", static_cast<float>(id));
}

void onTaskHandedIn(GameWorld& world, NetDataPackage& package) {
    if (taskStepRefused(&package)) return;
    const u32 id = package.popU32();
    // A reply cut short leaves the store, the effects and the scripts untouched.
    if (package.failed()) return;
    store().lastFinishedTaskId = id;
    world.part<LevelUps>().taskFinished = store().levelUpEffectPlaying = true;
    showMissionCompletedEffect(world);
    EffectCartoon::announce(Cartoon::TaskCompleted, EffectCartoon::kUpper);
    // Doesn't create a list: without one, the id is kept only as the last finished task.
    if (TaskListNotifify* const tasks = store().getTaskList(/*create=*/false))
        tasks->finishedIds.push_back(static_cast<int>(id));
    world.excuteFunction("finishTask", static_cast<float>(id));
    if (id != kLastGuidedTask) return;
    hudTracker::showTipAnimation(false);
    hideTaskPanelFinger();
}

// Like onTaskList(), it ends with tellEnterMap(), after its own part of the list has been read.
void onFinishedTasks(GameWorld& world, NetDataPackage& package) {
    store().getTaskList(/*create=*/true)->readFinishTask(&package);
    world.tellEnterMap();
}

void onTaskList(GameWorld& world, NetDataPackage& package) {
    TaskListNotifify& tasks = *store().getTaskList(/*create=*/true);
    tasks.read(&package);
    // Sorting comes before errands and scripts are told, so that both find the list in its final
    // order.
    tasks.sortMissions();
    errands::tasksChanged(world);
    world.excuteFunction("updateTaskList", 0.0f);
    world.tellEnterMap();
}

void onTasksChanged(GameWorld& world, NetDataPackage& package) {
    MissionChangeNotify notice;
    notice.read(&package);
    TaskListNotifify& tasks = *store().getTaskList(/*create=*/true);
    // The list is changed first, then the errands hear of it, and last the listener, if there is
    // one. Code that keeps a pointer from listedTask() has to look it up again after this.
    tasks.updateTaskListFromChange(notice);
    errands::tasksChanged(world);
    if (tasks.listener) tasks.listener->listUpdate(nullptr, -1);
}

// ---- The daily tasks ----

void onExtraAward(GameWorld&, NetDataPackage& package) {
    // Filled apart from the store and moved there only when the whole package was read, so a short
    // one can't leave half an award behind. The fields are named in the order in which they are
    // read.
    sDailyTaskAward award;
    readFields(&package, award.extraAwardKey, award.extraAwardNumber, award.extraAwardExp, award.extraAwardMoney,
               award.extraAwardValue3, award.extraAwardRemain, award.extraAwardValue4);
    readList<u32>(&package, award.extraAwardItems, [&package](sDaliyTaskAwardItem& item) {
        readFields(&package, item.uid, item.itemId, item.extra, item.name, item.count, item.quality, item.refine);
    });
    if (!package.failed()) store().dailyTaskAward = std::move(award);
}

void onDailyView(GameWorld&, NetDataPackage& package) {
    const bool dayIsDone = package.popAnByte() != 0;
    // Whether the byte was there is known only after the attempt to read it; if not, the old flag
    // stays.
    if (!package.failed()) store().dailyTaskFlag = dayIsDone;
}

// Ties each message code to its handler. The unary plus turns a lambda into a plain function
// pointer, like the named handlers. An abandon reply does nothing here beyond warning of a
// refusal.
const WorldMessages kTaskMessages{
    {kAbandonReply, +[](GameWorld&, NetDataPackage& package) { taskStepRefused(&package); }},
    {kExtraAwardNotice, onExtraAward},
    {kExtraAwardReply, +[](GameWorld&, NetDataPackage&) { extraAwardClaimed(); }},
    {kDailyViewNotice, onDailyView},
    {kTakeReply, onTaskTaken},
    {kHandInReply, onTaskHandedIn},
    {kFinishedTasksNotice, onFinishedTasks},
    {kTaskListNotice, onTaskList},
    {kTaskChangeNotice, onTasksChanged},
    {0x272E, WorldMessages::toBackLog},
    {0x2730},
};

}  // namespace
