/*
 * Carries out what the buttons of an item's pop-up stand for. Fixed widgets get their handlers in
 * attachTaps, while numbered buttons go through the pop-up by their tag, and run sends an action
 * number to its method. Most methods read the item, the record or the errand from the pop-up,
 * check that what they need is there, and then send a request or open another panel. Those that
 * can't be undone lightly pass through confirm first. Where the pop-up has a listener, it is told
 * of choices by name and number.
 */
#include "Classes/items/detail/detail_actions.h"

#include "Classes/items/bag/packsack.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/items/detail/detail_inner.h"
#include "Classes/items/item_kinds.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/ui_functions.h"
#include "kxtek/layout/component.h"

namespace {

constexpr TextId kNoSuchAction{0, 72}, kReallyCancelOrder{6, 204}, kReallyBreakGem{6, 114}, kReallyDecompose{6, 171};
constexpr int kBestPlainQuality = 2;  // that is taken apart without a question
// The server may answer for a piece of an outfit otherwise.
const std::initializer_list<u16> kPutOnReplies = {kEquipReply, kFashionEquipReply, kFashionActionReply};
const std::initializer_list<u16> kTakenOffReplies = {kUnequipReply, kFashionActionReply};

}  // namespace

const DetailErrand& DetailActions::errand() const { return detail_.inner_->errand; }

// ---- Questions and keypads ----

YQPopComponent* DetailActions::confirm(const char* yesName, const char* noName, const Text& text,
                                       std::function<void()> yes, int data, char priority) {
    const auto onYes = [this, yesName, data, yes = std::move(yes)] {
        // The action may close the pop-up; this reference keeps it alive until the listener has
        // been told.
        const engine::Ref<ItemDetail> held(&detail_);
        if (yes) yes();
        tell(yesName, data);
    };
    YQPopComponent* const dialog = detail_.ask(
        {.text = text, .yes = onYes, .no = [this, noName, data] { tell(noName, data); }, .priority = priority});
    dialog_ = dialog;
    return dialog;
}

void DetailActions::tell(const std::string& name, int value) const {
    if (detail_.clickListener_) detail_.clickListener_->onDetailAction(name, value);
}

// A dialog that was closed has no parent any more, so dialog_ needn't be cleared when it closes.
bool DetailActions::isAsking() const { return dialog_ && dialog_->getParent(); }

void DetailActions::keypad(int tag, int maximum, std::optional<u32> start) const {
    NumInputUI* const keys = NumInputUI::node(&detail_, static_cast<unsigned>(tag), maximum, /*closeMode=*/1);
    // Without a start value the keypad keeps its own first number.
    if (keys && start) keys->initNum(*start);
    detail_.showAbove(keys);
}

// ---- Widgets ----

void DetailActions::attachTaps() {
    // The tag is read at the tap, not now, so one button can stand for different actions in turn.
    const auto runTagged = [this](Widget button) { detail_.doFunction(button.tag()); };
    const auto turnPage = [this](Widget toggle) {
        // User tags count from 1 and pages from 0: the toggle with tag 1 turns to page 0.
        detail_.inner_->views.pages.turnTo(toggle.as<KXUIEComponent>()->getEditUserTag() - 1);
    };
    const auto onListing = [this](auto action) {
        return [this, action] {
            // The listing is looked up at each tap, and a tap without one does nothing.
            if (auto& listing = detail_.inner_->views.listing) action(*listing);
        };
    };
    using itemDetail::StallListing;
    detail_.onTap({
        {"totalcontainers", [this] { detail_.onGroundTapped(); }},
        {"cksx", [this] { flipAttributes(); }},
        {"cksx_mb",
         [this](Widget sheet) {
             // A tap on the sheet may only close it; flipping it while hidden would open it.
             if (sheet.isShown()) flipAttributes();
         }},
        {"chanchu", [this] { askForSources(); }},
        {"but111", turnPage},
        {"but222", turnPage},
        {"btn1000", [this] { putUpForAuction(); }},
        {"btn1001",
         [this] {
             // The buying mode takes its entry from an auction offer, so another errand opens
             // nothing.
             if (std::holds_alternative<AuctionOffer>(errand())) openMarketDetail(kBuyMode, nullptr);
         }},
        {"goumai", [this] { buyOffer(); }},
        {"shell", [this] { putOnShelf(); }},
        {"zuo", onListing([](StallListing& listing) { listing.changeCount(-1); })},
        {"you", onListing([](StallListing& listing) { listing.changeCount(1); })},
        {"shangjia", onListing([this](StallListing& listing) {
             if (listing.putOnSale()) detail_.setClosedEvent();
         })},
        {"shuliang_1", [this] { keypad(kStallCountKeypad, 0); }},
        {"zj",
         [this] {
             detail_.ui["tishi"].hide();
             keypad(kStallPriceKeypad, 0);
         }},
    });
    for (const char* const button : {"btn1", "btn2", "btn3", "btn4", "btn5", "btn7", "btn8"})
        detail_.onTap({{button, runTagged}});
}

