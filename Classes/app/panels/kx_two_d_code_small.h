#pragma once

#include "Classes/app/panels/invite_code_panel.h"

/// The invite code alone, with one way to share it.
class KXTwoDCode_Small : public InviteCodePanel, public OneOfAKind<KXTwoDCode_Small> {
  public:
    static KXTwoDCode_Small* node() { return getInstance() ? getInstance() : initPanel(new KXTwoDCode_Small); }
    bool init() override;

  private:
    KXTwoDCode_Small() : InviteCodePanel(0.2f) {}
};
