#pragma once

#include <optional>
#include <vector>

#include "Classes/items/detail/detail_card.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/detail/paged_view.h"
#include "Classes/items/detail/stall_listing.h"

/// An ItemDetail's layout, which the first show chooses for good, and what stands in it.
class DetailViews {
  public:
    explicit DetailViews(ItemDetail& detail) : detail_(detail) {}
    ~DetailViews();

    /// Loads the layout for a record that is only a guess, and shows nothing.
    void prepare(bool compared);
    void showDetail(bool withButtons);
    /// As showDetail while the worn piece's record is missing. `useBase1`: the backdrop with an auction's price.
    void showCompareDetail(bool withButtons, bool useBase1);
    void showStallDetail();
    void showWithMaterials();

    itemDetail::PagedView pages;
    std::optional<itemDetail::StallListing> listing;

    // Only kept: nothing in the game calls this.
    void setPriorityTouchNode(engine::Node* node);

  private:
    using Form = ItemDetail::Form;

    [[nodiscard]] Form formFor(bool compared) const;
    [[nodiscard]] const PropItemDisplay* wornRival() const;
    [[nodiscard]] itemDetail::Situation situation() const;
    bool load(Form form, bool useBase1 = false);
    void placeInMarketPanel() const;
    void fill(bool withButtons);
    void fillWornHalf() const;
    void fillMaterials() const;
    void reveal();
    void setPriorityTouch();

    ItemDetail& detail_;
    Form form_ = Form::None;
    itemDetail::Card card_;
    itemDetail::Card wornCard_;
    std::vector<engine::Ref<engine::Node>> priorityTouchNodes_;
};
