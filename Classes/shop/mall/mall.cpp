/*
 * Runs the shared part of the malls: tabs of goods, a figure that wears what is tried on, and
 * purchases. Tapped goods go to the derived class, to a direct question or to the count dialog,
 * and the ways to buy a single article or a set meet in buyItem(), which keeps one pending
 * purchase until its reply. An outfit is priced by the server first: askPriceOfTryOn() copies it,
 * and the question that follows buys that copy. openMall() has to come first, since it creates the
 * goods list and registers the handlers of taps and replies.
 */
#include "Classes/shop/mall/mall.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/items/item_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/mall/send_input.h"
#include "Classes/shop/recharge/recharge_confirm.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kMallCountLayout{"pelk_shangcheng/ui_goumai1.gui.xml", {"wpmz", "wpmz1", "sxfsz", "bt1", "bt2"}};
const PanelLayout kMallLevelLayout{"pelk_shangcheng/ui_jixugoumai.gui.xml", {"goumai1", "goumai2"}};

enum MallCode : u16 { kOutfitBought = 0x4E0B, kOutfitQuote = 0x4E11 };

constexpr TextId kForOtherSex{4, 51};
constexpr TextId kNothingToBuy{5, 134};
constexpr TextId kNothingToTakeOff{5, 138};
constexpr TextId kBuyAndWear{5, 143};
constexpr TextId kCountIsZero{5, 150};

// Takes the next string out of the reply and shows it as markup.
void informOf(NetDataPackage* reply) { inform(markup(reply->popString())); }

}  // namespace

bool Mall::openMall(const PanelLayout& layout, bool atNpc, std::initializer_list<MallTab> swipedTabs) {
    if (!openFullScreen(layout)) return false;
    setGrowing();
    store().npcShoppingFlag = atNpc;
    ui["mainmenu"].show();
    ui.hideAll({"goods1", "goods2", "timelimit2", "shijianbtn1"});
    ui.makeTabs({"titlebutton1", "titlebutton2", "titlebutton3", "titlebutton4"}, kDressTab);
    for (const MallTabInfo& tab : kMallTabs) ui[tab.pane].enable().scrollVertically().showSideBar(false).bounce(false);
    for (const MallTab tab : swipedTabs) swipes_.watch(ui[kMallTabs[tab].pane].scrollNode());

    onTap({{"titlebutton#",
            [this](int number) {
                // The buttons count from 1 and the tabs from 0, so "titlebutton2" opens tab 1.
                // Other numbers are ignored.
                if (number >= 1 && number <= kMallTabCount) showTab(static_cast<MallTab>(number - 1));
            }},
           {"resetbutton", &Mall::takeAllOff},
           {"buybutton", &Mall::askPriceOfTryOn},
           {"qd", showRecharge},
           {"qx", [this] { setClosed(); }},
           {"bt1", [this] { tryBuyItem(/*whateverLevel=*/false); }},
           {"bt2", [this] { buyDialog_.hide(); }},
           {"goumai1", [this] { tryBuyItem(/*whateverLevel=*/true); }},
           {"goumai2", [this] { continueBuyDialog_.hide(); }}});
    // Both purchases read quoted_ when the player agrees, not tryOn_, so clothes changed after the
    // quote don't slip into the order.
    const auto buyOutfit = [this] {
        request(kOutfitBought,
                [this] { KXSenderHandler::shopDressBuy(quoted_.getItemTemIdNum(), quoted_.itemTemIds()); });
    };
    const auto buySet = [this] {
        if (quoted_.suitGoodsId() != 0) buyItem({kDressTab, quoted_.suitGoodsId(), 1});
    };
    // pendingBuy_ is emptied before the hook runs. While it is empty, the failure handler of
    // buyItem() leaves the buy dialog open.
    const auto onRefused = [this] {
        pendingBuy_.reset();
        onPurchaseRefused();
    };
    onReply({{kShopBuyReply, &Mall::onBought, onRefused},
             {kOutfitBought, [](NetDataPackage* reply) { informOf(reply); }},
             {kOutfitQuote, [this, buyOutfit](NetDataPackage* reply) { confirmQuote(reply, buyOutfit); }},
             {kShopQuoteReply, [this, buySet](NetDataPackage* reply) { confirmQuote(reply, buySet); }}});

    // The list has to exist before showTab(), which dereferences it.
    goodsList_.emplace(ui, static_cast<ShoppingMessListner&>(*this));
    showDress();
    showTab(kDressTab);
    return true;
}

void Mall::setEnableCan(bool enabled) {
    // The children are switched one by one, not the groups themselves. A group that the layout
    // lacks is skipped.
    for (const char* const name : {"uititle", "showsui", "roleshowsarea", "goodsshowarea1"})
        if (const Widget group = ui[name])
            for (const auto& child : group.node()->getChildren()) Widget(child.get()).enable(enabled);
    for (const char* const name : {"sxbt1", "sxbt2", "close"}) ui[name].enable(enabled);
}

