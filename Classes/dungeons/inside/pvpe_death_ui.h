#pragma once

#include "Classes/net/records/player_name.h"
#include "Classes/ui/kit/steady_panel.h"

/// The hero has fallen in a dungeon: he revives there, or leaves. His revival closes it.
class PVPEDeathUI : public SteadyPanel {
  public:
    enum Variant {
        kInDungeon = 0,  // who doesn't choose in time leaves the dungeon
        kPlain = 1,      // the server hears of a plain revival or return, and nothing happens in the end
    };

    /// Reads the body of 0x3707. In the pool; null without its layout.
    static PVPEDeathUI* node(NetDataPackage* package, int variant);

    bool init() override;
    void update(float dt) override;

  private:
    PVPEDeathUI(NetDataPackage* package, int variant);

    void showNotice();
    [[nodiscard]] bool revivesByItself() const;
    void askToRevive();
    void askToGoHome();
    void choose(u8 choice);
    void revive();
    void goHome();
    void leave();

    const bool inDungeon_;
    float timeLeft_ = 0;
    int shownSeconds_ = -1;
    bool hasChosen_ = false;
    u8 killKind_ = 0;
    PlayerName killerName_;
    u16 revivesLeft_ = 0;
    u16 price_ = 0;  // diamonds
};