void DetailActions::flipAttributes() const {
    const Widget sheet = detail_.ui["cksx_mb"];
    if (!sheet) return;
    // The content takes over the state the sheet has now, so this line comes before the sheet is
    // flipped. After it just one of the two is shown.
    detail_.ui["in"].show(sheet.isShown());
    sheet.show(!sheet.isShown());
}

/// The answer doesn't say of which item it is: only the pop-up that has asked hears it.
void DetailActions::askForSources() const {
    const auto ask = [this] { KXSenderHandler::getItemDropSrc(record()->templateId); };
    if (record()) detail_.act(kSourcesReply, ask, /*withSign=*/false);
}

/// Closes the pop-up when the item has gone.
PropItemDisplay* DetailActions::shownItemInBag() const {
    const Pack* const bag = store().getPacksack();
    // The bag is searched by id at the moment of the tap, since the item may have been sold or
    // used while the pop-up was open.
    PropItemDisplay* const found = bag && record() ? bag->getItemByUnitId(record()->uid) : nullptr;
    if (!found) detail_.setClosedEvent();
    return found;
}

void DetailActions::openMarketDetail(MarketDetailMode mode, PropItemDisplay* goods, const std::string& name) const {
    // Only buying refers to an offer; in the other modes the goods come from the bag and the entry
    // is null.
    engine::Object* const entry = mode == kBuyMode ? errand().as<AuctionOffer>().entry.get() : nullptr;
    showPanel(detailHooks::makeMarketDetail(entry, mode, goods, !name.empty(), name), /*closeCurrent=*/true);
}

void DetailActions::putUpForAuction() {
    PropItemDisplay* const goods = shownItemInBag();
    if (!goods) return;
    // Equipment needs its name from the server before the panel can open, and other goods go there
    // at once. The piece waits in toAuction_ until auctionNamed is called.
    if (goods->itemType != kEquipmentItem) return openMarketDetail(kAuctionMode, goods);
    toAuction_ = goods;
    KXSenderHandler::getItemName(goods->unitId);
}

void DetailActions::auctionNamed(const std::string& name) {
    // Takes the waiting piece out, so a name that comes when none is waiting opens nothing.
    if (const auto goods = std::move(toAuction_)) openMarketDetail(kAuctionMode, goods.get(), name);
}

void DetailActions::putOnShelf() const {
    PropItemDisplay* const goods = shownItemInBag();
    if (!goods) return;
    openMarketDetail(kShelfMode, goods);
    detail_.setClosedEvent();
}

void DetailActions::buyOffer() const {
    const auto& offer = errand().as<AuctionOffer>();
    // Only an auction purchase with its item at hand is sent, and always for the whole count; the
    // pop-up then closes without waiting for an answer.
    if (detail_.marketKind_ != ItemDetail::kAuctionPurchase || !offer.item) return;
    KXSenderHandler::auctionBuy(offer.id, offer.item->count);
    detail_.setClosedEvent();
}

// ---- Actions ----

