#include <concepts>

#include "Classes/items/detail/detail_inner.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/first_recharge_item_detail_request.h"
#include "Classes/net/records/shop/kx_vip_goods_detail_request.h"
#include "Classes/net/records/tasks/mission_detail_com.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "engine/run/director.h"

using Net = KXSenderHandler;

/// A new pop-up, on its way from a factory's values to its request.
class DetailFactory {
  public:
    explicit DetailFactory(int context = itemDetail::kFromList, PropItemDisplay* item = nullptr,
                           DetailErrand errand = {})
        : detail_(engine::autoreleased(new ItemDetail(context))) {
        detail_->setDisplay(item);
        detail_->inner_->errand = std::move(errand);
        detail_->setInterceptTouch(true, engine::Director::get().getWinSize());
        detail_->setGrowing();
    }

    DetailFactory& hearing(std::initializer_list<u16> codes) {
        for (const u16 code : codes) detail_->inner_->replies.hear(code);
        return *this;
    }
    DetailFactory& ofTemplate(std::integral auto id) {
        detail_->inner_->templateId = static_cast<u32>(id);
        return *this;
    }
    DetailFactory& inBag(bool isBag) {
        detail_->isBag_ = isBag;
        return *this;
    }
    /// Calls `send` with these values, now and at each reset.
    template <class Send, class... Values>
    ItemDetail* asking(u16 reply, Send send, Values... values) {
        detail_->askDetail(reply, [=] { send(values...); });
        return detail_;
    }
    /// For the bound item, wherever it lies by then.
    ItemDetail* askingForItem(u16 reply, void (*send)(s16 slot, u64 id), bool withSign = true) {
        if (!detail_->display_) return waiting();
        const auto ask = [send, &item = detail_->display_] { send(item->slot, item->unitId); };
        detail_->askDetail(reply, ask, withSign);
        return detail_;
    }
    ItemDetail* askingForOwnItem(bool isBag, bool isFashion, bool withSign = true) {
        if (!isBag) return askingForItem(kWornDetail, Net::itemDetail_equip, withSign);
        hearing({kGemsRemovedReply});
        if (isFashion) return askingForItem(kFashionDetail, Net::fashionItemDetail_player, withSign);
        return askingForItem(kBagDetail, Net::itemDetail_player, withSign);
    }
    ItemDetail* askingForOrders(u8 mode) {
        return asking(kOrderDetail, Net::orderItemDetail, detail_->getTempId(), mode);
    }
    /// Without a request: it closes when its time is up.
    ItemDetail* waiting() {
        detail_->awaitDetail(/*withSign=*/false);
        return detail_;
    }

    static ItemDetail* openShared() {
        ItemDetail* const open = ItemDetail::shared_;
        const MenuManage* const manage = open ? open->getControllerMenuManage() : nullptr;
        return manage && manage->getController() == open && !open->isClosing() ? open : nullptr;
    }
    static ItemDetail* shared(PropItemDisplay* item, int context, bool isBag, bool isFashion, int partIndex,
                              bool compared) {
        if (ItemDetail* const open = openShared()) return open;
        ItemDetail* const detail = DetailFactory(context, item, RunePlace{.part = static_cast<u8>(partIndex)})
                                       .inBag(isBag)
                                       .askingForOwnItem(isBag, isFashion, /*withSign=*/false);
        detail->inner_->compareMode = compared;
        detail->detailInfo_ = item ? item->getDetailInfo() : nullptr;
        detail->inner_->views.prepare(compared);
        return ItemDetail::shared_ = detail;
    }
    ItemDetail* showing(YQPropItemDetailInfoReponse* record) {
        if (!record) return waiting();
        detail_->detailInfo_ = record;
        detail_->inner_->views.showDetail(/*withButtons=*/true);
        return detail_;
    }

  private:
    ItemDetail* const detail_;
};

