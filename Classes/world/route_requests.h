#pragma once

#include "Classes/store/lasting.h"
#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// The ways that the hero has asked the server for. An answer doesn't name its request, but they come in order: those
/// that he asked for on the last map still come on this one.
class RouteRequests {
  public:
    void beginMap() { since_ = engine::clock::steadyMilliseconds(); }
    void ask() {
        forgetLost();
        ++unanswered_;
        wanted_ = hasAsked_ = true;
        since_ = engine::clock::steadyMilliseconds();
    }
    /// He has been steered or sent elsewhere: whatever the server answers, he doesn't go.
    void callOff() { wanted_ = false; }

    /// Until then nothing but the player sends him elsewhere. An answer that doesn't come holds nobody for long.
    [[nodiscard]] bool isAwaited() const { return wanted_ && !isLongAgo(); }

    /// Whether he is to go. The server may also send him when he hasn't asked.
    bool takeAnswer() {
        if (!hasAsked_) forgetLost();
        if (unanswered_ == 0) return true;
        const bool goes = wanted_;
        if (--unanswered_ == 0) wanted_ = false;
        return goes;
    }

  private:
    static constexpr s64 kMilliseconds = 10000;  // an answer that hasn't come by then never will

    [[nodiscard]] bool isLongAgo() const { return engine::clock::steadyMilliseconds() - since_ >= kMilliseconds; }
    void forgetLost() {
        if (isLongAgo()) unanswered_ = 0;
    }

    inline static PerLogin<int> unanswered_ = 0;
    bool wanted_ = false;
    bool hasAsked_ = false;  // on this map
    s64 since_ = 0;          // the latest request, or the map's beginning
};
