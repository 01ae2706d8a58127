#pragma once

#include <memory>

/// What the player has chosen, kept in the settings file. Setters marked so take effect at once; with `temporary` the
/// choice itself stays as it was. GL thread.
class GameSetData {
  public:
    /// Made on first use, which reads the file and switches sound and effects accordingly.
    static GameSetData* getInstance();
    /// The next getInstance() reads the file again.
    static void deleteObject();
    virtual ~GameSetData() = default;
    GameSetData(const GameSetData&) = delete;
    GameSetData& operator=(const GameSetData&) = delete;

    void loadGameSetData();
    /// Leaves the keys of others in the file as they are.
    void saveGameSetData() const;

    // Sound; these take effect at once.
    [[nodiscard]] bool isBgSound() const { return bgSound_; }
    void setBgSound(bool on, bool temporary);
    [[nodiscard]] bool isEffectSound() const { return effectSound_; }
    void setEffectSound(bool on, bool temporary);
    // Around the recording of a voice message: no sound of the game meanwhile.
    static void setVoiceOffTemp();
    static void setVoiceLastState();

    /// 0 is the best and the only one with particle effects; takes effect at once. While energy is saved, that level
    /// counts in place of the player's.
    [[nodiscard]] int getFrameQuality() const;
    void setFrameQuality(int level, bool temporary);

    // The screen: a share of the brightness at the start, or 0 to 255.
    void setEnergyByValue(float share) const;
    static void setScreenBrightness(int level);

    // What is shown of other players.
    [[nodiscard]] bool isPlayerInfo() const { return playerInfo_; }
    [[nodiscard]] bool isVisibleOthersEffects() const { return othersEffects_; }
    void setVisibleOthersEffects(bool on) { othersEffects_ = on; }

    // Who may ask the player, and what the game asks before it acts.
    [[nodiscard]] bool isVisibleFriendInviteUI() const { return friendInviteUI_; }
    void setVisibleFriendInviteUI(bool on) { friendInviteUI_ = on; }
    [[nodiscard]] bool isVisibleMailAttachmentsKillUI() const { return mailAttachmentsKillUI_; }
    void setVisibleMailAttachmentsKillUI(bool on) { mailAttachmentsKillUI_ = on; }
    [[nodiscard]] bool isVisibleMailKillUI() const { return mailKillUI_; }
    void setVisibleMailKillUI(bool on) { mailKillUI_ = on; }

    [[nodiscard]] bool isTouchWheel() const { return touchWheel_; }  // the joystick on the screen
    void setIsTouchWheel(bool on) { touchWheel_ = on; }

    // Only kept: nothing in the game calls these.
    void setPlayerInfo(bool on) { playerInfo_ = on; }
    [[nodiscard]] bool isStateIcon() const { return stateIcon_; }
    void setStateIcon(bool on) { stateIcon_ = on; }
    [[nodiscard]] bool isAbleTeamInvite() const { return teamInvite_; }
    void setAbleTeamInvite(bool on) { teamInvite_ = on; }
    [[nodiscard]] bool getFriend() const { return showInvite_; }
    void setFriend(bool on) { showInvite_ = on; }

  private:
    GameSetData();
    struct Switch;
    static const Switch kSwitches[];

    static std::unique_ptr<GameSetData> instance_;

    bool bgSound_ = true;
    bool effectSound_ = true;
    int frameQuality_ = 0;
    bool playerInfo_ = true;
    bool stateIcon_ = true;
    bool teamInvite_ = true;
    bool showInvite_ = true;
    bool friendInviteUI_ = false;
    bool othersEffects_ = true;
    bool mailAttachmentsKillUI_ = true;
    bool mailKillUI_ = true;
    bool touchWheel_ = true;
    int startBrightness_;
};
