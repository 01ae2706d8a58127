#pragma once

#include <string>
#include <vector>

#include "Classes/items/item_kinds.h"
#include "Classes/ui/kit/widget.h"

class ItemShow;
class Pack;
class PacksackResponse;

/// Lays a pack out as pages of cells: the canvases "geziN" of the nested layouts "yemianN". Unfiltered, a cell is a
/// slot of the pack. With a filter the same cells show what fits, in order; there an item that goes leaves its cell
/// empty, and one that comes is appended.
class BagController {
  public:
    class Listener {
      public:
        virtual void onCellTapped(int cell) = 0;
        virtual void onLockedCellTapped(int cell) = 0;
        /// The slot wears the marks of its record; the listener may give it others.
        virtual void markCell(ItemShow& slot, const PropItemDisplay& item) = 0;

      protected:
        ~Listener() = default;
    };
    /// Which items are darkened.
    enum ItemSet : u8 { kAnyItem, kRunesOnly, kAuctionableOnly };

    /// Dragged cells are dropped on the canvas. The canvas "shopshow" has the pages "bgN", from 1.
    BagController(Widget ui, int pageMaxNum, Listener& listener, bool dragEnabled, std::string canvasName);
    ~BagController();

    /// Shows this pack from now on; null shows nothing.
    void setPack(PacksackResponse* reply);
    [[nodiscard]] PacksackResponse* getPacksackResponse() const { return reply_.get(); }
    [[nodiscard]] Pack* getPack() const;
    [[nodiscard]] int getPageCount() const;  // of those that show

    // Null for an empty cell, and for a number that is none.
    [[nodiscard]] PropItemDisplay* getItemDisplay(int cell) const;
    [[nodiscard]] ItemShow* getItemShow(int cell) const;
    [[nodiscard]] int cellOfSlot(int slot) const;  // -1 when it isn't shown

    void updateAllItem();
    void updateItem(char change, const PropItemDisplay& item);  // after the pack has changed
    void updateItemCD();
    void updateMarks();
    void expandSize(int cells);  // after the pack has grown by them

    void updateItemWithFilterType(eBAGFILTERTYPE filter);
    [[nodiscard]] eBAGFILTERTYPE getFilter() const { return filter_; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] int getPageMaxNum() const { return pageMaxNum_; }
    [[nodiscard]] ItemSet getIsItemSet() const { return isItemSet_; }
    void setIsItemSet(ItemSet set) { isItemSet_ = set; }

  private:
    [[nodiscard]] bool isShop() const { return canvasName_ == "shopshow"; }
    [[nodiscard]] Widget page(int number) const;
    [[nodiscard]] int shownCells() const;
    [[nodiscard]] bool isLocked(int cell) const;
    [[nodiscard]] const char* actionOf(int cell) const;
    void updateController();
    void showPages();
    void updateFilterItem(char change, const PropItemDisplay& item);
    void drawCell(int cell, bool withNewMark = true);
    void markCell(int cell);

    const Widget ui_;
    const int pageMaxNum_;  // cells on a page
    Listener& listener_;
    const bool dragEnabled_;
    const std::string canvasName_;
    engine::Ref<PacksackResponse> reply_;
    std::vector<engine::Ref<ItemShow>> slots_;  // by cell
    std::vector<int> filtered_;                 // the pack's slots by cell; -1 where the item has gone
    eBAGFILTERTYPE filter_ = BAG_FILTER_NONE;
    ItemSet isItemSet_ = kAnyItem;
};
