#pragma once

#include "Classes/store/cool_down.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/world/tower_flags.h"

namespace engine {
class DigitLabel;
}
class FloorStack;

/// The ling-long tower: a boss and a reward on each floor, and the way into the next one.
class KXLingLongTower : public SteadyPanel, public OneOfAKind<KXLingLongTower>, public KXLingLongTowerFlags {
  public:
    static constexpr u16 kStanding = 0x4366;

    /// The open one, if there is one. Null while no game runs.
    static KXLingLongTower* node() { return getInstance() ? getInstance() : initPanel(new KXLingLongTower); }
    /// Until friends may be asked again.
    [[nodiscard]] static const CoolDown& getCD() { return buff_cd; }

    bool init() override;

    // Only kept: nothing in the game calls this.
    /// The world's LingLongFloors become those of the package.
    static void paresXML();

  private:
    KXLingLongTower();
    ~KXLingLongTower() override;
    void buildView();
    void readStanding(NetDataPackage* package);
    void readFloors(NetDataPackage* package);
    void readEntry(NetDataPackage* package);
    void endWaits();

    void setUiInfo();
    void chooseFloor(int floor);
    void updateMonsterAndBack(int floor);
    void setSwitchBtn(int floor);
    void showBossWords(int floor, bool shown) const;
    [[nodiscard]] Widget bossWords(char letter, int line) const;
    void showFloorReward(int floor);
    void enter();
    void tellShortage();

    inline static PerRole<CoolDown> buff_cd;
    FloorStack* floors_ = nullptr;
    engine::Ref<engine::DigitLabel> floorNumberLabel_;
    int floorsPassed_ = 0;
    int shownFloor_ = 0;
    bool pageTouchReady_ = true;  // false while the pages turn to a floor that was tapped
};
