#pragma once

#include <functional>
#include <string>

#include "Classes/ui/panel/weak_link.h"
#include "kxtek/base/int_types.h"

class GameWorld;
class MenuController;

/// Panels that the world opens or shows when their moment has come: `world.part<WaitingPanels>()`.
class WaitingPanels {
  public:
    /// Holds the record that the panel is to show. The panel is in the pool, or null.
    using Maker = std::function<MenuController*()>;

    explicit WaitingPanels(GameWorld& world);

    /// After the pause that the settings give; the dungeon's events end then.
    void showDungeonScore(Maker panel);
    /// When no event runs and no panel is open, on whatever map that is.
    static void showContestResult(Maker panel);
    /// When the offers at the start of the game are over, on the next map that is no dungeon. The newest alone waits.
    static void showActivityNotice(u8 id, std::string text);
    /// When no event runs and the last such panel has closed, on whatever map that is.
    static void showInTurn(Maker panel);
    /// For what the player hasn't asked for: when no event runs, on whatever map that is, over the open panels or
    /// behind them. The maker answers null if the matter is over by then, or its panel open.
    static void showUnasked(Maker panel, bool toFront = true);
    void clear();

    // Steps of the world's frame.
    void update(float dt);
    void checkActivityNotice();

  private:
    void updateDungeonScore(float dt);
    void updateTurn();
    void updateUnasked();
    void updateEventVisibility();

    GameWorld& world_;
    Maker dungeonScore_;
    float dungeonScoreAge_ = 0;
    float idleLimit_;  // seconds until the hero is reminded of the activities
    WeakLink<MenuController> inTurn_;
};
