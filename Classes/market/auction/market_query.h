#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// What a search at the auction house asks for. 0 stands for any, or none.
struct MarketQuery {
    u8 mainTypeId = 0;  // the category, from 0
    u8 subTypeId = 0;   // the sub-category, from 1
    u8 qualityId = 0;
    u8 levelMin = 0;
    u8 levelMax = 0;
    u8 sortMode = 0;  // 2n - 1 and 2n: by column n, one way and the other
    std::string text;

    bool operator==(const MarketQuery&) const = default;
};

/// A name or a number of "config/AuctionHouseConfig.ini".
[[nodiscard]] std::string auctionConfig(const std::string& section, const std::string& key,
                                        const std::string& byDefault = "");
[[nodiscard]] std::string marketQualityName(int quality);
