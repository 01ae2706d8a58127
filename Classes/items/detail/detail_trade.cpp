// The actions of the item detail that go by a count or a question: discarding, using, trading and composing.
#include "Classes/items/character/role_bag.h"
#include "Classes/items/detail/detail_inner.h"
#include "Classes/items/item_hooks.h"
#include "Classes/items/item_kinds.h"
#include "Classes/items/item_texts.h"
#include "Classes/items/offers/kx_item_batch_sale.h"
#include "Classes/items/offers/kx_item_batch_use.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/item_trade_requests.h"
#include "Classes/net/records/items/item_use_request.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

constexpr TextId kPieces{0, 85}, kReallyDiscard{6, 81}, kNothingToSupply{6, 139};
constexpr TextId kMeditatesAlready{6, 362};
constexpr TextId kLevelTooLowToCompose{6, 207}, kNoPieceToCompose{6, 123};
constexpr int kMostFromShop = 999, kMostFromNpc = 1000;

template <class Record>
void sendRecord(Record record) {
    KXSenderHandler::sendMessage(&record);
}

void meditateInArea(u64 stone) {
    GameWorld* const world = running::world();
    if (store().heroBusyState() != kHeroIsFree || !world) return warn(kMeditatesAlready);
    errands::meditate(*world, stone);
}

}  // namespace

void DetailActions::onNumber(int number, int tag) {
    using namespace itemDetail;
    auto& listing = detail_.inner_->views.listing;
    if (tag == kStallPriceKeypad && listing) return listing->setPrice(number);
    if (number <= 0) return;
    if (tag == kStallCountKeypad && listing) return listing->setCount(number);
    const auto count = static_cast<u16>(std::min(number, 0xFFFF));
    switch (detail_.contextCode_) {
        case kFromMail:
            return;
        case kFromBag:
            if (tag != kDiscard) detail_.doSell(static_cast<u32>(number));
            [[fallthrough]];
        case kFromDepot:
        case kFromDepotBag:
            if (tag == kDiscard) discardFrame(count);
            return;
        case kFromSupply:
            supplyCount_ = static_cast<u32>(number);
            return supply(kAskQuote, supplyCount_);
        case kFromOrder:
            return supply(kDeliverForOrder, static_cast<u32>(number));
        case kFromNpcShop:
            return npcSaleSure(count);
        case kFromNpcSale:
            return sellToNpc(count);
        case kFromAuctionBag:
            return chooseCountForMarket(count);
        default:
            if (tag == kBuyFromShop) askShopQuote(count);
    }
}

// ---- Discarding ----

void DetailActions::discard() {
    if (item() && item()->count > 1) return keypad(itemDetail::kDiscard, item()->count, item()->count);
    discardFrame(0);
}

void DetailActions::discardFrame(int count) {
    if (!item()) return;
    const Text howMany = count > 0 ? markup("{0%d}{1%s}", count, kPieces) : Text();
    const Text colour = markup(kxStringFormat("color=\"FF{0%06X}\"", getQualityColor(item()->quality)));
    count = std::max(count, 1);
    confirm(
        "discard", "back", kReallyDiscard(howMany, colour, item()->name),
        [this, count] { doDiscard(static_cast<u16>(count)); }, count);
}

void DetailActions::doDiscard(u16 count) {
    const PropItemDisplay& stack = *item();
    if (detail_.contextCode_ == itemDetail::kFromDepot)
        return detail_.act(kDepotDiscardReply, [&] {
            KXSenderHandler::depotItemDiscard(errand().as<NpcCounter>().id, stack.slot, stack.unitId,
                                              static_cast<s16>(count));
        });
    PacksackPropDiscardRequest request;
    request.setDiscardInfo(static_cast<u16>(stack.slot), stack.unitId, count);
    detail_.act(kDiscardReply, [&] { KXSenderHandler::sendMessage(&request); });
}

// ---- Using ----

void DetailActions::use() {
    if (!item()) return;
    if (item()->batchUse && item()->count > 1) return showPanel(KXItemBatchUse::createItemBatchUse(item()));
    if (item()->itemType == kMaterialItem) return meditate();
    doUse(item()->unitId, store().unitId, 1);
}

void DetailActions::doUse(u64 itemId, u64 targetId, u16 count) {
    detail_.act({kUseReply, kGiftCardReply}, [=] { ItemUseRequest::send(itemId, targetId, count); });
}

void DetailActions::meditate() {
    UserData& player = store();
    MenuManage* const panels = running::panels();
    const u64 stone = item()->unitId;
    if (isPanelOpen("HaveSitUI")) {
        if (player.sitTip) {
            player.sitItemId = stone;
            sendAndWait(kSitQuestion, KXSenderHandler::isTeamFull);
        } else {
            sendAndWait(kSitReply, [stone] { KXSenderHandler::reqHaveSit(stone); });
        }
        return detail_.setClosedEvent();
    }
    if (!panels || !player.getIsLowSynchro()) {
        warn(kNoPlaceToMeditate);
        return detail_.setClosedEvent();
    }
    if (RoleBag* const bag = RoleBag::getInstance()) bag->setClosedEvent();
    panels->closeAllMenu();
    meditateInArea(stone);
}