void DetailActions::run(int action) {
    using namespace itemDetail;
    // clang-format off
    switch (action) {
        // These numbers are passed over in silence, while an unknown one brings a message.
        case kPutOn: case kNeverOffered: case 12: case 13: case 33: case 38: return;
        case kWearOrTakeOff:   return wearOrTakeOff();
        case kShowPanelBelow:  return showPanelBelow();
        case kDiscard:         return discard();
        case kUse:             return use();
        case kChooseMode1:     return chooseMode(1);
        case kChooseMode2:     return chooseMode(2);
        case kChooseMode3:     return chooseMode(3);
        case kBackToShopMode:  return backToShopMode();
        case kBuyFromShop:     return buyFromShop();
        case kSell:            return sell();
        case kClose:           return detail_.dismiss();
        case kInsertIntoChat:  return insertIntoChat();
        case kBuyFromNpc:      return buyFromNpc();
        case kChooseForMarket: return tellMarket(0, /*closing=*/true);
        case kTellMarket:      return tellMarket(1, /*closing=*/false);
        case kCancelAuction:   return cancelAuction();
        case kCancelOrder:     return cancelOrder();
        case kCountForOrder:   return countForOrder();
        case kCountForSupply:  return countForSupply();
        case kFindOrders:      return findOrders();
        case kSupply:          return supply(kDeliverQuoted, supplyCount_);
        case kInlayGem:        return inlayGem();
        case kBreakGemOut:     return breakGemOut();
        case kAskGemFee:       return askGemFee();
        case kCompose:         return compose();
        case kBack:
        case kBackToo:         return goBack();
        case kDecompose:       return decompose();
        case kGoToBag:         return CloseChild::closeChild(&detail_, reinterpret_cast<void*>(kGoToBag), &detail_, false);
        case kComposeFashion:  return composeFashion();
        case kRenewFashion:    return askForRenewal();
        case kSetOrUnsetRune:  return setOrUnsetRune();
        case kImprove:         return improve();
        case kCraft:           return craft();
        default:               return warn(kNoSuchAction);
    }
    // clang-format on
}

void DetailActions::wearOrTakeOff() {
    // The batch sale and lock modes of an open bag end first, before the pack changes under them.
    if (const RoleBag* const bag = RoleBag::getInstance()) {
        bag->getPacksack()->resetBatchSaleState();
        bag->getPacksack()->resetEquipLockState();
    }
    const auto& obtained = errand().as<ObtainedItem>();
    // A displayed item is put on from the bag or taken off the hero. Without one, a newly obtained
    // piece of equipment can still be put on by its id, but only for a pop-up of the bag;
    // otherwise nothing is sent.
    if (item() && detail_.isBag_)
        detail_.act(kPutOnReplies, [&] { KXSenderHandler::equipSelf(item()->slot, item()->unitId); });
    else if (item())
        detail_.act(kTakenOffReplies, [&] { KXSenderHandler::unequipSelf(item()->slot, item()->unitId); });
    else if (detail_.isBag_ && obtained.isEquipment && obtained.id)
        detail_.act(kPutOnReplies, [&] { KXSenderHandler::equipSelf(static_cast<s16>(obtained.slot), obtained.id); });
}

void DetailActions::showPanelBelow() {
    if (MenuManage* const manage = detail_.getControllerMenuManage()) manage->setCurrentUnvisible(false);
}

void DetailActions::chooseMode(int mode) {
    // The listener hears of the mode before the pop-up is drawn again. An empty name with the mode
    // as number marks this call; backToShopMode sends it the other way round, with a shop type of
    // 3 as the name "3".
    if (detail_.clickListener_) detail_.clickListener_->onDetailAction("", mode);
    detail_.parabyte_ = itemDetail::kModeChosen;
    detail_.show();
}

void DetailActions::backToShopMode() {
    if (detail_.clickListener_)
        detail_.clickListener_->onDetailAction(std::to_string(detail_.shopType_), itemDetail::kModeChosen);
    detail_.parabyte_ = detail_.shopType_;
    detail_.show();
}

void DetailActions::insertIntoChat() {
    if (!item() || !detail_.getFather()) return;
    // The pop-up closes only if the picker took the item, so a refusal leaves it open.
    if (detailHooks::addToPicker(detail_.getFather(), item()->unitId, item()->name, getQualityColor(item()->quality),
                                 /*worn=*/!detail_.isBag_))
        detail_.dismiss();
}

void DetailActions::tellMarket(int value, bool closing) {
    // The listener is fetched before the pop-up is dismissed, as nothing of the pop-up may be used
    // after that.
    ItemMarketListener* const market = detail_.marketListener_;
    if (!market) return;
    if (closing) detail_.dismiss();
    market->onMarketAction(value);
}

