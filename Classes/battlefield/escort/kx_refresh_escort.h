#pragma once

#include "Classes/ui/kit/panel.h"

class EscortRefreashInfo;

/// The player's cart and the multiplier of its pay, which he may roll anew.
class KXRefreshEscort : public Panel {
  public:
    static KXRefreshEscort* create() { return initPanel(new KXRefreshEscort); }

    bool init() override;
    /// Unless it is the first, the multiplier pushes the former one out.
    void updateUI(const EscortRefreashInfo& offer, bool first);

  private:
    void updateEnd();
    void onRolled(NetDataPackage* package);

    // In the canvas "bl".
    Widget shown_;
    Widget sliding_;
};
