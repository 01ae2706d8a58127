/*
 * Routes server replies to handlers that show an item, close the panel, ask the player something
 * or send a further request. One table pairs codes with a handler and with what a refusal does;
 * hear looks a code up there and registers both with the detail. Replies that carry an item record
 * pass through readRecord, which decides whether the record is still wanted and stores it before a
 * view is drawn. Handlers share the detail's errand, timers and context code with the views and
 * actions, so that state has to be set before the request or view that relies on it.
 */
#include "Classes/items/detail/detail_replies.h"

#include "Classes/items/character/role_bag.h"
#include "Classes/items/detail/detail_inner.h"
#include "Classes/items/offers/kx_drop_src.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/effects/effect_cartoon.h"

namespace {

constexpr TextId kOnQuickSlot{6, 37}, kHaveSold{1, 3019}, kGemsAreOut{6, 214};
constexpr TextId kGemFeeInCoins{6, 141}, kGemFeeInDiamonds{6, 115};

// Each code here needs a row in rowOf, because hear drops a code without one and gives no sign of
// it.
constexpr u16 kCommonCodes[] = {kEquipReply,     kFashionEquipReply,  kUnequipReply,       kNpcSaleReply,
                                kNpcBuyReply,    kDiscardReply,       kFashionActionReply, kUseReply,
                                kDepositReply,   kWithdrawReply,      kQuickSlotReply,     kDepotDiscardReply,
                                kOrderDetail,    kOrderCancelReply,   kOrderPublishReply,  kActivityItemDetail,
                                kRouletteDetail, kQuickSlotMoveReply, kRewardItemDetail,   kRenewalTermsReply,
                                kRenewalReply,   kStallBagDetail,     kStallGoodsDetail,   kItemNameReply};

/// What follows the server's text of a refusal.
enum class Refusal { Stays, Closes, ClosesIfUnread, ClosesIfHidden };

template <class... Codes>
bool isOneOf(u16 code, Codes... codes) {
    return ((code == codes) || ...);
}

}  // namespace

// Lets many codes share one handler. Rows are searched in table order, so a code listed twice
// would get the first row.
struct DetailReplies::Row {
    std::vector<u16> codes;
    Handler handler;
    // Rows that name no refusal leave the panel open.
    Refusal refusal = Refusal::Stays;
};

const DetailReplies::Row* DetailReplies::rowOf(u16 code) {
    using Self = DetailReplies;
    // Static because the callbacks that hear registers keep pointers to these rows long after the
    // lookup has returned.
    static const Row kRows[] = {
        {{kBagDetail, kOtherPlayersDetail, kOnSaleDetail, kAuctionGoodsDetail, kAwardDetail, kMailDetail, kChatDetail,
          kShopGoodsDetail, kAutoFightDetail, kOwnStallDetail, kStallGoodsDetail, kStallBagDetail},
         &Self::showByContext,
         Refusal::ClosesIfUnread},
        {{kObtainedDetail, kNpcGoodsDetail, kDepotDetail, kTaskRewardDetail, kTemplateDetail, kLinkedDetail,
          kVipGoodsDetail, kEventItemDetail, kOrderDetail, kDungeonRewardDetail, kRewardItemDetail, kActivityItemDetail,
          kGemDetail, kComposedDetail, kFashionStageDetail, kObtainedFashionDetail, kRouletteDetail,
          kFirstRechargeDetail},
         &Self::showWithButtons,
         Refusal::ClosesIfUnread},
        {{kWornDetail, kFashionDetail}, &Self::showOwnPiece, Refusal::ClosesIfUnread},
        {{kDiscardReply, kUnequipReply, kDepotDiscardReply, kDepositReply, kWithdrawReply, kFashionActionReply,
          kMountReply, kDismountReply, kPerfectDismountReply},
         &Self::close,
         Refusal::ClosesIfHidden},
        {{kEquipReply, kFashionEquipReply}, &Self::onPutOn, Refusal::ClosesIfHidden},
        {{kQuickSlotReply, kQuickSlotMoveReply}, &Self::onQuickSlotSet, Refusal::ClosesIfHidden},
        {{kNpcBuyReply, kNpcSaleReply}, &Self::close, Refusal::Closes},
        {{kSourcesReply}, &Self::onSources, Refusal::Closes},
        {{kSaleReply}, &Self::onSold, Refusal::Closes},
        {{kUseReply}, &Self::onUsed},
        {{kGiftCardReply}, &Self::leaveToWorld},
        {{kAuctionCancelReply}, &Self::close},
        {{kAuctionBuyReply}, &Self::onAuctionBought},
        {{kGemFeeReply}, &Self::onGemFee},
        {{kComposeReply}, &Self::onComposed},
        {{kOrderCancelReply}, &Self::onOrderCancelled},
        {{kOrderPublishReply}, &Self::onOrderPublished},
        {{kSupplyQuoteReply}, &Self::onSupplyQuote},
        {{kSupplyReply}, &Self::onSupplied},
        {{kShopQuoteReply}, &Self::onShopQuote},
        {{kShopBuyReply}, &Self::onShopBought},
        {{kGemsRemovedReply}, &Self::onGemsRemoved},
        {{kRenewalTermsReply}, &Self::onRenewalTerms},
        {{kRenewalReply}, &Self::onRenewed},
        {{kItemNameReply}, &Self::onItemName},
    };
    for (const Row& row : kRows)
        if (std::find(row.codes.begin(), row.codes.end(), code) != row.codes.end()) return &row;
    return nullptr;
}