namespace {

template <class Record>
void sendRecordFor(int id) {
    Record record(static_cast<u32>(id));
    Net::sendMessage(&record);
}

const PanelOpener kAutoFightDetailOpener{"ItemDetail::autoFightNode",
                                         [](const OpenerArgs& args) { return ItemDetail::autoFightNode(args[0]); }};

}  // namespace

// ---- The shared one ----

ItemDetail* ItemDetail::compareNode(PropItemDisplay* item, int context, bool isBag, bool isFashion, int partIndex) {
    return DetailFactory::shared(item, context, isBag, isFashion, partIndex, /*compared=*/true);
}

ItemDetail* ItemDetail::roleBagAndEquipNodeWithCache(PropItemDisplay* item, int context, bool isBag, bool isFashion,
                                                     int partIndex) {
    return DetailFactory::shared(item, context, isBag, isFashion, partIndex, /*compared=*/false);
}

ItemDetail* ItemDetail::runeDetail(YQPropItemDetailInfoReponse* record, bool isBag, u8 partIndex, u32 partItemId) {
    if (ItemDetail* const open = DetailFactory::openShared()) return open;
    DetailFactory factory(itemDetail::kFromList, nullptr, RunePlace{partIndex, partItemId});
    return shared_ = factory.inBag(isBag).showing(record);
}

// ---- Of the player's items ----

ItemDetail* ItemDetail::roleBagAndEquipNode(PropItemDisplay* item, int context, bool isBag, bool isFashion) {
    return DetailFactory(context, item).inBag(isBag).askingForOwnItem(isBag, isFashion);
}

ItemDetail* ItemDetail::detailNode(PropItemDisplay* item, int context) {
    ItemDetail* const detail = engine::autoreleased(new ItemDetail(context));
    detail->setDisplay(item);
    detail->inner_->isShown = false;
    detail->setVisible(false);
    return detail;
}

ItemDetail* ItemDetail::compareAwardNode(s16 slot, u64 uid) {
    return DetailFactory().asking(kBagDetail, Net::itemDetail_player, slot, uid);
}

ItemDetail* ItemDetail::composeNode(PropItemDisplay* item, char inBag) {
    return DetailFactory(itemDetail::kFromComposition, item).askingForOwnItem(inBag == 1, /*isFashion=*/false);
}

ItemDetail* ItemDetail::ReiningNode(PropItemDisplay* item, char inBag) {
    return DetailFactory(itemDetail::kFromList, item).askingForOwnItem(inBag == 1, /*isFashion=*/false);
}

ItemDetail* ItemDetail::fashionCompNode(u64 itemId, char place, u64 unitId, int tempId, char kind) {
    const auto where = static_cast<u8>(place), which = static_cast<u8>(kind);
    if (unitId)
        return DetailFactory().asking(kFashionStageDetail, Net::getFashionCompDetailByUnitId, itemId, where, unitId,
                                      which);
    return DetailFactory().asking(kFashionStageDetail, Net::getFashionCompDetailByTempId, itemId, where, tempId, which);
}

ItemDetail* ItemDetail::ObtainNode(u64 uid, bool equip, u16 slot, bool fashion) {
    DetailFactory factory(itemDetail::kFromObtained, nullptr, ObtainedItem{uid, slot, equip});
    return fashion ? factory.asking(kObtainedFashionDetail, Net::getItemObtainFashionDetil, uid)
                   : factory.asking(kObtainedDetail, Net::getItemObtainDetil, uid);
}

ItemDetail* ItemDetail::gemNode(u32 tempId, int context, u8 place, u64 equipId, u64 gemId) {
    return DetailFactory(context, nullptr, GemPlace{.source = place, .equipId = equipId, .gemId = gemId})
        .ofTemplate(tempId)
        .hearing({kMountReply})
        .asking(kGemDetail, Net::gemInfo, u8{1}, gemId, 0u);
}

ItemDetail* ItemDetail::holeNode(u32 tempId, int context, u8 place, u64 equipId, u32 hole) {
    return DetailFactory(context, nullptr, GemPlace{.source = place, .equipId = equipId, .hole = static_cast<u8>(hole)})
        .ofTemplate(tempId)
        .hearing({kMountReply, kDismountReply, kPerfectDismountReply, kGemFeeReply})
        .asking(kGemDetail, Net::gemInfo, place, equipId, hole);
}

