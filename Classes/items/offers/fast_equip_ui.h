#pragma once

#include "Classes/items/bag/bag_watch.h"
#include "Classes/store/fast_equip_date.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

class PropItemDisplay;

/// The card in the HUD that offers to wear a better piece or to open a chest, for fifteen seconds. One that is taken
/// away without killit() puts its candidate back into the queue.
class FastEquipUI : public PanelPart {
  public:
    static FastEquipUI* create(FastEquipDate_Struct candidate) {
        return initPanel(new FastEquipUI(std::move(candidate)));
    }
    ~FastEquipUI() override;

    using PanelPart::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    void killit();
    [[nodiscard]] static u32 wornScore(int part);  // 0 for an empty part

  private:
    explicit FastEquipUI(FastEquipDate_Struct candidate) : candidate_(std::move(candidate)) {}
    bool init() override;
    void showCandidate();
    [[nodiscard]] PropItemDisplay* itemInBag() const;
    /// The item has left the bag, or something better is worn by now.
    [[nodiscard]] bool isOutdated() const;
    void accept();
    void onWorn();
    void useChest(const PropItemDisplay& chest);
    void onUsed(NetDataPackage* reply);
    void openDetail();

    FastEquipDate_Struct candidate_;
    WeakLink<MenuController> detail_;
    Timer timeLeft_;
    const BagWatch bagWatch_{[this] {
        if (isOutdated()) killit();
    }};
    bool holdsCandidate_ = false;
    bool isWearing_ = false;  // then it takes no taps
};
