/*
 * Maps the cells of a paged layout to the slots of a pack and redraws them as the pack changes.
 * setPack takes the reply, makes the slot widgets still lacking and draws; later changes redraw
 * single cells. The filter decides what a cell number means: without one it is the pack's slot,
 * with one filtered_ translates it. Drawing relies on a reply being set, which holds because
 * shownCells is 0 without one.
 */
#include "Classes/items/bag/bag_controller.h"

#include <algorithm>

#include "Classes/items/item_slots.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/store/pack.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr int kBagDragGroup = 2;
constexpr int kShopDragGroup = 4;
constexpr int kNoCell = -1;

// What scripts hear of a tapped cell.
constexpr const char* kCellAction = "bagcontroller";
constexpr const char* kFilteredCellAction = "bagControllerWithFilter";
constexpr const char* kLockedCellAction = "unlock";

}  // namespace

BagController::BagController(Widget ui, int pageMaxNum, Listener& listener, bool dragEnabled, std::string canvasName)
    : ui_(ui),
      pageMaxNum_(pageMaxNum),
      listener_(listener),
      dragEnabled_(dragEnabled),
      canvasName_(std::move(canvasName)) {
    if (auto* const canvas = ui_[canvasName_].as<UIBaseComponent>(); canvas && dragEnabled_)
        canvas->setEnableAcceptDragDrop(true, isShop() ? kShopDragGroup : kBagDragGroup);
}

BagController::~BagController() {
    // The slots are counted references in the layout and may outlive this object, which their tap
    // handlers point to.
    for (const auto& slot : slots_) slot->setOnTap(nullptr);
}

// ---- What stands where ----

Pack* BagController::getPack() const { return reply_ ? reply_->pack.get() : nullptr; }

// Pages count from 0, so page 0 is bg1 in the shop and yemian0 elsewhere.
Widget BagController::page(int number) const { return isShop() ? ui_.at("bg", number + 1) : ui_.at("yemian", number); }

int BagController::shownCells() const {
    const int all = std::min<int>(reply_ ? reply_->maxCells : 0, static_cast<int>(slots_.size()));
    // A filter leaves at least one page standing. With 100 cells and 20 on a page, 5 hits show 20
    // cells and 33 hits show 33.
    return filter_ == BAG_FILTER_NONE ? all : std::min(all, std::max(pageMaxNum_, static_cast<int>(filtered_.size())));
}

// Rounded up: 33 cells make (33 + 19) / 20 = 2 pages, and no cells make none.
int BagController::getPageCount() const { return (shownCells() + pageMaxNum_ - 1) / pageMaxNum_; }

// Under a filter a cell's number says nothing about its slot, so none counts as locked. Without a
// filter the reply must not be null.
bool BagController::isLocked(int cell) const { return filter_ == BAG_FILTER_NONE && cell >= reply_->openCells; }

const char* BagController::actionOf(int cell) const {
    if (isLocked(cell)) return kLockedCellAction;
    return filter_ == BAG_FILTER_NONE ? kCellAction : kFilteredCellAction;
}

ItemShow* BagController::getItemShow(int cell) const {
    return checkRangeV(cell, shownCells()) ? slots_[static_cast<std::size_t>(cell)].get() : nullptr;
}

PropItemDisplay* BagController::getItemDisplay(int cell) const {
    if (!getPack()) return nullptr;
    if (filter_ == BAG_FILTER_NONE) return getPack()->getItem(cell);
    const bool listed = checkRangeV(cell, static_cast<int>(filtered_.size()));
    // A cell whose item has gone holds -1, which is passed on, so the pack must find nothing under
    // that slot.
    return listed ? getPack()->getItem(filtered_[static_cast<std::size_t>(cell)]) : nullptr;
}

int BagController::cellOfSlot(int slot) const {
    // The slot comes back unchecked here; getItemShow does the range check.
    if (filter_ == BAG_FILTER_NONE) return slot;
    const auto found = std::find(filtered_.begin(), filtered_.end(), slot);
    return found == filtered_.end() ? kNoCell : static_cast<int>(found - filtered_.begin());
}

// ---- Building ----

void BagController::setPack(PacksackResponse* reply) {
    reply_ = reply;
    updateController();
    updateAllItem();
}

/// Makes the slots, as far as the layout has canvases.
void BagController::updateController() {
    // Starts behind the slots already made, so a bigger pack adds to them and a smaller one reuses
    // them, with the rest hidden by showPages.
    for (int cell = static_cast<int>(slots_.size()); reply_ && cell < reply_->maxCells; ++cell) {
        ItemShow* const slot = slotIn(page(cell / pageMaxNum_).at("gezi", cell % pageMaxNum_));
        if (!slot) return;
        // At the end of a drag just the component is known; its tag gives the cell back.
        slot->setTag(cell);
        slot->setEnableDragDrop(dragEnabled_, isShop() ? kShopDragGroup : kBagDragGroup, /*byLongTap=*/true);
        // The lock is looked up at the tap and not now, as the cell may have been opened in
        // between.
        slot->setOnTap([this, cell] {
            if (isLocked(cell))
                listener_.onLockedCellTapped(cell);
            else
                listener_.onCellTapped(cell);
        });
        slots_.emplace_back(slot);
    }
}

