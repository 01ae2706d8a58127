#include "Classes/shop/offers/kx_retailer_card_tips_ui.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/offer_hooks.h"
#include "kxtek/layout/text_input.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

const PanelLayout kCardUseLayout{"pelk_jdk/ui_jdk_1.gui.xml",
                                 {"lingqu1", "jdka", "tishi", "tishi1", "nameshuru", "sfzshuru", "close1"}};

enum CardUseCode : u16 { kCardRewardsTaken = 0x2A0B, kCardRedeemed = 0x2A0D };
constexpr u16 kLongestHolderName = 20;
constexpr u16 kIdentityLength = 18;

constexpr TextId kFormIsIncomplete{11, 43};
constexpr TextId kBadIdentityNumber{11, 44};
constexpr TextId kFirstCardTip{11, 45};
constexpr TextId kSecondCardTip{11, 46};
constexpr TextId kCardIsOnItsWay{11, 51};
constexpr TextId kSecondCardTipFoot{11, 52};

void showCardUse(u64 cardItemId, const std::vector<Reward>& rewards) {
    if (KXRetailerCardTipsUI::getInstance()) return;
    KXRetailerCardTipsUI* const dialog = KXRetailerCardTipsUI::node(cardItemId);
    if (dialog) dialog->setInfo(rewards);
    showPanel(dialog, /*closeCurrent=*/true);
}

const HookFilling kCardUseOpening{showGiftCardRewards, showCardUse};

}  // namespace

KXRetailerCardTipsUI::KXRetailerCardTipsUI(u64 cardItemId) : RetailerCard_ItemId_(cardItemId) {}

KXRetailerCardTipsUI::~KXRetailerCardTipsUI() {
    for (const auto& input : inputs_) input->removeIMEListener(this);
}

bool KXRetailerCardTipsUI::init() {
    if (!open(kCardUseLayout)) return false;
    ui["hdgz"].hide();
    listenTo("nameshuru", kLongestHolderName);
    listenTo("sfzshuru", kIdentityLength);
    const auto close = [this] { setClosed(); };
    const auto cancel = [this] { goTo(Step::Choice); };
    onTap({{"close1", close},
           {"totalcontainers", close},
           {"jdka", [this] { goTo(tipState_ == Step::Choice ? Step::FirstTip : tipState_); }},
           {"queren", [this] { goTo(tipState_ == Step::FirstTip ? Step::SecondTip : Step::Form); }},
           {"quxiao", cancel},
           {"quxiao1", cancel},
           {"queren1", &KXRetailerCardTipsUI::submitForm},
           {"lingqu1", &KXRetailerCardTipsUI::takeRewards},
           {"hdgzbut", [this] { ui["hdgz"].show(); }},
           {"close2", [this] { ui["hdgz"].hide(); }}});
    onReply({{kCardRewardsTaken, close}, {kCardRedeemed, &KXRetailerCardTipsUI::onRedeemed}});
    goTo(Step::Choice);
    return true;
}

void KXRetailerCardTipsUI::listenTo(const char* input, u16 mostCharacters) {
    const auto* const widget = ui[input].as<KXUITextInput>();
    if (!widget) return;
    widget->getTextField()->setMaxCharCount(mostCharacters);
    inputs_.emplace_back(widget->getTextField())->addIMEListener(this);
}

bool KXRetailerCardTipsUI::attachWithIME(UIBaseComponent*) {
    ui["tishi99"].setText("");
    return true;
}

void KXRetailerCardTipsUI::setInfo(const std::vector<Reward>& rewards) {
    for (int number = 0; const Reward& gift : rewards) showReward(ui.at("item_", number++), gift);
}

void KXRetailerCardTipsUI::goTo(Step step) {
    tipState_ = step;
    ui["lingqu1"].showFinger(step == Step::Choice);
    ui["tishi"].show(step == Step::FirstTip || step == Step::SecondTip);
    ui["tishi1"].show(step == Step::Form);
    ui["tsnr"].setText(step == Step::SecondTip ? kSecondCardTip : kFirstCardTip);
    ui["tsnr1"].setText(step == Step::SecondTip ? Text(kSecondCardTipFoot) : Text());
}

void KXRetailerCardTipsUI::submitForm() {
    const std::string name = ui["nameshuru"].text();
    const std::string identity = ui["sfzshuru"].text();
    if (name.empty() || identity.empty())
        ui["tishi99"].setText(kFormIsIncomplete);
    else if (identity.size() != kIdentityLength)
        ui["tishi99"].setText(kBadIdentityNumber);
    else if (RetailerCard_ItemId_ != 0)
        requestQuietly(kCardRedeemed,
                       [&] { KXSenderHandler::reqGetRetailerCardUseCard(RetailerCard_ItemId_, name, identity); });
}

void KXRetailerCardTipsUI::takeRewards() {
    if (RetailerCard_ItemId_ == 0) return;
    requestQuietly(kCardRewardsTaken, [this] { KXSenderHandler::reqGetRetailerCardUseReward(RetailerCard_ItemId_); });
}

void KXRetailerCardTipsUI::onRedeemed() {
    ask({.text = kCardIsOnItsWay, .yes = [this] { setClosed(); }, .okOnly = true});
}
