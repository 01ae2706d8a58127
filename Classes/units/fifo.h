#pragma once

#include <cstddef>
#include <utility>
#include <vector>

/// A queue that takes no memory until it is used and then keeps it: units fill and empty theirs all the time.
/// References to entries last until the next change.
template <class Entry>
class Fifo {
  public:
    [[nodiscard]] bool empty() const { return size() == 0; }
    [[nodiscard]] std::size_t size() const { return entries_.size() - first_; }
    [[nodiscard]] Entry& operator[](std::size_t index) { return entries_[first_ + index]; }
    [[nodiscard]] const Entry& operator[](std::size_t index) const { return entries_[first_ + index]; }
    [[nodiscard]] Entry& front() { return entries_[first_]; }
    [[nodiscard]] Entry& back() { return entries_.back(); }
    [[nodiscard]] auto begin() const { return entries_.begin() + static_cast<std::ptrdiff_t>(first_); }
    [[nodiscard]] auto end() const { return entries_.end(); }

    void push_back(Entry entry) { entries_.push_back(std::move(entry)); }
    void pop_front() {
        if (++first_ < size()) return;
        entries_.erase(entries_.cbegin(), begin());
        first_ = 0;
    }
    void clear() {
        entries_.clear();
        first_ = 0;
    }

  private:
    std::vector<Entry> entries_;
    std::size_t first_ = 0;
};
