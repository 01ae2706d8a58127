/*
 * Turns the number or key of a sound into an event name through the configuration and posts that
 * event on a sound object. Music, plain effects and most switches use fixed objects; units that
 * can be heard get their own, kept in a map by unit id together with a plain pointer. Initial()
 * has to succeed before update() renders anything. Each frame the positions are read through those
 * pointers, so a unit must be removed before it is destroyed. Two flags, for recording and for
 * playing voice messages, decide together when the game's own sound pauses and when it comes back.
 */
#include "Classes/device/game_sound_system.h"

#include "Classes/app/main_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/player.h"
#include "engine/base/log.h"
#include "engine/run/director.h"
#include "engine/sound/sound.h"
#include "kxtek/files/ini.h"

namespace sound = engine::sound;

namespace {

/// Ends only when destroy() says so: at the process's end the audio library may be gone already.
std::unique_ptr<GameSoundSystem>& instance() {
    static auto* const system = new std::unique_ptr<GameSoundSystem>;
    return *system;
}

// Where events happen that no unit stands for.
constexpr sound::ObjectId kMusic = 100;
constexpr sound::ObjectId kBackground = 200;
constexpr sound::ObjectId kAmbience = 300;
constexpr sound::ObjectId kEffects = 400;
constexpr sound::ObjectId kHero = 500;

// Each kind of unit has its own block of numbers: players get 10001 to 20000, monsters 20001 to
// 30000, and so on. The fixed objects all lie below the first block.
constexpr sound::ObjectId kObjectsOfAKind = 10000;
// Map pixels are divided by this before they go to the sound engine. The listener and the units
// must use the same scale, or distances between them would be wrong.
constexpr float kTile = 32;

constexpr const char* kBanks[] = {"Music.bnk",     "Event.bnk",     "Ambience.bnk",      "Skill_Monster.bnk",
                                  "Footsteps.bnk", "Interface.bnk", "SystemSetting.bnk", "Scence.bnk"};

bool loadBank(const char* name) {
    // A bank that fails is only logged here. The caller decides whether that matters, and the
    // loading at launch goes on with the next bank.
    const bool loaded = sound::loadBank(name) == sound::Success;
    engine::logDebug(loaded ? "Loadbank %s successfully" : "Loadbank %s faile", name);
    return loaded;
}

void loadAllGameBanks() {
    for (const char* const bank : kBanks) loadBank(bank);
    sound::setLanguage("Chinese(PRC)");
    // Loaded after the language is set, because a localised bank is looked up by the current
    // language.
    loadBank("Voice.bnk");
}

void registerObject(sound::ObjectId object, const char* name, const char* what) {
    const sound::Result result = sound::registerObject(object, name);
    if (result != sound::Success) engine::logWarning("resgist %s faild. Result =%d", what, result);
}

void registObjects() {
    registerObject(kMusic, "Music", "music");
    registerObject(kBackground, "Background", "Background");
    registerObject(kAmbience, "AMBIERENCE", "AMBIERENCE");
    registerObject(kEffects, "Effects_sound", "Effects_sound");
}

sound::PlayingId post(const std::string& event, sound::ObjectId object) {
    return sound::postEvent(sound::idFromString(event), object);
}

/// The numbers of each kind start again once all have been given out.
sound::ObjectId nextObject(sound::ObjectId& last) {
    const sound::ObjectId next = ++last;
    // When the last number of a block is given out, the counter goes back to the start: after
    // 20000 it holds 10000 again, and the next player gets 10001.
    if (next % kObjectsOfAKind == 0) last -= kObjectsOfAKind;
    return next;
}

// Before there is user data the answer is false, and the store isn't asked.
bool savesPowerSilently() { return MainController::userData && store().autoECSoundOff; }

}  // namespace

GameSoundSystem* GameSoundSystem::getInstance() {
    if (!instance()) instance().reset(new GameSoundSystem);
    return instance().get();
}

void GameSoundSystem::destroy() { instance().reset(); }

GameSoundSystem::GameSoundSystem() : config_(std::make_unique<IniSimpleToolA>()) {
    config_->LoadFile("res://config/soundconfig.ini");
}

