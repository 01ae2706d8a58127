#pragma once

#include <optional>
#include <set>
#include <vector>

#include "Classes/items/detail/detail_card.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/detail/paged_view.h"
#include "Classes/items/detail/stall_listing.h"
#include "Classes/net/records/shop/published_order_response.h"

// The three sides of an ItemDetail, for its own sources alone.

/// The replies that its code names; the others stand in the tables of factories and handlers.
enum DetailCode : u16 {
    kStallBagDetail = 0x1F0D,
    kStallGoodsDetail = 0x1F1D,
    kDiscardReply = 0x2506,
    kBagDetail = 0x250A,
    kSaleReply = 0x251F,
    kNpcBuyReply = 0x2603,
    kNpcSaleReply = 0x2605,
    kEquipReply = 0x2803,
    kUnequipReply = 0x2805,
    kWornDetail = 0x2809,
    kDepotDiscardReply = 0x2906,
    kUseReply = 0x2A01,
    kQuickSlotReply = 0x3406,
    kAuctionCancelReply = 0x4003,
    kAuctionBuyReply = 0x4007,
    kOrderDetail = 0x400F,
    kOnSaleDetail = 0x4011,
    kOrderListReply = 0x4017,
    kOrderCancelReply = 0x401B,
    kSupplyReply = 0x401D,
    kChatDetail = 0x440A,
    kShopBuyReply = 0x4E07,
    kShopQuoteReply = 0x4E13,
    kMountReply = 0x5805,
    kDismountReply = 0x5807,
    kPerfectDismountReply = 0x5809,
    kGemDetail = 0x580D,
    kGemFeeReply = 0x580F,
    kComposeReply = 0x5F07,
    kDecomposeReply = 0x5F09,
    kGemsRemovedReply = 0x5F0B,
    kRenewalTermsReply = 0x5F0D,
    kFashionDetail = 0x6808,
    kSupplyQuoteReply = 0xD043,
};

/// What the factory has left for the actions, and these for one another.
struct DetailErrand {
    u64 targetId = 0;  // an NPC, a depot or a market
    u64 auctionId = 0;
    u32 tempId = 0;
    u32 shopGoodsId = 0;
    u8 npcShopKind = 0;
    u8 partIndex = 1;  // with the id, of a rune
    u32 partItemId = 0;
    // Of gems: where the equipment is, which it is, and the gem or its hole.
    u8 gemPlace = 0;
    u64 gemEquipId = 0;
    u64 gemId = 0;
    u8 gemHole = 0;
    // Of an item that has just been obtained.
    u64 obtainUid = 0;
    u16 obtainSlot = 0;
    bool obtainEquip = false;
    std::optional<AuctionOffer> offer{};
    std::optional<OrderFormItem> order{};
    u32 marketReply = 0;
    u32 supplyLimit = 0;  // nobody tells it one yet
    u32 supplyCount = 0;
    engine::Ref<PropItemDisplay> saleDisplay{};
};

/// Its layout, which the first show chooses for good, and what stands in it.
class DetailViews {
  public:
    explicit DetailViews(ItemDetail& detail) : detail_(detail) {}
    ~DetailViews();

    /// Loads the layout for a record that is only a guess, and shows nothing.
    void prepare(bool compared);
    void showDetail(bool withButtons);
    /// As showDetail while the worn piece's record is missing.
    void showCompareDetail(bool withButtons, bool withPrice);
    void showStallDetail();
    void showWithMaterials();
    void addPriorityNode(engine::Node* node);

    itemDetail::PagedView pages;
    std::optional<itemDetail::StallListing> listing;

  private:
    using Form = ItemDetail::Form;

    [[nodiscard]] Form formFor(bool compared) const;
    [[nodiscard]] const PropItemDisplay* wornRival() const;
    [[nodiscard]] itemDetail::Situation situation() const;
    bool load(Form form, bool withPrice = false);
    void placeInMarketPanel() const;
    void fill(bool withButtons);
    void fillWornHalf() const;
    void fillMaterials() const;
    void reveal();

