#pragma once

#include <tuple>

#include "Classes/hud/parts/hud_nodes.h"

/// The tool bar and what comes and goes with it, left of the minimap: the next award, the limited offer, the ring on
/// the activities and the sign of a contest.
class ToolBarArea : public HudPart {
  public:
    using HudPart::HudPart;

    /// Shows the buttons of what the player has unlocked.
    void updateFuncBtnState();
    /// The button of a function that has just been unlocked, if it has one here.
    void addToolBarFuncBtn(int funcId);
    /// The minimap takes all this along when it folds and unfolds.
    void showToolBarBtn(bool show);

    void updateNextAward();
    void updateLimitedBtn();
    void updateFirstChargeState();
    void setCompareButton(float secondsLeft, u64 contestId);

    /// Adds or removes the ring, as the store says.
    void addActivityEffect();
    void isShowActivityEffect(bool show);

  private:
    using Award = std::tuple<u32, u32, u32>;  // kind, level, icon

    [[nodiscard]] TopUIEditNode* bar() const;
    /// A point so far left of the minimap and below the upper edge.
    [[nodiscard]] engine::Point leftOfMap(float left, float down) const;
    [[nodiscard]] float barButtonWidth() const;
    void createAwardBtn();
    void showAwardLevel(bool unlocks);
    void showAwardReached(bool unlocks);
    void createLimitedBtn();
    void updateLimitedNum(float dt);

    ImageButton* nextAwardBtn_ = nullptr;
    Award shownAward_;
    ImageButton* limitedBtn_ = nullptr;
    engine::DigitLabel* limitedTimeLabel_ = nullptr;
};
