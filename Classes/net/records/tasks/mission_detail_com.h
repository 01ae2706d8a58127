#pragma once

#include <array>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"

class PropItemDisplay;

/// One reward item of a task.
struct MissionRewardProp {
    void read(NetDataPackage* package);

    u64 uid = 0;
    u16 itemId = 0;  // also its icon
    u8 extra = 0;
    ServerText name;
    u16 count = 0;
    u8 quality = 0;
    u8 refine = 0;

    // Only kept: nothing in the game calls this.
    /// The reward as an item record, for the panels that show these.
    [[nodiscard]] engine::Ref<PropItemDisplay> convertPropItem() const;
};

/// What the details of a taken task and of one that can be taken have in common.
struct MissionDetailCom {
    /// Everything between the texts and the rings, then the rings: the two replies differ in what stands between.
    void readRewards(NetDataPackage* package);
    void readRings(NetDataPackage* package);

    u32 missionId = 0;
    ServerText name;
    ServerText target;
    ServerText description;
    std::vector<TaskListMissionCon> firstConditions;
    std::vector<TaskListMissionCon> secondConditions;
    u32 expAward = 0;
    u32 moneyAward = 0;
    u32 moneyAward2 = 0;
    u32 extraAward = 0;
    std::array<u32, 3> moreAwards{};
    std::vector<MissionRewardProp> fixedRewards;
    u8 chooseCount = 0;  // how many of the next the player may choose
    std::vector<MissionRewardProp> optionalRewards;
    u16 ringValue1 = 0;
    u16 ringValue2 = 0;
    u16 ringValue3 = 0;
    u32 ringExpAward = 0;
    u32 ringMoneyAward = 0;
    std::array<u32, 2> moreRingAwards{};
    std::vector<MissionRewardProp> dailyRewards;
    u16 ringNumber = 0;
};
