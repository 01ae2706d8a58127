#pragma once

#include <array>

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/world/red_points.h"

/// The two buttons left of the minimap that the player fills with functions. The role keeps them on the device. A long
/// press lets one shake for five seconds, with a badge that empties it.
class QuickSlots : public HudPart {
  public:
    using HudPart::HudPart;

    /// Into the player store; a function that is still locked stays out until the next map.
    static void loadFastFuncBtn();
    void initFastFuncArea();  // hidden

    void show(bool visible);
    [[nodiscard]] bool isVisibleWithFastBtn() const;
    /// On: they lie above the dim picture behind the function panel.
    void lift(bool on);

    void place(int funcId);

    void onPressed(UIComponent* button);
    /// Empties the slot of this badge, half a second later.
    void resetFastFuncPanel(UIComponent* badge);

    // Only kept: nothing in the game calls this.
    void updateFastFuncBtn(int slot, int funcId);

  private:
    struct Slot {
        ImageButton* button = nullptr;
        int funcId = 0;  // 0: empty
        RedPointHost redPoint;
        Timer editTime;
        Timer emptying;
    };

    void addButton(std::size_t index, int funcId, int z);
    void keep(std::size_t index, int funcId, int z);
    void saveFastFuncBtn(std::size_t index) const;
    [[nodiscard]] bool isExistFastFuncBtn(int funcId) const;
    void fastFuncAction(Slot& slot);  // lets it shake, with its badge
    [[nodiscard]] Slot* slotOf(const engine::Node* button);

    std::array<Slot, 2> slots_;
};
