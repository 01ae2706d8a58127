#pragma once

/// Fights for the player. One exists while that is on.
class AutoFight {
  public:
    virtual ~AutoFight() = default;

    // The player's options.
    void setTestHp(bool on) { testHp_ = on; }
    [[nodiscard]] bool isTextHp() const { return testHp_; }
    void setCanUseSkill(bool on) { canUseSkill_ = on; }  // off: only the plain attack and the war spirit's skill
    [[nodiscard]] bool getCanUseSkill() const { return canUseSkill_; }
    void setSoulSkill(bool on);  // the war spirit's skill, once the story has given it to the hero
    [[nodiscard]] bool getSoulSkill() const { return soulSkill_; }

    /// For stories and dialogues.
    void pauseAI() { paused_ = true; }
    void resumeAI() { paused_ = false; }
    [[nodiscard]] bool isPaused() const { return paused_; }

  private:
    bool testHp_ = false;
    bool canUseSkill_ = true;
    bool soulSkill_ = false;
    bool paused_ = false;
};
