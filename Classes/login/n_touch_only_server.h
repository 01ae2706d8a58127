#pragma once

#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/layer.h"

/// Names the server that the player is about to enter. It logs in when its countdown is over, unless he closes it.
class N_TouchOnlyServer : public engine::Layer, public UIEditTouchListener {
  public:
    static N_TouchOnlyServer* node();  // in the pool; null without its layout
    bool init() override;
    /// Back to the whole time; `start` lets it run.
    void setCountDownNum(bool start);

    void update(float dt) override;
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override;

  private:
    void close();
    static void login();

    TopUIEditNode* surface_ = nullptr;
    int countDown_ = 0;  // seconds
    float second_ = 0;   // of the present one
};