    ItemDetail& detail_;
    Form form_ = Form::None;
    itemDetail::Card card_;
    itemDetail::Card wornCard_;
    std::vector<engine::Ref<engine::Node>> priorityNodes_;
};

/// What it does with each reply.
class DetailReplies {
  public:
    explicit DetailReplies(ItemDetail& detail) : detail_(detail) {}

    /// Those that other panels ask for while it is open, among them.
    void hearCommonCodes();
    /// From now on; a code without a handler is ignored.
    void hear(u16 code);

  private:
    using Handler = void (DetailReplies::*)(NetDataPackage*);
    struct Row;
    [[nodiscard]] static const Row* rowOf(u16 code);

    void receive(const Row& row, NetDataPackage* reply);
    bool readRecord(NetDataPackage* reply);
    void showByContext(NetDataPackage* reply);
    void showWithButtons(NetDataPackage* reply);
    void showOwnPiece(NetDataPackage* reply);
    void close(NetDataPackage*) { detail_.dismiss(); }
    void onQuickSlotSet(NetDataPackage*);
    void onSources(NetDataPackage* reply);
    void onSold(NetDataPackage*);
    void onUsed(NetDataPackage* reply);
    void onAuctionBought(NetDataPackage*);
    void onGemFee(NetDataPackage* reply);
    void onComposed(NetDataPackage*);
    void onOrderCancelled(NetDataPackage*);
    void onOrderPublished(NetDataPackage* reply);
    void onSupplyQuote(NetDataPackage* reply);
    void onSupplied(NetDataPackage* reply);
    void onShopQuote(NetDataPackage* reply);
    void onShopBought(NetDataPackage* reply);
    void onGemsRemoved(NetDataPackage* reply);
    void onRenewalTerms(NetDataPackage* reply);
    void onRenewed(NetDataPackage*);
    void onItemName(NetDataPackage* reply);

    ItemDetail& detail_;
    std::set<u16> heard_;
};

/// What its widgets, its actions and its keypads do.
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
    void openMarketDetail(int mode, PropItemDisplay* item, const std::string& name = {}) const;

  private:
    enum Keypad { kStallCountKeypad = 46, kStallPriceKeypad };  // the others have their action's number

    [[nodiscard]] DetailErrand& errand() const;
    [[nodiscard]] PropItemDisplay* item() const { return detail_.getDisplay(); }
    [[nodiscard]] YQPropItemDetailInfoReponse* record() const { return detail_.getPropItemDetailInfo(); }
    void keypad(int tag, int maximum, std::optional<u32> start = {}) const;
    [[nodiscard]] PropItemDisplay* shownItemInBag() const;

    // Widgets.
    void flipAttributes() const;
    void askForSources() const;
    void putUpForAuction() const;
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
    void inlayGem();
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
    void meditate();
    void sell();
    void buyFromShop();
    void askShopQuote(int count);
    void buyFromNpc();
    void npcSaleSure(u16 count);
    void sellToNpc(u16 count);
    void countForOrder();
    void supply(u8 mode, u32 count);
    void chooseCountForMarket(u16 count);
    void compose();
    void checkComposeEquipNum(const COMPOSE_MATERIAL& recipe);

    ItemDetail& detail_;
    engine::Ref<engine::Node> dialog_;  // the last one
    u16 buyCount_ = 0;
};

struct ItemDetail::Inner {
    explicit Inner(ItemDetail& detail) : views(detail), replies(detail), actions(detail) {}

    DetailViews views;
    DetailReplies replies;
    DetailActions actions;
    DetailErrand errand;
    std::function<void()> askAgain;  // repeats the factory's request for the item that is bound then
    std::set<u16> actionReplies;     // that it has ever waited for
    Timer touchLock;
    Timer detailTimeOut;
    Timer watch;  // for the end of the last action, when it has nothing more to show
    bool compareMode = false;
    bool isShown = true;
};
