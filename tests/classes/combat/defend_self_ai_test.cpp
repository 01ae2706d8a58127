/*
 * Checks the options of the self-defence: when they are sent to the server, how the potion slots
 * keep their cooldowns, and when the defence may run at all.
 */
#include "Classes/combat/defend_self_ai.h"

#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "tests/classes/world/player_store.h"

namespace {

TEST_F(PlayerStore, SavesTheOptionsOfTheSelfDefenceOnceAfterAChange) {
    DefendSelfAI& options = *player.getProtectionAI();
    options.saveSet();
    // Switching skills isn't one of the saved options, so saving after it sends nothing.
    options.setCanUseSkill(true);
    options.saveSet();
    EXPECT_EQ(takeRequests(), "");
    options.setChatInfo("back soon");
    options.setItemProportion(1, 70);
    options.saveSet();
    // The first save has cleared the mark of a change; this one must stay silent.
    options.saveSet();
    EXPECT_EQ(takeRequests(), "590A ");
    EXPECT_EQ(options.getAutoFightSetResponse()->chatInfo, "back soon");
    EXPECT_EQ(options.getItem(1)->proportion, 70);
}

TEST_F(PlayerStore, HasTwoPotionSlots) {
    DefendSelfAI& options = *player.getProtectionAI();
    options.setItemCD(0, 3);
    // A shorter wait doesn't cut a longer one, so 3 stays; leaving out the time clears it.
    options.setItemCD(0, 1);
    EXPECT_EQ(options.getItem(0)->cdNow, 3);
    options.setItemCD(0);
    EXPECT_EQ(options.getItem(0)->cdNow, 0);
    // Slots other than 0 and 1 are ignored when set and read as null.
    for (const int none : {-1, 2, 255}) {
        options.setItemCD(none, 3);
        options.setItem(none, 1, 2, 3);
        EXPECT_EQ(options.getItem(none), nullptr);
    }
}

TEST_F(PlayerStore, DoesNotDefendItselfInTheOfflinePrologue) {
    DefendSelfAI& defence = *player.getProtectionAI();
    player.setSingleMode(true);
    defence.start();
    EXPECT_FALSE(defence.isRunning());
    player.setSingleMode(false);
    defence.start();
    EXPECT_TRUE(defence.isRunning());
    defence.stop();
    EXPECT_FALSE(defence.isRunning());
}

}  // namespace
