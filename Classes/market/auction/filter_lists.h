#pragma once

#include "Classes/market/auction/auction_records.h"
#include "Classes/market/auction/market_query.h"
#include "Classes/ui/kit/widget.h"

/// The three drop-down lists of the buy tab: quality, type with its sub-types, and level.
class FilterLists {
  public:
    using Search = std::function<void(bool byUser)>;

    /// They change the query, and call `search` when it is to go out: `byUser` as if the search button had been tapped.
    /// All arguments outlive them.
    FilterLists(Widget ui, const MarketSettings& settings, MarketQuery& query, Search search);

    /// The buttons say what the query has.
    void showCaptions() const;
    /// Closes the lists; the buttons go and come with the buy tab.
    void setShown(bool shown);
    /// The query has gone out: closing the lists no longer takes a type back.
    void keepChoice() { beforeType_.reset(); }

  private:
    enum Kind { kQuality, kType, kLevel, kKinds };
    using Choices = std::vector<MarketSettings::Choice>;

    void addDimLayer(Widget total);
    [[nodiscard]] const MarketSettings::Type* chosenType() const;
    [[nodiscard]] Choices choicesOf(Kind kind) const;
    void onButton(Kind kind);
    void showMenuType(Kind kind);
    void confirmSelected();
    void choose(Kind kind, const MarketSettings::Choice& choice);
    void chooseType(u8 id);
    void finish(bool byUser = false);

    const Widget ui_;
    const MarketSettings& settings_;
    MarketQuery& query_;
    const Search search_;
    Widget filterButtons_[kKinds];
    std::string filterButtonTexts_[kKinds];  // as the layout has them
    Widget dimLayer_;
    std::optional<Kind> openMenu_;
    std::optional<MarketQuery> beforeType_;  // while a type waits for its sub-type
};
