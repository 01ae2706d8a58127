/*
 * Drives the one GameSoundSystem and reads from the sound engine's log which events it posts and
 * on which object. The fixture creates the settings, starts the system and empties the log, so a
 * test sees only its own events. Interface, scene and voice sounds go to object 400, music,
 * ambience and the switches to 100, while units get numbers of their own. Other tests look at
 * playing ids, stored settings and volumes instead of the log.
 */
#include "Classes/device/game_sound_system.h"

#include <gtest/gtest.h>

#include <memory>
#include <vector>

#include "Classes/settings/game_set_data.h"
#include "Classes/units/hero/user.h"
#include "engine/run/director.h"
#include "engine/sound/sound.h"
#include "tests/kxtek/files/file_places.h"

namespace {

namespace sound = engine::sound;

// The type fills the top byte and the number the low 32 bits: type 1 with number 4 gives
// 0x0100000000000004.
u64 unitId(u8 type, u32 number) { return u64{type} << 56 | number; }

class SoundSystem : public testing::Test {
  protected:
    SoundSystem() : system(*GameSoundSystem::getInstance()) {
        GameSetData::getInstance();
        EXPECT_TRUE(system.Initial());
        // Starting up may post events of its own; they are dropped here.
        takeEvents();
    }
    // Also runs after a test that has called destroy itself, so destroy has to bear a second call.
    ~SoundSystem() override {
        GameSetData::deleteObject();
        GameSoundSystem::destroy();
    }

    /// What was posted since the last call: "event@object", or "?" for an event that no bank has.
    static std::string takeEvents() {
        // Each entry ends in a blank, the last one too, so expected texts need it as well.
        std::string events;
        for (const sound::PostedEvent& post : sound::eventLog())
            events += (post.name.empty() ? "?" : post.name) + "@" + std::to_string(post.object) + " ";
        sound::clearEventLog();
        return events;
    }

