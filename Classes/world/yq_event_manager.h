#pragma once

#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

class GameMap;
class GameWorld;
class InteractMetiral;
class Monster;

/// The scripted events of a dungeon, as the world, its map and its units call them. One for the whole process.
class YQEventManager {
  public:
    /// Null while the game has no dungeon events.
    [[nodiscard]] static YQEventManager* getEventManager() { return m_pEventManager; }

    /// Runs the scripts of the dungeon that the hero has entered.
    virtual void initScene(GameWorld* entered) = 0;
    virtual void doLogic(float dt) = 0;  // each frame, on every map
    /// Ends the event that runs and forgets those that wait: the dungeon is over.
    virtual void clearEvents() = 0;
    /// Calls the handler that the dungeon's scripts gave it, if they did.
    virtual void excuteFunction(const std::string& name, float value) = 0;

    // Who takes part. The world takes back each of them before it leaves the map.
    virtual void addMonster(Monster* monster) = 0;
    virtual void removeMonster(Monster* monster) = 0;
    virtual void setMetiral(InteractMetiral* material) = 0;  // null for none
    [[nodiscard]] virtual InteractMetiral* getMetiral() const = 0;

    /// Puts an exit on the map and makes it known to the world's gates.
    virtual void addTelePot(GameMap* map, const std::string& name, int tileX, int tileY) = 0;
    // Where the guide leads next, in map pixels.
    [[nodiscard]] virtual KXPoint getNextPoint() = 0;
    virtual void setNextPoint(const KXPoint& point) = 0;

    GameWorld* world = nullptr;  // each world enters itself, and takes itself out
    u64 bossUnitId = 0;          // stays on the map when the server removes it
    bool heroLanded = true;      // false while a script drops him

  protected:
    ~YQEventManager() = default;
    inline static YQEventManager* m_pEventManager = nullptr;
};
