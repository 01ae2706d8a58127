#pragma once

#include <string>

#include "Classes/ui/text/cc_node_rgb.h"

/// One change of the combat power: its digits roll and settle from left to right, an arrow slides in, and all drifts
/// away. Then it hands itself back to FightingCapactionDate.
class FightingCapactionUI : public CCNodeRGB {
  public:
    static FightingCapactionUI* create(int change);  // in the pool

    // Only kept: nothing in the game calls this.
    /// The digits that have settled.
    [[nodiscard]] const std::string& settled() const { return settled_; }

  private:
    explicit FightingCapactionUI(int change);
    void addBacking();
    void rollDigits();
    void finish(engine::Node* slot);
    void upordown();
    void pushUP();
    void removeUI();

    const bool rising_;
    const std::string digits_;
    std::string settled_;
    float digitWidth_ = 0;
};