void BagController::showPages() {
    for (int cell = 0; const auto& slot : slots_) slot->getParent()->setVisible(cell++ < shownCells());
    // Ends at the first page the layout doesn't have.
    for (int number = 0; const Widget one = page(number); ++number) one.show(number < getPageCount());
    if (KXUIScrollNode* const pages = ui_["huadong"].scrollNode()) pages->resetBounds();
}

void BagController::updateItemWithFilterType(eBAGFILTERTYPE filter) {
    filter_ = filter;
    updateAllItem();
}

void BagController::updateAllItem() {
    // The list has to be complete before showPages, as the numbers of cells and pages come from
    // it. If slots 3, 8 and 12 fit, cells 0, 1 and 2 show them.
    filtered_.clear();
    if (getPack() && filter_ != BAG_FILTER_NONE)
        for (const auto& [slot, item] : getPack()->getItems())
            if (fitsFilter(*item, filter_)) filtered_.push_back(slot);
    showPages();
    for (int cell = 0; cell < shownCells(); ++cell) drawCell(cell);
}

// ---- One cell ----

void BagController::drawCell(int cell, bool withNewMark) {
    ItemShow* const slot = getItemShow(cell);
    if (!slot) return;
    slot->setAction(actionOf(cell));
    if (isLocked(cell)) {
        if (slot->getIsLock()) return;  // it may be counting down
        slot->setEmpty();
        slot->setCellState(CELL_NONE);
        return slot->setLock(true);
    }
    const PropItemDisplay* const item = getItemDisplay(cell);
    slot->setCellState(CELL_OPEN);
    slot->updateItem(item);
    if (item && withNewMark) slot->setNewIcon(item->newFlag);
    markCell(cell);
}

void BagController::markCell(int cell) {
    const PropItemDisplay* const item = getItemDisplay(cell);
    if (!item) return;
    ItemShow& slot = *getItemShow(cell);
    slot.setEquipLockState(item->locked != 0);
    slot.setMaskLayer((isItemSet_ == kRunesOnly && item->itemType != kRuneItem) ||
                      (isItemSet_ == kAuctionableOnly && !KXUtilExt::canAuction(item->operationFlags)));
    // The listener comes last, so its marks win over those set above.
    listener_.markCell(slot, *item);
}

// ---- Changes ----

void BagController::updateMarks() {
    for (int cell = 0; cell < shownCells(); ++cell) markCell(cell);
}

void BagController::updateItem(char change, const PropItemDisplay& item) {
    if (filter_ != BAG_FILTER_NONE) return updateFilterItem(change, item);
    drawCell(item.slot, /*withNewMark=*/change == kItemAdded);
}

void BagController::updateFilterItem(char change, const PropItemDisplay& item) {
    // An item that has changed and no longer fits is treated like one that has gone. From slots 3,
    // 8, 12 the loss of 8 leaves 3, -1, 12, so the other cells don't move under the player's
    // finger; a new item in slot 5 then goes to cell 3.
    const bool belongs = change != kItemRemoved && fitsFilter(item, filter_);
    int cell = cellOfSlot(item.slot);
    if (cell == kNoCell && belongs) {
        const bool isFull = filtered_.size() >= slots_.size();
        // With a widget used for each entry, the newcomer takes the first emptied cell, found by
        // looking for -1. If there is none, it isn't shown.
        cell = isFull ? cellOfSlot(kNoCell) : static_cast<int>(filtered_.size());
        if (!isFull) filtered_.push_back(item.slot);
        showPages();
    }
    // Neither shown before nor fitting now.
    if (cell == kNoCell) return;
    filtered_[static_cast<std::size_t>(cell)] = belongs ? item.slot : kNoCell;
    drawCell(cell, /*withNewMark=*/change == kItemAdded);
}

void BagController::updateItemCD() {
    // Just consumables are redrawn, and without touching their new marks.
    for (int cell = 0; cell < shownCells(); ++cell)
        if (const PropItemDisplay* const item = getItemDisplay(cell); item && item->itemType == kConsumableItem)
            drawCell(cell, /*withNewMark=*/false);
}

void BagController::expandSize(int cells) {
    if (!reply_) return;
    // The reply must already hold the new number of open cells: 45 after growing by 5 redraws
    // cells 40 to 44.
    for (int cell = std::max(reply_->openCells - cells, 0); cell < reply_->openCells; ++cell) drawCell(cell);
}
