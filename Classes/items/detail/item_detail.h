#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Classes/items/detail/detail_hooks.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/ui/helper/num_input_ui.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/ui/panel/close_child.h"
#include "Classes/ui/panel/menu_manage.h"

struct MissionRewardProp;
struct OrderFormItem;

/// The pop-up that tells all about an item and offers what can be done with it. Each context has its factory, which
/// asks the server and answers the pop-up, in the pool and never null. The caller hands it to a panel manager, or adds
/// it as a child. It shows with the reply, and closes when none comes.
class ItemDetail : public Panel, public UINumInputListener, private CloseChildListner {
  public:
    /// The codes of itemListNode that are no slot of the bag.
    enum ListCode : s16 {
        kByTemplate = -103,
        kAuctionGoods = -102,
        kStallGoods = -101,
        kStallBagItem = -100,  // the value is its slot
        kOwnStallGoods = -99,
        kOnSale = -2,
        kById = -1,
    };
    enum MarketKind { kNoMarket, kToAuction, kToBuyDialog, kMarketSpare, kToShelf, kAuctionPurchase = 6 };

    ~ItemDetail() override;

    /// The manager's front panel or the nearest of its fathers; null when none of them is a detail.
    [[nodiscard]] static ItemDetail* nearestOf(const MenuManage* manage);
    /// The word for how well a piece of equipment has come out; empty when it has no grade.
    [[nodiscard]] static std::string getEquipScore(const YQPropItemDetailInfoReponse* record);

    // ---- The shared one. While it lies in front, these answer it as it is. ----

    /// A piece of the bag beside the worn one of its part.
    static ItemDetail* compareNode(PropItemDisplay* item, int context, bool isBag, bool isFashion, int partIndex);
    static ItemDetail* roleBagAndEquipNodeWithCache(PropItemDisplay* item, int context, bool isBag, bool isFashion,
                                                    int partIndex);
    /// Shows a record at once, and holds a reference of its own.
    static ItemDetail* runeDetail(YQPropItemDetailInfoReponse* record, bool isBag, u8 partIndex, u32 partItemId);

    // ---- Of the player's items ----

    static ItemDetail* roleBagAndEquipNode(PropItemDisplay* item, int context, bool isBag, bool isFashion);
    /// One that is never seen, for one action; it closes when that is over.
    static ItemDetail* detailNode(PropItemDisplay* item, int context);
    static ItemDetail* compareAwardNode(s16 slot, u64 uid);
    static ItemDetail* composeNode(PropItemDisplay* item, char inBag);
    static ItemDetail* fashionCompNode(u64 itemId, char place, u64 unitId, int tempId, char kind);
    static ItemDetail* gemNode(u32 tempId, int context, u8 place, u64 equipId, u64 gemId);

    // ---- Of lists, rewards and other players ----

    /// The code is the item's slot, or a ListCode.
    static ItemDetail* itemListNode(s16 code, u64 id, u16 value);
    static ItemDetail* chatNodeBySellerId(u32 stallId, u64 uid);
    static ItemDetail* chatNodeByUnitId(int ownerId, u64 uid);
    static ItemDetail* chatNodeByTempId(int tempId);
    static ItemDetail* otherPlayerNode(int playerId, u64 uid, int context, u32 value1, u16 value2);
    static ItemDetail* mailItemNode(u64 mailId, u64 uid, int context);
    static ItemDetail* vipNode(int goodsId);
    static ItemDetail* autoFightNode(int id);

    // ---- Of trade ----

    static ItemDetail* depotAndSaleNode(u64 targetId, PropItemDisplay* item, int context);
    static ItemDetail* marketNode(u64 targetId, PropItemDisplay* item, int context, ItemMarketListener* listener);
    static ItemDetail* marketNode(u64 targetId, u64 auctionId, AuctionOffer offer, int context);

    // ---- For the opener, before the reply comes ----

    void setMarketKind(int kind) { marketKind_ = kind; }
    /// The entry that it shows, prices and buys; its market kind becomes kAuctionPurchase.
    void setAuctionOffer(AuctionOffer offer);
    void setBundleFix() { bundleFix_ = true; }  // the item shows as bound
    // Neither is held.
    void setClickListener(ItemDetailListener* listener) { clickListener_ = listener; }
    void setMarketListener(ItemMarketListener* listener) { marketListener_ = listener; }
    void setParaInt(u32 value) { paraInt_ = value; }

    // ---- Its item ----

    [[nodiscard]] bool getIsBag() const { return isBag_; }
    [[nodiscard]] PropItemDisplay* getDisplay() const { return display_.get(); }
    [[nodiscard]] YQPropItemDetailInfoReponse* getPropItemDetailInfo() const { return detailInfo_.get(); }
    [[nodiscard]] u32 getTempId() const;
    // For changes of a pack under the pop-up.
    [[nodiscard]] bool isOldDisplay(const PropItemDisplay* item) const;
    void reset(PropItemDisplay* item);
    void checkCloseItemByUID(const PropItemDisplay* removed);

    // ---- Actions, by the numbers of detail_rules.h ----

