/*
 * Searches the goods on sale and shows the results by page. Taps on the tree, the lists, the
 * quality buttons and the column heads change query_; search() copies it to sent_, and the pager
 * builds its requests from that copy, so a half-made choice doesn't leak into page turns. Replies
 * of two codes come back to onPage(), which fills the rows or falls back to the first page. Before
 * a request goes out, prepareSearch() brings the controls in line with query_ and drops the wait
 * for an earlier answer.
 */
#include "Classes/market/auction/market_buy_page.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/market/auction/auction_rows.h"
#include "Classes/market/market_kit.h"
#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/util/ui_functions.h"
#include "kxtek/net/net_data_package.h"

namespace {

enum MarketBuyReply : u16 { kSearchReply = 0x4005, kQuickSearchReply = 0x4024 };
constexpr u8 kNothingFoundResult = 13;

constexpr TextId kNothingFound{4, 24};
constexpr TextId kGoodsBought{1, 20006};
constexpr TextId kUntilOnSale{1, 3053};
constexpr u8 kSearchPageSize = 10;
constexpr u16 kMostSearchCharacters = 10;
constexpr int kQualityButtons = 6;
constexpr int kSortColumns = 5;
constexpr int kUsualSortColumn = 4;

// Levels and order are not among the remembered fields, so a new page starts with the defaults of
// MarketQuery.
MarketQuery rememberedQuery() {
    const UserData& player = store();
    return {.mainTypeId = static_cast<u8>(player.npcMarketFilter1),
            .subTypeId = static_cast<u8>(player.npcMarketFilter2),
            .qualityId = static_cast<u8>(player.npcMarketFilter3),
            .text = player.npcMarketSearchText};
}

void rememberQuery(const MarketQuery& query) {
    UserData& player = store();
    player.npcMarketFilter1 = query.mainTypeId;
    player.npcMarketFilter2 = query.subTypeId;
    player.npcMarketFilter3 = query.qualityId;
    player.npcMarketSearchText = query.text;
}

}  // namespace

// Callbacks hold `this` and lists_ a reference to query_, so the page must stay where it was
// built. sent_ starts as a copy of the remembered query, so that a refresh before the first search
// has something to send.
MarketBuyPage::MarketBuyPage(Widget ui, Requests& requests, const MarketSettings& settings)
    : ui_(ui),
      requests_(requests),
      query_(rememberedQuery()),
      sent_(query_),
      tree_(ui, std::bind_front(&MarketBuyPage::chooseCategory, this)),
      lists_(ui, settings, query_,
             [this](bool byUser) {
                 if (byUser)
                     find();
                 else
                     search();
             }),
      text_(ui["shurukuang"].setText(query_.text), kMostSearchCharacters,
            [this] { store().npcMarketSearchText = text_.text(); }) {
    ui["gundong"].showSideBar(false).enable();
    ui["gdkuanga"].scrollVertically();
    searchPageView_.attach(ui["gundong"], requests, kSearchReply, [this](int page) {
        // The pager counts from 1, the request from 0: page 3 goes out as 2.
        KXSenderHandler::marketSearch(static_cast<u32>(page - 1), kSearchPageSize, sent_.mainTypeId, sent_.subTypeId, 0,
                                      sent_.qualityId, sent_.levelMin, sent_.levelMax, sent_.sortMode, sent_.text);
    });
    for (const u16 code : {kSearchReply, kQuickSearchReply})
        requests.listen(code, std::bind_front(&MarketBuyPage::onPage, this));
    const auto onBought = [this](NetDataPackage*) {
        warn(kGoodsBought);
        doSearch();
    };
    const auto searchAnew = [this](u8) { doSearch(); };  // the goods have gone
    requests.listen(kAuctionBuyReply, onBought, searchAnew);
    ui.hideAll({"gundonga", "daleicopy", "xiaoleicopy", "tiao", "pinzhilist"});
    wireButtons();
}

void MarketBuyPage::wireButtons() {
    withoutPressEffect(ui_["pzbtn"]).onTap([this] {
        const bool opens = !ui_["pinzhilist"].isShown();
        ui_["pinzhilist"].show(opens);
        ui_["pzbtn"].check(opens);
    });
    for (u8 quality = 0; quality < kQualityButtons; ++quality)
        ui_.at("pzbtn", quality + 1).onTap([this, quality] {
            query_.qualityId = quality;
            searchUnsorted();
        });
    for (int column = 1; column <= kSortColumns; ++column)
        for (const char* const name : {"xuanze", "jiantou", "an"})
            ui_.at(name, column).onTap([this, column] { sortBy(column); });
    ui_["sousuoclose"].onTap([this] {
        ui_["shurukuang"].setText("");
        searchUnsorted();
    });
    ui_["stopceng"].onTap([this] { searchAgain(); });
    ui_["find"].onTap([this] { find(); });
}

void MarketBuyPage::showBuyCanvas() {
    lists_.setShown(true);
    doSearch();
}

void MarketBuyPage::hideQualityList() const {
    ui_["pinzhilist"].hide();
    ui_["pzbtn"].check(false);
}

// ---- The query ----

void MarketBuyPage::chooseCategory(u8 category, u8 subCategory) {
    query_.mainTypeId = category;
    query_.subTypeId = subCategory;
    // toggle() changes the tree before this call, so isOpen() already tells the new state: a
    // category just opened that has no sub-categories drops the quality filter.
    if (tree_.isOpen() && CategoryTree::subCategoryCount(category) == 0) query_.qualityId = 0;
    searchUnsorted();
}

