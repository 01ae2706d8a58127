#pragma once

#include <memory>
#include <string>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/store/user_update_listener.h"

namespace engine {
class DigitLabel;
}  // namespace engine
class BuffLists;
class CastBars;
class PkSelector;
class VitalBar;

/// The hero's portrait in the corner of the HUD: who he is, his HP and MP, potions, money, PK mode and buffs. It also
/// shows the bar of what he charges, channels or gathers.
class TouchHeroIcon : public HudPanel, public UserUpdateListener {
  public:
    static TouchHeroIcon* node();  // in the pool; null without its layout or a hero
    ~TouchHeroIcon() override;

    /// The middle of the portrait's frame, a world point.
    [[nodiscard]] engine::Point frameCentre() const;

    void updateHPMP();
    // The bar goes to the new value at once; behind it, what was lost drains away.
    void updateHPEffect(s64 before, s64 now);
    void updateMPEffect(s64 before, s64 now);
    void showHPEffect();
    void showMPEffect();
    void updateHPMPNums();  // how many potions the bag holds
    // The sweep over a potion that cools down.
    void updateHPCD();
    void updateMPCD();

    void updateRoleHeadAnim();
    /// Counts the combat power up from `shown` to that of the last attributes.
    void updateHeroIconStrength(int shown);
    [[nodiscard]] engine::DigitLabel* getLabelAtlasStrength() const { return powerDigits_; }
    void updateMoneyPanel();
    void updateMoney(int amount) override;
    void updateDiamond(int amount) override;
    void updateCrystal(int amount) override;

    /// Shows the PK mode that this map allows, with its warning.
    void changePkMode();
    /// Shows the stored PK mode.
    void showPkMode();
    void setTeamExitShow(bool visible);

    /// Asks for the random buffs again while their list is open.
    void resetBuffListBtnState();

    /// The next function panel tells how to fill a quick slot.
    void setFuncPanelFromCustomFlag() { fromQuickSlot_ = true; }

    /// The widget may be null.
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using HudPanel::onTouchInUE;
    void update(float dt) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] engine::Point getPostStartPosition() const;
    void updateFirstChargeState();
    static void sendOpenRoleBag();

  private:
    TouchHeroIcon();
    bool init() override;
    /// What only messages tell is read from the store in each frame: a new map's portrait shows what the last one did.
    void followStore();
    void setPauseEscortVisible(bool visible);
    void addDigits();
    void updateLevel();
    void updateRoleHeadStrengthTick(float dt);
    void playHpLessSound(float dt);
    void takeTaps();
    void switchAutoFight(Widget button);
    void openFuncPanel();

    // Its own nodes.
    engine::DigitLabel* powerDigits_ = nullptr;
    engine::Node* head_ = nullptr;  // null without its animation

    std::unique_ptr<VitalBar> hp_;
    std::unique_ptr<VitalBar> mp_;
    std::unique_ptr<PkSelector> pk_;
    std::unique_ptr<BuffLists> buffs_;
    std::unique_ptr<CastBars> castBars_;
    s64 shownPower_ = 0;
    int shownLevel_ = -1;
    bool lowSoundOn_ = false;
    bool pauseEscortShown_ = false;
    bool fromQuickSlot_ = false;
};
