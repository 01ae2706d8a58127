/*
 * Sends what the player asks about tasks and makes sense of the replies. Taking, abandoning and
 * handing in go through Requests under the code of the reply they await, and taskStepRefused()
 * later judges that reply. Details are asked for directly, and TaskDetail::read() accepts either
 * form of answer. An extra award is remembered from its claim until its reply, because the stored
 * one may change in between.
 */
#include "Classes/tasks/task_steps.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_mission_can_get_detail_response.h"
#include "Classes/net/records/tasks/task_list_mission_detail_response.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/net/records/tasks/task_requests.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/requests.h"
#include "kxtek/net/net_data_package.h"

namespace {

// Each reply has the code after its request, as 0x2702 is answered by 0x2703.
enum TaskRequest : u16 { kTake = 0x2702, kAbandon = 0x2704, kOfferedDetail = 0x2708, kTakenDetail = 0x270F };

void sendAboutTask(TaskRequest code, u32 id) {
    TakeMissionRequestTemplate request(code, id);
    KXSenderHandler::sendMessage(&request);
}

using ExtraAwardName = std::pair<u16, u16>;  // its key and number

ExtraAwardName storedExtraAward() {
    return {store().dailyTaskAward.extraAwardKey, store().dailyTaskAward.extraAwardNumber};
}

// Set by claimExtraAward() and taken out again by extraAwardClaimed().
PerLogin<ExtraAwardName> claimedExtraAward;

// Three results have texts of their own; the rest count on from 41, so a result of 3 gives text
// 44.
TextId whyNotHandedIn(int result) {
    switch (result) {
        case 2:
            return {5, 216};
        case 13:
            return {5, 214};
        case 14:
            return {5, 215};
        default:
            return {5, 41 + result};
    }
}

}  // namespace

// Creates the list if need be, so the call is valid even before the first notice.
TaskListNotifyMission* listedTask(u32 id) { return store().getTaskList(/*create=*/true)->getMissionFromId(id); }

Text taskTitle(const TaskListNotifyMission& task) {
    constexpr TextId kMainPrefix{5, 53}, kBranchPrefix{5, 54}, kDailyPrefix{5, 201}, kEscortPrefix{5, 203};
    switch (task.missionType) {
        case kMainTask:
            return Text(kMainPrefix) + task.name;
        case kBranchTask:
            return Text(kBranchPrefix) + task.name;
        case kDailyTask:
            return Text(kDailyPrefix) + task.name;
        // An escort shows the fixed name here and not the one in its record.
        case kEscortTask:
            return Text(kEscortPrefix) + kEscortTaskName;
        default:
            return Text(task.name);
    }
}

std::string neededLevelText(const TaskListNotifyMission& task) {
    constexpr TextId kLevelSuffix{5, 113};
    return "(" + std::to_string(task.level) + kLevelSuffix.str() + ")";
}

std::optional<TaskDetail> TaskDetail::read(NetDataPackage* reply) {
    TaskDetail read;
    if (reply->getType() == kTakenDetailReply) {
        TaskListMissionDetailResponse record;
        record.read(reply);
        // The record's state becomes the progress, in the order of the struct's members. In the
        // other branch the defaults stay: not taken, so neither ready nor open to abandoning.
        read = {std::move(record.detail), /*taken=*/true, record.state, record.canAbandon != 0};
    } else {
        TaskListMissionCanGetDetailResponse record;
        record.read(reply);
        read = {std::move(record.detail)};
    }
    // Checked after reading, so a short reply yields nothing rather than a half-filled detail.
    return reply->failed() ? std::nullopt : std::optional(std::move(read));
}

void askTaskDetail(const TaskListNotifyMission& task) {
    // Any state but offered asks for the taken form, and the reply's type tells read() which
    // record to expect.
    sendAboutTask(task.state == kTaskOffered ? kOfferedDetail : kTakenDetail, task.missionId);
}

void takeTask(Requests& requests, u32 id) {
    requests.request(kTakeReply, [id] { sendAboutTask(kTake, id); });
}

void abandonTask(Requests& requests, u32 id) {
    requests.request(kAbandonReply, [id] { sendAboutTask(kAbandon, id); });
}

void handInTask(Requests& requests, u32 id, const std::vector<u64>& chosenRewards) {
    MissionFinishRequest request(id, chosenRewards);
    // The message is a local captured by reference, so this relies on the callback running before
    // request() returns.
    requests.request(kHandInReply, [&] { KXSenderHandler::sendMessage(&request); });
}

void claimExtraAward(Requests& requests) {
    const ExtraAwardName award = storedExtraAward();
    // A number of 0 stands for no award.
    if (award.second == 0) return;
    const auto claim = [&] { KXSenderHandler::reqGetExtraTaskAward(award.first, award.second); };
    // Remembered only if the request went out, so a second tap during the wait changes nothing.
    if (requests.request(kExtraAwardReply, claim)) claimedExtraAward = award;
}

void extraAwardClaimed() {
    // If (7, 2) was claimed and a notice has stored (7, 3) since, the pairs differ and the new
    // award stays claimable.
    if (claimedExtraAward.take() == storedExtraAward()) store().dailyTaskAward.extraAwardNumber = 0;
}

bool taskStepRefused(NetDataPackage* reply) {
    const int result = reply->getResult();
    if (result == 0) return false;
    // Refusals other than of a hand-in count on from a base: a result of 2 gives text 33 for
    // taking and 40 for abandoning.
    warn(reply->getType() == kHandInReply ? whyNotHandedIn(result)
                                          : TextId{5, (reply->getType() == kTakeReply ? 31 : 38) + result});
    return true;
}
