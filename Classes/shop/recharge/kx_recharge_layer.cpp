/*
 * Builds a grid of purchase cards from one server reply and turns a tap on a card into a payment.
 * init opens the layout and asks for the list, and the reply reaches setRechargeInfo, which lays
 * out one row per item. fillCard resets a row and then leaves the kind-specific part to
 * fillMonthCard or fillPackCard. Taps run through buy, where one timer shared by all cards drops
 * quick repeats before buyProduct is called.
 */
#include "Classes/shop/recharge/kx_recharge_layer.h"

#include <cmath>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/recharge_reponse.h"
#include "Classes/settings/platform_kind.h"
#include "Classes/shop/recharge/recharge_codes.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "engine/nodes/digit_label.h"

namespace {

const PanelLayout kCardsLayout{"pelk_chongzhi1/ui_chongzhi.gui.xml", {"rw", "card1", "card2", "cc", "guanbianniu"}};

constexpr u8 kGiftCardType = 6;
constexpr float kTapGuardSeconds = 3;
constexpr char kPlainDigits[] = "res://pelkui/res/picture/chongzhi/number.png";
constexpr char kGoldenDigits[] = "res://pelkui/res/picture/chongzhi/number2.png";

// The label is flipped and anchored at its top edge, so it extends upwards from its y position.
// Half the spare height therefore centres it: digits 19 high in a canvas of 31 start at 6.
void showCardDigits(Widget canvas, u64 number, const char* strip, float x = 0) {
    auto* const digits = engine::DigitLabel::create(std::to_string(number), strip, 14, 19, '0');
    digits->setScaleY(-1);
    digits->setAnchorPoint({0, 1});
    digits->setPosition({x, (canvas.size().height - digits->getContentSize().height) / 2});
    canvas.clear().show().add(digits);
}

void fillMonthCard(Widget card, const YQ_RECHARGE_ITEM& item, const RechargeReponse& list) {
    card["title1_2"].show();
    if (list.monthCardState != -1 && list.monthCardDays != 0) {
        card["t3"].show();
        // fillCard has just made this the button that buys, so hiding it means a running month
        // card cannot be bought from here. It has to happen after fillCard shows it.
        card["card"].hide();
        return showCardDigits(card["day"], list.monthCardDays, kPlainDigits);
    }
    card.showAll({"t1", item.bonusKind == 1 ? "by1" : "yb1"});
    showCardDigits(card["t1_1"], item.amount, kGoldenDigits, 1);
}

void fillPackCard(Widget card, const YQ_RECHARGE_ITEM& item) {
    card.showAll({"title1_1", "t2"});
    card.showAll({"txt1_1", "txt2"}, item.bonus != 0);
    if (item.bonus != 0) {
        card[item.bonusKind == 1 ? "by2" : "yb2"].show();
        showCardDigits(card["txt2"], item.bonus, kGoldenDigits);
    }
    if (item.limitMark == 1) card["xiangou"].show();
    // A gift card ignores the item's amount and derives both figures from the price: 30 gives 300
    // and 210. The price is widened before the multiplication, so the product is formed in 64
    // bits.
    if (item.cardType != kGiftCardType) return showCardDigits(card["name"], item.amount, kGoldenDigits);
    card["song"].show();
    showCardDigits(card["name"], u64{item.price} * 10, kGoldenDigits);
    showCardDigits(card["name1"], u64{item.price} * 7, kGoldenDigits);
}

}  // namespace

KXRechargeLayer* KXRechargeLayer::getInstance() {
    // The base has to be named, because a plain getInstance() would call this function again
    // without end.
    KXRechargeLayer* const shown = OneOfAKind::getInstance();
    return shown ? shown : create();
}

bool KXRechargeLayer::init() {
    if (!openWindow(kCardsLayout)) return false;
    ui.hideAll({"card1", "card2"});
    ui["cc"].setText("");
    const auto close = [this] { setClosed(true); };
    onTap({{"totalcontainers ", close}, {"guanbianniu", close}});
    onReply({{kRechargeList, &KXRechargeLayer::setRechargeInfo},
             {kRechargeNotice, [this] { requests.stopWaiting(kRechargeList); }}});
    request(kRechargeList, [] { KXSenderHandler::getCardRechargeList(platformKind()); });
    return true;
}

void KXRechargeLayer::setRechargeInfo(NetDataPackage* reply) {
    const auto list = engine::Ref<RechargeReponse>::adopt(new RechargeReponse);
    list->read(reply);
    showCardDigits(ui["cc"], store().getDiamond(), kGoldenDigits, 1);
    const engine::Size unit = ui["card1"].size();
    const engine::Size card = ui["card2"].size();
    // The gap is the distance from column to column less the card's own width. With rw 600 wide,
    // card1 200 and card2 190, it is 600 / 200 + 200 + 27 = 230, less 190, so 40. The lower bound
    // of 1 avoids a division by zero.
    const engine::Point gap{
        std::trunc(ui["rw"].size().width / std::max(unit.width, 1.0f) + unit.width + 27) - card.width,
        std::trunc(unit.height + 11) - card.height};
    fillRows(ui["rw"], ui["card2"], list->items,
             [&](Widget row, const YQ_RECHARGE_ITEM& item) { fillCard(row, item, *list); }, {2, gap, {3, 3}});
}

void KXRechargeLayer::fillCard(Widget card, const YQ_RECHARGE_ITEM& item, const RechargeReponse& list) {
    card.hideAll({"title1_1", "title1_2", "t1", "t2", "t3", "by1", "yb1", "by2", "yb2", "song", "name1", "xiangou"});
    // The handler holds its own copy of the product, because the list that item belongs to is
    // local to setRechargeInfo.
    card["card"].show().onTap(
        [this, product = Product{item.id, item.cardType, item.price, item.amount}] { buy(product); });
    // Odd types are month cards and even ones packs, which is why gift type 6 is dealt with in
    // fillPackCard.
    if (item.cardType & 1)
        fillMonthCard(card, item, list);
    else
        fillPackCard(card, item);
    card["tuijian"].show(item.recommended == 1);
    showCardDigits(card["price"], item.price, kPlainDigits);
    card["icon"].setPicture(kxStringFormat("pelkui/res/picture/chongzhi/yuanbao{0%d}.png", item.iconIndex),
                            /*stretch=*/false);
}

void KXRechargeLayer::buy(const Product& product) {
    if (tapGuard_.isRunning()) return;
    // The callback is empty because only the running state counts. A tap that is dropped does not
    // extend the three seconds.
    tapGuard_.after(kTapGuardSeconds, [] {});
    buyProduct(product);
}
