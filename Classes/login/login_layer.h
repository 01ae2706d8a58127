#pragma once

#include <string>

#include "Classes/login/login_date.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/message/kx_top_message.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/layer.h"

class N_LoginScene;
class PanelLayout;

/// What the layers of the login scene have in common: a layout, what the login knows so far, and waits for the server.
/// Their y counts down, for layouts and message boxes.
class LoginLayer : public engine::Layer, public UIEditTouchListener, public WaitingListener {
  public:
    LoginLayer() { setScaleY(-1); }
    void SetDate(const LOGIN_DATE& date) { date_ = date; }
    void overTimeResult() override {}
    void onExit() override;

  protected:
    /// The scene that the layer lies in; null outside of one.
    [[nodiscard]] N_LoginScene* scene() const;
    // On to a LOGIN_STATE, the first one with what this layer has found out.
    void moveOn(int state);
    void setSceneState(int state) const;
    /// Shows the layout as `ui`, with the layer as its listener. False, with a line in the log, when it can't be used.
    bool open(const PanelLayout& layout);
    /// Thirty seconds for the answer; then overTimeResult().
    void waitFor(int code);

    Widget ui;  // empty without a layout
    LOGIN_DATE date_;
};
