#pragma once

#include "Classes/net/records/awards/continue_login_award_config.h"
#include "Classes/ui/kit/panel.h"

/// Today's reward for logging in, and that of the next milestone.
class KXContinueLoginAward : public Panel {
  public:
    static KXContinueLoginAward* create() { return initPanel(new KXContinueLoginAward); }
    /// Fills one row of four slots: "item0" to "item3" are row 0.
    static void setLoginAward(const LoginAward& list, Widget surface, int row);

    bool init() override;
    void onExit() override;
    void updateUI(const ContinueLoginAwardConfig& config);

  private:
    KXContinueLoginAward() = default;
    void setGotAward();
    void onClaimed();

    LoginAward nextAward_;
    int loginDays_ = 0;
};
