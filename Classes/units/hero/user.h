#pragma once

#include <array>
#include <functional>
#include <memory>

#include "Classes/combat/game_result.h"
#include "Classes/units/actors/player.h"

class Fast;
class FollowTarget;
class InteractMetiral;
class SkillFast;

/// The local hero: the one unit whose moves and skills begin on this device. It tells the server of them.
class User : public Player {
  public:
    static User* initUser();  // in the pool
    User();
    ~User() override;

    [[nodiscard]] s64 getExp() const { return exp_; }
    void setExp(s64 exp) { exp_ = exp; }
    [[nodiscard]] s64 getMaxExp() const { return maxExp_; }  // of the next level
    void setMaxExp(s64 exp) { maxExp_ = exp; }
    [[nodiscard]] u32 getPower() const { return power_; }
    void setPower(u32 power) { power_ = power; }
    [[nodiscard]] u32 getMaxPower() const { return maxPower_; }
    void setMaxPower(u32 power) { maxPower_ = power; }
    s16 mapId = 0;
    float speedFactor = 0;  // of his weapon
    bool inPlot = false;    // a story moves him: the server doesn't hear of it

    void update(float dt) override;
    void updateSelf(float dt) override;  // sends what waits
    using Player::updateSelf;
    void actProcess() override;
    void onExit() override;
    /// The unit leaves the map: he no longer chases or gathers it.
    void forgetUnit(const Unit* unit);

    // ---- What he may do ----

    /// What the server forbids now. What he is doing of it ends.
    void setARL(u32 stateFlags);
    /// Why the player can't lead him. Each reason ends by itself.
    enum Reason : u8 { kGathers = 1, kFalls = 2, kScript = 4, kUnlocks = 8 };
    /// Ends a chase, and where the wheel leads him; a run goes on.
    void hold(Reason reason);
    using Player::release;  // the reference
    void release(Reason reason) { holds_ &= static_cast<u8>(~reason); }
    [[nodiscard]] bool getUnControl() const { return holds_ != 0; }
    [[nodiscard]] bool canControl() const;
    [[nodiscard]] bool canMove() const override;
    [[nodiscard]] GameResult checkCanSkill() const;
    void stopUserAction();  // stands, and drops his routes
    /// Before frames that come late, if at all: he stands, and the server hears so. His routes go on with the next one.
    void pause();
    [[nodiscard]] bool userPVPProtect() const { return isProtectedBy(kPvpProtection); }
    [[nodiscard]] bool userSealPVPProtect() const { return isProtectedBy(kSealProtection); }
    [[nodiscard]] bool userReviveProtect() const { return isProtectedBy(kReviveProtection); }
    /// What stands between him and a fight with a unit: the first that applies. From ItIsProtected on it is a foe whom
    /// he can aim at.
    enum class Fight : u8 { NoFoe, ItIsDead, CannotBeChosen, ItIsProtected, HeroIsProtected, Fair };
    [[nodiscard]] Fight fightWith(const Unit& unit) const;

    // ---- His aim ----

    void setTargetListner(TargetListner* listener) { targetListener_ = listener; }  // not owned
    [[nodiscard]] TargetListner* getTargetListner() const { return targetListener_; }
    void setAim(Unit* unit) override;
    void removeAim() override;  // ends a chase too
    /// The server sends a unit anew. If he aims at it, he goes on with the one that has taken its place.
    void keepAimWhile(u64 unitId, const std::function<void()>& replaceUnit);
    void changeDirToAim();
    void updateSelectEff() override;
    using Player::toDeath;
    void toDeath(Unit* killer) override;
    bool followSet = false;  // the player chose the aim: a nearer enemy doesn't replace it

    // ---- Quick slots and skills ----

    using FastBar = std::array<engine::Ref<Fast>, 24>;
    enum Slot { kWarSpiritSlot = 9, kComboSlot = 22, kPlainAttackSlot = 23 };
    /// The player store's own quick slots: the hero works on them, and they outlive him.
    void setAllFast(FastBar* slots);
    [[nodiscard]] Fast* getFast(unsigned slot) const;            // null only for a number that is no slot
    [[nodiscard]] SkillFast* getSkillFast(unsigned slot) const;  // null when it holds no skill
    [[nodiscard]] SkillFast* findSkillFast(u32 skillId) const;   // null when no slot holds it
    [[nodiscard]] bool isOnSlot(const SkillFast& skill, Slot slot) const;
    /// Null empties the slot. A number that is no slot changes nothing.
    void changeFast(engine::Ref<Fast> fast, unsigned slot);
    void setFastChangeListner(FastChangeListner* listener) { fastListener_ = listener; }  // not owned
    [[nodiscard]] FastChangeListner* getFastChangeListner() const { return fastListener_; }
    /// Mode 0 starts the slot's cool-down, mode 1 ends it.
    void upDateCoolDown(unsigned slot, int mode, float seconds);
    void finishCoolDown(u32 id);
    [[nodiscard]] GameResult isUsable(const SkillFast* skill) const;

