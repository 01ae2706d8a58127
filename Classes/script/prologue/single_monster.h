#pragma once

#include <optional>

#include "Classes/script/prologue/single_attack_attribute.h"
#include "Classes/store/damaged_data.h"
#include "Classes/units/actors/monster.h"

class GameWorld;
class SingleUser;

struct MonsterSkill {
    int id = 0;
    int min = 0;  // of its damage
    int max = 0;
    int range = 0;        // tiles
    float cdMaxTime = 0;  // seconds
    int chargeTime = 0;
    u16 anim = 0;        // on the caster; without one,
    u16 targetAnim = 0;  // on the hero
    u16 sound = 0;
    u32 mp = 0;
    u8 cast = 0;         // 0: it looks like a plain attack
    float sinceUse = 0;  // seconds
};

/// A monster that only this device knows. The map's script decides for it: "monster_doAI2" comes with each of its
/// updates, "monster_doAI" while it is free to act. Ranges are tiles, and areas are squares.
class SingleMonster : public Monster, public SingleFighter {
  public:
    enum AiState {
        kHidden = 0,
        kPresent = 1,
        kPatrols = 2,
        kFights = 3,
        kGoesHome = 4,
        kDead = 5,
        kParked = 6,
        kIsAttacked = 7,  // by a player's figure
    };
    enum SkillResult { kNotReady = -1, kCast = 0, kOutOfRange = 1 };

    /// In the pool, hidden, for the caller to add to this world. It acts only while it is on that map.
    static SingleMonster* initSingleMonster(GameWorld& world);
    void initData(int x, int y, int direction);  // pixels: its home from now on

    void update(float dt) override;
    void setState(int state);
    [[nodiscard]] bool isLive() const { return aiState_ != kHidden && aiState_ != kDead; }
    void setUnShow();
    void reborn() override;  // at home; the state stays
    void setDeathTimeMax(int seconds) { deathTimeMax_ = static_cast<s16>(seconds); }

    // ---- Where it is and goes ----
    [[nodiscard]] bool isInOriginArea() const;
    [[nodiscard]] bool isInChaseArea() const;
    [[nodiscard]] bool isInAggroArea() const;                                // false without the offline hero
    [[nodiscard]] bool isInAttackArea(engine::Node* node, int range) const;  // false for null
    void doMoveLogic(float dt);                                              // patrols
    void doPursuit(const KXPoint& tile);     // round walls, in place of what it was to do
    void createRoots(const KXPoint& point);  // to these pixels, after that
    [[nodiscard]] bool isActListEmpty() const { return actList.empty(); }

    // ---- Skills, by their index ----
    void addSkill(const MonsterSkill& skill) { skills_.push_back(skill); }
    [[nodiscard]] int getSkillSize() const { return static_cast<int>(skills_.size()); }
    [[nodiscard]] int getSkillID(int index) const;  // -1 for none
    [[nodiscard]] bool isSkillReady(int index) const;
    void updateSkillCD(float seconds);
    /// Only shows it: the script brings the hit. A SkillResult.
    int useSkill(int index);

    // ---- Hits ----
    /// The world keeps it until a monster takes it. Null off the map.
    DamagedData* createDamagedData(int amount, bool critical, int kind, int tag);
    void setDamageData(DamagedData* damage);  // its next hit; ignores one that was taken before
    void damagedShow(int);                    // lands that
    void hpChange(const DamagedData& damage, Unit* attacker);
    void spriteActionEventCall(int event) override;

    /// Whom it fights. Null, also once that one has left the map, means the hero.
    void setTarget(Unit* unit);
    [[nodiscard]] Unit* getTarget() const;
    void clearTarget() { setTarget(nullptr); }

    void setCounterAttackID(u64 unitId);  // not while it fights
    [[nodiscard]] u64 getCounterAttackID() const { return counterAttackId_; }
    void clearCounterAttackID();

    // ---- Kept for the script ----
    [[nodiscard]] bool isInFight() const { return inFight_; }
    void setIsInFight(bool on) { inFight_ = on; }
    [[nodiscard]] bool isCanPatrol() const { return canPatrol_; }
    void setCanPatrol(bool on) { canPatrol_ = on; }
    [[nodiscard]] bool isActive() const { return active_; }
    void setIsActive(bool on) { active_ = on; }
    [[nodiscard]] bool isCanMove() const { return canMove_; }
    void setCanMove(bool on) { canMove_ = on; }
    [[nodiscard]] bool isCanFight() const { return canFight_; }
    void setCanFight(bool on) { canFight_ = on; }
    [[nodiscard]] bool isCanReborn() const { return canReborn_; }
    void setCanReborn(bool on) { canReborn_ = on; }
    [[nodiscard]] int getAttackRange() const { return attackRange_; }
    void setAttackRange(int range) { attackRange_ = range; }

    int patrolRange = 0;
    int aggroRange = 0;

    void onExit() override;

    // ---- Only kept: nothing in the game calls this ----

    [[nodiscard]] bool getIsInFight() const { return inFight_; }

  private:
    explicit SingleMonster(GameWorld& world) : game_(&world) {}

    void stateEnded(const State& state) override;
    void tell(std::string_view event, float a, float b, Unit* other);
    [[nodiscard]] SingleUser* hero() const;
    void placeAt(const KXPoint& point);
    [[nodiscard]] int patrolDirection() const;
    void patrol();
    SkillResult doSkillEffect(MonsterSkill& skill);
    void hitHero(DamagedData damage);

    GameWorld* game_;  // null once it has left the map
    KXPoint origin_;   // a tile
    int aiState_ = kHidden;
    float aiWait_ = 0;  // seconds until the script is asked
    float patrolWait_ = 0;
    s16 deathTimeMax_ = 0;
    s16 rebornDelay_ = 0;
    s16 livingSpeed_ = 0;  // the dead have none
    int attackRange_ = 0;
    u64 counterAttackId_ = 0;
    engine::Ref<Unit> target_;
    std::vector<MonsterSkill> skills_;
    std::optional<DamagedData> pendingHit_;

    bool inFight_ = false;
    bool canPatrol_ = false;
    bool active_ = false;
    bool canMove_ = false;
    bool canFight_ = false;
    bool canReborn_ = false;
};

/// Whether two points of the map are at most so many whole tiles apart, in both directions.
[[nodiscard]] bool areWithinTiles(const KXPoint& a, const KXPoint& b, s64 columns, s64 rows);
/// A blow moves a unit a little along its direction.
void pushAlongBlow(UnitSprite& unit);
