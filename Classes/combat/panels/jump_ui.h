#pragma once

#include "Classes/store/lasting.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Darkens the screen for a jump over floors of the tower, opens the panel that tells of it, and when that has closed
/// asks the server for the jump's experience.
class JumpUI : public Panel {
  public:
    static JumpUI* node() { return initPanel(new JumpUI); }
    bool init() override;
    void onExit() override;  // a jump that hasn't finished can begin again

    inline static PerMap<bool> canLeave = false;  // JumpToNext sets it when it closes

  private:
    JumpUI() = default;
    void showShade();
    void showEffect();
    void showDrop();
    void leaveWhenAllowed();

    Timer watch_;
};
