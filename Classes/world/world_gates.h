#pragma once

#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Label;
class Node;
}  // namespace engine
class GameWorld;
struct TextId;

/// The gates of a map and what stepping on them does: `world.part<WorldGates>()`. Each acts once when the hero enters
/// it, and not under a hero who arrives on it.
class WorldGates {
  public:
    static constexpr int kHintTag = 1919;  // the pointing finger of the leave gate

    explicit WorldGates(GameWorld& world);
    ~WorldGates();

    void initTeleport();  // shows the store's dungeon gates
    void addNextTeleport(int tileX, int tileY);
    /// After each step of the hero.
    void checkExits();
    void checkDungeonGates();
    /// Each frame: a hidden leave gate shows when nothing is left to gather.
    void revealLeaveGate();
    void showLeaveHint(bool show);
    /// Asks the server for the map behind the leave gate, if there is one.
    void leaveDungeon();

    // The exits of a dungeon; its events put them here.
    engine::Ref<engine::Node> m_pLeaveTeleport;
    std::vector<engine::Ref<engine::Node>> m_vJumpTeleports;  // in the towers

    // The gate to the next floor; the world's countdowns write its label.
    engine::Ref<engine::Label> m_pNextTeleportLabel;  // null without that gate
    double m_dNextTeleportLeftTime = 0;               // seconds until it opens
    s64 m_lNextTeleportTick = 0;                      // when that was so, in seconds of the steady clock
    u8 m_cNextTeleportType = 0;

  private:
    void checkNextTeleport();
    void checkLeaveTeleport();
    void checkJumpGates();
    void enterLeaveGate();
    void askToLeave(const TextId& question);
    void warnOfMissingGate();

    GameWorld& world_;
    bool m_bInNextTeleport = true;
    bool m_bOnLeaveTeleport = true;
    bool onDungeonGate_ = true;
    bool leaveGateShown_ = false;
    bool missingGateTold_ = false;
};
