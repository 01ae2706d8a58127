#pragma once

#include <string>
#include <vector>

#include "Classes/combat/act_pack.h"
#include "Classes/store/cool_down.h"
#include "Classes/store/damaged_data.h"
#include "Classes/units/figures/sprite_base.h"
#include "Classes/units/move_data.h"
#include "Classes/units/unit.h"

class BufferIcon;
class IniSimpleToolA;
class MonsterSprite;
class SkillElement;
class State;

/// What is left of something that takes its time, and all of it, in seconds. Both are 0 while it doesn't run.
struct Timed {
    void start(float seconds) { left = total = seconds; }

    float left = 0;
    float total = 0;
};

/// What a unit casts, or has cast last. A skill is charged, let go, and then channelled, as far as it has these phases.
struct Cast {
    enum Phase : u8 { kOver, kCharging, kChannelling };

    u32 skill = 0;
    SkillDisplay display;
    Phase phase = kOver;
    Timed time;          // of this phase
    bool fired = false;  // it was let go
    // Of the hero's casts alone.
    u64 targetId = 0;         // whom it was sent at; 0 for an area
    CoolDown formerCoolDown;  // that its slot showed before
};

/// A unit with an animated body that can walk, fight and die. It works off its queue of actions, twenty times a second.
///
/// Facings are 0 up right, 1 up left, 2 down left, 3 down right; degrees count counter-clockwise from the x axis.
class UnitSprite : public Unit, public PlayerSpriteListner {
  public:
    ~UnitSprite() override;

    /// The figure that is shown: its own, or what it was turned into. Never null.
    [[nodiscard]] SpriteBase* getRoleShow() const { return figure_.get(); }
    [[nodiscard]] int getDirection() const { return figure_->getDirection(); }

    [[nodiscard]] u16 getLevel() const { return level_; }
    void setLevel(u16 level) { level_ = level; }
    void setLevelName(const std::string& name) { levelName_ = name; }
    [[nodiscard]] u32 getHP() const { return hp_; }
    void setHP(u32 hp) { hp_ = hp; }
    [[nodiscard]] u32 getMaxHP() const { return maxHp_; }
    void setMaxHP(u32 hp) { maxHp_ = hp; }
    [[nodiscard]] u32 getMP() const { return mp_; }
    void setMP(u32 mp) { mp_ = mp; }
    [[nodiscard]] u32 getMaxMP() const { return maxMp_; }
    void setMaxMP(u32 mp) { maxMp_ = mp; }
    [[nodiscard]] bool getDead() const final { return dead_; }
    void setDead(bool dead) { dead_ = dead; }
    [[nodiscard]] const std::string& getUnitName() const { return unitName_; }
    void setUnitName(const std::string& name) { unitName_ = name; }
    void setTitle(const std::string& title) { title_ = title; }
    void setUnitWType(int type) { wType_ = type; }

    // ---- Actions ----

    ActQueue actList;  // the world appends
    void removeActList() { actList.clear(); }
    /// Takes up the front action, and those after it for as long as they take no time.
    virtual void actProcess();
    void update(float dt) override;

    /// Stands, unless it is dead or in the middle of something.
    virtual void toWait();
    bool forceWait();  // false when it is dead
    void toMove();
    [[nodiscard]] bool isFireAction() const { return figure_->isFireAction(); }
    virtual void changeDir(int facing);
    /// The stance of battle lasts for a while after the last blow.
    void setBattle(bool on);
    [[nodiscard]] bool isBattle() const { return battleTime_ > 0; }

    // ---- Moving ----

    static constexpr KXPoint kNoTarget{-1, -1};
    MoveData moveData;
    [[nodiscard]] const MoveData& getMoveData() const { return moveData; }
    KXPoint targetPoint = kNoTarget;  // the world steers it there, and stops it exactly on it
    [[nodiscard]] bool hasTargetPoint() const { return targetPoint.x != kNoTarget.x; }
    [[nodiscard]] MoveData* getAttackMove() { return &attackMove_; }

    /// Starts or stops walking; a stop keeps the degree. Other facings than 0 to 3 don't turn it.
    void setMoveData(int facing, bool moving, float degree);
    [[nodiscard]] virtual bool canMove() const { return true; }
    bool inFlight = false;  // dashes or flies, and leaves after-images

