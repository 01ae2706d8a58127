#pragma once

#include "Classes/net/records/player_name.h"
#include "Classes/ui/kit/panel.h"

/// Tells the player that his hero has fallen, and offers the ways back to life. It stays until the hero is revived.
class KillPopup : public Panel, public OneOfAKind<KillPopup> {
  public:
    static KillPopup* node() { return initPanel(new KillPopup); }
    bool init() override;
    /// The death notice. A hero who fights by himself may be revived at once.
    void read(NetDataPackage* package);

    void setClosedEvent() override {}

    // Only kept: nothing in the game calls this.
    [[nodiscard]] u32 getDiamondNeed() const { return notice_.diamondNeed; }

  private:
    struct Notice {
        u32 reviveTime = 0;  // seconds
        u32 costCount = 0;   // of the item that revives
        u32 heldCount = 0;
        u16 revivesLeft = 0;
        u8 killKind = 0;
        PlayerName killerName;
        u32 diamondNeed = 0;
    };

    KillPopup() = default;
    void showArenaNotice();
    void showNotice();
    /// What is left of the reviving item afterwards; below 0 the revival costs diamonds.
    [[nodiscard]] s64 freeBalance() const { return s64{notice_.heldCount} - notice_.costCount; }
    [[nodiscard]] bool revivesByItself() const;
    void reviveHere();
    void reviveAtHome();
    void giveUp();

    Notice notice_;
};
