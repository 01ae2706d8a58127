/*
 * Shows one discounted offer with its old price, new price, rewards and a clock running down to
 * midnight. init registers for the reply before it sends the request, and starts a timer that
 * rewrites the clock every second. refreshPanel reads the whole packet before it draws anything,
 * then leaves the new price to showPrice. onExit stops the timer before the base class leaves.
 */
#include "Classes/shop/recharge/limited_time_buy.h"

#include <cmath>

#include "Classes/app/game_scene.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/platform_kind.h"
#include "Classes/shop/recharge/recharge_codes.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/digit_label.h"

namespace {

const PanelLayout kDayOfferLayout{"pelk_chongzhi2/ui_hongfu.gui.xml",
                                  {"time", "yuanjia", "num", "zengsong", "xianjia", "jiage", "jiantou", "close"}};
enum DayOfferTag { kCurrencyMarkTag = 1, kOfferDigitsTag = 2 };

}  // namespace

bool LimitedTimeBuy::init() {
    if (!openWindow(kDayOfferLayout)) return false;
    onReply({{kLimitedOffers, &LimitedTimeBuy::refreshPanel}});
    request(kLimitedOffers, [] { KXSenderHandler::reqGetLimitedBuyInfo(platformKind()); });
    limitedUpdate();
    countdown_.every(1, [this] { limitedUpdate(); });
    return true;
}

void LimitedTimeBuy::onExit() {
    GameScene::removeFunction(GameScene::kLimitedOffer);
    countdown_.stop();
    Panel::onExit();
}

void LimitedTimeBuy::refreshPanel(NetDataPackage* reply) {
    // A refusal closes the panel, whereas a packet that ends too early leaves it open with its
    // contents unchanged.
    if (refused(reply)) return setClosedEvent();
    u16 offerCode = 0;
    u8 unusedByte = 0;
    u32 currentPrice = 0, offerNumber = 0, unused = 0, originalPrice = 0, pictureId = 0;
    // The variables follow the order of the packet. Those named unused only step over fields, and
    // leaving one out would shift every later value.
    readFields(reply, offerCode, unusedByte, currentPrice, offerNumber, unused, originalPrice, pictureId, unusedByte);
    std::vector<Reward> rewards;
    readList<u8>(reply, rewards, [reply](Reward& reward) {
        // Values in braces are evaluated from left to right, so these pops follow the packet's
        // order. Ordinary function arguments would not guarantee that.
        reward = {reply->popU32(), static_cast<int>(reply->popU32()),
                  reply->popU16(), reply->popAnByte(),
                  Reward::kById,   "c"};
    });
    if (reply->failed()) return;

    ui["yuanjia"].setText(kRealPrice(originalPrice));
    ui["num"].setText(offerNumber);
    ui["zengsong"].setPicture("pelkui/res/picture/chongzhi/" + std::to_string(pictureId) + ".png", /*stretch=*/false);
    showPrice(currentPrice);
    showRewards(ui, "item", rewards);
}

/// Mark and digits stand in the middle of their box, and the box so that they begin where the arrow ends.
void LimitedTimeBuy::showPrice(u32 price) {
    const Widget box = ui["xianjia"];
    if (!box) return;
    engine::Sprite* const mark =
        updateIcon(box.node(), "pelkui/res/picture/chongzhi/Y.png", kCurrencyMarkTag, /*fit=*/false, /*inside=*/true);
    engine::Sprite* const digits = engine::DigitLabel::create(
        std::to_string(price), "res://pelkui/res/picture/chongzhi/qianshuizi.png", 21, 26, '0');
    box.node()->removeChildByTag(kOfferDigitsTag);
    box.node()->addChild(digits, 0, kOfferDigitsTag);

    // This centres mark and digits as one group: a box of 200 with digits 63 and mark 27 wide
    // leaves 110, so left is 55. The mark then stands at 55 and the digits at 82. Without a mark,
    // x does not advance and the digits begin at left.
    const float left = std::trunc((box.size().width - Widget(digits).size().width - Widget(mark).size().width) / 2);
    for (float x = left; engine::Sprite* const piece : {mark, digits}) {
        if (!piece) continue;
        piece->setAnchorPoint({0, 0.5f});
        piece->setScaleX(0.8f);
        piece->setScaleY(-0.8f);
        piece->setPosition({std::exchange(x, x + piece->getContentSize().width), box.middle().y});
    }
    const Widget arrow = ui["jiantou"];
    box.node()->setAnchorPoint({0, 0.5f});
    // Taking left off cancels the empty margin inside the box. With the arrow at 300, 40 wide, and
    // left 55, the box goes to 285 and its contents begin at 340.
    box.moveTo(std::trunc(arrow.position().x) + arrow.size().width - left, ui["jiage"].middle().y);
}
