#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/tasks/mission_detail_com.h"

/// The detail of a task that the hero has.
class TaskListMissionDetailResponse : public Response {
  public:
    TaskListMissionDetailResponse() : Response(0x2710) {}
    void read(NetDataPackage* package) override;

    MissionDetailCom detail;
    u8 state = 0;  // 0: ready to hand in
    u8 extra = 0;
    u8 canAbandon = 0;
};
