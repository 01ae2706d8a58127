#pragma once

#include "kxtek/base/int_types.h"
#include "kxtek/ui/node.h"

class NetDataPackage;

/// A dungeon gate on the map. The world layer hangs its looks below it.
class Teleport : public KXNode {
  public:
    static constexpr u32 kHotSpring = 52;  // the dungeon whose gate has a panel of its own

    static Teleport* node();  // in the pool

    void readPacket(NetDataPackage* package);

    u16 tileX = 0;
    u16 tileY = 0;
    u32 dungeonId = 0;
    u32 pictureId = 0;
    u8 kind = 0;  // 2: opens also for a hero who runs by himself
    u64 gateId = 0;
    u16 namePictureId = 0;
    bool hasCountdown = false;
    s32 countdownSeconds = 0;  // until it closes, at the next time
    u8 colour = 1;             // 0 red, 1 yellow
};
