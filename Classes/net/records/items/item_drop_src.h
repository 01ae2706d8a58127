#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct sDropMapData {
    void read(NetDataPackage* package);
    ServerText mapName;
    u16 mapId = 0;
    u32 tileX = 0;
    u32 tileY = 0;
};

struct sMultiDungeonData {
    void read(NetDataPackage* package);
    u32 dungeonId = 0;
    ServerText name;
    u32 mapId = 0;
    u16 tileX = 0;
    u16 tileY = 0;
    u32 requiredLevel = 0;
};

/// Where an item can be had: the body of 0x2521.
struct sItemDropSrc {
    enum Shop : u8 { kMall, kMagicCube };

    void read(NetDataPackage* package);

    u32 dailyMissionTab = 0;  // the score of the daily chest that holds it; 0: none
    std::vector<sDropMapData> fieldSrc;
    std::vector<u8> shopSrc;
    std::vector<sMultiDungeonData> dungeonSrc;
    std::vector<u32> activitySrc;
};