void DetailActions::findOrders() {
    constexpr u8 kPageSize = 5;
    const u32 kind = detail_.getTempId();
    detail_.act(kOrderListReply,
                [kind] { KXSenderHandler::publishedOrder(0, kPageSize, static_cast<u8>(kind), 0, 0, 0, 0, 0, 0, ""); });
    tellMarket(static_cast<int>(kind), /*closing=*/false);
}

void DetailActions::cancelAuction() {
    detail_.act(kAuctionCancelReply, [&] { KXSenderHandler::cancelAuction(errand().as<AuctionOffer>().id); });
}

void DetailActions::cancelOrder() {
    confirm("cancelOrder", "back", kReallyCancelOrder, [this] {
        // The order is read when the player agrees, not when he is asked.
        const auto& order = errand().as<MarketOrder>();
        detail_.act(kOrderCancelReply, [&] { KXSenderHandler::cancelPurchase(order.marketId, order.id); });
    });
}

void DetailActions::inlayGem() {
    const auto& gem = errand().as<GemPlace>();
    // Both ids have to be known; a gem or a piece not yet chosen sends nothing.
    if (gem.gemId && gem.equipId)
        detail_.act(kMountReply, [&] { KXSenderHandler::mount(gem.source, gem.equipId, gem.gemId); });
}

void DetailActions::breakGemOut() {
    confirm("dismount", "back", kReallyBreakGem, [this] {
        const auto& gem = errand().as<GemPlace>();
        detail_.act(kDismountReply, [&] { KXSenderHandler::disMount(gem.source, gem.equipId, gem.hole); });
    });
}

void DetailActions::askGemFee() {
    const auto& gem = errand().as<GemPlace>();
    // The fee is asked for with the same source, piece and hole that breakGemOut sends.
    detail_.act(kGemFeeReply, [&] { KXSenderHandler::gemDismountFee(gem.source, gem.equipId, gem.hole); });
}

void DetailActions::decompose() {
    if (!item()) return;
    // The id is copied now, so the answer concerns this item even if the pop-up shows another by
    // then.
    const auto send = [this, id = item()->unitId] {
        detail_.act(kDecomposeReply, [id] { KXSenderHandler::equipDecompose(id); });
    };
    const bool hasSockets = record() && record()->equip && !record()->equip->sockets.empty();
    // Quality 2 without sockets is taken apart at once; quality 2 with a socket, or quality 3,
    // brings the question. An item without a record counts as having no sockets.
    if (item()->quality <= kBestPlainQuality && !hasSockets) return send();
    confirm("decompose", "back", kReallyDecompose, send);
}

void DetailActions::goBack() {
    // The flag is set before closing, so that it is there while the close is handled.
    detail_.setBackFlag(1);
    detail_.setClosedEvent();
}

void DetailActions::composeFashion() {
    // A second tap while the panel is open makes no second one.
    if (item() && !isPanelOpen("FashionComp"))
        detail_.showAbove(makePanel("FashionComp", {item()->unitId, detail_.isBag_, item()->part}));
}

void DetailActions::askForRenewal() {
    if (!item()) return;
    detail_.act(kRenewalTermsReply,
                [&] { KXSenderHandler::getFashionRenewInfo(item()->unitId, detail_.isBag_ ? 1 : 2); });
}

void DetailActions::setOrUnsetRune() {
    const auto& place = errand().as<RunePlace>();
    // A rune on the hero is taken out by its own id, and one in the bag is set by the id of the
    // item. The pop-up goes away in both cases without waiting for a reply.
    if (!detail_.isBag_)
        KXSenderHandler::reqPartUnSet(place.part, place.runeId);
    else if (item())
        KXSenderHandler::reqPartSet(place.part, item()->unitId);
    detail_.dismiss();
}

void DetailActions::improve() {
    if (!item() || isPanelOpen("KXEquipEnhance")) return;
    if (!openPanel("KXEquipEnhance", {0}, /*closeCurrent=*/true)) return;
    // The panel has to be open before a piece is handed to it. A worn piece is named by its part,
    // one in the bag by its record, where the item's own details come before those of the pop-up.
    if (!detail_.isBag_) return detailHooks::trainWornPiece(item()->part);
    detailHooks::trainBagPiece(item()->getDetailInfo() ? item()->getDetailInfo() : record());
}

void DetailActions::craft() {
    if (!record()) return;
    openPanel("ProductionUI", {record()->productionId}, /*closeCurrent=*/true);
}