// An empty notice hides the two widgets and clears the time.
void Mall::callLimitBuyShow(const std::string& notice) {
    ui.showAll({"hdsmwz", "hdsmdjs"}, !notice.empty());
    ui["huodongtime"].setText(notice);
}

// ---- Tabs ----

void Mall::showTab(MallTab tab) {
    curTab_ = tab;
    for (int other = 0; const MallTabInfo& info : kMallTabs) {
        ui[info.pane].show(other == tab);
        ui.at("titlebutton", other + 1).check(other == tab);
        ++other;
    }
    goodsList_->showTab(tab);
}

// ---- Trying on ----

void Mall::showDress() {
    const Widget stage = ui["roleshow"];
    // The figure is made once. Without a hero or a stage there is none, and showTryOn() then
    // updates only the price.
    if (User* const hero = running::hero(); hero && stage && !rolePreview_) {
        rolePreview_ = RoleShow::createRoleShowBySprite(hero->getPlayerSprite(), /*copy=*/true, RoleShow::Live);
        rolePreview_->setIsShowFashion(true);
        putOnStageInHalo(stage, rolePreview_, /*raised=*/90);
    }
    showTryOn();
}

void Mall::updateRole() {
    // Clearing the stage takes the figure away, so the pointer has to be reset before showDress(),
    // which would otherwise keep using it and make no new one.
    ui["roleshow"].clear();
    rolePreview_ = nullptr;
    showDress();
}

void Mall::showTryOn() {
    // The price comes before the check for a figure, so it is right even when there is nothing to
    // dress.
    ui["balanceshow"].setText(tryOn_.calculatePrice());
    const User* const hero = running::hero();
    if (!hero || !rolePreview_) return;
    // Whatever isn't being tried on falls back to the hero's own, here for the mount and below for
    // each part. That is how taking things off restores his usual look.
    const TryOn::Mount mount = tryOn_.mount().value_or(TryOn::Mount{hero->getHorse(), hero->getHorseOffset()});
    rolePreview_->changeHorse(mount.id, mount.offset);
    for (int part = TryOn::kFirstPart; part <= TryOn::kLastPart; ++part) {
        const std::optional<u16> tried = tryOn_.lookOf(part);
        rolePreview_->changeEquip(part, tried ? *tried : hero->getEquipArray()[static_cast<std::size_t>(part)]);
    }
}

void Mall::tryPutOn(const SHOPDETAIL& goods) {
    tryOn_.tryPutOn(goods);
    showTryOn();
}

void Mall::takeAllOff() {
    if (tryOn_.getItemTemIdNum() == 0 && tryOn_.suitGoodsId() == 0) warn(kNothingToTakeOff);
    resetUserEquip();
}

void Mall::resetUserEquip() {
    tryOn_.resetItemTemId();
    showTryOn();
}

void Mall::askPriceOfTryOn() {
    // While either quote is on its way, another tap must not replace quoted_, or the answer would
    // name the price of one outfit and the purchase send another.
    if (requests.isWaiting(kShopQuoteReply) || requests.isWaiting(kOutfitQuote)) return;
    // A question still open from an earlier quote would buy the new quoted_ under the old price,
    // so it is closed before the copy is made.
    closeQuestion();
    quoted_ = tryOn_;
    // A set takes precedence and is quoted as a single article; only without one are the separate
    // parts sent.
    if (const u16 set = quoted_.suitGoodsId())
        request(kShopQuoteReply, [set] { KXSenderHandler::shopItemBuyConfirm(set, 1); });
    else if (const u16 count = quoted_.getItemTemIdNum())
        request(kOutfitQuote, [&] { KXSenderHandler::shopDressBuyInfo(count, quoted_.itemTemIds()); });
    else
        warn(kNothingToBuy);
}

void Mall::confirmQuote(NetDataPackage* reply, std::function<void()> buy) {
    ask({.text = markup(reply->popString()), .yes = std::move(buy), .priority = 1});
}

// ---- Buying ----

void Mall::showGift(const SHOPDETAIL& goods) { showPanel(SendInput::node(goods)); }

void Mall::onBuyTapped(MallTab tab, const SHOPDETAIL& goods) {
    // The dress tab is settled first, by the derived class, and never reaches the direct question
    // or the count dialog here.
    if (tab == kDressTab) return buyFromDressTab(goods);
    if (goodsList_->getAreaId(kFirstHotTab) == kMoneyArea) return confirmDirectPurchase(tab, goods);
    showBuy(tab, goods);
}

// With no hero there is nothing to compare, and the goods are refused with the same message.
bool Mall::fitsHero(const SHOPDETAIL& goods) {
    if (running::hero() && goods.gender == running::hero()->getGender()) return true;
    ask({.text = kForOtherSex, .okOnly = true});
    return false;
}

