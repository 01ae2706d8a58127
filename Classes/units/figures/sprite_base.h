#pragma once

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"
#include "kxtek/ui/node.h"

class FrameEffectNode;

// What follows an action's last frame, if not another action.
constexpr int kLoop = -1;
constexpr int kStay = -2;

/// The unit behind a figure hears of its frames. It may do anything to the figure in these calls, even remove it.
class PlayerSpriteListner {
  public:
    enum Event {
        kAttackEnded = 1,
        kHit = 2,  // on several frames of one attack
        kAttackBack = 4,
        kSecondHit = 5,  // of the other form of attack
        kAfterImage = 6,
        kFootstep = 8,
    };
    virtual void flySkillBegin() = 0;  // a projectile leaves now
    virtual void spriteActionEventCall(int event) = 0;

  protected:
    ~PlayerSpriteListner() = default;
};

class MonsterSpriteListner {
  public:
    enum Event { kMoving = 1 };
    virtual void monsterActionEventCall(int event) = 0;

  protected:
    ~MonsterSpriteListner() = default;
};

/// The figure of a unit: commands in, animations and events out. What a command does while another action plays is up
/// to each kind of figure. Facings are 0 up right, 1 up left, 2 down left, 3 down right; others are ignored.
///
/// A unit steps its figure with doing(); one that stands alone steps itself after startDoingSchdu().
class SpriteBase : public KXNode {
  public:
    ~SpriteBase() override;

    // Not owned; null for none.
    [[nodiscard]] virtual PlayerSpriteListner* getPlayerSpriteListner() const { return playerListener_; }
    virtual void setPlayerSpriteListner(PlayerSpriteListner* listener) { playerListener_ = listener; }
    [[nodiscard]] virtual MonsterSpriteListner* getMonsterSpriteListner() const { return monsterListener_; }
    virtual void setMonsterSpriteListner(MonsterSpriteListner* listener) { monsterListener_ = listener; }

    /// The same figure as it stands now, in the pool; null for kinds that can't be copied.
    [[nodiscard]] virtual SpriteBase* copySpriteSelf() { return nullptr; }

    // One step of an animation, and what is played.
    virtual void doing(float dt) = 0;
    void startDoingSchdu(float interval);  // seconds a step
    virtual void setAction(int action) = 0;
    virtual void changeDir(int facing) = 0;
    [[nodiscard]] int getDirection() const { return facing_; }

    virtual void toWait() = 0;
    virtual void setWatting() = 0;  // whatever it does now
    virtual void setWalk() = 0;
    virtual void setAttackWalk() { setWalk(); }
    virtual void setSitting() = 0;
    virtual void setAttackWait() = 0;
    virtual void setBattle(bool on) = 0;
    virtual void battleToWait() = 0;
    virtual void setAttackAction() = 0;
    /// The sound that goes with it, 0 for none. Kinds are 0 for a plain attack, then 1 to 5.
    virtual u32 setSkillFireAction(u8 kind, u32 skill) = 0;
    virtual void toCharger() = 0;
    virtual void toChannel() = 0;
    virtual void toUseItemAction() = 0;
    virtual void toHurt() = 0;
    virtual void stopFly() {}
    virtual void toDead() = 0;
    virtual void toDeadFly() = 0;
    virtual void setDeath() {}  // dead at once, without dying
    virtual void reborn() = 0;

    [[nodiscard]] virtual bool isWaiting() const = 0;
    [[nodiscard]] virtual bool isMoveAction() const { return false; }
    [[nodiscard]] virtual bool isFireAction() const = 0;  // an attack or a skill
    [[nodiscard]] virtual bool canStopAction() const = 0;
    [[nodiscard]] virtual bool isCanAttack() const = 0;
    [[nodiscard]] virtual u32 getDefaultSoundFromAction(u32 action) const = 0;

    [[nodiscard]] virtual bool getIsUser() const { return isUser_; }
    virtual void setIsUser(bool on) { isUser_ = on; }  // the local hero's
    virtual void setAlpha(float alpha);
    virtual void setColor(float r, float g, float b, float a);  // as FrameEffectNode::setColor
    /// How far the figure stands above or below its place, for what is shown around it.
    [[nodiscard]] virtual int getOffsetY() const { return 0; }
    /// The animation that everything else follows; null for a figure that hasn't been built.
    [[nodiscard]] FrameEffectNode* getMasterNode() const;

    // Only kept: nothing in the game calls this.
    virtual void toAttackBack() { toHurt(); }

  protected:
    SpriteBase();

    engine::Ref<FrameEffectNode> master_;
    int facing_ = 0;

  private:
    PlayerSpriteListner* playerListener_ = nullptr;
    MonsterSpriteListner* monsterListener_ = nullptr;
    bool isUser_ = false;
};
