#pragma once

#include <bitset>
#include <optional>
#include <set>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class SkillFast;
class User;

inline constexpr u16 kAutoFightStarted = 0x590F;

/// Fights for the player. One exists while that is on, also from one map to the next; it leads whichever hero the
/// running world has.
class AutoFight {
  public:
    /// Why it stands still. Each holds until it is taken back.
    enum Reason : u8 { kJoystick = 1, kDialogue = 2, kSceneLeft = 3, kMapChange = 5 };

    AutoFight();
    ~AutoFight();
    void closeAI() { closed_ = true; }  // for good
    /// One decision.
    void update(float dt);

    void stop(u8 reason) { stopReasons_.set(reason); }
    void start(u8 reason) { stopReasons_.reset(reason); }
    [[nodiscard]] bool isRunning() const { return stopReasons_.none(); }
    /// For stories and panels. A pause ends by itself five seconds after the last of them.
    void pauseAI();
    void resumeAI();

    /// The hero of a new map: the hunt goes on from where he stands.
    void setUser(const User* hero);
    // The middle of the hunting ground, in map pixels. In an instance the hero goes back there when he has strayed.
    void setOrigin();  // where he is
    void setOrigin(int x, int y);
    [[nodiscard]] int getOriginDistance() const;

    /// After the quick slots have changed.
    void initFast();
    /// A skill that the player has pressed comes first, until it was cast or has left the slots. Null for none.
    void setFast(const SkillFast* skill);
    /// Whether the skill was started. `forced` passes over the player's options.
    bool processSkill(SkillFast* skill, bool forced);

    /// Whether an area skill that is cast towards `aim` covers that point.
    [[nodiscard]] static bool isInArea(const SkillFast& skill, const engine::Point& caster, const engine::Point& aim);

    // The player's options.
    void setTestHp(bool on) { testHp_ = on; }
    [[nodiscard]] bool isTextHp() const { return testHp_; }
    void setCanUseSkill(bool on) { canUseSkill_ = on; }  // off: only the plain attack and the war spirit's skill
    [[nodiscard]] bool getCanUseSkill() const { return canUseSkill_; }
    void setSoulSkill(bool on);  // the war spirit's skill, once the story has given it to the hero

    /// True once for each sender of private messages: two players who answer by themselves would never end.
    [[nodiscard]] bool takeChatReply(u32 senderRoleId) { return answered_.insert(senderRoleId).second; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] bool getSoulSkill() const { return soulSkill_; }
    [[nodiscard]] bool isPaused() const { return paused_; }
    [[nodiscard]] const std::vector<engine::Ref<SkillFast>>& getSkills() const { return skills_; }  // as it tries them

  private:
    void countPause(float dt);
    void gatherAim(const User& hero);
    void walkBack();
    bool castPressedSkill(const User& hero);
    void doAttack();
    bool checkStrayed();

    std::bitset<256> stopReasons_;
    bool paused_ = false;
    float pausedTime_ = 0;
    bool closed_ = false;
    engine::Point origin_;
    float originTime_ = 1;  // until it looks how far he has strayed
    bool returnFlag_ = false;
    std::vector<engine::Ref<SkillFast>> skills_;
    std::optional<u32> pressedSkill_;
    std::set<u32> answered_;
    bool testHp_ = false;
    bool canUseSkill_ = true;
    bool soulSkill_ = false;
};