void DetailReplies::hearCommonCodes() {
    for (const u16 code : kCommonCodes) hear(code);
}

void DetailReplies::hear(u16 code) {
    const Row* const row = rowOf(code);
    // The table is asked first, so an unknown code isn't marked as heard. The insert fails for a
    // code that was heard before, which keeps a second call from registering the same handler
    // again.
    if (!row || !heard_.insert(code).second) return;
    // Both callbacks hold a bare pointer to this object, so it has to outlive the registration.
    detail_.onReply({{code, std::bind_front(row->handler, this), [this, row] { onRefused(*row); }}});
}

// Applies the row's rule after a refusal. A refused kBagDetail closes a panel that has no record
// to show yet, but leaves one whose record has arrived; a refused kEquipReply closes the panel
// just when it is hidden.
void DetailReplies::onRefused(const Row& row) {
    // A record can be held and still count as unread: while the timer runs, a newer one is awaited
    // and the old one is out of date.
    const bool isUnread = !detail_.detailInfo_ || detail_.inner_->detailTimeOut.isRunning();
    if (row.refusal == Refusal::Closes || (row.refusal == Refusal::ClosesIfUnread && isUnread) ||
        (row.refusal == Refusal::ClosesIfHidden && !detail_.inner_->isShown))
        detail_.dismiss();
}

// ---- Details ----

bool DetailReplies::readRecord(NetDataPackage* reply) {
    // The wait ends here although the record itself is dropped; otherwise the timeout would run on
    // with parsing switched off.
    if (!detail_.parseDetail_) detail_.inner_->detailTimeOut.stop();
    if (!detail_.parseDetail_ || !detail_.inner_->isShown || detail_.isClosing()) return false;
    // Read into a fresh object, so a broken reply leaves the record already on show untouched.
    auto record = engine::Ref<YQPropItemDetailInfoReponse>::adopt(new YQPropItemDetailInfoReponse);
    record->read(reply);
    if (reply->failed()) return false;
    // The late answer to a pop-up that was closed before.
    const bool ofOwnItem = isOneOf(reply->getType(), kBagDetail, kWornDetail, kFashionDetail);
    // The timeout is left running after a mismatch, because the answer for the bound item may
    // still come. With no item bound there is nothing to compare, and the record is taken.
    if (ofOwnItem && detail_.display_ && record->uid != detail_.display_->unitId) return false;
    detail_.detailInfo_ = std::move(record);
    detail_.inner_->detailTimeOut.stop();
    return true;
}

void DetailReplies::showOwnItem() const {
    DetailViews& views = detail_.inner_->views;
    if (detail_.inner_->compareMode) return views.showCompareDetail(/*withButtons=*/true, /*useBase1=*/false);
    views.showDetail(/*withButtons=*/true);
}

