#pragma once

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

/// What towns have in place of the skill buttons: shortcuts to the stalls, the auction house and meditation.
class KXFastActivityPanel : public UIComponent, public UIEditTouchListener, public NetPackageListener {
  public:
    static KXFastActivityPanel* node();  // in the pool; null without its layout
    /// The one made last; null when it has gone.
    [[nodiscard]] static KXFastActivityPanel* getInstance() { return instance_; }
    ~KXFastActivityPanel() override;

    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return surface_; }

    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using UIEditTouchListener::onTouchInUE;
    void onReceived(NetDataPackage* package) override;

  private:
    KXFastActivityPanel();
    bool init() override;
    void showFace(const std::string& face);
    void onSitReply(NetDataPackage* package);

    inline static KXFastActivityPanel* instance_ = nullptr;

    TopUIEditNode* surface_ = nullptr;  // a child
    RedPointHost meditatePoint_;
    RedPointHost resumePoint_;
    PackageSubscription replies_;
};
