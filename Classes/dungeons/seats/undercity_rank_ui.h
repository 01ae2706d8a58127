#pragma once

#include "Classes/ui/kit/panel.h"

/// The seats of the secret realms: who holds them, and what the player's own has yielded.
class UndercityRankUI : public Panel {
  public:
    static UndercityRankUI* node() { return initPanel(new UndercityRankUI); }

    bool init() override;
    void update(float dt) override;

  private:
    struct Seat {
        u32 ownRank = 0;  // 0: he has none
        u32 yieldPerMinute = 0;
        u32 heldAtReply = 0;       // seconds
        u32 accruedReward = 0;     // up to the reply
        u16 claimNoticeCount = 0;  // not 0: a claim is confirmed first
    };

    void onRanking(NetDataPackage* package);
    void showChooseList(NetDataPackage* package);
    void showRankList(NetDataPackage* package) const;
    void toggleRealms() const;
    void chooseRealm(u32 realmId);
    void markRealm(u32 realmId) const;

    void showMyRank(NetDataPackage* package);
    void showHeldTime();
    [[nodiscard]] s64 getSumMoney() const;
    void claim();
    void onClaimed(NetDataPackage* package);

    u32 shownRealm_ = 0;  // whose seats are listed
    Seat seat_;
    double heldSeconds_ = 0;
    int heldSecondsShown_ = -1;
    Widget glow_;  // on the claim button
};
