#pragma once

#include <functional>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "VarskMobileCom/Ui/base_ui/action.h"

/// Keeps the hero's team as the server tells it, and asks the player what the team asks of him.
class TeamMessages : public NetPackageListener, public ActionListener {
  public:
    /// `changed` is called when the team has to be shown anew.
    explicit TeamMessages(std::function<void()> changed);
    virtual ~TeamMessages();

    void askToLeave();

    void onReceived(NetDataPackage* package) override;
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    void onSummons(NetDataPackage& package);

    std::function<void()> changed_;
    PackageSubscription subscription_;
    u16 summonMapId_ = 0;
};
