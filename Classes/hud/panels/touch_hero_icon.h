#pragma once

#include <memory>
#include <string>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/store/user_update_listener.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "kxtek/ui/node.h"

namespace engine {
class DigitLabel;
}  // namespace engine
class BuffLists;
class CastBars;
class PkSelector;
class VitalBar;

/// The hero's portrait in the corner of the HUD: who he is, his HP and MP, potions, money, PK mode and buffs. It also
/// shows the bar of what he charges, channels or gathers.
class TouchHeroIcon : public KXNode,
                      public UIEditTouchListener,
                      public NetPackageListener,
                      public UserUpdateListener,
                      public ActionListener {
  public:
    static TouchHeroIcon* node();  // in the pool; null without its layout or a hero
    ~TouchHeroIcon() override;

    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return surface_; }
    [[nodiscard]] engine::Point getPostStartPosition() const;
    /// The middle of the portrait's frame, a world point.
    [[nodiscard]] engine::Point frameCentre() const;

    void updateHPMP();
    // The bar goes to the new value at once; behind it, what was lost drains away.
    void updateHPEffect(s64 before, s64 now);
    void updateMPEffect(s64 before, s64 now);
    void showHPEffect();
    void showMPEffect();
    // The potions: how many the bag holds, and their cool-down.
    void updateHPMPNums();
    void updateHPCD(float seconds);
    void updateMPCD(float seconds);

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
    void updateFirstChargeState();
    void setPauseEscortVisible(bool visible);
    void setTeamExitShow(bool visible);

    /// The turning frame on the buff button.
    void updateBuffListEffect(bool on);
    /// Asks for the random buffs again while their list is open.
    void resetBuffListBtnState();

    /// The next function panel tells how to fill a quick slot.
    void setFuncPanelFromCustomFlag() { fromQuickSlot_ = true; }
    static void sendOpenRoleBag();

    /// The widget may be null.
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using UIEditTouchListener::onTouchInUE;
    void onReceived(NetDataPackage* package) override;
    void itemAction(UIComponent* source, ActionEvent* event) override;
    void update(float dt) override;

  private:
    TouchHeroIcon();
    bool init() override;
    void addDigits();
    void updateLevel();
    void updateRoleHeadStrengthTick(float dt);
    void playHpLessSound(float dt);
    void touchedOnline(const std::string& name);
    void openFuncPanel();

    // Its own nodes.
    TopUIEditNode* surface_ = nullptr;
    engine::DigitLabel* powerDigits_ = nullptr;
    engine::Node* head_ = nullptr;  // null without its animation

    std::unique_ptr<VitalBar> hp_;
    std::unique_ptr<VitalBar> mp_;
    std::unique_ptr<PkSelector> pk_;
    std::unique_ptr<BuffLists> buffs_;
    std::unique_ptr<CastBars> castBars_;
    RedPointHost redPoint_;
    PackageSubscription replies_;
    s64 shownPower_ = 0;
    int shownLevel_ = -1;
    bool lowSoundOn_ = false;
    bool fromQuickSlot_ = false;
};
