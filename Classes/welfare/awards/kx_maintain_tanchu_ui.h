#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/welfare/awards/icon_info.h"

/// One compensation: its rewards, the time that is left, and the button that claims it.
class KXMaintainTanchuUI : public Panel {
  public:
    static KXMaintainTanchuUI* node(const IconInfo& entry) { return initPanel(new KXMaintainTanchuUI(entry)); }

    bool init() override;
    void setUIAppearEffect() override;  // out of the icon that was touched

  private:
    explicit KXMaintainTanchuUI(IconInfo entry) : entry_(std::move(entry)) {}
    void showTimeLeft();
    void onClaimed();

    const IconInfo entry_;
    Timer clock_;
};
