/*
 * Runs the form that either confirms buying an auction entry or takes a count and a price for an
 * item to sell. The hooks at the top let item code open and recognise the form without knowing the
 * class. The mode picks one of two layouts in init; in the sale form, changes of count and price
 * end in showSale, which redraws from count_ and price_. Both buying and selling send one request
 * and close at once, so the reply is left to the panel below.
 */
#include "Classes/market/market_detail_ui.h"

#include <algorithm>

#include "Classes/items/detail/detail_hooks.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/market/auction/npc_market.h"
#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/count_chooser.h"

namespace {

const PanelLayout kSaleFormLayout{"pelk_paimai/ui_maimaikuang_1.gui.xml",
                                  {"shuruzhi100", "shuruzhi110", "sell", "shell"}};
const PanelLayout kPurchaseFormLayout{"pelk_paimai/ui_maimaikuang1_1.gui.xml", {"name", "yuanbao", "buy"}};

constexpr int kLeastSalePrice = 2;
constexpr int kMostSalePrice = 100'000;

const HookFilling kMakeMarketDetail{
    detailHooks::makeMarketDetail,
    [](engine::Object* entry, int mode, PropItemDisplay* item, bool named, const std::string& name) -> MenuController* {
        return MarketDetailUI::node(dynamic_cast<AuctionItemInfoReponse*>(entry),
                                    static_cast<MarketDetailUI::Mode>(mode), item, named, name);
    }};
const HookFilling kIsMarketDetail{
    detailHooks::isMarketDetail, [](MenuController* panel) { return dynamic_cast<MarketDetailUI*>(panel) != nullptr; }};

}  // namespace

MarketDetailUI* MarketDetailUI::node(AuctionItemInfoReponse* entry, Mode mode, PropItemDisplay* item, bool showNameText,
                                     const std::string& nameText) {
    // An entry alone will do, since its item stands in, and so will an item alone when selling.
    // Buying needs the entry itself for its price and unitId.
    if (!entry && (!item || mode == kBuy)) return nullptr;
    // The flag decides, not the text: an empty name with the flag set still replaces the item's
    // own.
    return initPanel(new MarketDetailUI(entry, mode, item ? item : entry->item.get(),
                                        showNameText ? std::optional(nameText) : std::nullopt));
}

bool MarketDetailUI::initPurchase() {
    if (!open(kPurchaseFormLayout)) return false;
    ui["yuanbao"].setText(auctionInfo_->price);
    showItemName(ui["name"], item_->name + " X " + std::to_string(item_->count), item_->quality);
    onTap({{"buy", [this] {
                KXSenderHandler::auctionBuy(auctionInfo_->unitId, item_->count);
                leave();
            }}});
    return true;
}

bool MarketDetailUI::initSale() {
    if (!open(kSaleFormLayout)) return false;
    onTap({{"sell", &MarketDetailUI::sell},
           {"shell", &MarketDetailUI::sell},
           {"z1", [this] { setCount(count_ - 1); }},
           {"y1", [this] { setCount(count_ + 1); }},
           {"shuru100", &MarketDetailUI::askForCount},
           {"shuru110", &MarketDetailUI::askForPrice}});
    showItemName(ui["wenben1"], nameText_.value_or(item_->name), item_->quality);
    showReward(ui["itemicon"], {item_->tempId, item_->iconId, 1, item_->quality, Reward::kNoDetail});
    ui.showAll({"zbwenben1", "zbwenben2"}, nameText_.has_value());
    // The two buttons share sell(), which chooses the request by mode_, so just the one that fits
    // the mode is shown.
    ui["sell"].show(mode_ == kAuction);
    ui["shell"].show(mode_ == kShelf);
    // Starts with the whole stack and, through showSale, draws the form for the first time.
    setCount(stackCount());
    return true;
}

void MarketDetailUI::setCount(int count) {
    // The buttons may ask for one too few or too many: with a stack of 20, 21 becomes 20 and 0
    // becomes 1. stackCount() is at least 1, so the bounds cannot cross.
    count_ = std::clamp(count, 1, stackCount());
    showSale();
}

void MarketDetailUI::askForCount() {
    if (stackCount() == 1) return;
    // A typed 0 keeps the present count; passed on, it would be clamped to 1.
    openKeypad(ui, 0, stackCount(), [this](int typed) { setCount(typed != 0 ? typed : count_); });
}

void MarketDetailUI::askForPrice() {
    ui["tishi"].hide();
    openKeypad(ui, 0, kMostSalePrice, [this](int typed) {
        price_ = typed;
        showSale();
    });
}

void MarketDetailUI::showSale() const {
    ui["shuruzhi100"].setText(count_);
    ui["z1"].show(count_ > 1);
    ui["y1"].show(count_ < stackCount());
    ui["tishi"].show(price_ == 0);
    ui["shuruzhi110"].setText(price_ == 0 ? "" : std::to_string(price_));
    // price_ is for the whole count: 100 for 3 pieces shows 33.33 each.
    ui["sz2"].setText(price_ == 0 ? "0.00" : unitPriceText(static_cast<u32>(price_), static_cast<u32>(count_)));
    ui["sz3"].setText(GetAuctionPickupCostMoney(count_, price_, price_));
    checkPriceCheap();
}

void MarketDetailUI::checkPriceCheap() const {
    // The reference is a total for count_ pieces, like price_, so a change of count alone can
    // bring the hint up or take it away.
    const s64 reference = referenceTotal(item_->marketPrice, item_->progressivePrice != 0, count_);
    ui["piandi"].show(isPriceCheap(price_, reference, NpcMarket::m_onsale));
}

bool MarketDetailUI::getSureTotalPrice() {
    // A price of 0 or 1 is raised to 2 and reported as changed. The caller then redraws and stays
    // open, so the player sees the new price and has to tap again.
    if (price_ >= kLeastSalePrice) return false;
    price_ = kLeastSalePrice;
    warn(kPriceTooSmall);
    return true;
}

void MarketDetailUI::sell() {
    // Only the auction insists on a named price. On a shelf 0 goes on to the next line and is
    // raised to the least price.
    if (price_ == 0 && mode_ == kAuction) return warn(kNameAPrice);
    if (getSureTotalPrice()) return showSale();
    // Mind the arguments: the auction takes count before price, the shelf price before count.
    if (mode_ == kAuction)
        KXSenderHandler::auctionOnSale(item_->unitId, static_cast<u16>(count_), static_cast<u32>(price_), 1);
    else
        KXSenderHandler::AskOnSale(item_->unitId, static_cast<u32>(price_), static_cast<u16>(count_));
    leave();
}
