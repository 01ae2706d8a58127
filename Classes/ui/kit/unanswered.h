#pragma once

#include <deque>
#include <utility>

#include "Classes/ui/message/server_wait.h"

/// The texts of the requests that are under way, for replies that don't tell them: those come in the same order. What
/// gets no answer within a wait for the server is forgotten. A number goes along with the request:
/// Requests::answered().
template <typename Words>
class Unanswered {
  public:
    void add(Words words) { sent_.push_back({std::move(words), ServerWait::clock()}); }
    /// Takes the newest back: it hasn't gone out after all.
    void dropNewest() {
        if (!sent_.empty()) sent_.pop_back();
    }
    /// That of the reply which has just come, a refusal, too; Words{} if nobody has asked.
    Words take() {
        while (!sent_.empty() && ServerWait::clock() - sent_.front().at >= ServerWait::kSeconds) sent_.pop_front();
        if (sent_.empty()) return {};
        Words words = std::move(sent_.front().words);
        sent_.pop_front();
        return words;
    }

  private:
    struct Sent {
        Words words;
        double at;
    };
    std::deque<Sent> sent_;
};
