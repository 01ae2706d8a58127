#pragma once

#include <optional>

#include "Classes/store/fast_equip_date.h"
#include "Classes/ui/kit/timer.h"
#include "engine/nodes/node.h"

class FastEquipUI;
class PropItemDisplay;

/// Offers the better equipment and the chests that have come into the bag, one after another, whenever nothing else is
/// on the screen. The queue itself is the store's, so it outlives a map.
class FastEquipDate : public engine::Node {
  public:
    /// Made on first use, as a child of the game scene.
    static FastEquipDate* getInstence();
    /// Takes the offer that shows, if any, off the screen.
    static void closeOffer();
    ~FastEquipDate() override;

    /// Queues equipment, unless a better piece of its part waits, and chests.
    void judgeIsNiuEquip(const PropItemDisplay& item);
    void judgecanupdate();  // begins to look at the queue
    void addtorelease();    // the offer has closed

    void update(float dt) override;

  private:
    FastEquipDate();
    [[nodiscard]] static bool isWorthOffering(FastEquipDate_Struct& candidate);
    [[nodiscard]] static std::optional<FastEquipDate_Struct> popDate();
    void DelayOpen();  // begins to wait for the spoils to close
    void openAfterSpoils();
    void openFastEquipUI();

    inline static FastEquipDate* instance_ = nullptr;

    engine::Ref<FastEquipUI> offer_;  // in the HUD
    Timer delay_;
    bool shown_ = false;  // or about to be
};
