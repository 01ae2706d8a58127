#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// The bosses of the big world and whom they hate, on the HUD. It places itself.
class BigWorldHatredUI : public UIComponent {
  public:
    static BigWorldHatredUI* node() { return nullptr; }                      // the one there is, or a new one
    [[nodiscard]] static BigWorldHatredUI* getinstace() { return nullptr; }  // null for none

    [[nodiscard]] virtual engine::Size getSize() const = 0;
};
