#pragma once

#include <deque>

/// What the requests that are under way are about, for replies that don't tell: those come in the same order.
template <typename Id>
class Unanswered {
  public:
    void add(Id id) { ids_.push_back(id); }
    /// What the reply is about that has just come, a refusal, too; 0 if nobody has asked.
    Id take() {
        if (ids_.empty()) return 0;
        const Id id = ids_.front();
        ids_.pop_front();
        return id;
    }

  private:
    std::deque<Id> ids_;
};