bool Mall::canPay(MallTab tab, const SHOPDETAIL& goods, int count) {
    const MallCurrency currency = currencyOf(goodsList_->getAreaId(tab), goods);
    // Multiplied in 64 bits: a price of 50,000,000 times 100 is 5,000,000,000, more than 32 bits
    // can hold.
    if (balanceOf(currency) >= s64{goods.price} * count) return true;
    // A lack of lollipops closes the buy dialog and leads to the sharing panel instead of a
    // warning.
    if (currency == MallCurrency::Lollipops) {
        buyDialog_.hide();
        GameScene::getInstance()->showShareLollipopUI();
        return false;
    }
    warn(kCannotPay);
    if (currency == MallCurrency::Diamonds) showAbove(RechargeConfirm::create());
    return false;
}

void Mall::confirmDirectPurchase(MallTab tab, const SHOPDETAIL& goods) {
    PendingBuy purchase{tab, goods.goodsId, 1};
    // The template comes from the first item of the goods; goods without items leave it unset.
    if (!goods.items.empty()) purchase.wornAtOnce = goods.items.front().itemId;
    // The goods are copied for use when the player answers. The balance is checked only then, as
    // it may have changed while the question stood open.
    const auto buy = [this, purchase, goods] {
        if (canPay(purchase.tab, goods)) buyItem(purchase);
    };
    YQPopComponent* const dialog = ask({.text = kBuyAndWear, .yes = buy, .priority = 2});
    if (dialog) dialog->setTouchUnable();
}

bool Mall::openBuyDialog() {
    // A dialog made earlier is shown again, so the layout is opened and the chooser attached only
    // when there is none to show.
    if (buyDialog_.show()) return true;
    buyDialog_ = open(kMallCountLayout);
    count_.attach(buyDialog_, {.label = "wpmz"},
                  [this](int) { buyDialog_["sxfsz"].setText(count_.total(buyGoods_.price)); });
    return static_cast<bool>(buyDialog_);
}

void Mall::showBuy(MallTab tab, const SHOPDETAIL& goods) {
    if (!openBuyDialog()) return;
    // The tab and goods are stored before the range is set, because the chooser's callback
    // computes the total from buyGoods_.
    buyTab_ = tab;
    buyGoods_ = goods;
    buyDialog_["wpmz1"].setText(goods.name);
    buyDialog_["4"].hide();
    showCurrency(buyDialog_, currencyOf(goodsList_->getAreaId(tab), goods));
    // The range begins at 0, which is why tryBuyItem() has to turn that count away.
    count_.setRange(0, countLimit(goods), 1);
}

void Mall::getInputNum(int num, unsigned char tag) {
    // A keypad entry below 1 becomes 1. Numbers with another tag, or without a buy dialog, are
    // ignored.
    if (tag == 0 && buyDialog_) count_.set(std::max(num, 1));
}

void Mall::itemAction(UIComponent*, ActionEvent* event) {
    if (event && event->action && event->action->toString() == "go_recharge") showRecharge();
}

// Agreeing in the second dialog comes back here with whateverLevel set, which skips only the level
// check; count and balance are checked again. With a limit of 30 and a player at level 25, the
// first call opens that dialog and the second one buys.
void Mall::tryBuyItem(bool whateverLevel) {
    continueBuyDialog_.hide();
    if (count_.count() == 0) return warn(kCountIsZero);
    if (!canPay(buyTab_, buyGoods_, count_.count())) return;
    if (whateverLevel || buyGoods_.levelLimit <= store().level)
        return buyItem({buyTab_, buyGoods_.goodsId, static_cast<u16>(count_.count())});
    if (!continueBuyDialog_.show()) continueBuyDialog_ = open(kMallLevelLayout);
}

void Mall::buyItem(const PendingBuy& purchase) {
    // It refers to the purchase by reference, so request() has to call it before buyItem()
    // returns.
    const auto send = [&] { KXSenderHandler::shopItemBuy(purchase.goodsId, purchase.buyCount); };
    const auto onFailure = [this] {
        if (pendingBuy_) buyDialog_.hide();  // without an answer: it may have been bought all the same
    };
    // When the request isn't accepted, pendingBuy_ keeps the purchase that may still be waiting
    // for its reply.
    if (!request(kShopBuyReply, send, onFailure)) return;
    pendingBuy_ = purchase;
    onPurchaseSent(purchase);
}

void Mall::onBought(NetDataPackage* reply) {
    // The pending purchase is taken out before anything else happens, so onPurchaseDone() finds
    // the slot free and each purchase is reported once.
    const std::optional<PendingBuy> purchase = std::exchange(pendingBuy_, std::nullopt);
    informOf(reply);
    buyDialog_.hide();
    if (purchase) onPurchaseDone(*purchase);
}
