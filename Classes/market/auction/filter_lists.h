#pragma once

#include "Classes/market/auction/auction_records.h"
#include "Classes/market/auction/market_query.h"
#include "Classes/ui/kit/widget.h"

/// The three drop-down lists of the buy tab: quality, type with its sub-types, and level.
class FilterLists {
  public:
    /// They change the query, and call `search` when it is to go out. All arguments outlive them.
    FilterLists(Widget ui, const MarketSettings& settings, MarketQuery& query, std::function<void()> search);

    /// The buttons say what the query has.
    void showCaptions() const;
    /// Closes the lists; the buttons go and come with the buy tab.
    void setShown(bool shown);
    /// The query has gone out: closing the lists no longer takes a type back.
    void keepChoice() { beforeType_.reset(); }

  private:
    enum Kind { kQuality, kType, kLevel, kKinds };
    using Choices = std::vector<MarketSettings::Choice>;

    [[nodiscard]] const MarketSettings::Type* chosenType() const;
    [[nodiscard]] Choices choicesOf(Kind kind) const;
    void onButton(Kind kind);
    void showMenuType(Kind kind);
    void confirmSelected();
    void choose(Kind kind, const MarketSettings::Choice& choice);
    void chooseType(u8 id);
    void finish();

    const Widget ui_;
    const MarketSettings& settings_;
    MarketQuery& query_;
    const std::function<void()> search_;
    Widget buttons_[kKinds];
    std::string plainCaptions_[kKinds];
    Widget dimLayer_;
    std::optional<Kind> open_;
    std::optional<MarketQuery> beforeType_;  // while a type waits for its sub-type
};
