#pragma once

#include <vector>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

/// The offers and activities at the top of the HUD, which decides what is shown of them.
class KXMainToolBar : public UIComponent, public UIEditTouchListener, public NetPackageListener {
  public:
    static KXMainToolBar* node();  // in the pool; null without its layout
    /// The one made last; null when it has gone.
    [[nodiscard]] static KXMainToolBar* getInstance() { return instance_; }
    ~KXMainToolBar() override;

    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return surface_; }
    [[nodiscard]] engine::Size getToolBarContentSize() const;
    /// How many of activities and welfare are unlocked.
    [[nodiscard]] static int getUnLockAWNums();
    [[nodiscard]] bool isGroupShown() const;
    /// Hides the group of activity buttons. False when it wasn't shown.
    bool closeGroup();

    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using UIEditTouchListener::onTouchInUE;
    void onReceived(NetDataPackage* package) override;

  private:
    KXMainToolBar();
    bool init() override;
    void toggleGroup();
    void layOutGroup();
    void onGiftCardSwitch(NetDataPackage* package);

    inline static KXMainToolBar* instance_ = nullptr;

    TopUIEditNode* surface_ = nullptr;  // a child
    std::vector<RedPointHost> redPoints_;
    RedPointHost giftCardPoint_;
    PackageSubscription replies_;
    bool giftCardOffered_ = false;
};
