#pragma once

#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

namespace engine {
class Node;
}
class GameWorld;
class Unit;

/// Small things that scripts do to the world. Points are map pixels.
namespace scriptServices {

// ---- The hero ----

void flyTo(GameWorld& world, const KXPoint& target);  // he drops there
void lua_playerFlyTo(GameWorld& world, int flyPointId, int tileX, int tileY);
void lua_setUnControl(GameWorld& world, bool on);
void userUnitMove(GameWorld& world, u8 type, const KXPoint& target, s16 speed);  // in a straight line
void userMoveTo(GameWorld& world, const KXPoint& target);                        // by a route
void setUserPos(GameWorld& world, const KXPoint& place);
void removeUserAim(GameWorld& world);
void cancelAutoRun(GameWorld& world);
void setAutoFight(bool on);  // off: it pauses
void single_changeEquip(int bagSlot);

// ---- The map ----

void showAllUnit(GameWorld& world, bool show);
void lua_setShowMode(GameWorld& world, int mode);  // see GameWorld::showMode
/// Opens tiles, or with 0 blocks them; both ends count, as far as they lie on the map.
void changeBlock(GameWorld& world, int open, int firstColumn, int lastRow, int lastColumn, int firstRow);
[[nodiscard]] engine::Node* getMapNodeByName(GameWorld& world, const std::string& name);  // or null

// ---- Sound. Nothing loops, and nothing can be stopped. ----

void lua_playBgMusic(const std::string& name, bool loop);
inline void lua_stopBgMusic() {}
void lua_playEffect(const std::string& name, bool loop);
inline void lua_stopEffect(const std::string& /*name*/) {}

// ---- Panels, scenes and scripts ----

void showUI(bool show);
void closeNetWaitingForLua();
void createSceneForLua(const std::string& script);
void excuteFile(const std::string& path);

// ---- Only kept: nothing in the game calls these ----

/// Two clouds close over the screen; then the loading scene follows.
void closeMJCloud();
void changeLoadingScene(GameWorld& world);
void ctoluatest();  // calls "test2" of the upgrade formulas
inline void testAction() {}

}  // namespace scriptServices
