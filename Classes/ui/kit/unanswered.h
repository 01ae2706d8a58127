#pragma once

#include <deque>
#include <utility>

/// What the requests that are under way are about, for replies that don't tell: those come in the same order.
template <typename Id>
class Unanswered {
  public:
    void add(Id id) { ids_.push_back(std::move(id)); }
    /// What the reply is about that has just come, a refusal, too; Id{} if nobody has asked.
    Id take() {
        if (ids_.empty()) return Id{};
        Id id = std::move(ids_.front());
        ids_.pop_front();
        return id;
    }

  private:
    std::deque<Id> ids_;
};
