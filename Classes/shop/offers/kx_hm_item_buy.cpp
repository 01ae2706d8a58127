#include "Classes/shop/offers/kx_hm_item_buy.h"

#include <span>

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/mall/mall_tabs.h"
#include "Classes/shop/recharge/recharge_confirm.h"
#include "Classes/ui/kit/controls.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kOnePotionListLayout{"pelk_mainui/ui_kuaijiemaiyao_1.gui.xml", {"btn1", "btn2", "close"}};
const PanelLayout kTwoPotionListsLayout{"pelk_mainui/ui_kuaijiemaiyao_2.gui.xml",
                                        {"gm1", "gm2", "gm3", "gm4", "close"}};
constexpr u16 kPotionsBought = 0x4E17;

struct PotionWidgets {
    const char *price, *slot, *name, *currency, *button;
};
constexpr PotionWidgets kOneListWidgets[] = {
    {"huobi_number", "zbicon", "name", "huobi", "btn1"},
    {"huobi_number1", "zbicon1", "name1", "huobi1", "btn2"},
};
constexpr PotionWidgets kTwoListsWidgets[] = {
    {"jiage1", "goodsicon1", "name1", "yuanbao1", "gm1"},
    {"jiage2", "goodsicon2", "name2", "yuanbao2", "gm2"},
    {"jiage3", "goodsicon3", "name3", "yuanbao3", "gm3"},
    {"jiage4", "goodsicon4", "name4", "yuanbao4", "gm4"},
};

}  // namespace

KXHMItemBuy* KXHMItemBuy::createHMItemBuy(const Offers& offers, bool fromPeriodicCheck) {
    return getInstance() ? getInstance() : initPanel(new KXHMItemBuy(offers, /*twoLists=*/false, fromPeriodicCheck));
}

KXHMItemBuy* KXHMItemBuy::createHMItemBuy(const Offers& first, const Offers& second) {
    Offers both = first;
    both.insert(both.end(), second.begin(), second.end());
    if (getInstance()) return getInstance();
    return initPanel(new KXHMItemBuy(std::move(both), /*twoLists=*/true, /*fromPeriodicCheck=*/false));
}

bool KXHMItemBuy::init() {
    if (!openWindow(twoLists_ ? kTwoPotionListsLayout : kOnePotionListLayout)) return false;
    onTap({{"close", &KXHMItemBuy::decline},
           {"qd",
            [this] {
                showRecharge();
                setClosedEvent();
            }},
           {"qx", &KXHMItemBuy::setClosedEvent}});
    onReply({{kPotionsBought, &KXHMItemBuy::onBought}});

    using Places = std::span<const PotionWidgets>;
    const Places places = twoLists_ ? Places(kTwoListsWidgets) : Places(kOneListWidgets);
    for (std::size_t i = 0; i < std::min(places.size(), offers_.size()); ++i) {
        const PotionWidgets& names = places[i];
        const FastItemData& offer = offers_[i];
        showReward(ui[names.slot], {0, static_cast<int>(offer.iconId), static_cast<int>(offer.count), offer.quality,
                                    Reward::kNoDetail});
        ui[names.name].setText(offer.name);
        ui[names.price].setText(offer.price);
        ui[names.currency].clearFrame().setPicture(offer.currencyFlag ? "pelkui/res/picture/icons/jin-1.png"
                                                                      : "pelkui/res/picture/mainui1/JINBI.png");
        ui[names.button].onTap([this, &offer] { buy(offer); });
    }
    for (const PotionWidgets& names : kOneListWidgets) withoutPressEffect(ui[names.button]);
    return true;
}

void KXHMItemBuy::decline() {
    if (!twoLists_) (fromPeriodicCheck_ ? _fastBuyHPMPFlag : _fastBuyHPMPFlag20) = false;
    setClosedEvent();
}

void KXHMItemBuy::setClosedEvent() { setClosed(); }

void KXHMItemBuy::itemAction(UIComponent*, ActionEvent*) {
    if (!twoLists_) setClosedEvent();
}

void KXHMItemBuy::buy(const FastItemData& offer) {
    if (offer.buyId == 0) return;
    if (offer.currencyFlag && balanceOf(MallCurrency::Diamonds) < offer.price)
        return showAbove(RechargeConfirm::create());
    requestQuietly(kPotionsBought, offer.buyId, [&] { KXSenderHandler::reqHMItemBuy(offer.buyId); });
}

void KXHMItemBuy::onBought(NetDataPackage* reply) {
    inform(markup(reply->popString()));
    if (!twoLists_) setClosedEvent();
}
