#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Shows what a blessing has brought, for five seconds or until it is touched.
class GiveBlessAward : public Panel {
  public:
    static GiveBlessAward* create() { return initPanel(new GiveBlessAward); }

    bool init() override;
    void updateUI(u32 amount);
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string&, UIBaseComponent*) override { closeBlessAward(); }

  private:
    GiveBlessAward() = default;
    void closeBlessAward() { setClosedEvent(); }

    Timer stay_;
};
