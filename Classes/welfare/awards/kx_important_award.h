#pragma once

#include "Classes/net/records/awards/login_award.h"
#include "Classes/ui/kit/panel.h"

/// Shows up to four rewards of one day. Nothing in the game opens it.
class KXImportantAward : public Panel {
  public:
    bool init() override;

    // Only kept: nothing in the game calls this.
    void updateUI(u8 day, const LoginAward& list);
};