ItemDetail* ItemDetail::gemChangeNode(PropItemDisplay* item, int context) {
    return DetailFactory(context, item).waiting();
}

ItemDetail* ItemDetail::avatarEquipNode(PropItemDisplay* item, int context) {
    return DetailFactory(context, item).inBag(/*isBag=*/false).waiting();
}

// ---- Of lists, rewards and other players ----

ItemDetail* ItemDetail::itemListNode(s16 code, u64 id, u16 value) {
    if (code == kStallGoods) return chatNodeBySellerId(store().stallTargetId, id);
    DetailFactory factory;
    if (code == kByTemplate) return factory.asking(kAwardDetail, Net::itemDetail_ContinueAward, static_cast<u32>(id));
    if (code == kAuctionGoods) return factory.asking(kAuctionGoodsDetail, Net::auctionGoodsDetail, id);
    if (code == kStallBagItem) return factory.asking(kStallBagDetail, Net::CheckWellSaleItem, value);
    if (code == kOwnStallGoods) return factory.asking(kOwnStallDetail, Net::CheckSaleItem, id);
    if (code == kOnSale) return factory.asking(kOnSaleDetail, Net::onSaleDetail, id);
    return factory.asking(kBagDetail, Net::itemDetail_player, code, id);
}

ItemDetail* ItemDetail::chatNodeBySellerId(u32 stallId, u64 uid) {
    return DetailFactory().asking(kStallGoodsDetail, Net::CheckBuyItem, stallId, uid);
}

ItemDetail* ItemDetail::chatNodeByUnitId(int ownerId, u64 uid) {
    return DetailFactory().asking(kChatDetail, Net::logicChatDetail, ownerId, uid);
}

ItemDetail* ItemDetail::chatNodeByTempId(int tempId) { return vipNode(tempId); }

ItemDetail* ItemDetail::vipNode(int goodsId) {
    return DetailFactory().ofTemplate(goodsId).asking(kVipGoodsDetail, sendRecordFor<KXVIPGoodsDetailRequest>, goodsId);
}

ItemDetail* ItemDetail::otherPlayerNode(int playerId, u64 uid, int context, u32 value1, u16 value2) {
    if (context != itemDetail::kFromList)
        return DetailFactory(context).asking(kLinkedDetail, Net::itemDetailChat, playerId, uid);
    return DetailFactory().asking(kOtherPlayersDetail, Net::playerEquipInfo, static_cast<u32>(playerId), uid, value1,
                                  value2);
}

ItemDetail* ItemDetail::mailItemNode(u64 mailId, u64 uid, int context) {
    return DetailFactory(context).asking(kMailDetail, Net::mailItemDetail, mailId, uid);
}

ItemDetail* ItemDetail::missionRewardNode(u32 missionId, const MissionRewardProp* prop, ItemDetailListener* listener,
                                          int context) {
    ItemDetail* const detail =
        DetailFactory(context).asking(kTaskRewardDetail, Net::missionItemDetail, missionId, prop ? prop->uid : 0);
    detail->setClickListener(listener);
    return detail;
}

ItemDetail* ItemDetail::autoFightNode(int id) {
    return DetailFactory().asking(kAutoFightDetail, Net::getOHItemDetail, id);
}

ItemDetail* ItemDetail::tempIdNode(int tempId, int context) {
    return DetailFactory(context).ofTemplate(tempId).asking(kTemplateDetail, Net::itemDetail_itemTemplate,
                                                            static_cast<u32>(tempId));
}

ItemDetail* ItemDetail::ucNode(char kind) {
    return DetailFactory().asking(kDungeonRewardDetail, Net::getRewardDetail, static_cast<u8>(kind));
}

ItemDetail* ItemDetail::ceNode(int id) { return DetailFactory().asking(kComposedDetail, Net::composeEquipDetail, id); }

