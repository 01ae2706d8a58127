#pragma once

#include <functional>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/ui/kit/question.h"

/// Keeps the hero's team as the server tells it, and asks the player what the team asks of him.
class TeamMessages final : public NetPackageListener {
  public:
    /// `changed` is called when the team has to be shown anew.
    explicit TeamMessages(std::function<void()> changed);

    void askToLeave();

    void onReceived(NetDataPackage* package) override;

  private:
    void onSummons(NetDataPackage& package);

    std::function<void()> changed_;
    PackageSubscription subscription_;
    OneQuestion leaving_;
};