// ---- Selling and buying ----

void DetailActions::sell() {
    if (!item()) return;
    if (item()->count > 1) return showPanel(KXItemBatchSale::createItemBatchSale(item()));
    const YQPopComponent* const dialog =
        confirm("confirmBatchSale", "cancelBatchSale", kReallySellThis, [this] { detail_.doSell(1); });
    const Widget sale(dialog ? dialog->getSurfaceNode() : nullptr);
    sale["but1"].showFinger(false);
    sale["chushou"].show();
    sale["num1"].setText(item()->sellPrice);
}

void DetailActions::buyFromShop() {
    if (detail_.shopStack_ == 0) return askShopQuote(1);
    keypad(itemDetail::kBuyFromShop, kMostFromShop, 1);
}

void DetailActions::askShopQuote(int count) {
    buyCount_ = static_cast<u16>(count);
    detail_.act(kShopQuoteReply, [&] { KXSenderHandler::shopItemBuyConfirm(errand().as<ShopGoods>().id, buyCount_); });
}

void DetailActions::buyAsQuoted() {
    detail_.act(kShopBuyReply, [&] { KXSenderHandler::shopItemBuy(errand().as<ShopGoods>().id, buyCount_); });
}

void DetailActions::buyFromNpc() {
    if (!item()) return;
    if (item()->stackLimit == 1) return npcSaleSure(1);
    keypad(itemDetail::kBuyFromNpc, errand().as<NpcCounter>().shopKind ? item()->count : kMostFromNpc);
}

void DetailActions::npcSaleSure(u16 count) {
    if (!item()) return;
    const auto& counter = errand().as<NpcCounter>();
    const u64 goods = counter.shopKind ? item()->unitId : item()->tempId;
    detail_.act(kNpcBuyReply, [&] { sendRecord(NpcBuyRequest(counter.id, goods, count)); });
}

void DetailActions::sellToNpc(u16 count) {
    if (!item()) return;
    const u64 npc = errand().as<NpcCounter>().id;
    detail_.act(kNpcSaleReply, [&] { sendRecord(NpcSaleRequest(npc, item()->unitId, count)); });
}

// ---- Orders ----

void DetailActions::countForOrder() {
    const auto& order = errand().as<MarketOrder>();
    const auto most = static_cast<u16>(std::min(order.form ? order.form->quantity : 0, order.supplyLimit));
    if (most == 0) return warn(kNothingToSupply);
    keypad(itemDetail::kCountForOrder, most, 0);
}

void DetailActions::countForSupply() {
    supplyCount_ = 0;
    keypad(itemDetail::kCountForSupply, static_cast<int>(errand().as<MarketOrder>().supplyLimit), 0);
}

void DetailActions::supply(SupplyMode mode, u32 count) {
    const auto& order = errand().as<MarketOrder>();
    if (mode == kDeliverForOrder && !order.form) return;
    detail_.act(mode == kAskQuote ? kSupplyQuoteReply : kSupplyReply, [&] {
        if (mode == kDeliverForOrder) return KXSenderHandler::supply(order.marketId, mode, order.form->id, 0, count);
        KXSenderHandler::supply(order.marketId, mode, order.marketId, detail_.getTempId(), count);
    });
}

void DetailActions::chooseCountForMarket(u16 count) {
    const engine::Ref<PropItemDisplay>& chosen = NpcMarketChoice::display;
    if (chosen) chosen->count = count;
    tellMarket(0, /*closing=*/true);
    detail_.dismiss();
}

// ---- Composing ----

void DetailActions::compose() {
    if (!record()) return;
    if (record()->needLevel > itemDetail::heroLevel()) return warn(kLevelTooLowToCompose);
    checkComposeMsaterialNum();
}

void DetailActions::checkComposeMsaterialNum() {
    const COMPOSE_MATERIAL* const recipe = record()->compose.get();
    if (!recipe) return;
    if (recipe->hasNeedEquip && recipe->ownedEquips.empty()) return warn(kNoPieceToCompose);
    checkComposeEquipNum(*recipe);
}

void DetailActions::checkComposeEquipNum(const COMPOSE_MATERIAL& recipe) {
    if (!recipe.hasNeedEquip) return detail_.doComposeEquip(0, 1);
    if (recipe.ownedEquips.size() > 1) {
        detail_.parseDetail_ = false;
        return detail_.showAbove(detailHooks::makeComposeChoice(recipe));
    }
    const CM_ITEM& piece = recipe.ownedEquips.front();
    const auto composeIt = [this, id = piece.uid, place = piece.requestByte] {
        detail_.doComposeEquip(id, static_cast<char>(place));
    };
    const auto takeGemsOut = [this, id = piece.uid, place = piece.requestByte] { detail_.doRemoveGems(id, place); };
    if (piece.gemFee > 0)
        confirm("gemfree", "back",
                kGemsOutForFee(markup("<f img=\"txtimg/jb.png\">.</f>"),
                               markup("<f color=\"ffe0d8c7\">{0%d}</f>", piece.gemFee)),
                takeGemsOut);
    else if (piece.hasGem)
        confirm("cegem", "back", kGemsGetLost, composeIt);
    else
        composeIt();
}
