#pragma once

#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// The ways that the hero has asked the server for. An answer doesn't name its request, but they come in order.
class RouteRequests {
  public:
    void ask() {
        const s64 now = engine::clock::steadyMilliseconds();
        if (now - askedAt_ >= kMilliseconds) unanswered_ = 0;  // no answer comes any more
        ++unanswered_;
        wanted_ = true;
        askedAt_ = now;
    }
    /// He has been steered or sent elsewhere: whatever the server answers, he doesn't go.
    void callOff() { wanted_ = false; }

    /// Until then nothing but the player sends him elsewhere. An answer that doesn't come holds nobody for long.
    [[nodiscard]] bool isAwaited() const {
        return wanted_ && engine::clock::steadyMilliseconds() - askedAt_ < kMilliseconds;
    }

    /// Whether he is to go. The server may also send him when he hasn't asked.
    bool takeAnswer() {
        if (unanswered_ == 0) return true;
        const bool goes = wanted_;
        if (--unanswered_ == 0) wanted_ = false;
        return goes;
    }

  private:
    static constexpr s64 kMilliseconds = 10000;
    int unanswered_ = 0;
    bool wanted_ = false;
    s64 askedAt_ = 0;
};
