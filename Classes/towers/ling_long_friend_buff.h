/*
 * Declares a panel built for one tower kind and kept for it through its life. Replies arrive as
 * packages, and the blessings, the presence of friends and the cool-down last shown stay in the
 * panel between them. Construction goes through node, as the constructor is private.
 */
#pragma once

#include <vector>

#include "Classes/net/records/towers/linglong_tower_info.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"

// A declaration is enough here, since the header only takes it by reference.
struct ROLE_INFO;

/// The friends who can bless the climber, or have done so, and the button that asks them all.
class LingLongFriendBuff : public SteadyPanel {
  public:
    static LingLongFriendBuff* node(towers::Kind tower) { return initPanel(new LingLongFriendBuff(tower)); }
    [[nodiscard]] static std::string distanceText(float metres);

    bool init() override;

  private:
    explicit LingLongFriendBuff(towers::Kind tower) : tower_(tower) {}
    void askForBlessings();
    void readBlessings(NetDataPackage* package);
    void readFriends(NetDataPackage* package);
    [[nodiscard]] const LingLong_Buff* blessingOf(u32 roleId) const;
    void showFriend(Widget row, const ROLE_INFO& person) const;
    void followCoolDown();
    void showButtonAndLable(bool enable);
    void askFriends();

    const towers::Kind tower_;
    std::vector<LingLong_Buff> buffList_;
    bool hasFriends_ = false;
    int shownCoolDown_ = -1;
    Timer coolDownWatch_;
};
