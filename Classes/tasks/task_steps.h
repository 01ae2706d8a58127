#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/net/records/tasks/mission_detail_com.h"
#include "Classes/ui/kit/text.h"

class Requests;

// What an NPC's dialogue and the task panel both know of tasks, and ask of the server.

enum TaskKind : u8 { kMainTask = 1, kBranchTask = 2, kDailyTask = 3, kEscortTask = 6 };
enum TaskState : u8 { kTaskOffered = 0, kTaskTaken = 1 };
enum TaskProgress : u8 { kTaskReady = 0, kTaskRunning = 1 };

enum TaskReply : u16 {
    kTakeReply = 0x2703,
    kAbandonReply = 0x2705,
    kHandInReply = 0x2707,
    kOfferedDetailReply = 0x2709,
    kTakenDetailReply = 0x2710,
    kFinishedTasksNotice = 0x2712,
    kTaskListNotice = 0x271B,
    kTaskChangeNotice = 0x271C,
    kExtraAwardNotice = 0x271F,
    kExtraAwardReply = 0x2736,
    kDailyViewNotice = 0x2737,
    kEscortDoneReply = 0x6A0F,
};

inline constexpr TextId kTaskCanBeTaken{5, 51};
inline constexpr TextId kEscortTaskName{5, 204};
inline constexpr TextId kTaskIsDone{5, 205};
/// Of a taken task, by its progress.
inline constexpr TextId kTaskProgressTexts[] = {{5, 57}, {5, 91}, {5, 92}, kTaskIsDone};

/// The hero's task of that id; null when he has none. The next notice may replace it.
[[nodiscard]] TaskListNotifyMission* listedTask(u32 id);
/// "(12+)": the level that the hero needs for it.
[[nodiscard]] std::string neededLevelText(const TaskListNotifyMission& task);
/// Its name behind the mark of its kind.
[[nodiscard]] Text taskTitle(const TaskListNotifyMission& task);
/// Its work is to fetch the game's further resources.
[[nodiscard]] inline bool isDownloadTask(const TaskListNotifyMission& task) { return task.functionId == 200; }
[[nodiscard]] inline bool isReadyToHandIn(const TaskListNotifyMission& task) {
    return task.state == kTaskTaken && task.progress == kTaskReady;
}

/// Either reply to askTaskDetail.
struct TaskDetail : MissionDetailCom {
    /// None for a reply that is cut short.
    [[nodiscard]] static std::optional<TaskDetail> read(NetDataPackage* reply);
    [[nodiscard]] bool isReady() const { return taken && progress == kTaskReady; }
    [[nodiscard]] bool offersAbandon() const { return taken && !isReady() && canAbandon; }

    bool taken = false;
    u8 progress = kTaskReady;  // of a taken task
    bool canAbandon = false;
};

void askTaskDetail(const TaskListNotifyMission& task);
// None of these is sent again while its reply is awaited.
void takeTask(Requests& requests, u32 id);
void abandonTask(Requests& requests, u32 id);
void handInTask(Requests& requests, u32 id, const std::vector<u64>& chosenRewards);
/// The stored one, unless there is none.
void claimExtraAward(Requests& requests);
/// Forgets the award that was claimed. One that a notice has stored since then stays.
void extraAwardClaimed();
/// Whether one of the first three was refused; then the player has been told why.
bool taskStepRefused(NetDataPackage* reply);