GameSoundSystem::~GameSoundSystem() {
    Uninitial();
    engine::Director& director = engine::Director::get();
    // Cleared only if it is this object, so a listener that was set in its place stays.
    if (director.getSoundListener() == this) director.setSoundListener(nullptr);
}

bool GameSoundSystem::Initial() {
    constexpr int kSampleRate = 32000;
    // On failure initialised_ stays false, so update() and Uninitial() do nothing afterwards.
    if (sound::init(kSampleRate) != sound::Success) return false;
    sound::setBankFolder("GeneratedSoundBanks/Android/");
    // This bank has to come first, as the others build on what it sets up.
    loadBank("Init.bnk");
    // An object must be registered before an event is posted on it, so this comes ahead of the
    // first post below.
    registObjects();
    loadAllGameBanks();
    post("Music_Play", kBackground);
    initialised_ = true;
    return true;
}

void GameSoundSystem::Uninitial() {
    // The exchange clears the flag as it reads it, so the engine is ended once even if the
    // destructor runs after an explicit call.
    if (std::exchange(initialised_, false)) sound::term();
}

bool GameSoundSystem::laodAndRegisterBnk() {
    constexpr sound::EventId kFirstMusic = 0xE16D1EA7;
    constexpr sound::EventId kSecondMusic = 0x0F4BF56E;
    loadBank("Init.bnk");
    if (!loadBank("Music.bnk") || !loadBank("Ambience.bnk")) return false;
    engine::logDebug(sound::registerObject(kMusic, "Music") == sound::Success ? "Music.bnk success"
                                                                              : "Music.bnk failed");
    const sound::PlayingId first = sound::postEvent(kFirstMusic, kMusic);
    const sound::PlayingId second = sound::postEvent(kSecondMusic, kMusic);
    engine::logDebug("pid1=%d----pid2=%d------", static_cast<int>(first), static_cast<int>(second));
    return true;
}

void GameSoundSystem::update() {
    if (initialised_) sound::render();
}

void GameSoundSystem::reloadSoundConfig() {
    // A new object is filled instead of the old one, so keys that the new configuration no longer
    // has are gone.
    config_ = std::make_unique<IniSimpleToolA>();
    config_->LoadFile("config/soundconfig.ini");
}

/// "Music_Play" is for the start only, whatever the configuration says.
std::string GameSoundSystem::getSoundNameBysId(const char* section, const std::string& key) const {
    // A key that is missing gives the empty default, which callers pass on as it is.
    std::string event = config_->GetValue(section, key.c_str(), "");
    return event == "Music_Play" ? std::string() : event;
}

std::string GameSoundSystem::getSoundNameById(const char* section, int id) const {
    return getSoundNameBysId(section, std::to_string(id));
}

soundInfo GameSoundSystem::getSoundInfoByEventName(const std::string& path) {
    const std::size_t bank = path.find('/') + 1;  // both are 0 without a slash
    const std::size_t event = path.rfind('/') + 1;
    const std::string name = path.substr(event);
    // For "project/bank/event" the bank starts at 8 and the event at 13, so 13 - 1 - 8 = 4
    // characters make "bank". With a single slash both starts are equal and the bank name is
    // empty; without one the whole path is the event.
    return {sound::idFromString(name), name,
            sound::idFromString(event > bank ? path.substr(bank, event - 1 - bank) : ""), kMusic};
}

std::string GameSoundSystem::getJobName(int type) {
    constexpr const char* kJobs[] = {"JobA", "JobB", "JobC"};
    return type >= 0 && type < std::ssize(kJobs) ? kJobs[type] : "";
}

// ---- Music and ambience ----

void GameSoundSystem::playBackgroundMusic(int id) { playBackgroundMusic(std::to_string(id)); }

void GameSoundSystem::playBackgroundMusic(const std::string& key) {
    musicPlaying_ = true;
    const sound::PlayingId playing = post(getSoundNameBysId("BACKGROUND", key), kMusic);
    engine::logDebug("BGPlaying Id %d", static_cast<int>(playing));
}