    enum CastResult { kCast = 0, kRefused = 1, kIsProtected = 2, kMustStand = 3 };
    /// Casts from where he stands; the server hears of it with the next frame.
    CastResult doSkillFast(SkillFast* skill);
    void preAttack(u32 skill, u64 target);
    void cancelSkill() override;
    bool doNextAttack() override;
    [[nodiscard]] bool isCastingAt(u64 unitId) const { return cast_.phase != Cast::kOver && cast_.targetId == unitId; }
    /// The server has refused his last cast: its slot shows again what it showed before.
    void giveBackCoolDown();
    void spriteActionEventCall(int event) override;

    // ---- Gathering ----

    /// Null only ends what he gathers.
    void setGathering(InteractMetiral* material);
    void breakGathering();  // and he is his own master again
    void stopCollecting();
    /// What he keeps gathering, also from one piece to the next; null once he has stopped, for whatever reason.
    [[nodiscard]] InteractMetiral* getGatherTarget() const { return gatherTarget_.get(); }
    /// He has begun to gather something that is still there, and the server may yet say what has come of it. That is so
    /// whatever he has tapped since, for three seconds after his bar at most.
    [[nodiscard]] bool awaitsYield() const;
    void yieldHasCome();
    Timed gather;
    int gatherKind = 0;       // see InteractMetiral::Kind
    bool gatherDone = false;  // the last gathering took all its time

    // ---- Walking ----

    enum MoveState : s8 { kTurns = 0, kMoves = 1, kStands = 2 };
    /// By the player, and not by a way that he follows.
    [[nodiscard]] bool isSteered() const { return moveData.moving && !isAutoRunning() && !isFollowTarget(); }
    /// The world has moved him a step.
    void move(float dt);
    void toWait() override;
    void changeDir(int facing) override;
    /// Notes what the server is to hear with the next frame: a new place at most twice a second.
    void preSendPos(const KXPoint& position, int facing, MoveState state, s16 speed);
    void sendMove(MoveState state) const;  // where he is now, at once
    u16 sentDirection = 0;
    s16 sentSpeed = 0;

    /// An exit there whose land lacks its packs lets him leave it first: its download may have failed and led him back.
    void enterMap(const KXPoint& place);
    /// Whether an exit holds him: there he stops, asks for the next map and waits for the answer. He asks as he comes
    /// to it, or when forced.
    bool checkMapChange(bool force);
    /// His run is over, and he walks as he likes. That exit doesn't ask again before he has left it, or a run leads
    /// through it.
    void mapChangeRefused();
    void forgetMapChange() { mapChange_ = MapChange::NotAsked; }

    // Kept for the world's move step.
    bool worldMoveMark = false;  // he has moved since the world last looked for an aim
    bool flyPointLock = false;   // he came onto the map on a fly point
    bool flyPointArmed = false;  // he has been away from all of them since the last flight
    [[nodiscard]] bool isLanding() const { return landing_ > 0; }  // from a flight: he runs on in a moment

    /// Whoever ends his sitting, he stands up and may walk again.
    void endMeditation();

    /// He isn't where his run has led him, or gets nowhere: a new way to its end. Without one the run ends, and so it
    /// does when that happens at the same place again. In the air he keeps his steps.
    void planAnew();

    void playerDropAction(const KXPoint& from, const KXPoint& to) override;
    void reborn() override;

    // ---- Chasing ----

    /// In place of any route that he has.
    void setFollow(std::unique_ptr<FollowTarget> route);
    void cancelFollow();
    [[nodiscard]] FollowTarget* getFollow() const { return follow_.get(); }
    [[nodiscard]] bool isFollowTarget() const { return follow_ != nullptr; }

    // ---- Running by himself ----

    // errands.h says why, and where to.

    /// With `show` the route is for his errand, and a sign stands over his head; without, it is a mere walk in place of
    /// that. Null only stops him. Who meditates or runs a stall is warned instead, and has no errand any more.
    void setAutoRun(std::unique_ptr<FollowTarget> route, bool show);
    void cancelAutoRun();  // with the errand
    void endRoute();
    [[nodiscard]] FollowTarget* getAutoRun() const { return autoRun_.get(); }
    [[nodiscard]] bool isAutoRunning() const { return autoRun_ != nullptr; }
    void showAutoRunEffect(bool show);  // the sign; who follows his leader keeps it
    [[nodiscard]] bool showsAutoRunSign() const;

