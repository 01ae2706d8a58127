#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/tasks/mission_detail_com.h"

/// The detail of a task that the hero can take.
class TaskListMissionCanGetDetailResponse : public Response {
  public:
    TaskListMissionCanGetDetailResponse() : Response(0x2709) {}
    void read(NetDataPackage* package) override;

    MissionDetailCom detail;
    u16 extra = 0;
};
