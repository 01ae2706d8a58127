#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"

/// From which NPC to which a cart goes.
struct YQ_ESCORTCONFIG_ITEM {
    struct Target {
        void read(NetDataPackage* package);

        u32 npcId = 0;
        u32 mapId = 0;
        u8 tileX = 0;
        u8 tileY = 0;
    };

    void read(NetDataPackage* package);

    u8 cartKind = 0;
    u16 minLevel = 0;
    u16 maxLevel = 0;
    Target start;
    Target end;
};

/// The escort activity as it stands for the hero, and the task that the tracker shows for it.
class EscortConfigListNotify : public Response {
  public:
    EscortConfigListNotify() : Response(0x6A00) {}
    void read(NetDataPackage* package) override;

    /// The escort as a task, filled anew by each call from the route that fits; the notice owns it. Null when none
    /// fits.
    [[nodiscard]] TaskListNotifyMission* getTaskMission();
    [[nodiscard]] int getBloodCount() const { return bloodCount; }

    u8 escortKind = 0;
    u8 escortState = 0;  // 1: under way; 2: not offered
    u8 escortUsed = 0;   // today
    u8 escortMax = 0;
    u8 secondUsed = 0;  // the same of the escort's second activity
    u8 secondMax = 0;
    u16 minLevel = 0;
    u8 bloodCount = 3;  // segments of the cart's blood bar
    std::vector<YQ_ESCORTCONFIG_ITEM> items;

    // Only kept: nothing in the game calls these.
    /// Forgets the routes and the task.
    void clearInfo();
    /// An empty task of its own; asking for it sets the escort state to 7.
    [[nodiscard]] TaskListNotifyMission* getRefreshEscortMission();

  private:
    [[nodiscard]] const YQ_ESCORTCONFIG_ITEM* findItem() const;

    engine::Ref<TaskListNotifyMission> task_;
    engine::Ref<TaskListNotifyMission> refreshTask_;
};
