#pragma once

#include "Classes/ui/kit/panel.h"

/// Which qualities of drops the hero picks up while he fights by himself. AutoFightUI saves the choice.
class PickupUI : public Panel {
  public:
    /// It grows out of this point of the screen.
    static PickupUI* node(const engine::Point& origin) { return initPanel(new PickupUI(origin)); }
    bool init() override;
    void setUIAppearEffect() override;
    /// Any widget but the switches and "Z" closes it.
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    explicit PickupUI(const engine::Point& origin) : origin_(origin) {}
    void updateUI();
    void updateButtonText();

    engine::Point origin_;
};
