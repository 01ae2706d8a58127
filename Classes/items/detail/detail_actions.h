#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Classes/items/detail/detail_errand.h"
#include "Classes/items/detail/item_detail.h"

/// What an ItemDetail's widgets, its actions and its keypads do.
class DetailActions {
  public:
    explicit DetailActions(ItemDetail& detail) : detail_(detail) {}

    void attachTaps();
    void run(int action);
    void onNumber(int number, int tag);
    /// A question whose answer the click listener hears too, by its name and with the data.
    YQPopComponent* confirm(const char* yesName, const char* noName, const Text& text, std::function<void()> yes,
                            int data = 0, char priority = 0);
    void tell(const std::string& name, int value) const;
    [[nodiscard]] bool isAsking() const;
    void buyAsQuoted();
    /// The equipment whose name was asked for.
    void auctionNamed(const std::string& name);

  private:
    enum Keypad { kStallCountKeypad = 46, kStallPriceKeypad };  // the others have their action's number
    enum MarketDetailMode { kAuctionMode, kBuyMode, kShelfMode };
    enum SupplyMode : u8 { kDeliverForOrder = 1, kAskQuote, kDeliverQuoted };

    [[nodiscard]] const DetailErrand& errand() const;
    [[nodiscard]] PropItemDisplay* item() const { return detail_.getDisplay(); }
    [[nodiscard]] YQPropItemDetailInfoReponse* record() const { return detail_.getPropItemDetailInfo(); }
    void keypad(int tag, int maximum, std::optional<u32> start = {}) const;
    [[nodiscard]] PropItemDisplay* shownItemInBag() const;

    // Widgets.
    void flipAttributes() const;
    void askForSources() const;
    void openMarketDetail(MarketDetailMode mode, PropItemDisplay* item, const std::string& name = {}) const;
    void putUpForAuction();
    void putOnShelf() const;
    void buyOffer() const;
    // Actions; most need the bound item.
    void wearOrTakeOff();
    void showPanelBelow();
    void chooseMode(int mode);
    void backToShopMode();
    void insertIntoChat();
    void tellMarket(int value, bool closing);
    void findOrders();
    void cancelAuction();
    void cancelOrder();
    void countForSupply();
    void inlayGem();
    void breakGemOut();
    void askGemFee();
    void decompose();
    void goBack();
    void composeFashion();
    void askForRenewal();
    void setOrUnsetRune();
    void improve();
    void craft();
    // Discarding, using and trading.
    void discard();
    void discardFrame(int count);
    void doDiscard(u16 count);
    void use();
    void doUse(u64 itemId, u64 targetId, u16 count);
    void meditate();
    void sell();
    void buyFromShop();
    void askShopQuote(int count);
    void buyFromNpc();
    void npcSaleSure(u16 count);
    void sellToNpc(u16 count);
    void countForOrder();
    void supply(SupplyMode mode, u32 count);
    void chooseCountForMarket(u16 count);
    void compose();
    void checkComposeMsaterialNum();
    void checkComposeEquipNum(const COMPOSE_MATERIAL& recipe);

    ItemDetail& detail_;
    engine::Ref<engine::Node> dialog_;        // the last one
    engine::Ref<PropItemDisplay> toAuction_;  // once its name is known
    u16 buyCount_ = 0;
    u32 supplyCount_ = 0;
};
