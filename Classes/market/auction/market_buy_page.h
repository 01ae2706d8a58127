#pragma once

#include "Classes/market/auction/category_tree.h"
#include "Classes/market/auction/filter_lists.h"
#include "Classes/market/name_input.h"
#include "Classes/ui/kit/pager.h"

/// The buy tab of the auction house: the search, its filters, and its results page by page. Tree, buttons and lists all
/// show the one query, which the store remembers for the next visit.
class MarketBuyPage {
  public:
    /// The arguments outlive it.
    MarketBuyPage(Widget ui, Requests& requests, const MarketSettings& settings);

    /// Its tab was chosen: it asks for its page again.
    void showBuyCanvas();
    /// Another tab was: the filter buttons lie outside its canvas.
    void hideFilters() { lists_.setShown(false); }
    // The page before and the next one, where there is one, without sliding.
    void searchUp();
    void searchDown();
    void showSettings() const { lists_.showCaptions(); }
    void hideQualityList() const;

  private:
    void wireButtons();
    /// Sends the query anew, from its first page.
    void search();
    /// The same, and an empty result is worth a word.
    void find();
    /// As search(), after a change at the tree or the buttons beside it, which know neither levels nor order.
    void searchUnsorted();
    /// The page that is shown when the query is still the one that was sent, else as search().
    void searchAgain();
    /// The page that is shown, of the query that was sent last.
    void doSearch();
    void fetch(int page);
    void prepareSearch();
    void showQuery();
    void chooseCategory(u8 category, u8 subCategory);
    void sortBy(int column);
    void onPage(NetDataPackage* reply);
    void refreshSearchList(const AuctionPage& page);
    void showSearchResult(Widget row, const engine::Ref<AuctionItemInfoReponse>& entry) const;

    const Widget ui_;
    Requests& requests_;
    MarketQuery query_;
    MarketQuery sent_;
    bool searchByUser_ = false;  // until a result is empty
    CategoryTree tree_;
    FilterLists lists_;
    NameInput text_;
    Pager searchPageView_;
};
