/*
 * Keeps a row of items, lays them out as lines or as a grid, and follows which one is selected.
 * All items stay in items_, but those outside the present page aren't children of the list;
 * without page mode everything counts as one page. Changes to the items first bring the number of
 * pages up to date, then place what shows and measure the content. Indexes count through all
 * items, while a place counts from the first one shown. When drawn in a clipping scroll node, the
 * list visits just the lines near the window. initList() must come before setGridMode(), which
 * reads the width.
 */
#include "Classes/ui/list/ui_base_list.h"

#include <algorithm>
#include <cmath>

#include "engine/gl/witness.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/scroll_node.h"

UIBaseList* UIBaseList::node() { return engine::autoreleased(new UIBaseList); }

UIBaseList::~UIBaseList() {
    // Others may still hold the items, which would then report to a list that is gone.
    for (const auto& item : items_) item->addListner(nullptr);
}

// ---- Set-up ----

void UIBaseList::initList(int width, int lineHeight) {
    layout_ = Layout::Lines;
    listWidth_ = width;
    lineHeight_ = static_cast<u8>(lineHeight);
}

void UIBaseList::initListWithPageMode(const engine::Size& size, int lineHeight) {
    initList(static_cast<int>(size.width), lineHeight);
    // Drops a listener that was set earlier, so set it after this call.
    listener_ = nullptr;
    pageMode_ = true;
    setContentSize(size);
    // A height of 300 with lines of 40 gives 7 items. A line height of 0 would divide by zero and
    // gives 1 instead.
    setSizeInPage(lineHeight_ ? static_cast<int>(size.height / static_cast<float>(lineHeight_)) : 1);
}

void UIBaseList::setSizeInPage(int items) {
    sizeInPage_ = std::max(1, items);
    if (items_.empty()) return;
    resetPage();
    // Larger pages can mean fewer of them: 30 items at 10 a page have a page 2, at 20 a page the
    // last is 1.
    pageIndex_ = std::min(pageIndex_, pageMax_ - 1);
    coutContentHeight();
}

void UIBaseList::setGridMode(const engine::Size& itemSize, const engine::Size& pitch, int columns) {
    layout_ = Layout::Grid;
    itemSize_ = itemSize;
    const auto width = static_cast<float>(listWidth_);
    const bool hasPitch = pitch.width != 0 || pitch.height != 0;
    pitch_ = hasPitch ? pitch : itemSize;
    const float step = pitch.width != 0 ? pitch.width : itemSize.width;
    // Given columns win; 0 means as many as fit. At a width of 320, items 100 wide make 3 columns.
    // Without a usable step it is 1, since places are divided by this number.
    columns_ = std::max(1, columns != 0 || step <= 0 ? columns : static_cast<int>(width / step));
    const auto gaps = static_cast<float>(columns_ - 1);
    if (!hasPitch && columns == 0 && gaps > 0) {
        // Only when neither pitch nor columns are given is the spare width spread between the
        // columns: (320 - 300) / 2 is a gap of 10, so items of 100 by 80 get a pitch of 110 by 90.
        const float gap = std::trunc((width - itemSize.width * (gaps + 1)) / gaps);
        pitch_ = {std::trunc(itemSize.width + gap), std::trunc(itemSize.height + gap)};
    }
    // Centres the row: two columns of 100 without a pitch in a width of 320 leave a margin of 60.
    leftMargin_ = std::max(0.0f, std::trunc((width - pitch_.width * gaps - itemSize.width) / 2));
}

// ---- What shows ----

int UIBaseList::shownCount() const {
    const int left = UIBaseList::getListLen() - firstShown();
    // With 23 items, pages of 10 and 20 as the first shown, 3 are left. After removals the page
    // may start past the last item; that counts as 0.
    return pageMode_ ? std::clamp(left, 0, sizeInPage_) : left;
}

/// Shows the items of the present page and no others.
void UIBaseList::coutContentHeight() {
    const int first = firstShown(), end = first + shownCount();
    for (int i = 0; i < UIBaseList::getListLen(); ++i)
        if (i < first || i >= end) removeChild(items_[i].get());
    // From the last one on: none overtakes another.
    for (int i = end; i-- > first;) show(*items_[i], i - first);
    measure();
}