void GameSoundSystem::playOtherMusic(const std::string& key) { post(getSoundNameBysId("OTHER", key), kMusic); }

void GameSoundSystem::stopBackgroundMusic(bool tell) {
    // Without `tell` only the flag is cleared, and the music itself plays on.
    if (musicPlaying_ && tell) post("Music_Stop", kMusic);
    musicPlaying_ = false;
}

void GameSoundSystem::playBackgroundAmbience(int id) {
    // The name is kept beside the playing id so that resumeAmbi() can post the same event again.
    ambience_ = getSoundNameById("AMBIENCE", id);
    ambiencePlaying_ = post(ambience_, kMusic);
}

void GameSoundSystem::stopBackgroundAmbience() {
    sound::stopPlaying(ambiencePlaying_);
    // The name stays. The 0 is what lets resumeAmbi() start the ambience again.
    ambiencePlaying_ = 0;
}

void GameSoundSystem::resumeAmbi() {
    // Posts only while no ambience counts as playing, so repeated calls don't lay one over
    // another.
    if (!ambience_.empty() && ambiencePlaying_ == 0) ambiencePlaying_ = post(ambience_, kMusic);
}

// ---- Effects ----

void GameSoundSystem::playEffect(const char* section, const std::string& key) const {
    // The setting is asked at each call, so a change counts from the next effect on; one that
    // already sounds isn't touched by it.
    if (GameSetData::getInstance()->isEffectSound()) post(getSoundNameBysId(section, key), kEffects);
}

void GameSoundSystem::stopEffect(u32 playingId) { sound::stopPlaying(playingId); }

void GameSoundSystem::playUIEffect(int id, int) { playEffect("UIEFFECT", std::to_string(id)); }
void GameSoundSystem::playUIEffectByName(const std::string& key) { playEffect("UIEFFECT", key); }
void GameSoundSystem::playSceneEffect(int id) { playEffect("Scene", std::to_string(id)); }
void GameSoundSystem::playActionEffect(const std::string& key) { playEffect("Action", key); }
void GameSoundSystem::playVoice(const std::string& key) { playEffect("Voice", key); }
void GameSoundSystem::playNpcSound(int id) { playEffect("Voice", std::to_string(id)); }
void GameSoundSystem::playSkillEffect(int id) {
    if (id != 0) playEffect("SKILL", std::to_string(id));
}

void GameSoundSystem::playSkillEffect3D(u64 unitId, int id) {
    if (id == 0 || !GameSetData::getInstance()->isEffectSound()) return;
    const auto found = units_.find(unitId);
    // A unit that was never added, or has been removed, makes no sound: there is no object to post
    // on.
    if (found != units_.end()) post(getSoundNameById("SKILL", id), found->second.object);
}

// ---- Units ----

void GameSoundSystem::addSoundUnit(u64 unitId, Unit* unit) {
    const u8 type = EntityId::getType(unitId);
    // Projectiles get no object. An id that is already known keeps its first entry, pointer
    // included, so a new unit with the same id is heard only if the old one was removed before.
    if (type == EntityId::kProjectile || units_.count(unitId) > 0) return;

    // The local hero has a fixed object, whatever the type of his id, and uses up no number of a
    // block.
    sound::ObjectId object = kHero;
    const char* name = "USER";
    if (!unit->isLocalHero) {
        switch (type) {
            case EntityId::kMonster:
                object = nextObject(lastMonster_);
                name = "MONSTER";
                break;
            case EntityId::kPlayer:
                object = nextObject(lastPlayer_);
                name = "PLAYRER";
                break;
            case EntityId::kNpc:
                object = nextObject(lastNpc_);
                name = "NPC";
                break;
            default:
                object = nextObject(lastOther_);
                name = "OTHER";
        }
    }
    units_[unitId] = {unit, object};
    unit->setSoundIndex(static_cast<int>(object));
    registerObject(object, name, "RegisterGameObj");
    // Has to follow the registration, since the event is posted on the unit's own object. Gender 0
    // takes the male event, any other value the female one.
    if (const auto* const player = dynamic_cast<const Player*>(unit); player && type == EntityId::kPlayer)
        post(player->getGender() == 0 ? "SetSex_Male" : "SetSex_Female", object);
}

