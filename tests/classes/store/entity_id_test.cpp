/*
 * Checks the layout of a 64-bit id, which has the type in its top byte and the number below, and
 * which types count as sprites or players.
 */
#include "Classes/store/entity_id.h"

#include <gtest/gtest.h>

namespace {

TEST(EntityIdTest, KeepsTheTypeAboveTheNumber) {
    u64 id = EntityId::createFromType(EntityId::kRobot) + 5;
    EXPECT_EQ(EntityId::getType(id), 25);
    EntityId::setType(id, EntityId::kPlayer);
    EXPECT_EQ(id, 0x0300000000000005u);
    EXPECT_EQ(EntityId::createFromTempId(0xFFFFFFFF), 0xFFFFFFFFu);

    const u8 bytes[] = {0xEE, 0, 0, 0, 0, 0, 0x80, 0x13};
    // The lowest byte comes first, so the last one, 0x13, becomes the type.
    EXPECT_EQ(EntityId::createFromBytes(bytes), 0x13800000000000EEu);
    // Without bytes a fixed id comes back.
    EXPECT_EQ(EntityId::createFromBytes(nullptr), 0x0807060504030201u);
}

TEST(EntityIdTest, KnowsWhoHasABodyAndWhoIsAPlayer) {
    // Octal escapes: the types are 1, 2, 3, 17, 25 and 27.
    const std::string sprites = "\1\2\3\21\31\33";
    const std::string players = "\3\21";
    for (int type = 0; type < 256; ++type) {
        const u64 id = EntityId::createFromType(static_cast<u8>(type)) + 7;
        const auto isIn = [=](const std::string& types) { return types.find(static_cast<char>(type)) != types.npos; };
        EXPECT_EQ(EntityId::isSprite(id), isIn(sprites)) << type;
        EXPECT_EQ(EntityId::isPlayer(id), isIn(players)) << type;
    }
}

}  // namespace
