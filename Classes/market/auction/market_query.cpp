/*
 * Reads auction house texts from the configuration, with a default for the caller to choose.
 */
#include "Classes/market/auction/market_query.h"

#include "Classes/ui/util/kx_util_ext.h"

std::string auctionConfig(const std::string& section, const std::string& key, const std::string& byDefault) {
    return KXUtilExt::getInstance()->getStringByConfig("AuctionHouseConfig", section, key, byDefault);
}

// Keys count from 1, so quality 0 reads PZ1.
std::string marketQualityName(int quality) { return auctionConfig("PinZhi", "PZ" + std::to_string(quality + 1)); }
