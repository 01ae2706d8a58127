#pragma once

class TeamTaskTipUI;
class TouchWheel;

/// The HUD: what is always on the screen of the running game.
class MainUI {
  public:
    /// Darkens what lies behind panels, or clears it.
    virtual void moveBKAdaptation(bool show) = 0;
    bool backdropShown = false;  // as that left it
    /// The dim picture behind the main function panel.
    virtual void bkFadeAction(bool show) = 0;
    [[nodiscard]] TouchWheel* getTouchWheel() const { return touchWheel_; }  // null for none
    /// Null while there is no HUD.
    [[nodiscard]] static TeamTaskTipUI* getTeamInstance() { return teamTaskTip_; }

  protected:
    ~MainUI() = default;
    TouchWheel* touchWheel_ = nullptr;
    inline static TeamTaskTipUI* teamTaskTip_ = nullptr;
};