    // ---- Arrows at his feet ----

    bool showGuide();                    // to the next place of the story; false when there is none
    void showGuideToBiaoche(bool show);  // to his cart
    void resetTimeGuideToBiaoche() { escortGuideTime_ = 5; }
    float guideInterval = 0.5f;  // seconds that he stands before the arrow comes

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] u8 getPowerProportion() const;  // percent
    [[nodiscard]] bool isPowerFull() const { return maxPower_ != 0 && power_ == maxPower_; }
    [[nodiscard]] GameResult checkCanItem() const;
    [[nodiscard]] State* getStateFromID(u32 kindId) const;  // null when he has no such buff
    [[nodiscard]] bool findStateFromID(u32 kindId) const { return getStateFromID(kindId) != nullptr; }
    [[nodiscard]] FastBar* getAllFast() const { return fastSlots_; }
    [[nodiscard]] static bool isAvaible(const Fast* fast);
    void setSkillType(int type);  // a plain attack puts him into battle
    void setSkillDelay(float seconds) { skillDelay_ = seconds; }
    void soulEffect();

  protected:
    virtual void processSendPos();
    virtual void processSendSkill();
    void userSkillCD(float dt);
    void stateEnded(const State& state) override;
    void callbackPlayerFlyAction() override;
    void callbackPlayerDropAction() override;

    u32 pendingSkillId_ = 0;  // 0: none
    u64 pendingSkillTarget_ = 0;

  private:
    enum Restriction { kNoMoves = 0, kSilenced = 2, kStunned = 3, kNoItems = 4, kUnheard = 8 };  // bits
    [[nodiscard]] bool isRestricted(Restriction bit) const { return stateFlags_ >> bit & 1; }
    [[nodiscard]] bool isProtectedBy(Protection reason) const { return !canPK() && (getPVPFlag() & reason); }
    [[nodiscard]] bool isStanding() const { return !moveData.moving && !isFireAction(); }
    [[nodiscard]] bool mayWalk() const;
    void halt();
    [[nodiscard]] bool obeysWheel() const;
    enum class MapChange : u8 { NotAsked, Awaited, Refused, LacksFiles };

    [[nodiscard]] std::span<const engine::Ref<Fast>> slots() const;
    void coolDownAll();
    [[nodiscard]] u64 targetOf(const SkillFast& skill) const;
    void countGathering(float dt);
    void endGatherTime();

    [[nodiscard]] bool mayAskForMap() const;
    void askForMap(u16 map);
    void commandListProcess(FollowTarget& route);
    void finishRoute();
    void atEndOfSteps();
    void doFollowTarget();
    void approachTarget();
    void interactWithAim();
    [[nodiscard]] bool castOnArrival();

    void addAutoRunSign();
    void removeAutoRunSign();
    void updateArrows(float dt);
    void pointArrow(int tag, const KXPoint& at);

    /// What has changed since the server last heard of him.
    struct Unsent {
        bool positionChanged = false;
        bool directionChanged = false;
        bool stateChanged = false;
    } unsent_;
    KXPoint lastSentPosition_;
    MoveState moveState_ = kStands;
    MoveState lastSentState_ = kStands;
    float sinceMoveSend_ = 0;
    bool inExitZone_ = false;
    MapChange mapChange_ = MapChange::NotAsked;
    float mapChangeWait_ = 0;  // seconds
    u32 stateFlags_ = 0;
    u8 holds_ = 0;         // reasons
    float landing_ = 0;    // seconds
    float yieldWait_ = 0;  // seconds that he stands for what he has gathered

    std::unique_ptr<FollowTarget> follow_;
    std::unique_ptr<FollowTarget> autoRun_;
    TargetListner* targetListener_ = nullptr;
    FastChangeListner* fastListener_ = nullptr;
    FastBar* fastSlots_ = nullptr;
    engine::Ref<InteractMetiral> gatherTarget_;
    engine::Ref<InteractMetiral> yielding_;  // see awaitsYield
    float skillDelay_ = 0;

    float guideTime_ = guideInterval;
    bool guideShown_ = true;
    KXPoint guidePoint_;
    float escortGuideTime_ = -1;

    s64 exp_ = 0;
    s64 maxExp_ = 0;
    u32 power_ = 0;
    u32 maxPower_ = 0;
};