    [[nodiscard]] static int getDirFromDegree(int degree);
    [[nodiscard]] static float fixDegree(const KXPoint& from, const KXPoint& to);  // from one point to another
    /// A point far out on the line that leaves `from` at this degree.
    [[nodiscard]] static KXPoint createDesPosition(const KXPoint& from, float degree);
    /// The degree by which somebody at `position` joins that line.
    [[nodiscard]] static float fixMoveDegree(const KXPoint& from, float degree, const KXPoint& position);
    void resetDirection();  // turns to its aim

    // Players alone fly and fall; points are map pixels.
    virtual void playerFlyAction(const KXPoint& /*from*/, const KXPoint& /*to*/) {}
    virtual void playerDropAction(const KXPoint& /*from*/, const KXPoint& /*to*/) {}
    void setFlyNotify(bool on) { flyNotify_ = on; }  // off: the server doesn't hear of the hero's next landing

    // ---- Skills ----

    [[nodiscard]] const Cast& cast() const { return cast_; }
    [[nodiscard]] u32 getSkillNow() const { return cast_.skill; }
    SkillHit awaitedHit;         // what the next projectile shows on it
    std::string channelCaption;  // of a channel or a gathering

    virtual void toAttack();
    /// Charges, or fires at once. A null target keeps the aim.
    virtual void doSkill(const SkillDisplay& display, u32 skill, Unit* target);
    virtual void toSkillFire(u8 kind);
    void startFlySkill();  // launches the skill's projectile, if it has one
    /// The skill is let go with the next tick.
    void endCharge() {
        if (cast_.phase == Cast::kCharging) cast_.time.left = 0;
    }
    /// Whatever ends a cast before its time, or with its channel: it stands again.
    virtual void cancelSkill();
    void cancelChannel();  // nothing while it doesn't channel
    void flySkillBegin() override {}
    void spriteActionEventCall(int) override {}

    // ---- Being hit ----

    void toHurt(bool showAction);
    void addDamageData(const DamagedData& damage);  // one is shown each tick, and none that comes late
    void setPhysicEffect(bool critical) override;
    /// The one way to die: it drops whatever it was doing and lies down, a monster as "config/deadconfig.ini" says. The
    /// killer may be null.
    virtual void toDeath(Unit* killer);
    [[nodiscard]] static const IniSimpleToolA& getDeadConfig();  // read on first use
    virtual void reborn() {}
    virtual void updateShowName() {}

    // ---- Buffs ----

    /// A state whose id the unit has already only renews that one.
    void addBuff(State* state);
    /// Leaves `count` layers; 0 ends the state. Either way its transformation ends.
    void removeBuff(u64 stateId, u32 count);
    [[nodiscard]] State* getStateFromUID(u64 stateId) const;  // null when it has none
    [[nodiscard]] bool isExist(u64 stateId) const;            // as the icon beside its name
    /// Not owned. It hears at once of the states that are there.
    void setBufferListner(BufferListner* listener);
    void removeBufferListner() { buffListener_ = nullptr; }

    /// Shows a monster's model in place of its own figure, until removeAvatar with the same number.
    void changeAvatar(u16 model);
    virtual void removeAvatar(u16 model);
    [[nodiscard]] bool isTransformed() const { return figure_ != ownFigure_; }

    // ---- Effects ----

