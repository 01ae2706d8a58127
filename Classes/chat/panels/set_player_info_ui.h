#pragma once

#include "Classes/ui/kit/panel.h"

/// The hero's portrait, and the age that the player gives for him.
class setPlayerInfoUI : public Panel {
  public:
    /// Null without a hero.
    static setPlayerInfoUI* node() { return initPanel(new setPlayerInfoUI); }

  private:
    setPlayerInfoUI() = default;
    bool init() override;
    void showAge(int age);
    void confirm();

    int age_ = 0;
};
