#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/run/game_sound_listener.h"
#include "kxtek/base/int_types.h"

class IniSimpleToolA;
class Unit;

/// An event by its path, "project/bank/event".
struct soundInfo {
    u32 eventId = 0;
    std::string eventName;
    u32 bankId = 0;
    u32 gameObject = 0;
};

/// Everything that the game lets sound. Sounds have numbers or short keys; "config/soundconfig.ini" tells which event
/// of the sound banks each of them is. Without such an event nothing sounds. GL thread.
class GameSoundSystem : public engine::GameSoundListener {
  public:
    /// Made on first use.
    static GameSoundSystem* getInstance();
    /// For the end of the program; the next getInstance() would make a new one.
    static void destroy();
    ~GameSoundSystem() override;
    GameSoundSystem(const GameSoundSystem&) = delete;
    GameSoundSystem& operator=(const GameSoundSystem&) = delete;

    /// Once, at launch: starts the sound engine and loads the banks. False when the engine can't start.
    bool Initial();
    /// Ends every sound and the engine; Initial() would start it again.
    void Uninitial();
    void update();  // once a frame

    // Music and ambience go on until something stops them.
    void playBackgroundMusic(int id);
    void playBackgroundMusic(const std::string& key);
    void playOtherMusic(const std::string& key);

    // These are silent while the player has effects switched off.
    void playUIEffect(int id, int /*flag*/ = 1) override;
    void playSceneEffect(int id);
    void playSkillEffect(int id);
    void playActionEffect(const std::string& key);
    void playVoice(const std::string& key);
    /// From where the unit stands.
    void playSkillEffect3D(u64 unitId, int id);

    // Units that can be heard. They are not owned: whoever adds one takes it out before it goes.
    void addSoundUnit(u64 unitId, Unit* unit);
    void removeSoundUnit(u64 unitId);
    // Once a frame: where the hero is, in map pixels, and then where the units are.
    void setListenerPosition(float x, float y);
    void updatePosition();

    // The switches of the settings. Switching the music to what it is does nothing.
    void setIsBGMusic(bool on, bool temporary = false);
    void setIsEFFECTMusic(bool on, bool temporary = false);
    void pauseBackgroundMusic() override;
    void resumeBackgroundMusic() override;
    void pauseAllEffects() override;
    void resumeAllEffect() override;
    void pauseAmbi() override {}  // goes on
    void resumeAmbi() override;

    void pauseAll() override;
    void resumeAll() override;

    // Nothing of the game sounds while a voice message is recorded or played, or both.
    void startRecordVoice() { holdForVoice(recording_); }
    void stopRecordVoice() { releaseFromVoice(recording_); }
    void startPlayRecordVoice() { holdForVoice(playingVoice_); }
    void stopPlayRecordVoice() { releaseFromVoice(playingVoice_); }

    /// After an update has brought another configuration.
    void reloadSoundConfig() override;

    // Only kept: nothing in the game calls these.
    void stopAllEffects() {}  // they are short and play to their end
    void stopBackgroundMusic(bool tell);
    [[nodiscard]] bool isBackgroundMusicPlaying() const { return musicPlaying_; }
    void playBackgroundAmbience(int id);
    void stopBackgroundAmbience();
    [[nodiscard]] bool isBackgroundAmbienceisPlaying() const { return ambiencePlaying_ != 0; }
    void playUIEffectByName(const std::string& key);
    void playNpcSound(int id);
    void cleanAllSoundUnit();
    // The switches as they were set for good; off while the game saves power.
    [[nodiscard]] bool getIsBg() const;
    [[nodiscard]] bool getIsEff() const;
    /// The banks of music and ambience alone, and two events of theirs. False when one of these banks is missing.
    static bool laodAndRegisterBnk();
    static void stopEffect(u32 playingId);

    // From 0 to 100. They are only kept: the banks decide how loud things are.
    [[nodiscard]] float getBackgroundMusicVolume() const { return musicVolume_; }
    void setBackgroundMusicVolume(float volume) { musicVolume_ = volume; }
    [[nodiscard]] float getBackgroundAmbienceVolume() const { return ambienceVolume_; }
    void setBackgroundAmbienceVolume(float volume) { ambienceVolume_ = volume; }
    [[nodiscard]] float getEffectsVolume() const { return effectsVolume_; }
    void setEffectsVolume(float volume) { effectsVolume_ = volume; }

    [[nodiscard]] static soundInfo getSoundInfoByEventName(const std::string& path);
    [[nodiscard]] static std::string getJobName(int type);  // empty for an unknown one

  private:
    GameSoundSystem();
    struct SoundUnit {
        Unit* unit;
        u32 object;
    };

    // The event that the configuration gives a key or a number; empty for none.
    [[nodiscard]] std::string getSoundNameBysId(const char* section, const std::string& key) const;
    [[nodiscard]] std::string getSoundNameById(const char* section, int id) const;
    void playEffect(const char* section, const std::string& key) const;
    void holdForVoice(bool& reason);
    void releaseFromVoice(bool& reason);

    std::unique_ptr<IniSimpleToolA> config_;
    bool initialised_ = false;
    bool musicOn_ = true;  // now
    bool musicSwitch_ = true;
    bool effectsSwitch_ = true;
    float musicVolume_ = 100;
    float ambienceVolume_ = 100;
    float effectsVolume_ = 100;
    bool musicPlaying_ = false;
    std::string ambience_;     // the event
    u32 ambiencePlaying_ = 0;  // 0: silent
    bool recording_ = false;
    bool playingVoice_ = false;
    std::unordered_map<u64, SoundUnit> units_;
    u32 lastPlayer_ = 10000;  // the sound objects given last
    u32 lastMonster_ = 20000;
    u32 lastNpc_ = 30000;
    u32 lastOther_ = 40000;
};
