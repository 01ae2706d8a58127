/*
 * Offers two currencies for a bid on one item, and opens the AuctionCost for the chosen one.
 */
#include "Classes/shop/auction/auction_select.h"

#include "Classes/shop/auction/auction_cost.h"
#include "Classes/shop/auction/kx_team_auction_data.h"

namespace {

const PanelLayout kBidCurrencyLayout{"pelk_zdjingjia/ui_jingjia_huobi.gui.xml", {"yuanbao", "jinbi", "close"}};

}  // namespace

bool AuctionSelect::init() {
    // The handlers copy the uid, so they don't reach into the panel that closeCurrent closes.
    const auto bidIn = [uid = uid_](BidCurrency kind) {
        return [uid, kind] { showPanel(AuctionCost::create(uid, kind), /*closeCurrent=*/true); };
    };
    onTap({{"yuanbao", bidIn(kDiamondBid)}, {"jinbi", bidIn(kMoneyBid)}});
    return static_cast<bool>(openWindow(kBidCurrencyLayout));
}
