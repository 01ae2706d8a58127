#pragma once

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"

/// The server's messages that the HUD hears for as long as it lives. Those that come by way of the world stand in its
/// source file too.
class HudMessages : public HudPart, public NetPackageListener {
  public:
    explicit HudMessages(MainUI& hud);

    void onReceived(NetDataPackage* package) override;
    void onRefused(u16 code, u8 result) override;

  private:
    PackageSubscription messages_;
};
