#pragma once

#include <deque>
#include <string>

#include "Classes/ui/kit/timer.h"
#include "Classes/ui/kit/widget.h"

class GameWorld;
struct SimplePlayerInfo;

/// One player has felled another.
struct MobaBroadcast {
    u32 leftId = 0;
    u32 rightId = 0;  // the one who fell
    u8 kind = 0;      // the word for it
};

/// What the arena adds to the HUD: the scores, the heads of both camps, and a banner for each kill. A part of the
/// world; on other maps it shows only banners.
class ArenaDisplay {
  public:
    explicit ArenaDisplay(GameWorld& world) : world_(world) {}

    void initMoba();
    void updateKDN(int scoreA, int scoreB, int kills, int monsterKills, int deaths) const;
    void updatePlayerCount(int campA, int campB, int countA, int countB) const;
    /// With the next frame, or two seconds after the one that waits before it.
    void broadcast(const MobaBroadcast& kill);

  private:
    void showMobaBroadCast();
    void showFighters(Widget banner, const MobaBroadcast& kill) const;

    GameWorld& world_;
    engine::Ref<engine::Node> mobaScorePanel_, mobaCountPanel_;  // surfaces
    std::deque<MobaBroadcast> mobaBroadcasts_;                   // oldest first
    Timer nextBroadcast_;
};

/// The picture file of a player's head.
[[nodiscard]] std::string getHeroHeadByInfo(const SimplePlayerInfo& player);
