#pragma once

#include <optional>

#include "Classes/combat/act_pack.h"
#include "Classes/units/unit.h"

class SkillFast;

/// A route of the hero: to a point of the map, or after a unit until that is within reach. Points are map pixels.
class FollowTarget {
  public:
    explicit FollowTarget(Unit* target = nullptr, float reach = 0) : stopDistance(reach), target_(target) {}

    [[nodiscard]] Unit* getTarget() const { return target_.get(); }  // null on the way to a point
    void setTarget(Unit* target) { target_ = target; }
    /// Whether the target is within the unit's reach, or there is none.
    [[nodiscard]] bool doFollowTarget(const Unit& unit) const;
    /// The skill to use on arrival, and its range. Null: none, and a reach of 50 tiles.
    void setSkillFast(const SkillFast* skill);

    void removeAllRoots() { steps.clear(); }
    void planAnew() {
        steps.clear();
        replanTimer = 0;
    }
    /// Asked in each tick of a walk at that speed: whether he has been where he is for ten of them.
    [[nodiscard]] bool getsNowhere(const KXPoint& at, s16 speed);
    /// Plans a way round the walls to the target, if there are no steps left and it is time to. False if not.
    bool isNeedAStar(const KXPoint& from);
    void caculateAllRoots(const KXPoint& from);

    /// Appends the corners of a way round the walls, which ends a tile short; nothing when there is no way.
    static void createSmoothRoots(ActQueue& steps, const KXPoint& from, const KXPoint& to);
    /// Appends a last step.
    static void createRoots(ActQueue& steps, const KXPoint& point);
    [[nodiscard]] static float caculateDegreeFromPosition(const KXPoint& from, const KXPoint& to);

    static constexpr float kReplanTime = 2;  // seconds

    ActQueue steps;
    std::optional<u32> skillId;  // none: he talks to the target, or gathers it
    float stopDistance;
    float replanTimer = 0;
    bool isSuperseded = false;  // he only walks on until the way to another place comes
    KXPoint plannedAnewAt;      // he was taken off his way there, or didn't get on
    KXPoint nextPoint;

    // Only kept: nothing in the game calls this.
    /// Into `nextPoint`: the first tile of a way of three or more tiles to the target.
    void caculateNextPosition(const KXPoint& tile);

  private:
    engine::Ref<Unit> target_;
    KXPoint lastPlace_;  // that he got to
    int ticksThere_ = 0;
};
