#pragma once

#include <string>

#include "Classes/units/move_data.h"
#include "Classes/units/unit.h"

/// The effect of a skill: a glow, a flash, a hit, an aura. It plays once and is gone, or loops as a buff's does. A
/// sheet of five rows has two layers, one of them behind the owner, and a view for each facing.
class SkillElement : public Unit {
  public:
    /// In the pool, and empty until one of the show calls. Owner and listener may be null. The caller adds it to the
    /// owner or to the map.
    static SkillElement* initSkillElement(int facing, Unit* owner, AddSpriteListener* listener);
    ~SkillElement() override;

    /// The sound comes from the unit with this id. 0 for none of either.
    void setShow(u16 sound, u16 effect, u64 unitId);
    void setShowWithPath(const std::string& path, const std::string& name);
    void setIsBuff(bool on) { isBuff_ = on; }
    void setDirection(int facing);
    void setNode2Postion(float x, float y);  // of the front layer
    void setRotation(float degrees) override;

    MoveData moveData;  // of one that the world sends over the ground

    void update(float dt) override;
    void onExit() override;

  private:
    SkillElement(int facing, Unit* owner);
    template <class Load>
    void show(Load load);
    void stepOwnerLayer();
    void removeNode1();
    void end();

    int direction_;
    bool isBuff_ = false;
    bool twoLayers_ = false;
    Unit* const owner_;                        // lives until the show call, at least
    engine::Ref<FrameEffectNode> ownerLayer_;  // a child of the owner; null without one, and when it has ended
};
