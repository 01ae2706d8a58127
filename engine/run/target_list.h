#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class Object;

/// What the frame walks through: entries in order of adding, each found by the object that it belongs to, which the
/// list doesn't hold. During a walk anything may be added and dropped: indices stay, dropped entries are passed over
/// and added ones wait for the next walk. A reference into the list lasts only until the next add.
template <class Entry>
class TargetList {
  public:
    using Index = std::uint32_t;
    static constexpr Index kNone = ~Index{0};

    [[nodiscard]] Entry& operator[](Index index) { return slots_[index].entry; }
    [[nodiscard]] Object* target(Index index) const { return slots_[index].target; }
    /// False once the entry was dropped.
    [[nodiscard]] bool isListed(Index index) const { return slots_[index].target != nullptr; }

    [[nodiscard]] std::size_t size() const { return slots_.size() - dropped_; }

    void add(Object* target, Entry entry) {
        const auto index = static_cast<Index>(slots_.size());
        slots_.push_back({target, kNone, std::move(entry)});
        *linkTo(target, kNone) = index;
    }

    /// Takes the entry out; what it owned goes when the caller drops the result, with the list in order.
    Entry drop(Index index) {
        Slot& slot = slots_[index];
        const auto head = heads_.find(slot.target);
        if (head->second == index && slot.next == kNone) {
            heads_.erase(head);
        } else {
            *linkTo(slot.target, index) = slot.next;
        }
        slot.target = nullptr;
        ++dropped_;
        return std::exchange(slot.entry, Entry{});
    }

    /// The target's oldest entry that passes the test, or kNone.
    template <class Test>
    [[nodiscard]] Index find(const Object* target, Test&& test) const {
        Index index = headOf(target);
        while (index != kNone && !test(slots_[index].entry)) index = slots_[index].next;
        return index;
    }

    /// Calls `use(Entry&)` for each entry of the target. That call must leave the list alone.
    template <class Use>
    void forEach(const Object* target, Use&& use) {
        for (Index index = headOf(target); index != kNone; index = slots_[index].next) use(slots_[index].entry);
    }

    /// Calls `use(Index)` for each entry.
    template <class Use>
    void walk(Use&& use) {
        const auto end = static_cast<Index>(slots_.size());
        for (Index index = 0; index < end; ++index)
            if (slots_[index].target) use(index);
        if (dropped_ > slots_.size() / 2) compact();
    }

  private:
    struct Slot {
        Object* target;  // null once dropped
        Index next;      // the same target's next entry
        Entry entry;
    };

    [[nodiscard]] Index headOf(const Object* target) const {
        const auto head = heads_.find(target);
        return head == heads_.end() ? kNone : head->second;
    }

    /// The link in the target's chain that leads to the entry.
    Index* linkTo(const Object* target, Index index) {
        Index* link = &heads_.try_emplace(target, kNone).first->second;
        while (*link != index) link = &slots_[*link].next;
        return link;
    }

    void compact() {
        std::vector<Slot> kept;
        kept.reserve(slots_.size() - dropped_);
        for (Slot& slot : slots_)
            if (slot.target) kept.push_back(std::move(slot));
        slots_ = std::move(kept);
        dropped_ = 0;
        heads_.clear();
        for (auto index = static_cast<Index>(slots_.size()); index-- > 0;)
            slots_[index].next = std::exchange(heads_.try_emplace(slots_[index].target, kNone).first->second, index);
    }

    std::vector<Slot> slots_;
    std::unordered_map<const Object*, Index> heads_;
    std::size_t dropped_ = 0;
};

}  // namespace engine
