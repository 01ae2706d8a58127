#pragma once

#include "Classes/ui/kit/panel.h"

/// A full-screen panel of one of the game's functions. It takes no taps until it has appeared, and its "backBtn" leads
/// back to the function menu, or else on to the tracked task.
class GrowthPanel : public Panel {
  public:
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  protected:
    /// As openFullScreen. The function's red point counts as seen.
    Widget openFunction(const PanelLayout& layout, int functionId);
    /// Hides the layout and asks for what it shows. The panel closes when that is refused or doesn't come.
    void awaitFirstData(u16 reply, const std::function<void()>& send);
    /// Shows the layout, growing out of the middle.
    void reveal();
    /// Before the table of taps is looked at.
    virtual void onAnyTap() {}

  private:
    void leave();
};
