#pragma once

#include "Classes/login/login_layer.h"

/// Shows the role that waits, and a button to play it.
class N_PreRoleSelectScene : public LoginLayer {
  public:
    static N_PreRoleSelectScene* layer();  // in the pool; null without its layout
    bool init() override;
    void SetPreCreateData(const PRE_CREATE_DATA& data);

    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override;
};
