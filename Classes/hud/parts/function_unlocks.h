#pragma once

#include <deque>

#include "Classes/hud/panels/unlock_info.h"
#include "Classes/hud/parts/hud_nodes.h"

/// Plays the notices of unlocked functions, one at a time: a pop-up, and an icon that flies to where the function
/// lives.
class FunctionUnlocks : public HudPart {
  public:
    using HudPart::HudPart;

    // The bodies of the two messages. Each notice is followed by all that is unlocked of its kind.
    void readMenuFunctions(NetDataPackage* package);
    void readToolBarFunctions(NetDataPackage* package);

    void checkFuncBtnState();  // each frame
    [[nodiscard]] bool getFuncUnLockEndState() const { return funcUnLockEnd_; }

  private:
    void funcUnLock();
    void activeFuncUnLock(const sUnLockInfo& notice);
    void callbackUnLockAction(engine::Node* icon);
    [[nodiscard]] engine::Point flightTarget(const sUnLockInfo& notice, const engine::Size& icon) const;
    void finish();

    std::deque<sUnLockInfo> unLockInfoQueue_;  // the first one plays
    bool funcUnLockEnd_ = true;                // none plays
};
