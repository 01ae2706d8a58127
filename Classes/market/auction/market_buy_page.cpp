#include "Classes/market/auction/market_buy_page.h"

#include "Classes/app/game_menu.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/market/auction/auction_rows.h"
#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/ui_functions.h"
#include "kxtek/net/net_data_package.h"

namespace {

enum MarketBuyReply : u16 { kSearchReply = 0x4005, kBoughtReply = 0x4007, kQuickSearchReply = 0x4024 };
constexpr u8 kNothingFoundResult = 13;

constexpr TextId kNothingFound{4, 24};
constexpr TextId kGoodsBought{1, 20006};
constexpr TextId kUntilOnSale{1, 3053};
constexpr u8 kSearchPageSize = 10;
constexpr u16 kMostSearchCharacters = 10;
constexpr int kQualityButtons = 6;
constexpr int kSortColumns = 5;
constexpr int kUsualSortColumn = 4;

MarketQuery rememberedQuery() {
    const UserData& player = store();
    return {.category = static_cast<u8>(player.npcMarketFilter1),
            .subCategory = static_cast<u8>(player.npcMarketFilter2),
            .quality = static_cast<u8>(player.npcMarketFilter3),
            .text = player.npcMarketSearchText};
}

void rememberQuery(const MarketQuery& query) {
    UserData& player = store();
    player.npcMarketFilter1 = query.category;
    player.npcMarketFilter2 = query.subCategory;
    player.npcMarketFilter3 = query.quality;
    player.npcMarketSearchText = query.text;
}

void showSearchResult(Widget row, const engine::Ref<AuctionItemInfoReponse>& entry) {
    const auto offer = [entry] {
        ItemDetail* const detail = ItemDetail::itemListNode(ItemDetail::kOnSale, entry->unitId, 0);
        detail->setAuctionOffer({entry.get(), entry->item, entry->unitId, entry->price, entry->note});
        showPanel(detail);
    };
    showAuctionGoods(row.onTap(offer), *entry, offer);
    row["z2"].setText(entry->listValue);
    row["z3"].setText(entry->item->count);
    row["z4"].setText(unitPriceText(entry->price, entry->item->count));
    row["z5"].setText(entry->price);
    row["chaozhi"].show(entry->bargain != 0);
    if (entry->waitDone == 1) return;
    const Widget wait = row["dengdai"].show();
    wait.countDown(
        entry->timeLeft, [wait] { wait.hide(); },
        [](int seconds) { return Text(numTimeToString2(seconds, false)) + kUntilOnSale; });
}

}  // namespace

MarketBuyPage::MarketBuyPage(Widget ui, Requests& requests, const MarketSettings& settings)
    : ui_(ui),
      requests_(requests),
      query_(rememberedQuery()),
      sent_(query_),
      tree_(ui, std::bind_front(&MarketBuyPage::chooseCategory, this)),
      lists_(ui, settings, query_, [this] { search(); }),
      text_(ui["shurukuang"].setText(query_.text), kMostSearchCharacters,
            [this] { store().npcMarketSearchText = text_.text(); }) {
    hideSideBar(ui["gundong"]);
    pages_.attach(ui["gundong"], requests, kSearchReply, [this](int page) {
        KXSenderHandler::marketSearch(static_cast<u32>(page - 1), kSearchPageSize, sent_.category, sent_.subCategory, 0,
                                      sent_.quality, sent_.levelMin, sent_.levelMax, sent_.sort, sent_.text);
    });
    for (const u16 code : {kSearchReply, kQuickSearchReply})
        requests.listen(code, std::bind_front(&MarketBuyPage::onPage, this), OnRefusal::Handle);
    requests.listen(kBoughtReply, std::bind_front(&MarketBuyPage::onBought, this), OnRefusal::Handle);
    ui.hideAll({"gundonga", "daleicopy", "xiaoleicopy", "tiao"});
    wireButtons();
}

void MarketBuyPage::wireButtons() {
    ui_["pzbtn"].onTap([this] { ui_["pzbtn"].check(ui_["pinzhilist"].show(!ui_["pinzhilist"].isShown()).isShown()); });
    for (u8 quality = 0; quality < kQualityButtons; ++quality)
        ui_.at("pzbtn", quality + 1).onTap([this, quality] {
            query_.quality = quality;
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
    ui_["find"].onTap([this] {
        searchByUser_ = true;
        search();
    });
}

void MarketBuyPage::setShown(bool shown) {
    ui_["kuang1"].show(shown);
    lists_.setShown(shown);
    if (shown) doSearch();
}

void MarketBuyPage::hideQualityList() const {
    ui_["pinzhilist"].hide();
    ui_["pzbtn"].check(false);
}

// ---- The query ----

void MarketBuyPage::chooseCategory(u8 category, u8 subCategory) {
    query_.category = category;
    query_.subCategory = subCategory;
    if (tree_.isOpen() && CategoryTree::subCategoryCount(category) == 0) query_.quality = 0;
    searchUnsorted();
}

void MarketBuyPage::sortBy(int column) {
    query_.sort = static_cast<u8>(query_.sort == 2 * column - 1 ? 2 * column : 2 * column - 1);
    search();
}

void MarketBuyPage::searchUnsorted() {
    query_.levelMin = query_.levelMax = query_.sort = 0;
    search();
}

void MarketBuyPage::search() {
    query_.text = text_.text();
    sent_ = query_;
    lists_.keepChoice();
    rememberQuery(sent_);
    fetch(1);
}

void MarketBuyPage::searchAgain() {
    query_.text = text_.text();
    query_ == sent_ ? doSearch() : search();
}

void MarketBuyPage::doSearch() { fetch(std::max(pages_.page(), 1)); }

void MarketBuyPage::fetch(int page) {
    showQuery();
    requests_.stopWaiting(kSearchReply);  // that was another query's
    pages_.fetch(page);
}

void MarketBuyPage::showQuery() {
    tree_.show(query_.category, query_.subCategory);
    lists_.showCaptions();
    for (int quality = 0; quality < kQualityButtons; ++quality)
        ui_.at("pzbtn", quality + 1).check(quality == query_.quality);
    ui_["pzzi"].setText(marketQualityName(query_.quality));
    const int sorted = query_.sort == 0 ? kUsualSortColumn : (query_.sort + 1) / 2;
    for (int column = 1; column <= kSortColumns; ++column)
        ui_.at("jiantou", column).show(column == sorted).check(query_.sort % 2 == 1);
}

// ---- The results ----

void MarketBuyPage::onBought(NetDataPackage* reply) {
    GameMenu::closeTopMessage();
    if (refused(reply)) return;
    warn(kGoodsBought);
    doSearch();
}

void MarketBuyPage::onPage(NetDataPackage* reply) {
    if (refused(reply)) {
        pages_.giveBack();
        if (reply->getResult() == kNothingFoundResult) showPage({});
        return;
    }
    if (reply->getType() == kQuickSearchReply) reply->popU32();
    const std::optional<AuctionPage> page = AuctionPage::read(reply);
    if (!page) return pages_.giveBack();
    showPage(*page);
    if (std::exchange(searchByUser_, false) && page->entries.empty()) warn(kNothingFound);
}

void MarketBuyPage::showPage(const AuctionPage& page) {
    pages_.show(page.number, page.count, ui_["tiao"], page.entries, showSearchResult, {.gap = {0, 3}});
    ui_["yemazi"]
        .setText(kxStringFormat("{0%d}/{1%d}", pages_.page(), pages_.pageCount()))
        .show(pages_.pageCount() != 0);
}
