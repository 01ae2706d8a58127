#pragma once

#include <vector>

#include "Classes/ui/list/ui_list_item.h"

/// Lays touchable items out, one a line or in a grid, and keeps one of them selected. It shows all, or one page of them
/// at a time; its size is that of what it shows.
///
/// The list holds its items until they are removed. Indices count from 0 over all pages.
/// Only kept: nothing in the game uses it.
class UIBaseList : public UIComponent, public SelectedListner {
  public:
    static UIBaseList* node();  // in the pool
    ~UIBaseList() override;

    // One of these sets the list up. Of line heights only the low byte counts.
    void initList(int width, int lineHeight);
    /// With pages, of as many lines as the size has room for. Call it again to change that.
    void initListWithPageMode(const engine::Size& size, int lineHeight);
    /// After that: a grid of items of one size, `pitch` from one to the next. With 0 columns there are as many as fit;
    /// without a pitch these spread over the width.
    void setGridMode(const engine::Size& itemSize, const engine::Size& pitch, int columns);
    /// Told of every selection, and twice when setSelect makes it. Not held; null for none.
    void addListner(SelectedListner* listener) { listener_ = listener; }

    // False when there is no such index, and for a null item.
    bool addLineNode(UIListItem* item);
    bool insertLineNode(UIListItem* item, int index);  // before another item
    virtual bool removeLineNode(int index);
    bool setLineNode(UIListItem* item, int index);  // in place of another item
    bool removeAll();

    // Without pages the list has one page, and these do nothing.
    bool setPageIndex(int page);  // false for a page that isn't there, or is shown already
    /// With `select` the first item of the new page is selected.
    virtual bool nextPage(bool select) { return turnTo(pageIndex_ + 1, select); }
    virtual bool prePage(bool select) { return turnTo(pageIndex_ - 1, select); }
    [[nodiscard]] virtual int getPageIndex() const { return pageIndex_; }
    [[nodiscard]] virtual int getPageMax() const { return pageMax_; }  // their number, at least 1
    [[nodiscard]] int getSizeInPage() const { return sizeInPage_; }    // items a page
    void resetPage();
    /// For lists whose items stand elsewhere: as many pages as these would fill.
    void resetPageWithoutLineNode(int count);

    /// An index that isn't there selects nothing, or with `clamp` the nearest item.
    virtual void setSelect(int index, bool clamp) { setSelectInBaseList(index, clamp); }
    void setSelectInBaseList(int index, bool clamp);
    /// Null when there is none.
    [[nodiscard]] UIListItem* getSelectedItem() const { return getListItem(selectedIndex_); }
    [[nodiscard]] virtual int getSelectedIndex() const { return selectedIndex_; }
    virtual void setSelectedIndex(int index) { selectedIndex_ = index; }  // the items don't learn of it
    [[nodiscard]] int getSelectedIndexInNowPage() const { return selectedIndex_ - sizeInPage_ * pageIndex_; }

    [[nodiscard]] UIListItem* getListItem(int index) const;  // null when there is none
    [[nodiscard]] virtual int getListLen() const { return static_cast<int>(items_.size()); }
    /// Those of a list with pages; empty without pages.
    [[nodiscard]] std::vector<engine::Ref<UIListItem>> getAllItems() const;

    /// Lays the shown items out again. Adding and removing do so themselves.
    void coutContentHeight();
    void itemSelected(UIListItem* item) override;  // called by the items
    /// In a scroll node only the lines in its window are drawn.
    void visit() override;

    // There is nothing else to put back, and only one item can be selected.
    void reset() {}
    void selectedAll() {}

  protected:
    UIBaseList() = default;
    void setSizeInPage(int items);

  private:
    enum class Layout { Lines, Grid };
    [[nodiscard]] int firstShown() const { return pageMode_ ? pageIndex_ * sizeInPage_ : 0; }
    [[nodiscard]] int shownCount() const;
    [[nodiscard]] int indexOf(const UIListItem* item) const;  // -1 when it isn't here
    [[nodiscard]] int indexOfLast() const { return static_cast<int>(items_.size()) - 1; }
    [[nodiscard]] float lineStep() const { return layout_ == Layout::Grid ? pitch_.height : lineHeight_; }
    void visitLines(float top, float bottom);
    bool turnTo(int page, bool select);
    void show(UIListItem& item, int place);
    void measure();
    void letGo(UIListItem& item);
    void itemsMoved(const UIListItem* selected);

    std::vector<engine::Ref<UIListItem>> items_;
    SelectedListner* listener_ = nullptr;
    int selectedIndex_ = 0;
    int listWidth_ = 0;
    Layout layout_ = Layout::Lines;
    u8 lineHeight_ = 0;
    // Of the grid.
    int columns_ = 1;
    float leftMargin_ = 0;
    engine::Size itemSize_;
    engine::Size pitch_;
    // Of the pages.
    bool pageMode_ = false;
    int sizeInPage_ = 1;
    int pageIndex_ = 0;
    int pageMax_ = 1;
};
