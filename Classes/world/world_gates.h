#pragma once

#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

namespace engine {
class Label;
class Node;
}  // namespace engine
class GameWorld;
struct TextId;

/// What "leaveDungeon" goes through, see AskedAbout.
struct AskedExit {
    KXPoint gate;
};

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
    /// Each frame: hidden leave gates show when nothing is left to gather.
    void revealLeaveGate();
    void showLeaveGates();
    void showLeaveHint(bool show);
    /// Asks the server for the map behind one of them.
    void leaveDungeon(const KXPoint& gate);

    // The exits of a dungeon; its events put them here.
    std::vector<engine::Ref<engine::Node>> m_vLeaveTeleports;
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
    void enterLeaveGate(const KXPoint& gate);
    void askToLeave(const KXPoint& gate, const TextId& question);

    GameWorld& world_;
    bool m_bInNextTeleport = true;
    bool m_bOnLeaveTeleport = true;
    bool onDungeonGate_ = true;
    bool leaveGateShown_ = false;
};