ItemDetail* ItemDetail::firstRechargeNode(int id) {
    return DetailFactory().ofTemplate(id).asking(kFirstRechargeDetail, sendRecordFor<FirstRechargeItemDetailRequest>,
                                                 id);
}

ItemDetail* ItemDetail::ActiveItemInfoNode(u32 id) {
    return DetailFactory().asking(kActivityItemDetail, Net::getActiveItemInof, id);
}

ItemDetail* ItemDetail::rouletteItemNode(u32 id) {
    return DetailFactory().asking(kRouletteDetail, Net::getRouletteItemInfo, id);
}

ItemDetail* ItemDetail::RewardItemInfoNode(u32 id, u8 value) {
    return DetailFactory().asking(kRewardItemDetail, Net::getRewardItemInfo, id, value);
}

ItemDetail* ItemDetail::HuoDongItemInfoNode(int activityId, int itemId) {
    return DetailFactory().ofTemplate(itemId).asking(kEventItemDetail, Net::getHuodongItemInfo, activityId, itemId);
}

// ---- Of trade ----

ItemDetail* ItemDetail::shoppingNode(int goodsId, int shopGoodsId, int context) {
    return DetailFactory(context, nullptr, ShopGoods{static_cast<u16>(shopGoodsId)})
        .ofTemplate(goodsId)
        .asking(kShopGoodsDetail, Net::shopItemDetail, static_cast<u32>(goodsId));
}

ItemDetail* ItemDetail::tradeNode(u64 npcId, PropItemDisplay* item, u8 kind, int context, char flag) {
    return DetailFactory(context, item, NpcCounter{npcId, kind})
        .asking(kNpcGoodsDetail, Net::npcPropItemDetail, npcId, kind, item ? item->unitId : 0, static_cast<u8>(flag));
}

ItemDetail* ItemDetail::depotAndSaleNode(u64 targetId, PropItemDisplay* item, int context) {
    if (context == itemDetail::kFromOrderBag) return marketNode(targetId, item, context, nullptr);
    DetailFactory factory(context, item, NpcCounter{targetId});
    if (context == itemDetail::kFromNpcSale) return factory.askingForItem(kBagDetail, Net::itemDetail_player);
    return factory.askingForItem(kDepotDetail, Net::depotDetailItem);
}

ItemDetail* ItemDetail::marketNode(u64 targetId, PropItemDisplay* item, int context, ItemMarketListener* listener) {
    DetailFactory factory(context, item, MarketOrder{targetId});
    ItemDetail* const detail = context == itemDetail::kFromAuctionBag
                                   ? factory.askingForItem(kBagDetail, Net::itemDetail_player)
                               : context == itemDetail::kFromOrderBag ? factory.askingForOrders(1)
                                                                      : factory.waiting();
    detail->setMarketListener(listener);
    return detail;
}

ItemDetail* ItemDetail::marketNode(u64 /*targetId*/, u64 auctionId, AuctionOffer offer, int context) {
    offer.id = auctionId;
    DetailFactory factory(context, offer.item.get(), offer);
    if (context != itemDetail::kFromOwnAuction && context != itemDetail::kFromAuction) return factory.waiting();
    return factory.hearing({context == itemDetail::kFromAuction ? kAuctionBuyReply : kAuctionCancelReply})
        .asking(kOnSaleDetail, Net::onSaleDetail, auctionId);
}

ItemDetail* ItemDetail::supplyNode(u64 targetId, u64 auctionId, u32 tempId, int context) {
    return DetailFactory(context, nullptr, MarketOrder{targetId, auctionId}).ofTemplate(tempId).askingForOrders(0);
}

ItemDetail* ItemDetail::supplyNode(u64 targetId, u64 auctionId, u32 tempId, const OrderFormItem* order, int context) {
    MarketOrder market{targetId, auctionId};
    if (order) market.form = *order;
    return DetailFactory(context, order ? order->item.get() : nullptr, std::move(market))
        .ofTemplate(tempId)
        .askingForOrders(2);
}
