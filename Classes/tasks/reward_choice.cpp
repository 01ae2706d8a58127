/*
 * Lays fixed and optional rewards into a few slots and keeps the player's choice among them,
 * within the limit, across repeated offers of the same task.
 */
#include "Classes/tasks/reward_choice.h"

#include <algorithm>

void RewardChoice::offer(u32 taskId, const std::vector<MissionRewardProp>& fixed,
                         const std::vector<MissionRewardProp>& optional, int limit, bool open) {
    limit = std::min(limit, static_cast<int>(std::min(optional.size(), kSlots)));
    // With 4 fixed and 2 optional items, an open choice shows 3 fixed and both optional; a closed
    // one shows all 4 fixed and 1 optional.
    const std::size_t keptFree = open ? std::min(optional.size(), kSlots) : 0;
    std::vector<Slot> slots;
    for (const MissionRewardProp& item : fixed)
        if (slots.size() < kSlots - keptFree) slots.push_back({item});
    for (const MissionRewardProp& item : optional)
        if (slots.size() < kSlots) slots.push_back({item, open});

    // The chosen mark is left out of the comparison, so an unchanged offer returns early and keeps
    // the choice. Any difference starts with nothing chosen.
    const auto alike = [](const Slot& a, const Slot& b) {
        return a.item.uid == b.item.uid && a.item.count == b.item.count && a.choosable == b.choosable;
    };
    if (taskId == taskId_ && limit == chooseLimit_ && std::ranges::equal(slots, slots_, alike)) return;
    taskId_ = taskId;
    chooseLimit_ = limit;
    slots_ = std::move(slots);
}

void RewardChoice::selectItem(std::size_t slot) {
    // Giving up a slot works even at the limit; choosing needs one remaining.
    if (slot < slots_.size() && slots_[slot].choosable) slots_[slot].chosen = !slots_[slot].chosen && remaining() > 0;
}

int RewardChoice::chosenCount() const { return static_cast<int>(std::ranges::count(slots_, true, &Slot::chosen)); }

std::vector<u64> RewardChoice::chosenIds() const {
    std::vector<u64> ids;
    for (const Slot& slot : slots_)
        if (slot.chosen) ids.push_back(slot.item.uid);
    return ids;
}