void MarketBuyPage::sortBy(int column) {
    // Column n has the modes 2n - 1 and 2n: for column 3 a first tap gives 5, the next 6, and a
    // third 5 again.
    query_.sortMode = static_cast<u8>(query_.sortMode == 2 * column - 1 ? 2 * column : 2 * column - 1);
    search();
}

void MarketBuyPage::searchUnsorted() {
    query_.levelMin = query_.levelMax = query_.sortMode = 0;
    search();
}

void MarketBuyPage::search() {
    query_.text = text_.text();
    // Must be set before fetch(), whose request is made from it, and after the text has been taken
    // over.
    sent_ = query_;
    lists_.keepChoice();
    rememberQuery(sent_);
    fetch(1);
}

void MarketBuyPage::find() {
    searchByUser_ = true;
    search();
}

void MarketBuyPage::searchAgain() {
    query_.text = text_.text();
    // A type still waiting for its sub-type, or new level bounds, make the two differ and so start
    // a new search from page 1.
    if (query_ == sent_)
        doSearch();
    else
        search();
}

void MarketBuyPage::doSearch() {
    prepareSearch();
    searchPageView_.refresh();
}

void MarketBuyPage::searchUp() {
    if (searchPageView_.page() > 1) fetch(searchPageView_.page() - 1);
}

void MarketBuyPage::searchDown() {
    if (searchPageView_.page() < searchPageView_.pageCount()) fetch(searchPageView_.page() + 1);
}

void MarketBuyPage::fetch(int page) {
    prepareSearch();
    searchPageView_.fetch(page);
}

void MarketBuyPage::prepareSearch() {
    showQuery();
    // Has to come before the new request, or it would end the wait for that one instead.
    requests_.stopWaiting(kSearchReply);  // that was another query's
}

void MarketBuyPage::showQuery() {
    tree_.initSuchMenu(query_.mainTypeId, query_.subTypeId);
    lists_.showCaptions();
    for (int quality = 0; quality < kQualityButtons; ++quality)
        ui_.at("pzbtn", quality + 1).check(quality == query_.qualityId);
    ui_["pzzi"].setText(marketQualityName(query_.qualityId));
    // Modes 5 and 6 both give column 3; mode 0 marks column 4, with its arrow unchecked.
    const int sorted = query_.sortMode == 0 ? kUsualSortColumn : (query_.sortMode + 1) / 2;
    for (int column = 1; column <= kSortColumns; ++column)
        ui_.at("jiantou", column).show(column == sorted).check(query_.sortMode % 2 == 1);
}

// ---- The results ----

void MarketBuyPage::onPage(NetDataPackage* reply) {
    requests_.stopWaiting(kSearchReply);  // either code is its answer
    // Tested before refused(), so that a later page without results leads back to page 1 instead
    // of counting as a refusal.
    if (reply->getResult() == kNothingFoundResult && searchPageView_.isBeyondFirst()) return fetch(1);
    if (refused(reply)) {
        searchPageView_.giveBack();
        // A default page has no entries and a page count of 0, and takes the place of the earlier
        // results.
        if (reply->getResult() == kNothingFoundResult) refreshSearchList({});
        return;
    }
    // The quick reply has a u32 in front, which must be taken out before the page itself can be
    // read.
    if (reply->getType() == kQuickSearchReply) reply->popU32();
    const std::optional<AuctionPage> page = AuctionPage::read(reply);
    if (!page) return searchPageView_.giveBack();
    refreshSearchList(*page);
    // The flag survives a page with entries, since && skips the exchange then; an empty page uses
    // it up, so one tap gives at most one such message.
    if (page->entries.empty() && std::exchange(searchByUser_, false)) warn(kNothingFound);
}

void MarketBuyPage::refreshSearchList(const AuctionPage& page) {
    searchPageView_.show(page.number, page.count, ui_["tiao"], page.entries,
                         std::bind_front(&MarketBuyPage::showSearchResult, this), {.gap = {0, 3}});
    ui_["yemazi"]
        .setText(kxStringFormat("{0%d}/{1%d}", searchPageView_.page(), searchPageView_.pageCount()))
        .show(searchPageView_.pageCount() != 0);
}

void MarketBuyPage::showSearchResult(Widget row, const engine::Ref<AuctionItemInfoReponse>& entry) const {
    // The captured reference keeps the entry alive for as long as the handler exists. Row and item
    // slot share the same handler.
    const auto offer = [this, entry] {
        if (searchPageView_.isTurning()) return;
        ItemDetail* const detail = ItemDetail::itemListNode(ItemDetail::kOnSale, entry->unitId, 0);
        detail->setAuctionOffer({entry.get(), entry->item, entry->unitId, entry->price, entry->note});
        showPanel(detail);
    };
    showAuctionGoods(row.onTap(offer, "buyItem"), *entry, offer, "item");
    row["z2"].setText(entry->listValue);
    row["z3"].setText(entry->item->count);
    row["z4"].setText(unitPriceText(entry->price, entry->item->count));
    row["z5"].setText(entry->price);
    row["chaozhi"].show(entry->bargain != 0);
    // Any value but 1 counts as waiting; the countdown hides the widget when it ends.
    const bool waits = entry->waitDone != 1;
    const Widget wait = row["dengdai"].show(waits);
    if (!waits) return;
    wait.countDown(
        CoolDown::told(entry->timeLeft), [wait] { wait.hide(); },
        [](int seconds) { return Text(wholeTimeText(seconds)) + kUntilOnSale; });
}