    // Must stay declared before system: members are built in this order, and the places have to
    // stand before getInstance is first called.
    FilePlaces places;
    GameSoundSystem& system;
};

TEST_F(SoundSystem, FindsTheEventOfEachNumberAndKey) {
    // An unknown number such as 999 still posts an event, shown as "?", while skill 0 posts none
    // at all.
    const struct {
        std::function<void(GameSoundSystem&)> play;
        const char* events;
    } kCases[] = {
        {[](auto& s) { s.playUIEffect(100, 1); }, "UI_Click@400 "},
        {[](auto& s) { s.playUIEffectByName("OPEN"); }, "UI_Open@400 "},
        {[](auto& s) { s.playUIEffect(999); }, "?@400 "},
        {[](auto& s) { s.playSceneEffect(1); }, "Scene_Gate@400 "},
        {[](auto& s) { s.playSkillEffect(11); }, "Skill_Slash@400 "},
        {[](auto& s) { s.playSkillEffect(0); }, ""},
        {[](auto& s) { s.playActionEffect("1"); }, "Footstep@400 "},
        {[](auto& s) { s.playVoice("elder"); }, "Voice_Elder@400 "},
        {[](auto& s) { s.playNpcSound(102); }, "Voice_Welcome@400 "},
        {[](auto& s) { s.playBackgroundMusic(2); }, "Music_Lake@100 "},
        {[](auto& s) { s.playOtherMusic("victory"); }, "Event_Victory@100 "},
        {[](auto& s) { s.playBackgroundAmbience(1); }, "Ambience_Wind@100 "},
    };
    for (const auto& c : kCases) {
        c.play(system);
        EXPECT_EQ(takeEvents(), c.events);
    }

    GameSetData::getInstance()->setEffectSound(false, false);
    EXPECT_EQ(takeEvents(), "Sound_Off@100 ");
    // Plays the whole table again; only the last three rows, music and ambience, still reach the
    // log.
    for (const auto& c : kCases) c.play(system);
    EXPECT_EQ(takeEvents(), "Music_Lake@100 Event_Victory@100 Ambience_Wind@100 ") << "effects are off";
}

TEST_F(SoundSystem, ReadsAnotherConfigurationOnlyWhenTold) {
    // With the package closed the click is still found, so the configuration is held in memory.
    // Reloading replaces it with nothing, and the same number then leads to no known event.
    engine::AppPackage::close();
    system.playUIEffect(100);
    EXPECT_EQ(takeEvents(), "UI_Click@400 ");
    system.reloadSoundConfig();  // there is none any more
    system.playUIEffect(100);
    EXPECT_EQ(takeEvents(), "?@400 ");
}

TEST_F(SoundSystem, SwitchesTheMusicBackAfterATemporarySilence) {
    GameSetData& settings = *GameSetData::getInstance();
    settings.setBgSound(false, true);
    settings.setBgSound(false, true);
    // The temporary silence has not touched the stored setting, so isBgSound still gives true and
    // this call turns the music on. Asking twice for silence has posted a single Music_Off.
    settings.setBgSound(settings.isBgSound(), false);  // as the player had it
    EXPECT_EQ(takeEvents(), "Music_Off@100 Music_On@100 ");
}

TEST_F(SoundSystem, StopsMusicAndAmbience) {
    system.playBackgroundMusic("1");
    // Stopping with false ends the music without an event. The next stop finds nothing playing and
    // stays quiet too, so the one Music_Stop belongs to the second title.
    system.stopBackgroundMusic(false);
    EXPECT_FALSE(system.isBackgroundMusicPlaying());
    system.stopBackgroundMusic(true);
    system.playBackgroundMusic(1);
    system.stopBackgroundMusic(true);
    EXPECT_EQ(takeEvents(), "Music_Title@100 Music_Title@100 Music_Stop@100 ");

    // Resuming posts nothing before any ambience was played or after it was stopped; in between it
    // posts the last one again.
    system.resumeAmbi();
    system.playBackgroundAmbience(1);
    system.resumeAmbi();
    system.stopBackgroundAmbience();
    system.resumeAmbi();
    EXPECT_EQ(takeEvents(), "Ambience_Wind@100 Ambience_Wind@100 ");
}

TEST_F(SoundSystem, IsSilentUntilNeitherARecordingNorAPlaybackGoesOn) {
    system.startPlayRecordVoice();
    system.startRecordVoice();
    // Neither the recording nor its repeated start posts anything, as the playback has already
    // silenced the game. Sound returns when the last of the two ends, and once only.
    system.startRecordVoice();
    EXPECT_EQ(takeEvents(), "Voice_In@100 Audio_Pause@100 ");
    system.stopPlayRecordVoice();
    EXPECT_EQ(takeEvents(), "");
    system.stopRecordVoice();
    system.stopRecordVoice();
    EXPECT_EQ(takeEvents(), "Voice_Out@100 Audio_Resume@100 ");
}

TEST_F(SoundSystem, StaysSilentForAVoiceMessageWhenThePlayerComesBack) {
    system.startPlayRecordVoice();
    system.pauseAll();  // he leaves the application
    takeEvents();
    // Coming back would normally let the sound go on, but the voice message is still playing, so
    // that has to wait for its end.
    system.resumeAll();
    EXPECT_EQ(takeEvents(), "");
    system.stopPlayRecordVoice();
    EXPECT_EQ(takeEvents(), "Voice_Out@100 Audio_Resume@100 ");
}

TEST_F(SoundSystem, GivesEachUnitAnObjectOfItsOwn) {
    User hero;
    Player man, woman;
    woman.setGender(1);
    Unit npc, monster, gate, arrow;
    const struct {
        u8 type;
        Unit* unit;
        const char* events;
    } kCases[] = {
        {3, &hero, "SetSex_Male@500 Skill_Slash@500 "},
        {3, &man, "SetSex_Male@10001 Skill_Slash@10001 "},
        {3, &woman, "SetSex_Female@10002 Skill_Slash@10002 "},
        {1, &monster, "Skill_Slash@20001 "},
        {0, &npc, "Skill_Slash@30001 "},
        {5, &gate, "Skill_Slash@40001 "},
        {19, &arrow, ""},
    };
    // Numbers the ids from 1 in table order, which makes the monster in the fourth row unitId(1,
    // 4) for the removal below.
    u32 number = 0;
    for (const auto& c : kCases) {
        const u64 id = unitId(c.type, ++number);
        system.addSoundUnit(id, c.unit);
        // Were the hero taken here, the skill would sound on his object 500 instead of the unit's
        // own.
        system.addSoundUnit(id, &hero);  // the first one stays
        system.playSkillEffect3D(id, 11);
        system.playSkillEffect3D(id, 0);
        EXPECT_EQ(takeEvents(), c.events);
    }
    system.updatePosition();
    system.removeSoundUnit(unitId(1, 4));
    system.playSkillEffect3D(unitId(1, 4), 11);
    EXPECT_EQ(takeEvents(), "");
}

// One unit at a time comes and goes, yet a freed number is not handed out again at once: the
// 10000th gets 30000, and the next starts over at 20001.
TEST_F(SoundSystem, GivesTheNumbersOfAKindAgainOnceAllWereUsed) {
    Unit monster;
    int last = 0;
    for (u32 i = 1; i <= 10001; ++i) {
        system.addSoundUnit(unitId(1, i), &monster);
        if (i == 10000) last = monster.getSoundIndex();
        system.removeSoundUnit(unitId(1, i));
    }
    EXPECT_EQ(last, 30000);
    EXPECT_EQ(monster.getSoundIndex(), 20001);
}

// The unit dies at the end of the inner block while its id is still registered, so neither the
// cleaning nor the update may reach through the old pointer. 20001 was its number and has to be
// free again.
TEST_F(SoundSystem, ForgetsUnitsThatAreGoneAlready) {
    {
        const auto monster = std::make_unique<Unit>();
        system.addSoundUnit(unitId(1, 1), monster.get());
    }
    system.cleanAllSoundUnit();
    system.updatePosition();
    EXPECT_EQ(sound::registerObject(20001, ""), sound::Success) << "the old map's sounds have ended";
}

// The director would otherwise keep a pointer to a destroyed listener. The fixture's reference is
// dead after this too and must not be used.
TEST_F(SoundSystem, TakesItselfOutOfTheDirector) {
    engine::Director& director = engine::Director::get();
    director.setSoundListener(&system);
    GameSoundSystem::destroy();
    EXPECT_EQ(director.getSoundListener(), nullptr);
}

TEST_F(SoundSystem, ATemporarySwitchIsNotTheStoredOne) {
    system.setIsBGMusic(false, /*temporary=*/true);
    system.setIsEFFECTMusic(false, /*temporary=*/false);
    EXPECT_TRUE(system.getIsBg());
    EXPECT_FALSE(system.getIsEff());
}

TEST_F(SoundSystem, IsSilentOnceEndedAndCanStartAgain) {
    system.playBackgroundAmbience(1);
    // The id must be read before takeEvents clears the log.
    const sound::PlayingId wind = sound::eventLog().back().playing;
    system.Uninitial();
    EXPECT_FALSE(sound::isPlaying(wind));

    ASSERT_TRUE(system.Initial());
    takeEvents();
    system.playUIEffect(100);
    EXPECT_EQ(takeEvents(), "UI_Click@400 ");
}

TEST_F(SoundSystem, TheShortStartNeedsTheBanksOfMusicAndAmbience) {
    sound::setLanguage("");  // as before the voices were loaded
    EXPECT_TRUE(GameSoundSystem::laodAndRegisterBnk());
    sound::setBankFolder("nowhere/");
    EXPECT_FALSE(GameSoundSystem::laodAndRegisterBnk());
}

TEST_F(SoundSystem, StopsOneEffectAndLetsTheOtherPlay) {
    system.playBackgroundAmbience(1);
    system.playUIEffect(100);
    // The fixture has emptied the log, so the first entry is the wind and the last one the click.
    const sound::PlayingId wind = sound::eventLog().front().playing, click = sound::eventLog().back().playing;
    GameSoundSystem::stopEffect(click);
    EXPECT_FALSE(sound::isPlaying(click));
    EXPECT_TRUE(sound::isPlaying(wind));
}

// The ambience keeps its 100 when the music is set to 20, so the two do not share a value.
TEST_F(SoundSystem, KeepsThreeVolumesAndTellsTheEngineNothingOfThem) {
    system.setBackgroundMusicVolume(20);
    system.setEffectsVolume(30);
    EXPECT_EQ(
        std::tuple(system.getBackgroundMusicVolume(), system.getBackgroundAmbienceVolume(), system.getEffectsVolume()),
        std::tuple(20, 100, 30));
    EXPECT_EQ(takeEvents(), "");
}

TEST_F(SoundSystem, KnowsThreeJobs) {
    // Checks both ends of the range from inside and outside: 0 and 2 have names, -1 and 3 give an
    // empty one.
    for (const auto& [type, name] : {std::pair{-1, ""}, {0, "JobA"}, {2, "JobC"}, {3, ""}})
        EXPECT_EQ(GameSoundSystem::getJobName(type), name);
}

TEST_F(SoundSystem, TakesAnEventsPathApart) {
    // The last part of the path names the event and the part before it the bank; a name without
    // slashes is taken whole.
    const soundInfo info = GameSoundSystem::getSoundInfoByEventName("game/Music/Music_Lake");
    EXPECT_EQ(std::tuple(info.eventName, info.eventId, info.bankId, info.gameObject),
              std::tuple("Music_Lake", sound::idFromString("Music_Lake"), sound::idFromString("Music"), 100u));
    EXPECT_EQ(GameSoundSystem::getSoundInfoByEventName("Step").eventName, "Step");
}

}  // namespace