    [[nodiscard]] int checkMenu(int action) const;  // 0: allowed
    void doFunction(int action);
    void doComposeEquip(u64 equipUid, char requestByte);
    void doRemoveGems(u64 equipUid, u8 place);  // of a piece that the recipe can take
    void doSell(u32 count);
    /// Lays the item out again, a recipe with its materials.
    void show();

    void setClosedEvent() override;
    void uiRemoved(UIAppear* removed) override;
    void goBack(int uiType, int flag) override;
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void getInputNum(int number, unsigned char tag) override;
    void inputUIClosed() override;

    // ---- Only kept: nothing in the game calls these ----

    /// The one that the bag and the worn view share; null while there is none.
    [[nodiscard]] static ItemDetail* getInstance() { return shared_; }
    void setParseDetail(bool on) { parseDetail_ = on; }
    void setIsFormFashionPack(bool) {}
    [[nodiscard]] bool getIsFormFashionPack() const { return false; }
    [[nodiscard]] u8 getParabyte() const { return parabyte_; }
    void setParabyte(u8 value) { parabyte_ = value; }
    [[nodiscard]] u32 getParaInt() const { return paraInt_; }
    [[nodiscard]] u8 getShopType() const { return shopType_; }
    void setShopType(u8 value) { shopType_ = value; }
    [[nodiscard]] u8 getShopStack() const { return shopStack_; }
    void setShopStack(u8 value) { shopStack_ = value; }
    [[nodiscard]] u16 getShopPrice() const { return shopPrice_; }
    void setShopPrice(u16 value) { shopPrice_ = value; }
    static ItemDetail* ReiningNode(PropItemDisplay* item, char inBag);
    static ItemDetail* ObtainNode(u64 uid, bool equip, u16 slot, bool fashion);
    static ItemDetail* holeNode(u32 tempId, int context, u8 place, u64 equipId, u32 hole);

    // These two ask for nothing.
    static ItemDetail* gemChangeNode(PropItemDisplay* item, int context);
    static ItemDetail* avatarEquipNode(PropItemDisplay* item, int context);

    static ItemDetail* missionRewardNode(u32 missionId, const MissionRewardProp* prop, ItemDetailListener* listener,
                                         int context);
    static ItemDetail* tempIdNode(int tempId, int context);
    static ItemDetail* ucNode(char kind);
    static ItemDetail* ceNode(int id);
    static ItemDetail* firstRechargeNode(int id);
    static ItemDetail* ActiveItemInfoNode(u32 id);
    static ItemDetail* rouletteItemNode(u32 id);
    static ItemDetail* RewardItemInfoNode(u32 id, u8 value);
    static ItemDetail* HuoDongItemInfoNode(int activityId, int itemId);
    static ItemDetail* shoppingNode(int goodsId, int shopGoodsId, int context);
    static ItemDetail* tradeNode(u64 npcId, PropItemDisplay* item, u8 kind, int context, char flag);
    static ItemDetail* supplyNode(u64 targetId, u64 auctionId, u32 tempId, int context);
    static ItemDetail* supplyNode(u64 targetId, u64 auctionId, u32 tempId, const OrderFormItem* order, int context);
    [[nodiscard]] bool nextUiUseItem() const;
    void doSetFast(char slot);
    void showItem();
    void setPriorityTouchNode(engine::Node* node);

  private:
    enum class Form { None, Item, Equipment, Auction, Compare, Stall };
    using Send = std::function<void()>;
    struct Inner;
    friend class DetailFactory;
    friend class DetailViews;
    friend class DetailReplies;
    friend class DetailActions;

    explicit ItemDetail(int context);
    void setDisplay(PropItemDisplay* item);
    /// Leaves the record with the bound item, so that its next pop-up can load the layout at once.
    void setDisplayCache(YQPropItemDetailInfoReponse* record);
    /// Asks for the record, now and at each reset. Without the sign the player isn't shown that it waits.
    void askDetail(u16 reply, Send send, bool withSign = true);
    void awaitDetail(bool withSign);
    /// An action's request. The first of these replies is its answer.
    void act(std::initializer_list<u16> replies, const Send& send, bool withSign = true);
    void act(u16 reply, const Send& send, bool withSign = true) { act({reply}, send, withSign); }
    [[nodiscard]] bool isActing() const;
    /// Closes at once, with a manager or without.
    void dismiss();
    void dismissIfSpent();
    void onGroundTapped();
    void closed(void* code) override;

    inline static ItemDetail* shared_ = nullptr;

    engine::Ref<PropItemDisplay> display_;
    engine::Ref<YQPropItemDetailInfoReponse> detailInfo_;
    std::unique_ptr<Inner> inner_;  // what only its own sources know
    ItemDetailListener* clickListener_ = nullptr;
    ItemMarketListener* marketListener_ = nullptr;
    int contextCode_;
    int marketKind_ = kNoMarket;
    u32 paraInt_ = 0;
    u16 shopPrice_ = 0;
    u8 parabyte_ = 0;
    u8 shopType_ = 0;
    u8 shopStack_ = 0;
    bool isBag_ = true;
    bool bundleFix_ = false;
    bool parseDetail_ = true;
};