void UIBaseList::show(UIListItem& item, int place) {
    // Place 4 in 3 columns is column 1 of row 1, both counted from 0.
    const auto across = static_cast<float>(place % columns_), down = static_cast<float>(place / columns_);
    item.setAnchorPoint({});
    if (layout_ == Layout::Grid) {
        item.setPosition({std::trunc(leftMargin_ + across * pitch_.width), std::trunc(down * pitch_.height)});
        item.setTouchSize(itemSize_);
    } else {
        item.setPosition({0, static_cast<float>(place * lineHeight_)});
        item.setTouchSize({static_cast<float>(listWidth_), static_cast<float>(lineHeight_)});
    }
    item.addListner(this);
    item.setTag(place);
    item.setZOrder(place);
    // An item that is already here has only been moved, and keeps whether it is enabled. One that
    // comes in is enabled anew.
    if (item.getParent() == this) return;
    item.setEnable(true);
    addChild(&item);
}

void UIBaseList::measure() {
    const int count = shownCount();
    const float height = layout_ == Layout::Grid ? std::trunc(static_cast<float>(count / columns_ + 1) * pitch_.height)
                                                 : static_cast<float>(count * lineHeight_);
    setContentSize({static_cast<float>(listWidth_), height});
}

void UIBaseList::visit() {
    const engine::Node* const content = getParent();
    const auto* const scrollNode = content ? dynamic_cast<const KXUIScrollNode*>(content->getParent()) : nullptr;
    // visitLines() draws nothing but items, so any further child sends drawing to the base class.
    // So does a line step of 0 or less, by which it would divide.
    const bool hasItemsAlone = static_cast<int>(getChildrenCount()) == shownCount();
    if (!isVisible() || isClipBounds() || !scrollNode || !scrollNode->isClipBounds() || !hasItemsAlone ||
        lineStep() <= 0)
        return UIComponent::visit();
    const KXRect& window = scrollNode->getWindowRect();
    // The window's upper edge in the list's own space: a window at 500 over a list at 100 gives
    // 400.
    const float top = window.y - getPosition().y;
    KXGraphics* const graphics = KXGraphics::getInstance();
    const float outerOpacity = graphics->setMultiOpacity(getAlpha());
    beforeVisit();
    engine::DrawWitness::tell(*this);
    draw();
    visitLines(top, top + window.height);
    drawAfter();
    afterVisit();
    graphics->setOpacity(outerOpacity);
}

/// With one more line on either side, as items may reach beyond their boxes.
void UIBaseList::visitLines(float top, float bottom) {
    // Rounds down below zero too: -10 is line -1, not 0.
    const auto lineAt = [this](float y) { return static_cast<int>(std::floor(y / lineStep())); };
    const int perLine = layout_ == Layout::Grid ? columns_ : 1;
    const int end = (lineAt(bottom) + 2) * perLine;
    // The count is asked for anew at each step, because an item's visit may shorten the list.
    for (int place = std::max(0, (lineAt(top) - 1) * perLine); place < std::min(end, shownCount()); ++place) {
        const engine::Ref<UIListItem> item = items_[firstShown() + place];  // it may remove itself
        item->visit();
    }
}

// ---- Items ----

int UIBaseList::indexOf(const UIListItem* item) const {
    const auto place = std::find(items_.begin(), items_.end(), item);
    return place == items_.end() ? -1 : static_cast<int>(place - items_.begin());
}

// Null for any index outside the list; the methods below use this as their range check.
UIListItem* UIBaseList::getListItem(int index) const {
    return index < 0 || index >= UIBaseList::getListLen() ? nullptr : items_[index].get();
}

std::vector<engine::Ref<UIListItem>> UIBaseList::getAllItems() const {
    // Outside page mode the answer is empty, however many items there are.
    return pageMode_ ? items_ : std::vector<engine::Ref<UIListItem>>();
}

bool UIBaseList::addLineNode(UIListItem* item) {
    if (!item) return false;
    items_.emplace_back(item);
    resetPage();
    const int place = indexOfLast() - firstShown();
    // The item was added all the same, but belongs to another page: the eleventh item at 10 a page
    // has place 10 while the first page shows. It appears when that page is turned to.
    if (place < 0 || place >= shownCount()) return true;
    show(*item, place);
    measure();
    return true;
}

bool UIBaseList::insertLineNode(UIListItem* item, int index) {
    // The index must be that of an existing item, so this can't append; addLineNode() does.
    if (!item || !getListItem(index)) return false;
    const engine::Ref<UIListItem> selected = getSelectedItem();
    items_.insert(items_.begin() + index, item);
    itemsMoved(selected.get());
    return true;
}

