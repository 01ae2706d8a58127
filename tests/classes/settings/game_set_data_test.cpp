/*
 * The settings are changed through their single instance, saved, and read back by a new one, which
 * shows what lasts beyond a restart. The tests separate the player's own choices, which are kept,
 * from those of energy saving, which hold only for the moment. They also cover the starting
 * values, foreign keys in the same file and the brightness of the screen.
 */
#include "Classes/settings/game_set_data.h"

#include "kxtek/files/ini.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/platform/cc_platform_config_ext.h"
#include "tests/classes/world/player_store.h"

namespace {

/// Reads the settings again, as after a restart.
GameSetData& restart() {
    // The old instance is deleted, so references obtained before this call must not be used
    // afterwards.
    GameSetData::getInstance()->saveGameSetData();
    GameSetData::deleteObject();
    return *GameSetData::getInstance();
}

TEST_F(PlayerStore, SettingsStartWithSoundAndQuestions) {
    const GameSetData& settings = *GameSetData::getInstance();
    EXPECT_TRUE(settings.isBgSound() && settings.isEffectSound() && settings.isPlayerInfo() && settings.isStateIcon());
    EXPECT_TRUE(settings.isAbleTeamInvite() && settings.getFriend() && settings.isVisibleOthersEffects());
    EXPECT_TRUE(settings.isVisibleMailKillUI() && settings.isVisibleMailAttachmentsKillUI() && settings.isTouchWheel());
    EXPECT_FALSE(settings.isVisibleFriendInviteUI());
    EXPECT_EQ(settings.getFrameQuality(), 0);
}

TEST_F(PlayerStore, SettingsOutliveTheProcessBesideTheKeysOfOthers) {
    // The file is written before the instance is first asked for, so that it is read at all. It
    // sets only BG; keys that are absent keep their starting values.
    places.write("pelkset.ini", "[SHARE]\nCOUNT=4\n[1001_moba]\nnum=1\n[SOUND]\nBG=false\n");
    GameSetData& settings = *GameSetData::getInstance();
    EXPECT_FALSE(settings.isBgSound());
    // The false at the end marks the player's own choice, which is saved; the next test passes
    // true.
    settings.setEffectSound(false, false);
    settings.setVisibleFriendInviteUI(true);
    settings.setIsTouchWheel(false);
    settings.setFrameQuality(1, false);
    const GameSetData& again = restart();
    EXPECT_FALSE(again.isBgSound() || again.isEffectSound() || again.isTouchWheel());
    EXPECT_TRUE(again.isVisibleFriendInviteUI() && again.isVisibleMailKillUI());
    EXPECT_EQ(again.getFrameQuality(), 1);
    EXPECT_FALSE(ParticleSystemExt::isEnabled());
    IniSimpleToolA file;
    file.LoadFile("save://pelkset.ini");
    EXPECT_EQ(file.GetLongValue("SHARE", "COUNT"), 4);
    EXPECT_EQ(file.GetLongValue("1001_moba", "num"), 1);
}

TEST_F(PlayerStore, SavingEnergyIsNotThePlayersChoice) {
    GameSetData& settings = *GameSetData::getInstance();
    settings.setBgSound(false, true);
    // This quality works at once but must not reach the file, so the restart below finds 0 again.
    settings.setFrameQuality(2, true);
    player.autoECActive = true;
    player.autoECQuality = 2;
    EXPECT_EQ(settings.getFrameQuality(), 2);
    EXPECT_FALSE(ParticleSystemExt::isEnabled());
    const GameSetData& again = restart();
    // While saving is active its own quality counts; only after switching it off does the saved
    // one show.
    player.autoECActive = false;
    EXPECT_TRUE(again.isBgSound());
    EXPECT_EQ(again.getFrameQuality(), 0);
    MainController::userData = nullptr;
    EXPECT_EQ(again.getFrameQuality(), 0) << "also without a store";
}

TEST_F(PlayerStore, SettingsDimTheScreenFromWhereItWas) {
    GameSetData& settings = *GameSetData::getInstance();
    settings.setEnergyByValue(0.5f);
    // 0.5 * 255 is 127.5, and the fraction is dropped.
    EXPECT_EQ(CCPlatformConfigExt::getCurrenBrigthness(), 127);
    settings.setEnergyByValue(1);
    EXPECT_EQ(CCPlatformConfigExt::getCurrenBrigthness(), 255);
}

}  // namespace
