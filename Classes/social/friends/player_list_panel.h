#pragma once

#include "Classes/ui/kit/panel.h"

/// A page of the social window with the hero above a list of players.
class PlayerListPanel : public Panel {
  public:
    void setAgeShow(int age) const { ui["6"].setText(age); }
    void setClosedEvent() override {}  // the window closes its pages

    // Taps are acted on in the form that tells where they were.
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string&, UIBaseComponent*) override {}
    void onTouchInUE(const std::string& name, UIBaseComponent* widget, const UETouchEvent* event) override;

  protected:
    bool openList(const PanelLayout& layout);
    void showHero();
    /// The player chose this row.
    static void onChosen(Widget row, std::function<void()> action);

    engine::Point touchPoint;  // in the world: where the last tap was
};
