#pragma once

#include <string>

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

namespace engine {
class Label;
}

constexpr u16 kContestRecord = 0x3A02;

/// The HUD's sign of a running contest between two players. It counts down and goes; a tap asks how the contest stands.
/// The contest outlives it: each map has a new one.
class KXCompareIcon : public UIComponent, public OneOfAKind<KXCompareIcon>, private ActionListener {
  public:
    /// The one there is, as it is, or a new one in the pool.
    static KXCompareIcon* node(float secondsLeft, u64 contestId);
    /// Begins a contest, or corrects the running one: the store's compareRecord.
    static void start(float secondsLeft, u64 contestId);

    [[nodiscard]] std::string getTimeString() const;

    void onEnter() override;

  private:
    KXCompareIcon();
    [[nodiscard]] static s64 secondsLeft();
    void itemAction(UIComponent*, ActionEvent*) override;
    void setTime();

    engine::Label* timeLabel_ = nullptr;  // a child
    Timer tick_;
};
