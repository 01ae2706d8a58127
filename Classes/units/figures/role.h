#pragma once

#include <string>

#include "Classes/units/unit.h"

/// A figure of three sheets, one over the other: body, head and an effect. It plays its action once and then waits.
class Role : public Unit {
  public:
    using Unit::init;
    bool init(u8 head, u8 role);  // starts over with other sheets

    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    static Role* initRole(u8 head, u8 role);  // in the pool

  private:
    void addRole(u8 head, u8 role);
    engine::Ref<FrameEffectNode> addLayer(const std::string& file, const std::string& animation);
    void setCurrentFrame(int action);  // each layer shows its present frame of this action
    // One step of each.
    void toAct();
    void toWait();

    bool actionEnded_ = false;
    engine::Ref<FrameEffectNode> head_;
    engine::Ref<FrameEffectNode> effect_;
};
