#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"

/// The PK mode on the hero's portrait, and the list to choose it from. The layout outlives it.
class PkSelector {
  public:
    explicit PkSelector(Widget ui);

    /// Shows the mode that this map gives or allows, with its warning.
    void enterMap();
    /// Peace, where the map allows nothing else.
    void showStoredMode();
    /// False for widgets that aren't its own.
    bool touched(const std::string& widget);

  private:
    void showList(bool open);
    void choose(int mode);

    const Widget ui_;
};
