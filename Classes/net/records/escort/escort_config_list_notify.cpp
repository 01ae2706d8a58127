/*
 * Keeps the escort notice and turns it, on demand, into a task record. A reading fills the counts,
 * the state and the routes; findItem picks a route by cart kind or by the level in the store, and
 * getTaskMission copies that route and the state into one reused task. A reading doesn't touch the
 * task, so getTaskMission has to be called again for the task to show the new state.
 */
#include "Classes/net/records/escort/escort_config_list_notify.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"

void YQ_ESCORTCONFIG_ITEM::Target::read(NetDataPackage* package) { readFields(package, npcId, mapId, tileX, tileY); }

void YQ_ESCORTCONFIG_ITEM::read(NetDataPackage* package) {
    readFields(package, cartKind, minLevel, maxLevel, start, end);
}

void EscortConfigListNotify::read(NetDataPackage* package) {
    readFields(package, escortKind, escortState, escortUsed, escortMax, secondUsed, secondMax, minLevel, bloodCount);
    readList<u16>(package, items);
}

void EscortConfigListNotify::clearInfo() {
    // This gives up only the notice's own reference; the next getTaskMission that finds a route
    // makes a new task.
    task_ = nullptr;
    items.clear();
}

/// The route of the cart that the hero has; without a cart, the first that his level allows.
const YQ_ESCORTCONFIG_ITEM* EscortConfigListNotify::findItem() const {
    const int level = store().level;
    const auto fits = [&](const YQ_ESCORTCONFIG_ITEM& item) {
        // With a cart, the level no longer counts. Without one, both bounds are inclusive: at
        // level 41, a route for 30 to 40 is passed over and one for 41 to 50 fits. Where ranges
        // overlap, the earlier route wins.
        return escortKind != 0 ? item.cartKind == escortKind : item.minLevel <= level && level <= item.maxLevel;
    };
    const auto found = std::find_if(items.begin(), items.end(), fits);
    // The pointer goes into `items`, so it holds only until the list is changed, by a new reading
    // for instance.
    return found == items.end() ? nullptr : &*found;
}

TaskListNotifyMission* EscortConfigListNotify::getTaskMission() {
    const YQ_ESCORTCONFIG_ITEM* const item = findItem();
    if (!item) return nullptr;
    // Made once and then refilled, so a pointer from an earlier call shows the new values too.
    if (!task_) task_ = engine::Ref<TaskListNotifyMission>::adopt(new TaskListNotifyMission);

    constexpr int kTaskTable = 5, kToTheBuyer = 206;
    TaskListNotifyMission& task = *task_;
    task.missionId = ~0u;
    task.state = escortState;
    task.missionType = 6;
    task.order = static_cast<u8>(item->minLevel);
    task.progress = escortState;
    task.name.clear();
    task.firstConditions = {{TextParse::getString(kTaskTable, kToTheBuyer), 0}};
    task.arrivalMode = 0;
    task.functionId = 0;
    task.weight = 0;
    task.level = item->minLevel;
    task.extra = 0;
    task.acceptNpc = item->start.npcId;
    task.handInNpc = item->end.npcId;

    MissionFindNextPos& path = task.pathTarget;
    // State 1 leads to the route's end, 0 and 3 to its start. In other states the map and tile of
    // an earlier call stay in `path`, so hasTarget must be looked at first.
    path.hasTarget = escortState == 0 || escortState == 1 || escortState == 3;
    if (!path.hasTarget) return &task;
    const YQ_ESCORTCONFIG_ITEM::Target& target = escortState == 1 ? item->end : item->start;
    path.mapId = target.mapId;
    path.tileX = target.tileX;
    path.tileY = target.tileY;
    path.targetId = target.npcId;
    return &task;
}

TaskListNotifyMission* EscortConfigListNotify::getRefreshEscortMission() {
    if (!refreshTask_) refreshTask_ = engine::Ref<TaskListNotifyMission>::adopt(new TaskListNotifyMission);
    // This replaces the state that was read: until the next reading, getTaskMission reports 7 and
    // sets no path target.
    escortState = 7;
    return refreshTask_.get();
}
