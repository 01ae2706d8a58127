#pragma once

#include "Classes/battlefield/contest/compare_info.h"
#include "Classes/battlefield/contest/contest_panel.h"
#include "Classes/ui/kit/timer.h"

/// A running contest: both players, who is ahead, the time, and what each stands to win.
class KXCompareUI : public ContestPanel, public OneOfAKind<KXCompareUI> {
  public:
    /// The open one, or a new one in the pool, with this record. Null without its layout.
    static KXCompareUI* node(CompareInfo record);

    bool init() override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    void setShow();
    void showContestant(int number, const ComparePlayerInfo& player) const;
    void setAvatar(Widget stage, const KXPlayerInfoResponse& looks) const;
    void showAward(int box);
    void showTime() const;

    CompareInfo record_;
    engine::Point firstBoxHome_, secondBoxHome_;
    Timer tick_;
};
