/*
 * Runs the tab where the player sells: it pages through his goods on sale, withdraws them, and
 * opens the item picker for a new sale. Page requests go out through the pager, and their replies
 * come back by onPage() to be drawn row by row. The slot numbers live in settings_, which
 * NpcMarket owns and overwrites when the server sends them; this page reads them to decide whether
 * a sale is possible and adds bought slots to them. Whatever changes the goods ends in refresh(),
 * which asks for both the settings and the page.
 */
#include "Classes/market/auction/market_sell_page.h"

#include "Classes/hud/main_ui.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/market/auction/auction_rows.h"
#include "Classes/market/auction/sale_slot_purchase.h"
#include "Classes/market/market_codes.h"
#include "Classes/market/market_rules.h"
#include "Classes/market/select_sell_item_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/world/world_messages.h"
#include "kxtek/base/strings.h"
#include "kxtek/net/net_data_package.h"

namespace {

enum MarketSellReply : u16 { kOwnGoodsReply = 0x4009, kGoodsSoldNotice = 0x403D };

constexpr TextId kSaleHours{4, 20};
constexpr TextId kSaleMinutes{4, 21};
constexpr TextId kReallyWithdraw{4, 22};
constexpr TextId kWithdrawingNote{1, 19999};
constexpr TextId kSaleCurrency{1, 20000};
constexpr TextId kCurrencyNote{1, 20001};
constexpr TextId kDurationNote{1, 20002};
constexpr TextId kFeeNote{1, 20003};
constexpr TextId kProceedsNote{1, 20004};
constexpr TextId kGoodsWithdrawn{1, 20007};
constexpr TextId kBuySlotsQuestion{1, 40001};
constexpr TextId kNoMoreSlots{1, 40002};
constexpr TextId kSlotsBought{1, 40003};
constexpr TextId kMarketIsClosed{5, 146};
constexpr u8 kOwnGoodsPageSize = 20;

// Seconds are dropped: 7384 gives 2 hours and 3 minutes, and 45 gives 0 minutes with no hours in
// front.
Text timeOnSaleText(u32 seconds) {
    const Text hours = seconds >= 3600 ? Text(std::to_string(seconds / 3600)) + kSaleHours : Text();
    return hours + Text(std::to_string(seconds % 3600 / 60)) + kSaleMinutes;
}

int openingHour(const char* key) {
    return stringToInt(KXUtilExt::getInstance()->getStringByConfig("npcmarket", "OPENTIME", key, "0"));
}

/// An open page offers slots, or tells it itself.
void onSaleAnswered(GameWorld&, NetDataPackage& package) {
    // Without this handler a refused sale would go unreported once the page is gone; with the page
    // there, onPutOnSale() deals with it.
    if (package.getResult() != 0 && !MarketSellPage::getInstance()) warnOf(&package);
}

const WorldMessages kSaleMessages{{kPutUpForAuction, onSaleAnswered}};

}  // namespace

MarketSellPage::MarketSellPage(Widget ui, Requests& requests, MarketSettings& settings)
    : ui_(ui), requests_(requests), settings_(settings) {
    onSalePageView_.attach(ui["gundong3"], requests, kOwnGoodsReply, [](int page) {
        // The pager counts pages from 1 and the request from 0, so page 3 is asked for as 2.
        KXSenderHandler::onSaleInfo(kOwnGoodsPageSize, static_cast<u32>(page - 1));
    });
    requests.listen(kOwnGoodsReply, std::bind_front(&MarketSellPage::onPage, this));
    requests.listen(kPutUpForAuction, std::bind_front(&MarketSellPage::onPutOnSale, this));
    requests.listen(SaleSlotPurchase::kReply, std::bind_front(&MarketSellPage::onSlotsBought, this));
    requests.listen(kAuctionCancelReply, [this](NetDataPackage*) {
        warn(kGoodsWithdrawn);
        refresh();
    });
    // A hidden tab needs the slots too: the next sale counts on them.
    requests.listen(kGoodsSoldNotice, [this](NetDataPackage*) {
        // A shown tab asks for the settings and the page. A hidden one asks for the settings
        // alone, since showSellCanvas() fetches the page when the tab is chosen.
        if (ui_["kuang2"].isShown())
            refresh();
        else
            KXSenderHandler::searchSet();
    });
    ui.hideAll({"gundongb", "wupinwei"});
    ui["jishou"].onTap([this] { checkTime(); });
    ui["kuochong"].onTap([this] { showKCBBTang(); });
}

void MarketSellPage::showSettings() const {
    const auto note = [this](const char* label, const Text& text) { ui_[label].setText("").setRichText(text); };
    // The slots in use aren't stored but derived: 10 slots with 3 free show 7.
    ui_["wenzi2"].setText(settings_.slots.shelfSlots - settings_.slots.freeShelfSlots);
    ui_["wenzi4"].setText(settings_.slots.shelfSlots);
    note("wenzi11", kWithdrawingNote);
    note("wenzi12", kCurrencyNote(kSaleCurrency));
    note("wenzi5", kDurationNote(settings_.sellNoteNumber));
    note("wenzi7", kFeeNote);
    note("wenzi8", kProceedsNote);
}

// ---- The goods ----

void MarketSellPage::refresh() {
    // The two answers arrive separately: the settings at NpcMarket::onSettings(), which calls
    // showSettings() here, and the goods at onPage().
    KXSenderHandler::searchSet();
    showSellCanvas();
}

void MarketSellPage::showSellCanvas() {
    requests_.stopWaiting(kOwnGoodsReply);  // that page is out of date
    onSalePageView_.refresh();
}