    void addEffect(u16 effect, int facing, u16 sound);
    void playEffectSound(u32 id) const;
    void setRankUpEffect();
    /// A mark over its head for what it has won; `special` goes before the quality.
    void showItemQuality(int quality, int special);
    void resetZorder();

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] const std::string& getLevelName() const { return levelName_; }
    [[nodiscard]] const std::string& getTitle() const { return title_; }
    [[nodiscard]] int getUnitWType() const { return wType_; }  // a kind of monster, as the server names it
    [[nodiscard]] int getAura() const { return aura_; }
    void setAura(int aura) { aura_ = aura; }
    void setAttackMove(const MoveData& move) { attackMove_ = move; }

    // By rows and columns of tiles: facings 0 and 2 walk along a column, 1 and 3 along a row.
    [[nodiscard]] KXPoint getTargetPositon(u8 tiles) const;
    [[nodiscard]] bool isReached(const KXPoint& tile, int facing) const;
    [[nodiscard]] bool canReach(const KXPoint& tile, int facing) const;
    void fixMovePosition(const KXPoint& tile, int facing);  // onto the nearer edge of the tile's row or column
    void fixPosition(const KXPoint& tile);                  // of both
    void restPosition(const KXPoint& tile);                 // well inside the tile

    void setSkillNow(u32 skill) { cast_.skill = skill; }
    [[nodiscard]] float getChannelTime() const { return cast_.phase == Cast::kChannelling ? cast_.time.left : 0; }
    void setChannelTime(float seconds) { cast_.time.left = seconds; }
    [[nodiscard]] float getChannelTimeMax() const { return cast_.phase == Cast::kChannelling ? cast_.time.total : 0; }
    void setChannelTimeMax(float seconds) { cast_.time.total = seconds; }
    void removeDamageList() { damages_.clear(); }
    [[nodiscard]] static std::string getPhysicEffectPath() { return "v2q/effect/zs_hit/output/effect.xml.bin"; }
    void createSkillElement(const KXPoint& at);                          // its skill's flash, on the map
    void createIncidentalImage(const KXPoint& from, const KXPoint& to);  // a trail of after-images
    void setLvUpEffect();

  protected:
    explicit UnitSprite(SpriteBase* figure);
    void leaveAfterImage(const KXPoint& at, float alpha);
    void leaveAfterImage() { leaveAfterImage(getPosition(), 0.3f); }
    void letGo();
    void showCastEffect(bool withAnimation);
    void resetChannelTime(float seconds);  // 0: the cast is over
    void addFlash(const char* path, const char* animation, int zOrder);
    void removeNameLabel();  // and the buff's icon on it
    /// Kinds: 1 hit, 2 healed, 3 refreshed, else 0.
    virtual void playHitSound(int /*kind*/) {}
    virtual void stateEnded(const State& /*state*/) {}  // the offline prologue tells its scripts
    [[nodiscard]] virtual bool canFly() const { return false; }

    [[nodiscard]] const std::vector<engine::Ref<State>>& states() const { return states_; }

    Cast cast_;
    bool flyNotify_ = true;

  private:
    /// What an action leaves to the rest of the tick.
    enum class Next { NotYet, AtOnce };
    Next takeUp(const ActPack& act);
    void stopAt(const ActPack& act);
    Next walk(const ActPack& act);
    Next walkToStop(const ActPack& act, const KXPoint& stop);
    void steerTo(const KXPoint& point);
    void dash(const ActPack& act);
    void fly(const ActPack& act);
    void attack(const ActPack& act);
    void slideTo(const KXPoint& point, float seconds);
    void callbackMoveSkillAction();
    void snapToRow(int row);
    void snapToColumn(int column);

    void flashWhileHurt();
    void countBattle(float dt);
    void skillCharging(float dt);
    bool resetEffect(u16 sound, u16 effect);
    SkillElement* makeEffect(u16 sound, u16 effect, int facing);
    void showDamage(float dt);
    void dieAsConfigured(int model, Unit* killer);
    void setDeathAnim(int kind);
    void setDeathBack(float seconds, int distance, Unit* killer);
    void removeState(State* state);
    [[nodiscard]] bool wears(u16 model) const { return isTransformed() && model == askedModel_; }
    void endShape(u16 model);

    void countBuffTime(float dt);
    void addBuffIcon(State* state);
    void removeBuffIcon();

    engine::Ref<SpriteBase> figure_;
    const engine::Ref<SpriteBase> ownFigure_;
    u16 askedModel_ = 0;  // of the transformation
    MoveData attackMove_;
    bool dead_ = false;
    float battleTime_ = 0;

    Fifo<DamagedData> damages_;
    int damageSide_ = 0;
    float damageSideTime_ = 0;  // since the burst began
    int hitSoundTicks_ = 0;
    int hurtTicks_ = 0;

    std::vector<engine::Ref<State>> states_;  // the oldest first
    engine::Ref<BufferIcon> buffIcon_;
    BufferListner* buffListener_ = nullptr;

    u16 level_ = 0;
    u32 hp_ = 0;
    u32 maxHp_ = 0;
    u32 mp_ = 0;
    u32 maxMp_ = 0;
    int wType_ = 0;
    int aura_ = 0;
    std::string levelName_;
    std::string unitName_;
    std::string title_;
};
