#pragma once

#include <string>

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

namespace engine {
class Label;
}

constexpr u16 kContestRecord = 0x3A02;

/// The HUD's sign of a running contest between two players. It counts down and goes; a tap asks how the contest stands.
/// The contest outlives it: each map has a new one. One that ends before its time leaves the sign until then.
class KXCompareIcon : public UIComponent, public OneOfAKind<KXCompareIcon>, private ActionListener {
  public:
    /// The one there is, as it is, or a new one in the pool.
    static KXCompareIcon* node(float secondsLeft, u64 contestId);
    /// Begins a contest, or corrects the running one: the store's compareRecord.
    static void start(float secondsLeft, u64 contestId);
    /// The contest's time is over: the sign goes.
    static void stop();

    [[nodiscard]] std::string getTimeString() const;

    void onEnter() override;

  private:
    KXCompareIcon();
    [[nodiscard]] s64 secondsLeft() const;
    void itemAction(UIComponent*, ActionEvent*) override;
    void setTime();

    RunningContest contest_;
    engine::Label* timeLabel_ = nullptr;  // a child
    Timer tick_;
};
