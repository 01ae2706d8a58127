/*
 * Holds the player's choices in memory and carries them to and from the settings file. The
 * yes-or-no ones run through the kSwitches table, so loading and saving use the same sections and
 * keys; the frame quality is a number and is handled beside it. The setters for sound and quality
 * also pass their value on to the sound or particle system. None of them writes the file: that
 * takes a call of saveGameSetData.
 */
#include "Classes/settings/game_set_data.h"

#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/settings/settings_file.h"
#include "Classes/store/user_data.h"
#include "engine/base/log.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/platform/cc_platform_config_ext.h"

/// A choice of yes or no, and where the file has it. What is missing there stays as the member begins.
struct GameSetData::Switch {
    const char* section;
    const char* key;
    bool GameSetData::*member;
};

// A new switch needs its member and a row here. If a key is renamed, what was saved under the old
// one is no longer read.
const GameSetData::Switch GameSetData::kSwitches[] = {
    {"SOUND", "BG", &GameSetData::bgSound_},
    {"SOUND", "EFFECT", &GameSetData::effectSound_},
    {"ROLE", "INFO", &GameSetData::playerInfo_},
    {"ROLE", "TEAMINVITE", &GameSetData::teamInvite_},
    {"ROLE", "STATE", &GameSetData::stateIcon_},
    {"ROLE", "SHOWINVITE", &GameSetData::showInvite_},
    {"UI", "FRIENDINVITE", &GameSetData::friendInviteUI_},
    {"UI", "OTHERSEFFECTS", &GameSetData::othersEffects_},
    {"UI", "MAILATTACHMENTS", &GameSetData::mailAttachmentsKillUI_},
    {"UI", "MAILKILL", &GameSetData::mailKillUI_},
    {"UI", "TOUCHWHEEL", &GameSetData::touchWheel_},
};

std::unique_ptr<GameSetData> GameSetData::instance_;

GameSetData* GameSetData::getInstance() {
    if (!instance_) {
        // The pointer is set before loading, so that code reached from there can call getInstance
        // without making a second object.
        instance_.reset(new GameSetData);
        instance_->loadGameSetData();
    }
    return instance_.get();
}

void GameSetData::deleteObject() { instance_.reset(); }

// The brightness is read once per object, so after deleteObject the next one takes whatever holds
// then as its start.
GameSetData::GameSetData() : startBrightness_(CCPlatformConfigExt::getCurrenBrigthness()) {
    engine::logDebug("get curren = %d", startBrightness_);
}

void GameSetData::loadGameSetData() {
    const SettingsFile file;
    for (const Switch& choice : kSwitches)
        this->*choice.member = file.GetBoolValue(choice.section, choice.key, this->*choice.member);
    // The member already has the value; the setter is called so that the sound system learns of
    // it.
    setBgSound(bgSound_, /*temporary=*/false);
    setEffectSound(effectSound_, /*temporary=*/false);
    setFrameQuality(file.GetLongValue("EFFECT", "LEVEL", frameQuality_), /*temporary=*/false);
}

void GameSetData::saveGameSetData() const {
    SettingsFile file;
    for (const Switch& choice : kSwitches) file.SetBoolValue(choice.section, choice.key, this->*choice.member);
    file.SetLongValue("EFFECT", "LEVEL", frameQuality_);
    file.save();
}

void GameSetData::setBgSound(bool on, bool temporary) {
    if (!temporary) bgSound_ = on;
    GameSoundSystem::getInstance()->setIsBGMusic(on, temporary);
}

void GameSetData::setEffectSound(bool on, bool temporary) {
    if (!temporary) effectSound_ = on;
    GameSoundSystem::getInstance()->setIsEFFECTMusic(on, temporary);
}

void GameSetData::setVoiceOffTemp() { GameSoundSystem::getInstance()->startRecordVoice(); }
void GameSetData::setVoiceLastState() { GameSoundSystem::getInstance()->stopRecordVoice(); }

int GameSetData::getFrameQuality() const {
    const UserData* const player = MainController::userData;
    // While there is no user data, the player's own choice counts.
    return player && player->autoECActive ? player->autoECQuality : frameQuality_;
}

void GameSetData::setFrameQuality(int level, bool temporary) {
    if (!temporary) frameQuality_ = level;
    ParticleSystemExt::setEnableParticleSystem(level == 0);
}

void GameSetData::setEnergyByValue(float share) const {
    // The share refers to the brightness at the start, so calls don't add up: from 200, a share of
    // 0.5 gives 100 however often it is set.
    setScreenBrightness(static_cast<int>(static_cast<float>(startBrightness_) * share));
}

void GameSetData::setScreenBrightness(int level) { CCPlatformConfigExt::setScreenBrightness(level); }
