#pragma once

#include "Classes/ui/kit/tap_mark.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/run/touch.h"

/// The widget that was tapped last. Who taps twice in a hurry means it both times: when it has gone by then, what has
/// come to lie in its place mustn't take the second tap, be it the next row of a list, the next question, or whatever a
/// closed panel had covered.
class LastTap final : private KXUIEditDecodeListener {
  public:
    LastTap();
    ~LastTap();
    LastTap(const LastTap&) = delete;
    LastTap& operator=(const LastTap&) = delete;

    /// Whether a touch that begins is such a second tap on something that has gone.
    [[nodiscard]] bool isMissedBy(const engine::Touch& touch) const;

  private:
    void onTouchFromUEDecode(TopUIEditNode*, KXUIEComponent* widget) override;
    void onCreateSurface(TopUIEditNode*) override {}
    void onDestorySurface(TopUIEditNode*) override {}

    engine::Ref<TapMark> mark_;  // hangs on the widget
    engine::Point place_;
    std::int64_t time_ = 0;  // in steadyMilliseconds
};