void GameSoundSystem::removeSoundUnit(u64 unitId) {
    const auto found = units_.find(unitId);
    if (found == units_.end()) return;
    // Unregistered first, because erasing the entry makes the iterator invalid.
    sound::unregisterObject(found->second.object);
    units_.erase(found);
}

void GameSoundSystem::cleanAllSoundUnit() {
    // The counters aren't set back, so units added later go on with the next numbers.
    for (const auto& [id, entry] : units_) sound::unregisterObject(entry.object);
    units_.clear();
}

// The map is flat: its y goes into the third coordinate and the height stays 0, just as for the
// units below.
void GameSoundSystem::setListenerPosition(float x, float y) { sound::setListenerPosition(x / kTile, 0, y / kTile); }

void GameSoundSystem::updatePosition() {
    for (const auto& [id, entry] : units_) {
        // Reads straight through the stored pointer, without a check.
        const engine::Point& place = entry.unit->getPosition();
        sound::setPosition(entry.object, place.x / kTile, 0, place.y / kTile);
    }
}

// ---- Switches ----

void GameSoundSystem::setIsBGMusic(bool on, bool temporary) {
    // A temporary change is heard but not remembered: after switching off temporarily,
    // musicSwitch_ still says on. It is stored before the early return, so a lasting choice is
    // kept even when the music is already in that state.
    if (!temporary) musicSwitch_ = on;
    if (on == musicOn_) return;
    musicOn_ = on;
    if (on)
        resumeBackgroundMusic();
    else
        pauseBackgroundMusic();
}

void GameSoundSystem::setIsEFFECTMusic(bool on, bool temporary) {
    // Unlike the music, nothing here compares with the present state, so the event is posted at
    // each call.
    if (!temporary) effectsSwitch_ = on;
    if (on)
        resumeAllEffect();
    else
        pauseAllEffects();
}

bool GameSoundSystem::getIsBg() const { return musicSwitch_ && !savesPowerSilently(); }
bool GameSoundSystem::getIsEff() const { return effectsSwitch_ && !savesPowerSilently(); }

void GameSoundSystem::pauseBackgroundMusic() { post("Music_Off", kMusic); }
void GameSoundSystem::resumeBackgroundMusic() { post("Music_On", kMusic); }
void GameSoundSystem::pauseAllEffects() { post("Sound_Off", kMusic); }
void GameSoundSystem::resumeAllEffect() { post("Sound_On", kMusic); }

void GameSoundSystem::pauseAll() {
    // The event is posted while the engine still runs, and only then is it suspended. resumeAll()
    // goes the other way round: it wakes the engine first, then posts.
    post("Audio_Pause", kMusic);
    sound::suspend();
}

void GameSoundSystem::resumeAll() {
    // Other callers may ask for sound in the middle of a voice message, and this turns them away.
    if (recording_ || playingVoice_) return;  // it goes on when the voice message has ended
    sound::wakeUp();
    post("Audio_Resume", kMusic);
}

void GameSoundSystem::holdForVoice(bool& reason) {
    // Read before the flag is set, since `reason` is one of these two flags. If playing starts
    // during a recording, the second call only sets its flag and doesn't pause again.
    const bool held = recording_ || playingVoice_;
    reason = true;
    if (held) return;
    engine::logDebug("Voice in--------------------------------");
    post("Voice_In", kMusic);
    pauseAll();
}

void GameSoundSystem::releaseFromVoice(bool& reason) {
    const bool held = recording_ || playingVoice_;
    // The flag must be cleared before resumeAll(), which returns at once while either flag is set.
    reason = false;
    // With both reasons active, the first to end stops here because the other flag is still set;
    // the second brings the sound back. A stop without a start finds nothing held and does
    // nothing.
    if (!held || recording_ || playingVoice_) return;
    engine::logDebug("Voice out--------------------------------");
    post("Voice_Out", kMusic);
    resumeAll();
}
