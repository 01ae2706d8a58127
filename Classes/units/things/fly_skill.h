#pragma once

#include <optional>
#include <string>

#include "Classes/combat/act_pack.h"
#include "Classes/units/move_data.h"
#include "Classes/units/unit.h"

class IniSimpleToolA;
class SkillElement;

/// A projectile. It follows its aim, shows the hit there and is gone; also when its aim goes first.
class FlySkill : public Unit {
  public:
    /// In the pool, at the caster's place. Effect 0 flies unseen; without a target it goes with its first tick.
    static FlySkill* initFlySkill(Unit* from, Unit* to, u32 skillId, u32 effect, u32 sound);
    ~FlySkill() override;
    /// Speed and turning by effect: "config/skillconfig.ini", read on first use.
    [[nodiscard]] static const IniSimpleToolA& getFlyConfig();

    MoveData moveData;
    [[nodiscard]] u32 getSkillId() const { return skillId_; }
    [[nodiscard]] bool haveTarget() const;
    /// It goes when it leaves this part of the map.
    void setShowRect(float x, float y, float width, float height) { bounds_ = {x, y, width, height}; }
    /// The hit that the server has reported meanwhile.
    void setTargetEffect(const SkillHit& hit) { hit_ = hit; }

    /// Whether it passes its target on the way to `next`.
    [[nodiscard]] bool checkMove(const KXPoint& next) const;
    void doEffect();
    void doRemove();
    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    void setShow(const std::string& name, const std::string& animation);  // an effect's folder, and its animation

  private:
    FlySkill(const KXPoint& from, u32 skillId);
    void setConfig(u32 effect);  // its speed, and whether it turns
    void showEffect(u32 effect);
    void caculateDir();
    [[nodiscard]] bool checkInBound() const;
    [[nodiscard]] bool checkCollistion() const;

    u32 skillId_;
    engine::Rect bounds_;
    engine::Ref<SkillElement> flyEffect_;
    bool rotate_ = false;
    std::optional<SkillHit> hit_;
};
