#pragma once

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

namespace engine {
class Label;
}  // namespace engine

/// A button under the minimap that is there while notices wait, with their number.
class KXNotifyToolBar : public UIComponent, public UIEditTouchListener, public NetPackageListener {
  public:
    static KXNotifyToolBar* node();  // in the pool; null without its layout
    /// The one made last; null when it has gone.
    [[nodiscard]] static KXNotifyToolBar* getInstance() { return instance_; }
    ~KXNotifyToolBar() override;

    [[nodiscard]] engine::Size getNotifyToolBarContentSize() const;

    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using UIEditTouchListener::onTouchInUE;
    void onReceived(NetDataPackage* package) override;

  private:
    KXNotifyToolBar();
    bool init() override;
    void showCount();
    void addBadge();

    inline static KXNotifyToolBar* instance_ = nullptr;

    // Its own nodes.
    TopUIEditNode* surface_ = nullptr;
    engine::Label* countLabel_ = nullptr;  // null until there was something to count
    PackageSubscription notices_;
};
