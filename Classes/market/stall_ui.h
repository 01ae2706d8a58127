#pragma once

#include <string>

#include "Classes/store/stall_records.h"
#include "Classes/ui/panel/menu_controller.h"

/// A stall with the store's goods: the player's own, or another's.
class StallUI : public MenuController {
  public:
    /// In the pool, of the store's stallPanelMode, which it keeps.
    static StallUI* node() { return nullptr; }
    [[nodiscard]] static StallUI* getInstance() { return nullptr; }  // null while none is open

    [[nodiscard]] virtual StallMode getMode() const = 0;
    virtual void updataSellSC(const std::string& name, int taxRate, u16 count, u32 experience) = 0;
    virtual void updataBuySC(const std::string& name, u16 count, u32 value) = 0;
    /// Of the own stall, in "lift_time_num".
    virtual void showTimeLeft(int seconds) = 0;
};
