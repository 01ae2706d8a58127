/*
 * Builds ids from bytes and sorts units by type. The loop begins with bytes[7], which thus ends up
 * highest, where getType looks for the type.
 */
#include "Classes/store/entity_id.h"

u64 EntityId::createFromBytes(const u8* bytes) {
    if (!bytes) return 0x0807060504030201;
    u64 id = 0;
    for (int i = 7; i >= 0; --i) id = id << 8 | bytes[i];
    return id;
}

bool EntityId::isSprite(u64 id) {
    constexpr u8 kUnused = 27;
    switch (getType(id)) {
        case kMonster:
        case kBoss:
        case kPlayer:
        case kOtherPlayer:
        case kRobot:
        case kUnused:
            return true;
        default:
            return false;
    }
}