bool UIBaseList::setLineNode(UIListItem* item, int index) {
    if (!item || !getListItem(index)) return false;
    const engine::Ref<UIListItem> former = std::exchange(items_[index], item);
    letGo(*former);
    coutContentHeight();
    return true;
}

bool UIBaseList::removeLineNode(int index) {
    const engine::Ref<UIListItem> item = getListItem(index);
    if (!item) return false;
    const engine::Ref<UIListItem> selected = getSelectedItem();
    // Asked before letGo(), which takes the item out of its parent.
    const bool wasShown = item->getParent() == this;
    items_.erase(items_.begin() + index);
    letGo(*item);
    itemsMoved(selected.get());
    if (!pageMode_) {
        // Removing the last item can leave the selected index past the end; then the new last one
        // is selected.
        if (!getSelectedItem()) setSelect(indexOfLast(), /*clamp=*/false);
        return true;
    }
    // The page has lost its only item, so the one before it shows. On page 0 the call is refused
    // and nothing turns.
    if (shownCount() == 0) setPageIndex(pageIndex_ - 1);
    const int inPage = getSelectedIndexInNowPage();
    const int last = shownCount() - 1;
    // The selection keeps its place in the page or moves up to the last one: with place 4 selected
    // and 4 items left, place 3 is next. With nothing left the index finds no item and the call
    // does nothing.
    if (wasShown) setSelectInBaseList(firstShown() + (inPage < 0 ? last : std::min(inPage, last)), /*clamp=*/false);
    return true;
}

bool UIBaseList::removeAll() {
    // items_ is empty before the first item goes, while `gone` keeps them all alive until the end.
    const auto gone = std::exchange(items_, {});
    for (auto item = gone.rbegin(); item != gone.rend(); ++item) letGo(**item);  // from the end, where none moves up
    if (pageMode_) pageIndex_ = selectedIndex_ = 0;
    resetPage();
    measure();
    return true;
}

// The caller must hold the item, as the list's reference may have been the last. The listener goes
// first, so that the item can't report to the list while it is removed.
void UIBaseList::letGo(UIListItem& item) {
    item.addListner(nullptr);
    removeChild(&item);
}

/// The selection stays with its item.
void UIBaseList::itemsMoved(const UIListItem* selected) {
    // selectedIndex_ may point at an item that was never marked as selected, so its own mark is
    // asked too.
    if (selected && selected->selected() && indexOf(selected) >= 0) selectedIndex_ = indexOf(selected);
    resetPage();
    coutContentHeight();
}

// ---- Pages ----

void UIBaseList::resetPage() {
    if (pageMode_) resetPageWithoutLineNode(UIBaseList::getListLen());
}

// At 10 a page, 20 items make 2 pages and 21 make 3. An empty list still has one page; at one item
// a page the sum alone would give 0.
void UIBaseList::resetPageWithoutLineNode(int count) { pageMax_ = std::max(1, (count - 1) / sizeInPage_ + 1); }

bool UIBaseList::setPageIndex(int page) {
    if (page < 0 || page >= pageMax_ || page == pageIndex_) return false;
    pageIndex_ = page;
    coutContentHeight();
    return true;
}

bool UIBaseList::turnTo(int page, bool select) {
    // Turning to the page that already shows counts as a failure, so the selection stays as it is.
    if (!setPageIndex(page)) return false;
    if (select) setSelect(firstShown(), /*clamp=*/false);
    return true;
}

// ---- Selection ----

void UIBaseList::setSelectInBaseList(int index, bool clamp) {
    // In an empty list this gives 0, for which there is no item, and nothing happens.
    if (clamp) index = std::max(0, std::min(index, indexOfLast()));
    const engine::Ref<UIListItem> target = getListItem(index);
    if (!target) return;
    // The listener called in itemSelected() may let go of the list, which is still in use below.
    const engine::Ref<UIBaseList> self(this);
    itemSelected(target.get());
    target->setSelected(true, /*withEffect=*/false);
}

void UIBaseList::itemSelected(UIListItem* item) {
    const int index = indexOf(item);
    // Items that aren't in the list are ignored.
    if (index < 0) return;
    const engine::Ref<UIListItem> former = getSelectedItem();
    if (former && former != item && former->selected()) former->setSelected(false, /*withEffect=*/false);
    // Set before the listener is told, so that it finds the new selection when it asks the list.
    selectedIndex_ = index;
    if (listener_) listener_->itemSelected(item);
}
