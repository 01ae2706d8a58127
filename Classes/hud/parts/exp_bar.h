#pragma once

#include "Classes/hud/parts/exp_roll.h"
#include "Classes/hud/parts/hud_nodes.h"

/// The hero's experience along the lower edge. It rolls to a reward with a star on its edge; after that of a task the
/// hero goes on to his first one.
class ExpBar : public HudPart {
  public:
    using HudPart::HudPart;

    void build();
    /// What the hero has, unless the bar rolls or he waits to meditate.
    void showAtOnce();
    void roll(s64 from, s64 to);
    void setExpProgressState(bool on) { expProgressState_ = on; }

    [[nodiscard]] static TopUIEditNode* createExpPanel();

    // Null without the layout.
    TopUIEditNode* expPanel = nullptr;
    engine::ProgressTimer* mainExpProgress = nullptr;

  private:
    void expValueChangeTick(float dt);
    void showRolled();
    void endRoll();

    ExpRoll roll_;
    engine::Node* expStarNode_ = nullptr;  // on the surface while it rolls
    bool expProgressState_ = false;        // it rolls
};
