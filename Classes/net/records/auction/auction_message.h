#pragma once

#include <vector>

#include "Classes/net/records/auction/auction_item.h"

/// Everything that is up for auction.
struct AuctionMessage {
    void read(NetDataPackage* package);

    std::vector<AuctionItem> items;
};
