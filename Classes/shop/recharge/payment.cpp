/*
 * Connects the selling panels to the platform's payment and gives them a shared clock and button
 * light. buyProduct translates a product into the arguments of ThirdSdkMgr, and a PaymentListener
 * registers itself there on construction and passes results to the game scene.
 */
#include "Classes/shop/recharge/payment.h"

#include <ctime>

#include "Classes/app/game_scene.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "engine/base/clock.h"

namespace {

constexpr u8 kLastPackType = 150;
constexpr TextId kOfferEndsIn{35, 47};
constexpr int kButtonLightTag = 6340;
enum PaymentKind { kMonthCardPayment = 1, kPackPayment = 2 };

}  // namespace

void buyProduct(const Product& product) {
    // Type 151 goes out as "YUEKA" with kind 1, while type 150 sends its amount as text with kind
    // 2.
    const bool monthCard = product.cardType > kLastPackType;
    ThirdSdkMgr::sdkRecharge(product.limited ? "LIMIT_TRUE" : "LIMIT_FALSE",
                             monthCard ? "YUEKA" : std::to_string(product.amount), std::to_string(product.id),
                             static_cast<int>(product.price), monthCard ? kMonthCardPayment : kPackPayment,
                             static_cast<int>(store().loginServerId));
}

PaymentListener::PaymentListener() { ThirdSdkMgr::setSdkRecharge(this); }

void PaymentListener::rechargeFinishKXSdk(int result) { GameScene::isrechargeSuccess(result); }

Text timeLeftToday() {
    const std::time_t now = engine::clock::wallSeconds();
    std::tm local{};
    localtime_r(&now, &local);
    // At 21:30:15 this leaves 86400 - 75600 - 1800 - 15 = 8985 seconds, shown as 02:29:45.
    const int left = 86400 - local.tm_hour * 3600 - local.tm_min * 60 - local.tm_sec;
    return kOfferEndsIn(fullClockText(left));
}

void lightUpButton(Widget button, float widthScale) {
    if (!button) return;
    FrameEffectNode* const light = FrameEffectNode::spriteWithNULL(nullptr);
    light->loadAnimation("uieffect/lingqu_anniu/output/lingqu_anniu.xml", "lingqu_anniu", /*pinned=*/true, 100);
    light->setAction(0, /*restart=*/true);
    light->schedule(&FrameEffectNode::updateFrame, 0.1f);
    light->setScaleX(widthScale);
    light->setPosition(button.middle());
    // This has to come before addChild, since the old and the new light carry the same tag.
    button.node()->removeChildByTag(kButtonLightTag);
    button.node()->addChild(light, 1, kButtonLightTag);
}
