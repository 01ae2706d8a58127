#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct LingLong_Buff {
    void read(NetDataPackage* package);

    u32 roleId = 0;  // the friend who gives it
    ServerText note;
};

/// The hero's standing in the ling-long tower.
class LinglongTowerInfo : public Response {
  public:
    LinglongTowerInfo() : Response(0x4366) {}
    void read(NetDataPackage* package) override;

    u8 floorsPassed = 0;
    u8 buffLevel = 0;
    u16 buffCooldown = 0;  // seconds
    u8 refreshOnly = 0;    // 1: only the buffs are news
    std::vector<LingLong_Buff> buffs;
    std::vector<s32> values;
};
