/*
 * Holds the tasks of an NPC as plain values in packet order. Mission has a read() of its own, so
 * that the list can unpack itself entry by entry.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

/// The tasks that an NPC offers.
class NpcMissionList : public Response {
  public:
    struct Mission {
        void read(NetDataPackage* package);

        u32 missionId = 0;
        u8 value1 = 0;
        ServerText text;
        u16 value2 = 0;
        u16 value3 = 0;
    };

    NpcMissionList() : Response(0x2701) {}
    void read(NetDataPackage* package) override;

    std::vector<Mission> missions;
};
