#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/welfare/awards/compensation.h"

/// One compensation: its rewards, the time that is left, and the button that claims it.
class KXMaintainTanchuUI : public Panel {
  public:
    static KXMaintainTanchuUI* node(const Compensation& entry) { return initPanel(new KXMaintainTanchuUI(entry)); }

    bool init() override;

  private:
    explicit KXMaintainTanchuUI(Compensation entry) : entry_(std::move(entry)) {}
    void showTimeLeft();
    void onClaimed();

    const Compensation entry_;
    Timer clock_;
};