void DetailReplies::showByContext(NetDataPackage* reply) {
    if (!readRecord(reply)) return;
    DetailViews& views = detail_.inner_->views;
    YQPropItemDetailInfoReponse& record = *detail_.detailInfo_;
    const u16 code = reply->getType();
    // The choices by code below hold for the list context alone; in every other one the reply is
    // shown as an own item, with buttons.
    if (detail_.contextCode_ != itemDetail::kFromList) return showOwnItem();
    if (code == kStallBagDetail) {
        // The price follows the record in the package, so it can be popped only after readRecord
        // has consumed the record.
        record.referencePrice = reply->popU32();
        return views.showStallDetail();
    }
    // Codes outside this group get the plain view. The group is compared, and kOnSaleDetail alone
    // sets useBase1.
    if (!isOneOf(code, kChatDetail, kOnSaleDetail, kBagDetail, kStallGoodsDetail))
        return views.showDetail(/*withButtons=*/false);
    views.showCompareDetail(/*withButtons=*/false, /*useBase1=*/code == kOnSaleDetail);
}

void DetailReplies::showWithButtons(NetDataPackage* reply) {
    if (readRecord(reply)) detail_.inner_->views.showDetail(/*withButtons=*/true);
}

void DetailReplies::showOwnPiece(NetDataPackage* reply) {
    if (!readRecord(reply)) return;
    showOwnItem();
    detail_.setDisplayCache(detail_.detailInfo_.get());
}

void DetailReplies::onSources(NetDataPackage* reply) {
    // The sources panel is built around the record, so an answer that comes before any record is
    // ignored.
    if (!detail_.detailInfo_) return;
    sItemDropSrc sources;
    sources.read(reply);
    showPanel(KXDropSrc::createDropSrc(detail_.detailInfo_.get(), std::move(sources)));
}

// ---- Results of the bag's actions ----

/// Offers, the mall and others put things on as well.
void DetailReplies::onPutOn(NetDataPackage*) {
    // A reply to somebody else's request must not close this panel, hence the question to requests
    // first.
    if (detail_.requests.answered()) detail_.dismiss();
}

void DetailReplies::onQuickSlotSet(NetDataPackage*) {
    warn(kOnQuickSlot);
    detail_.dismiss();
}

void DetailReplies::onSold(NetDataPackage*) {
    if (RoleBag* const bag = RoleBag::getInstance()) bag->updatePacksack();
    if (detail_.display_) warn(Text(kHaveSold) + detail_.display_->name, kLeafGreen);
    detail_.dismiss();
}

/// The world shows the text of a refusal.
void DetailReplies::onUsed(NetDataPackage* reply) {
    if (reply->getResult() == 0) return detail_.dismiss();
    // Further nonzero results change nothing here; one of them, kUseAsksBack, means that the
    // server wants a confirmation first.
    if (reply->getResult() != kUseAsksBack) return;
    u32 value;
    u16 count;
    u64 firstId, secondId;
    ServerText message, question;
    // Just the question is shown, but the fields before it must be read in this order to reach it.
    readFields(reply, value, count, message, firstId, secondId, question);
    detail_.inner_->actions.confirm("useitemok", "back", markup(question), {}, 0, /*priority=*/1);
}

/// It shows what the card brings.
void DetailReplies::leaveToWorld(NetDataPackage*) {}

void DetailReplies::onGemFee(NetDataPackage* reply) {
    const u32 goldFee = reply->popU32();
    const u32 diamondFee = reply->popU32();
    // Without this a truncated reply could put a wrong fee before the player.
    if (reply->failed()) return;
    // A nonzero gold fee takes precedence. Fees of 500 and 0 show the coin picture with 500; fees
    // of 0 and 20 show the diamond picture with 20.
    const Text picture = markup(goldFee ? "img=\"txtimg/jb.png\"" : "img=\"txtimg/zsb.png\"");
    const Text fee = (goldFee ? kGemFeeInCoins : kGemFeeInDiamonds)(picture, markup("color=\"ffffff00\""),
                                                                    goldFee ? goldFee : diamondFee);
    detail_.inner_->actions.confirm("perfectDismount", "back", fee, [this] {
        // The gem's place is looked up when the callback runs, so the errand must still hold a
        // GemPlace by then.
        const auto& gem = detail_.inner_->errand.as<GemPlace>();
        detail_.act(kPerfectDismountReply,
                    [&] { KXSenderHandler::perfectDisMount(gem.source, gem.equipId, gem.hole); });
    });
}

