/*
 * Holds the auction house together as one full-screen panel with a buy, a sell and an order tab.
 * Each tab is a page object built in init(), and showTab() shows one and has it ask for its data.
 * The server's settings are kept here and reach the buy and sell pages by reference, so
 * onSettings() replaces them in place and then has both pages redraw.
 */
#include "Classes/market/auction/npc_market.h"

#include "Classes/items/item_codes.h"
#include "Classes/market/auction/market_order_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/red_points.h"
#include "Classes/world/world_messages.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kAuctionHouseLayout{"pelk_paimai/ui_paimai_1.gui.xml",
                                      {"total", "kuang1", "kuang2", "kuang3", "title1", "title2", "title3", "gdkuanga",
                                       "daleicopy", "xiaoleicopy", "tiao", "wupinwei", "kuai_aa", "kuai_bb"}};
constexpr u16 kMarketSettingsReply = 0x400D;

void onAuctionHouseOpen(GameWorld&, NetDataPackage& package) {
    // The flag is looked at first, so a word from the server that no click has asked for ends here
    // without refused() being called.
    if (!NpcMarket::s_bIsClick.take() || refused(&package)) return;
    if (!NpcMarket::getInstance()) showPanel(NpcMarket::node());
}

const WorldMessages kAuctionMessages{{0x403C, onAuctionHouseOpen}};
const PanelOpener kAuctionOpener{"NpcMarket", [](const OpenerArgs&) { return NpcMarket::node(); }};
const PanelOpener kUnclickedAuctionOpener{"NpcMarket::unclicked", [](const OpenerArgs&) {
                                              // The panel is opened right here, so a click still
                                              // waiting for the server must not open it a second
                                              // time.
                                              NpcMarket::s_bIsClick = false;
                                              return NpcMarket::node();
                                          }};

}  // namespace

bool NpcMarket::init() {
    RedPoints::funcRedClicked(kMarketFunction);
    if (!openFullScreen(kAuctionHouseLayout)) return false;
    setGrowing();
    ui["total"].show();
    ui.disableAll({"total"});  // it lies over the way out
    ui["smstop"].hide();
    // The pages must exist before the handlers, the request and showTab() below, which use them
    // without a check.
    buyPage_.emplace(ui, requests, settings_);
    sellPage_.emplace(ui, requests, settings_);
    orderPage_.emplace(ui, requests);
    onTap({{"title#", &NpcMarket::showTab},
           {"shougou", [] { showPanel(MarketOrderUI::create()); }},
           {"smbtn", [this] { ui["smstop"].show(); }},
           {"smclose", [this] { ui["smstop"].hide(); }}});
    onReply({{kMarketSettingsReply, &NpcMarket::onSettings}, {kOnSaleDetail, [] {}, &NpcMarket::onGoodsGone}});
    ui["title3"].showRedPoint(MarketOrderPage::kRedPoint);
    request(kMarketSettingsReply, KXSenderHandler::searchSet);
    showTab(kBuyTab);
    return true;
}

void NpcMarket::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // A touch on anything but the button pzbtn closes the open quality list, and is then handled
    // as usual.
    if (name != "pzbtn") buyPage_->hideQualityList();
    Panel::onTouchInUE(name, widget);
}

void NpcMarket::itemAction(UIComponent*, ActionEvent* event) {
    // A missing event or action becomes an empty command, which matches none of the names below.
    const std::string command = event && event->action ? event->action->toString() : "";
    if (command == "turnUp") buyPage_->searchUp();
    if (command == "turnDown") buyPage_->searchDown();
    if (command == "turnUpOnSell") sellPage_->onSellUp();
    if (command == "turnDownOnSell") sellPage_->onSellDown();
}

void NpcMarket::showTab(int tab) {
    for (const Tab each : {kBuyTab, kSellTab, kOrderTab}) {
        ui.at("title", each).check(each == tab);
        ui.at("kuang", each).show(each == tab);
    }
    if (tab == kBuyTab) return buyPage_->showBuyCanvas();
    // The filters belong to the buy tab, so the other two put them away.
    buyPage_->hideFilters();
    if (tab == kSellTab) sellPage_->showSellCanvas();
    if (tab == kOrderTab) orderPage_->showOrderCanvas();
}

/// The player has looked at what isn't there any more.
void NpcMarket::onGoodsGone() {
    // A hidden page needs no request, as it asks again when its tab is chosen.
    if (ui["kuang1"].isShown()) buyPage_->showBuyCanvas();
    if (ui["kuang2"].isShown()) sellPage_->showSellCanvas();
}

void NpcMarket::onSettings(NetDataPackage* reply) {
    // Reading into a separate object keeps the old settings whole when the reply breaks off
    // halfway.
    MarketSettings read;
    read.read(reply);
    if (reply->failed()) return;
    settings_ = std::move(read);
    // This copy is static, so it can be read while no auction house is open.
    m_onsale = settings_.cheapPercent;
    buyPage_->showSettings();
    sellPage_->showSettings();
}