void MarketSellPage::onSellUp() {
    // Pages start at 1, so on the first one nothing is sent.
    if (onSalePageView_.page() > 1) fetch(onSalePageView_.page() - 1);
}

void MarketSellPage::onSellDown() {
    if (onSalePageView_.page() < onSalePageView_.pageCount()) fetch(onSalePageView_.page() + 1);
}

void MarketSellPage::fetch(int page) {
    requests_.stopWaiting(kOwnGoodsReply);  // that page is out of date
    onSalePageView_.fetch(page);
}

void MarketSellPage::onPage(NetDataPackage* reply) {
    // The leading byte isn't used here, but it must be taken off so that the page is read from its
    // proper start.
    reply->popAnByte();
    const std::optional<AuctionPage> page = AuctionPage::read(reply);
    if (page)
        refreshOnSellList(*page);
    else
        onSalePageView_.giveBack();
}

void MarketSellPage::refreshOnSellList(const AuctionPage& page) {
    onSalePageView_.show(page.number, page.count, ui_["wupinwei"], page.entries,
                         std::bind_front(&MarketSellPage::showOwnGoods, this), {.gap = {0, 2}});
}

void MarketSellPage::showOwnGoods(Widget row, const engine::Ref<AuctionItemInfoReponse>& entry) {
    // The tap handlers run later, so they keep copies of the id and the name rather than the
    // entry.
    const u64 id = entry->unitId;
    const auto showDetail = [id] { showPanel(ItemDetail::itemListNode(ItemDetail::kOnSale, id, 0)); };
    showAuctionGoods(row, *entry, showDetail, "item2");
    row["z2"].setText(entry->item->count);
    // The entry's price is for the whole lot; the price of one piece is worked out from it and the
    // count.
    row["z3"].setText(unitPriceText(entry->price, entry->item->count));
    row["z4"].setText(entry->price);
    row["z5"].setText(timeOnSaleText(entry->timeLeft));
    row.onTap([this, id, name = entry->item->name] { askToWithdraw(id, name); }, "cancelItem");
}

void MarketSellPage::askToWithdraw(u64 id, const std::string& name) {
    // While the pages are turning a tap is ignored, as the row may be about to go.
    if (onSalePageView_.isTurning()) return;
    const auto withdraw = [this, id] {
        requests_.request(
            kAuctionCancelReply, [id] { KXSenderHandler::cancelAuction(id); }, [this] { refresh(); });
    };
    YQPopComponent* const dialog = question_.ask({.text = kReallyWithdraw(name), .yes = withdraw, .priority = 2});
    // ask() can return null, so the dialog is tested before it is used.
    if (dialog) dialog->setTouchUnable();
}

// ---- Selling, and the slots ----

void MarketSellPage::checkTime() {
    const TouchSmallMap* const clock = running::hud() ? running::hud()->getSmallMap() : nullptr;
    // The clock counts in seconds, so 52200 gives hour 14. Without a HUD or its map the hour is
    // taken as 0.
    checkTimeOnsale(clock ? static_cast<int>(clock->getCurrentTime() / 3600) : 0);
}

void MarketSellPage::checkTimeOnsale(int hour) {
    if (!isWithinHours(hour, openingHour("TIMESTART"), openingHour("TIMEEND"))) return warn(kMarketIsClosed);
    // The order matters: handleFullSlots() may warn or ask a question, so it is skipped when a
    // picker is already open.
    if (!SelectSellItemUI::getInstance() && !handleFullSlots())
        showPanel(SelectSellItemUI::node(ItemDetail::kToAuction));
}

bool MarketSellPage::handleFullSlots() {
    const SaleSlots& slots = settings_.slots;
    // A negative number left to buy also counts as not full here, so the caller goes on as usual.
    if (slots.freeShelfSlots != 0 || slots.leftToBuy() < 0) return false;
    if (slots.leftToBuy() == 0) {
        warn(kNoMoreSlots);
        return true;
    }
    // The picker is of no use with every slot taken, so it closes before the question appears.
    if (SelectSellItemUI* const picker = SelectSellItemUI::getInstance()) picker->setClosed();
    const auto buy = [this] {
        // The question may be answered after the settings have changed, so the number is checked
        // once more.
        if (settings_.slots.leftToBuy() <= 0) return warn(kNoMoreSlots);
        showKCBBTang();
    };
    question_.ask({.text = kBuySlotsQuestion, .yes = buy});
    return true;
}

void MarketSellPage::showKCBBTang() const {
    // With nothing left to buy this does nothing and says nothing; callers that want a message
    // give it themselves.
    if (settings_.slots.leftToBuy() > 0) showPanel(SaleSlotPurchase::node(settings_.slots));
}

void MarketSellPage::onPutOnSale(NetDataPackage* reply) {
    if (reply->getResult() == 0) return refresh();
    // A refusal with all slots taken turns into the offer of more slots or the word that there are
    // none. Other refusals show the server's own reason.
    if (!handleFullSlots()) warnOf(reply);
}

void MarketSellPage::onSlotsBought(NetDataPackage* reply) {
    const u16 bought = reply->popU16();
    SaleSlots& slots = settings_.slots;
    // Bought slots are new, free and paid for at once, so all three counts grow. With 10 slots, 0
    // free and 2 bought before, a purchase of 5 gives 15, 5 and 7. The last of them sets the cost
    // of the next purchase.
    for (u8* const count : {&slots.shelfSlots, &slots.freeShelfSlots, &slots.boughtExtraSlots})
        *count = static_cast<u8>(*count + bought);
    warn(kSlotsBought);
    showSettings();
}
