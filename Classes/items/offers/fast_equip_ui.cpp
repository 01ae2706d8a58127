/*
 * Shows one candidate as a card and sends the request to wear or open it. The bag and the worn
 * pieces can change while it is up, so the item is looked up by its id each time and checked again
 * before a request goes out. A matching reply, the timer, the close button and an outdated item
 * all end in killit(). holdsCandidate_ tells whether the card still answers for its candidate:
 * killit() clears it, and the destructor puts the candidate back into the queue if it is still
 * set.
 */
#include "Classes/items/offers/fast_equip_ui.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/items/detail/detail_rules.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_kinds.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/items/offers/fast_equip_queue.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/item_use_request.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/action.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kOfferLayout{"pelk_mainui/ui_zbtanchu.gui.xml",
                               {"kjzbname", "zbicon", "shuzhi", "btn1", "btn2", "close"}};
constexpr float kOfferSeconds = 15;

}  // namespace

u32 FastEquipUI::wornScore(int part) {
    const PropItemDisplay* const worn = store().getEquipPack() ? store().getEquipPack()->getItem(part) : nullptr;
    return worn ? worn->score : 0;
}

FastEquipUI::~FastEquipUI() {
    // Without userData there is no queue to go back to, as when the game is being torn down.
    if (!holdsCandidate_ || !MainController::userData) return;
    const auto [place, isFirst] = store().fastEquipMap.try_emplace(candidate_.unitId, candidate_);
    if (!isFirst && (place->second.itemType != kEquipmentItem || place->second.score < candidate_.score))
        place->second = candidate_;
}

bool FastEquipUI::init() {
    // Turns the y axis over, so that the layout runs downwards from the top edge, where the queue
    // places the card.
    setScaleY(-1);
    if (!openPart(kOfferLayout)) return false;
    showCandidate();
    onTap({{"btn#", &FastEquipUI::accept}, {"zbicon", &FastEquipUI::openDetail}, {"close", &FastEquipUI::killit}});
    // The function beside onWorn() ends the wait without closing the card, so that it takes taps
    // again.
    onReply({{kEquipReply, &FastEquipUI::onWorn, [this] { isWearing_ = false; }},
             {kUseReply, &FastEquipUI::onUsed},
             {kGiftCardReply, &FastEquipUI::onUsed}});
    // The layout's place is read before the move, as the slide of half a second ends there. It
    // starts at the middle of the screen's width, at the same height.
    const engine::Point place = ui.position();
    ui.moveTo(KXUIEditDecode::getRealUsedScreenSize().width / 2, place.y)
        .node()
        ->runAction(engine::moveTo(0.5f, place));
    timeLeft_.after(kOfferSeconds, [this] { killit(); });
    // Set last: a card whose init() fails puts nothing back into the queue.
    holdsCandidate_ = true;
    return true;
}

PropItemDisplay* FastEquipUI::itemInBag() const {
    return store().getPacksack() ? store().getPacksack()->getItemByUnitId(candidate_.unitId) : nullptr;
}

void FastEquipUI::showCandidate() {
    const std::string suffix = candidate_.nameSuffix.empty() ? "" : "(" + candidate_.nameSuffix + ")";
    ui["kjzbname"].setRichText(itemName(candidate_.name + suffix, candidate_.quality),
                               {.anchor = TEXT_ANCHOR_CENTER, .middle = true});
    // The count may have changed while the candidate waited. useChest() later uses this number,
    // the one that the player saw.
    candidate_.count = itemInBag() ? itemInBag()->count : 1;
    showReward(ui["zbicon"], {.iconId = static_cast<s16>(candidate_.iconId),
                              .count = candidate_.count,
                              .quality = candidate_.quality,
                              .detail = Reward::kNoDetail});
    const bool isChest = candidate_.itemType == kChestItem;
    ui["btn1"].show(!isChest);
    ui["btn2"].show(isChest);
    if (isChest) return;
    Text score = markup("{0%s}{1%d}", kPowerLabel, candidate_.score);
    // Widened to 64 bits before std::abs(), which would overflow on the lowest int.
    if (candidate_.scoreGain != 0)
        score = score + coloured(markup("<br/>{0%s}{1%d}", kBetterBy, std::abs(s64{candidate_.scoreGain})), kLeafGreen);
    ui["shuzhi"].setRichText(score, {.size = 18, .middle = true});
}

bool FastEquipUI::isOutdated() const {
    if (!itemInBag()) return true;
    // A tie keeps the card up, though isWorthOffering() would not have let it begin: with 500
    // offered, 500 worn is fine and 501 ends it.
    return candidate_.itemType != kChestItem && candidate_.score < wornScore(candidate_.part);
}

void FastEquipUI::accept() {
    if (isOutdated()) return killit();
    // Not null, since isOutdated() has just found the item in the bag.
    const PropItemDisplay* const item = itemInBag();
    if (candidate_.itemType == kChestItem) return useChest(*item);
    // The offer comes in the midst of a fight, so that only the card waits for the answer.
    KXSenderHandler::equipSelf(item->slot, item->unitId);
    isWearing_ = true;
}

/// Other panels wear things too: only the reply to the own request ends the offer, here and below.
void FastEquipUI::onWorn() {
    if (std::exchange(isWearing_, false)) killit();
}

void FastEquipUI::useChest(const PropItemDisplay& chest) {
    // Never more than the card showed, nor more than are left: shown 5 with 3 in the bag opens 3,
    // with 8 in the bag 5. Either of the two replies may answer.
    request({kUseReply, kGiftCardReply},
            [&] { ItemUseRequest::send(chest.unitId, store().unitId, std::min(candidate_.count, chest.count)); });
}

/// The world shows why an item can't be used.
void FastEquipUI::onUsed(NetDataPackage* reply) {
    if (reply->getResult() == 0 && requests.answered()) killit();
}

void FastEquipUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Drops every tap, that on close too, until the answer to the wearing comes; the timer can
    // still end the card.
    if (!isWearing_) PanelPart::onTouchInUE(name, widget);
}

void FastEquipUI::openDetail() {
    if (!itemInBag()) return;
    ItemDetail* const detail =
        ItemDetail::roleBagAndEquipNodeWithCache(itemInBag(), itemDetail::kFromOffer, /*isBag=*/true,
                                                 /*isFashion=*/false, /*partIndex=*/1);
    showPanel(detail);
    if (detail) detail_ = detail->link();
}

void FastEquipUI::killit() {
    // Several causes can call this for the same card, and only the first has an effect. From here
    // on the destructor won't queue the candidate again.
    if (!std::exchange(holdsCandidate_, false)) return;
    timeLeft_.stop();
    // Only hidden, as the call may come from one of the card's own handlers; the queue's next
    // update() removes it from the HUD.
    setVisible(false);
    FastEquipDate::getInstence()->addtorelease();
    // Closes the detail opened from this card only if it is still the current panel; the weak link
    // is empty once the detail is gone.
    if (detail_.get() && running::panels() && detail_ == running::panels()->getController()) detail_.get()->setClosed();
}
