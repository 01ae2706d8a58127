#pragma once

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/ui/kit/attached.h"

/// Hears the replies that open and close stalls, and closes the player's own when its time is up. The HUD has one.
class StallKeeper : public Attached, public NetPackageListener {
  public:
    /// Goes on counting for a stall that is open.
    StallKeeper();

    void onReceived(NetDataPackage* package) override;
    void onRefused(u16 code, u8 result) override;

  private:
    void onEntry(NetDataPackage* package);
    void onOwnStall(NetDataPackage* package);
    void onClosed(NetDataPackage* package);
    void updateStallTime(float dt);
    void shutDownStallTime();

    PackageSubscription replies_;
};
