#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// The settings, and the ways to the account and the community. Each change counts at once; the back button saves them.
class GameSetUI : public Panel {
  public:
    static GameSetUI* node() { return initPanel(new GameSetUI); }
    bool init() override;

    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    GameSetUI() = default;
    void showSettings();
    void showChannelButtons();
    void toggleHidden(int number);
    void changeMode();
    void changeModeTick();
    void askToSwitchAccount();

    Timer modeLock_;
    int modeLockCount_ = 0;  // seconds
};
