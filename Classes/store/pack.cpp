/*
 * Keeps a container's items in a map ordered by slot and tells the listeners what changes. Notices
 * from outside and delItem() both go through updateItem(), which changes the map first and then
 * reports; setItem() and setPack() change it silently. The searches share findItem(), a linear
 * walk over the slots.
 */
#include "Classes/store/pack.h"

#include <algorithm>

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/store/pack_listener.h"
#include "engine/base/log.h"
#include "kxtek/ui/each_listener.h"

namespace {

constexpr char kAdd = 0;
constexpr char kRemove = 1;
constexpr char kReplace = 2;

// Every entry is dereferenced unchecked, so no slot may hold a null item. The result is borrowed
// from the pack: keep a Ref to use it after the slot changes.
template <class Condition>
PropItemDisplay* findItem(const Pack::Items& items, const Condition& condition) {
    const auto found =
        std::find_if(items.begin(), items.end(), [&](const auto& entry) { return condition(*entry.second); });
    return found == items.end() ? nullptr : found->second.get();
}

}  // namespace

Pack::Pack(s16 packSize, char packKind) : packSize_(packSize), packKind_(packKind) {}

Pack::~Pack() = default;

void Pack::updateItem(char op, PropItemDisplay* item) {
    if (op == kAdd || op == kReplace) setItem(item->slot, item);
    // Goes by slot alone, whatever item stands there. This may drop the pack's last reference
    // while the listeners still need the item, so the caller must hold one of its own.
    if (op == kRemove) items_.erase(item->slot);
    tellListeners(op, item);
}

void Pack::setItem(int slot, PropItemDisplay* item) {
    // Only a warning: the item is stored all the same. In a pack of 40, slot 40 passes and slot 41
    // is logged.
    if (slot < 0 || slot > packSize_) engine::logWarning("slot %d in a pack of %d", slot, packSize_);
    items_[slot] = item;
}

void Pack::setPack(Items items) { items_ = std::move(items); }

void Pack::delItem(int slot, u64 unitId) {
    // The Ref keeps the item alive until the listeners have heard. If the server's notice for the
    // slot follows, it erases nothing more but tells them again.
    const engine::Ref<PropItemDisplay> item = getItem(slot);
    if (item && item->unitId == unitId) updateItem(kRemove, item.get());
}

void Pack::tellListeners(char op, PropItemDisplay* item) const {
    eachListener(listeners_, [&](PackListener* listener) { listener->updateItem(op, item, packKind_); });
}

void Pack::removeAllItemDisplay() {
    // Starts from begin() each time, so a listener that changes the pack can't leave a stale
    // iterator here.
    while (!items_.empty()) {
        const engine::Ref<PropItemDisplay> item = items_.begin()->second;
        items_.erase(items_.begin());
        tellListeners(kRemove, item.get());
    }
}

void Pack::addCache(int slot, YQPropItemDetailInfoReponse* detail) {
    // For an empty slot the detail is simply not attached.
    if (PropItemDisplay* const item = getItem(slot)) item->setDetailInfo(detail);
}

PropItemDisplay* Pack::getItem(int slot) const {
    const auto found = items_.find(slot);
    return found == items_.end() ? nullptr : found->second.get();
}

PropItemDisplay* Pack::getLastItem() const { return items_.empty() ? nullptr : items_.rbegin()->second.get(); }

PropItemDisplay* Pack::getItemByTempId(u32 tempId) const {
    return findItem(items_, [=](const PropItemDisplay& item) { return item.tempId == tempId; });
}

PropItemDisplay* Pack::getItemByTempId(u32 tempId, int count) const {
    return findItem(items_, [=](const PropItemDisplay& item) { return item.tempId == tempId && item.count == count; });
}

PropItemDisplay* Pack::getItemByTempId2(u32 tempId, int count) const {
    return findItem(items_, [=](const PropItemDisplay& item) { return item.tempId == tempId && item.count >= count; });
}

PropItemDisplay* Pack::getItemByUnitId(u64 unitId) const {
    return findItem(items_, [=](const PropItemDisplay& item) { return item.unitId == unitId; });
}

PropItemDisplay* Pack::getItemByItemName(const std::string& name) const {
    return findItem(items_, [&](const PropItemDisplay& item) { return item.name == name; });
}

// Counts slots, not pieces: two stacks of 5 make 2 here, but 10 in countTempIdItems().
bool Pack::getItemByTempId3(u32 tempId, int slots) const {
    return std::count_if(items_.begin(), items_.end(),
                         [=](const auto& entry) { return entry.second->tempId == tempId; }) >= slots;
}

int Pack::countTempIdItems(u32 tempId) const {
    int count = 0;
    for (const auto& [slot, item] : items_)
        if (item->tempId == tempId) count += item->count;
    return count;
}

void Pack::removeNewFlag() {
    for (const auto& [slot, item] : items_) item->newFlag = false;
}

bool Pack::haveNewIcon() const {
    return findItem(items_, [](const PropItemDisplay& item) { return item.newFlag; });
}

void Pack::setListener(PackListener* listener) {
    // Registering twice has no effect, so nobody hears a change twice and one removal is enough.
    if (std::find(listeners_.begin(), listeners_.end(), listener) == listeners_.end()) listeners_.push_back(listener);
}

void Pack::removeListener(PackListener* listener) { std::erase(listeners_, listener); }
