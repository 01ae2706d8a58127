/*
 * Lets the player set a price by two step buttons or a slider, which meet in changeAuctionPrice(),
 * where the limits are applied. setCostLimit() works out those limits from the auction record and
 * the balance: on opening, when the balance changes and once more in confirm(), just before the
 * bid is sent.
 */
#include "Classes/shop/auction/auction_cost.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kBidLayout{"pelk_zdjingjia/ui_jingjia.gui.xml",
                             {"jszjsr", "zuo", "you", "mpc", "gd2", "jd2", "dianjiquyu", "bt1", "close"}};

constexpr TextId kMoneyBidRange{0, 236};
constexpr TextId kDiamondBidRange{0, 237};
constexpr TextId kRechargeToBid{5, 219};

}  // namespace

AuctionCost::~AuctionCost() {
    // The store must not keep a pointer to a deleted panel, but it can be reached here only while
    // userData exists.
    if (MainController::userData) store().cancellationListener(this);
}

bool AuctionCost::init() {
    if (!KXTeamAuctionData::getInstance()->getItemById(uid_) || !openWindow(kBidLayout)) return false;
    const s64 step = KXTeamAuctionData::getPriceChangeOnce(kind_);
    onTap({{"zuo", [this, step] { changeAuctionPrice(price_ - step); }},
           {"you", [this, step] { changeAuctionPrice(price_ + step); }},
           {"bt1", &AuctionCost::confirm}});
    ui["jd2"].disable();
    slider_.attach(ui["mpc"], ui["gd2"], ui["dianjiquyu"], [this](float share) {
        // Reckoned in double, since a float can't hold large prices exactly. With limits of 100
        // and 300 a share of 0.25 gives 100 + 50 = 150.
        changeAuctionPrice(limits_.minPrice +
                           static_cast<s64>(double{share} * static_cast<double>(limits_.maxPrice - limits_.minPrice)));
    });
    // price_ is still 0 here, so this call also sets the opening price and draws it.
    setCostLimit();
    store().registeredListener(this);
    return true;
}

void AuctionCost::setCostLimit() {
    const KXTeamAuctionData& auctions = *KXTeamAuctionData::getInstance();
    const AuctionItem* const item = auctions.getItemById(uid_);
    if (!item) return;
    const bool inMoney = kind_ == kMoneyBid;
    limits_ = BidLimits::of(*item, auctions.getOwnAuctionInfo(uid_), kind_, inMoney ? store().money : store().diamond);
    ui["sxfwz"].setText(inMoney ? kMoneyBidRange(limits_.minPrice, item->moneyMax)
                                : kDiamondBidRange(limits_.minPrice));
    const u32 readPrice = price_;
    // Puts the chosen price through the new limits, which may move it.
    changeAuctionPrice(price_);
    if (price_ == readPrice) return;
    // A finger on the button came down on the former price.
    engine::Director::get().touches().releaseTouch(ui["bt1"].node(), /*forceCancel=*/true);
}

// Takes a signed 64-bit price because a step down from a small price_ can go below zero before the
// limits are applied.
void AuctionCost::changeAuctionPrice(s64 price) {
    price_ = limits_.nearest(price);
    ui["jszjsr"].setText(price_);
    ui["zuo"].enable(price_ > limits_.minPrice);
    ui["you"].enable(price_ < limits_.maxPrice);
    // At least 1, so that equal limits don't divide by zero below. For limits of 100 and 300, a
    // price of 150 puts the slider at 50 / 200 = 0.25.
    const auto range = static_cast<float>(std::max<s64>(limits_.maxPrice - limits_.minPrice, 1));
    const auto above = static_cast<float>(std::max<s64>(price_ - limits_.minPrice, 0));
    slider_.show(above / range);
}

void AuctionCost::confirm() {
    const u32 readPrice = price_;
    // Works out the limits afresh, so that the bid isn't sent on a price that no longer holds.
    setCostLimit();
    if (price_ != readPrice) return;  // somebody has bid more meanwhile
    if (limits_.allowsAny()) {
        KXSenderHandler::startAuction(uid_, kind_, price_);
        return setClosedEvent();
    }
    // Reached when no bid is allowed. The warning repeats the range that setCostLimit() has just
    // written; if the funds fall short instead, a money bid gets a warning and other kinds an
    // offer to recharge.
    if (limits_.funds >= limits_.minPrice) return warn(Text(ui["sxfwz"].text()));  // the item's own limit is reached
    if (kind_ == kMoneyBid) return warn(kCannotPay);
    if (YQPopComponent* const dialog = ask({.text = kRechargeToBid, .yes = showRecharge})) dialog->setTouchUnable();
}
