#pragma once

#include "Classes/hud/panels/hud_panel.h"

/// The offers and activities at the top of the HUD, which decides what is shown of them.
class KXMainToolBar : public HudPanel {
  public:
    static KXMainToolBar* node();  // in the pool; null without its layout
    /// The one made last; null when it has gone.
    [[nodiscard]] static KXMainToolBar* getInstance() { return instance_; }
    ~KXMainToolBar() override;

    [[nodiscard]] engine::Size getToolBarContentSize() const { return layoutSize(); }
    /// How many of activities and welfare are unlocked.
    [[nodiscard]] static int getUnLockAWNums();
    [[nodiscard]] bool isGroupShown() const { return ui["zhankai"].isShown(); }
    /// Hides the group of activity buttons, and the ring that shows with it. False when it wasn't shown.
    bool closeGroup();

  private:
    KXMainToolBar() = default;
    bool init() override;
    void toggleGroup();
    void layOutGroup();
    void onGiftCardSwitch(NetDataPackage* package);

    inline static KXMainToolBar* instance_ = nullptr;

    bool giftCardOffered_ = false;
};
