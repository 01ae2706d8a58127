#pragma once

#include <deque>
#include <optional>

#include "Classes/script/prologue/single_attack_attribute.h"
#include "Classes/units/hero/user.h"

class GameWorld;
class SingleMonster;

/// What one of the offline hero's skills does, beyond its quick slot.
struct SkillConfig {
    enum Type : u8 { kChannel = 1, kDash = 2, kAroundTarget = 3, kHealingNumber = 4 };

    u32 id = 0;
    u16 anim = 0;  // on the target, and while it is channelled
    u16 sound = 0;
    u8 type = 0;
    float maxtime = 0;  // seconds that a channel lasts,
    float time = 0;     // and between its strikes
};

/// The hero of the offline prologue. The server hears nothing of his steps and skills: the map's script hears
/// "useSkill" for each monster that he reaches, and deals the damage. No hit kills him.
class SingleUser : public User, public SingleFighter {
  public:
    static SingleUser* initSingleUser();                          // in the pool
    [[nodiscard]] static SingleUser* of(const GameWorld& world);  // null when its hero is an ordinary one
    ~SingleUser() override;
    void setSingleData();  // once he is on the map

    void update(float dt) override;
    void updateSelf(float) override { processSendSkill(); }
    void onExit() override;

    // ---- Skills ----
    /// His only ones from now on: the plain attack, its second blow, and those of the first three slots.
    void initSingleFast(const std::array<int, 5>& skillIds);
    void addSkillCfg(int id);                                       // from the settings
    void addSkillCfg(u32 id, u16 anim, u16 sound);                  // from the server
    [[nodiscard]] const SkillConfig* getSkillConfig(u32 id) const;  // null for none

    void toSkillFire(u8 kind) override;
    void cancelSkill() override;
    [[nodiscard]] bool isSkilling() const override { return Player::isSkilling() || isFireAction(); }

    // ---- Hits. The tag comes back with "unit_onHurt"; when he is the one hurt, 1000 more. ----
    /// On himself or on an offline monster; any other unit is left alone.
    void damagedShowDirect(int amount, int kind, int critical, int tag, Unit* unit, int sound, int effect);
    void hpChange(DamagedData damage, Unit* attacker);
    void spriteActionEventCall(int event) override;

    // ---- Areas, in tiles ----
    /// Finds and counts the living monsters around a unit, or with null around him.
    int calculateArea(int kind, int width, int height, Unit* centre);
    [[nodiscard]] Unit* getAreaMonster(int index) const;  // of those; null for none, and for one that has left
    void caculateSkillArea(const SkillFast& skill, u64 targetId, const KXPoint& point, bool atTarget);
    void moveDirect(int x, int y, int speed, Unit* unit);  // pixels; not into a wall

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] SingleMonster* checkTarget() const;  // his aim, if that is such a monster and not dead
    void checkNewPlayHelper(int /*skillId*/) {}
    void damagedShow(SingleMonster& monster, u32 skillId);  // by his attributes
    void powerChange(int amount);

  private:
    using Monsters = std::vector<engine::Ref<SingleMonster>>;

    SingleUser();
    void processSendPos() override;
    void processSendSkill() override;

    [[nodiscard]] std::optional<unsigned> slotOfSkill(u32 skillId) const;
    void takeEffect(unsigned slot, u64 targetId, bool coolsDown);
    void setAddSkill(const SkillConfig& config, unsigned slot);
    void recover(float dt);
    void strikeWhileChannelling(float dt);
    void strike(SingleMonster& monster, const DamagedData& damage);
    void showHitEffect(UnitSprite& unit, int sound, int effect);
    [[nodiscard]] Monsters monstersAround(const KXPoint& centre, int width, int height) const;

    GameWorld* game_ = nullptr;  // from setSingleData until he leaves the map
    bool sendPosEnabled_ = true;
    std::deque<SkillConfig> skillConfigs_;
    Monsters areaList_;

    struct {
        s16 hp = 0;
        s16 mp = 0;
        Timed wait;
    } recovery_;
    struct Channel {
        unsigned slot = 0;
        float left = 0;  // seconds
        float tick = 0;
        float tickIndex = 0;  // whole ticks that were left at its last strike
    } channelled_;
    struct Charge {
        u32 skillId = 0;  // 0: none
        u64 targetId = 0;
    } charged_;
};
