#pragma once

#include <vector>

#include "kxtek/base/int_types.h"

class NetPackageListener;

/// Hears packets for as long as it lives. As a member of the listener it can't outlive him:
///
///     PackageSubscription replies_{this, {0x2703, 0x2705}};
class PackageSubscription {
  public:
    PackageSubscription(NetPackageListener* listener, std::vector<u16> codes);
    ~PackageSubscription();
    PackageSubscription(const PackageSubscription&) = delete;
    PackageSubscription& operator=(const PackageSubscription&) = delete;

  private:
    NetPackageListener* const listener_;
    const std::vector<u16> codes_;
};
