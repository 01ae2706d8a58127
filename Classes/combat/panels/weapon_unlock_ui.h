#pragma once

#include "Classes/ui/kit/panel.h"

/// The choice of one more kind of weapon, of the three that there are. The first choice can't be dismissed.
class WeaponUnLockUI : public Panel, public OneOfAKind<WeaponUnLockUI> {
  public:
    static WeaponUnLockUI* node() { return initPanel(new WeaponUnLockUI); }
    bool init() override;
    /// Shows what the store says, also anew.
    void initUI();

    void setClosedEvent() override {}

  private:
    WeaponUnLockUI() = default;
    void showFigure(int weapon);
    void showState(int weapon, int state);
    void choose(int buttonNumber);
    void unlockChosen();

    Widget confirmSurface_;
    int chosenWeapon_ = 0;
};
