#pragma once

#include <vector>

#include "Classes/shop/recharge/payment.h"

class NetDataPackage;

struct RewardItems_Recharge {
    void read(NetDataPackage* package);

    u32 uid = 0;
    u32 itemId = 0;  // its icon
    u16 count = 0;
    s8 quality = 0;
    u8 isNew = 0;
};

/// A tier of the recharge window.
struct RechargeItems : Product {
    void read(NetDataPackage* package);
    /// It has nothing to show but its price.
    [[nodiscard]] bool isMasked() const { return offerFlag == 0 && rewards.empty() && !limited; }

    u32 discount = 0;  // percent
    u8 offerFlag = 0;
    u8 recommended = 0;
    std::vector<RewardItems_Recharge> rewards;
};
