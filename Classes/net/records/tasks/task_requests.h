#pragma once

#include <vector>

#include "Classes/net/message.h"

/// Names a task: to take it, to abandon it, or for its detail.
class TakeMissionRequestTemplate : public Request {
  public:
    TakeMissionRequestTemplate(u16 code, u32 taskId) : Request(code), missionId(taskId) {}
    void write(NetDataPackage* package) override;

    u32 missionId;
};

/// Hands a task in.
class MissionFinishRequest : public Request {
  public:
    MissionFinishRequest(u32 taskId, std::vector<u64> rewards, u16 code = 0x2706)
        : Request(code), missionId(taskId), chosenRewards(std::move(rewards)) {}
    void write(NetDataPackage* package) override;

    u32 missionId;
    std::vector<u64> chosenRewards;  // at most 255
};

/// Finishes a daily task at once, for money.
class CostMoneyCommitMissionRequest : public MissionFinishRequest {
  public:
    CostMoneyCommitMissionRequest(u32 taskId, std::vector<u64> rewards)
        : MissionFinishRequest(taskId, std::move(rewards), 0x271D) {}
};
