#pragma once

#include "Classes/towers/war_god/experience_bar.h"
#include "Classes/towers/war_god/wizard_progress.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// What victory and defeat share: a bar that runs from the former experience to the present one, and, once leaving is
/// allowed, a close by any tap or after ten seconds.
class WizardResultScreen : public Panel {
  public:
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    void setClosedEvent() final;
    void onExit() override;

  protected:
    bool openResult(const PanelLayout& layout, const char* barCanvas);
    /// So many seconds after the screen has come on stage.
    void at(float seconds, std::function<void()> step);
    void runBar(WizardProgress::Direction direction, std::function<void()> onArrival = {});
    void allowLeaving();
    void showLeave();
    /// What follows the screen: another one, or the way out.
    virtual void goOn() = 0;

  private:
    ExperienceBar expBar_;
    Timer barSteps_;
    Timer selfClose_;
    bool closeEnabled_ = false;
};