void DetailReplies::onComposed(NetDataPackage*) {
    EffectCartoon::announce(Cartoon::Composed, EffectCartoon::kUpper);
    detail_.dismiss();
}

// Brings the recipe's candidates up to date without asking for the record again: the piece with
// the replied id gets a gem fee of zero. An id that matches no candidate changes nothing and shows
// no notice.
void DetailReplies::onGemsRemoved(NetDataPackage* reply) {
    u64 id = 0;
    readField(reply, id);
    if (!detail_.detailInfo_ || !detail_.detailInfo_->compose) return;
    for (CM_ITEM& piece : detail_.detailInfo_->compose->ownedEquips) {
        if (piece.uid != id) continue;
        piece.gemFee = 0;
        return warn(kGemsAreOut);
    }
}

void DetailReplies::onRenewalTerms(NetDataPackage* reply) {
    if (!detail_.display_) return;
    const auto readTerm = [reply](sFashionReneweal& term) { readFields(reply, term.days, term.cost); };
    // The terms go to the store even when the renewal panel is already open; in that case no
    // second panel is opened. A list that can't be read ends the handler.
    if (!readList<u8>(reply, store().fashionRenewals, readTerm)) return;
    // The second argument tells the panel where the piece lies: 1 for the bag, 2 otherwise.
    if (running::panels() && !running::panels()->findOpen("KXFashionRenewal"))
        openPanel("KXFashionRenewal", {detail_.display_->unitId, detail_.isBag_ ? 1 : 2});
}

void DetailReplies::onRenewed(NetDataPackage*) {
    if (detail_.isVisible()) detail_.setClosedEvent();
}

// ---- Results of trade ----

void DetailReplies::onAuctionBought(NetDataPackage*) {
    detail_.dismiss();
    if (detail_.clickListener_) detail_.clickListener_->onDetailAction("", 1);
}

void DetailReplies::onOrderCancelled(NetDataPackage*) {
    // Zero means that there is no list of own orders to fetch again. The kind is copied into the
    // request, which therefore doesn't depend on this panel, dismissed right after.
    if (const u8 kind = detail_.parabyte_)
        sendAndWait(kOwnOrdersReply, [kind] { KXSenderHandler::myPublish(kind, 0); });
    detail_.dismiss();
}

void DetailReplies::onOrderPublished(NetDataPackage* reply) {
    warnOf(reply);
    if (reply->getResult() == 0) detail_.dismiss();
}

// Keeps the quoted price with the order, then asks for the item itself. The context changes before
// the request, so that it is in place when the kOrderDetail reply arrives and showWithButtons
// draws the view. The price is popped only when the errand is a MarketOrder.
void DetailReplies::onSupplyQuote(NetDataPackage* reply) {
    if (auto* const order = std::get_if<MarketOrder>(&detail_.inner_->errand)) order->quote = reply->popU32();
    detail_.contextCode_ = itemDetail::kFromSupplyQuote;
    detail_.askDetail(kOrderDetail, [id = detail_.getTempId()] { KXSenderHandler::orderItemDetail(id, 2); });
}

void DetailReplies::onSupplied(NetDataPackage* reply) {
    warnOf(reply);
    // The listener is told to refresh while the panel is still up, whatever result warnOf has
    // reported.
    if (detail_.clickListener_) detail_.clickListener_->onDetailAction("refreshSupply", 0);
    detail_.dismiss();
}

// Puts the server's own wording of the offer before the player; buyAsQuoted runs from the dialog's
// callback, not from this reply.
void DetailReplies::onShopQuote(NetDataPackage* reply) {
    DetailActions& actions = detail_.inner_->actions;
    actions.confirm(
        "buyconfirm", "cancel", markup(reply->popString()), [&actions] { actions.buyAsQuoted(); }, 0, /*priority=*/1);
}

void DetailReplies::onShopBought(NetDataPackage* reply) {
    detail_.dismiss();
    inform(markup(reply->popString()));
}

// The reply brings the name that an auction was waiting for, and the actions carry on from there.
void DetailReplies::onItemName(NetDataPackage* reply) {
    detail_.inner_->actions.auctionNamed(ServerText(reply->popString()));
}
