#pragma once

class GameWorld;
class SingleMonster;
class SingleUser;
class Unit;
class singleInteractMetiral;

/// What the script of the offline prologue does in the world. What concerns the hero does nothing, and answers 0 or
/// null, unless he is the offline one; see SingleUser. Places are map pixels.
namespace prologueServices {

void single_damagedShowDirect(GameWorld& world, int amount, int kind, int critical, int tag, Unit* unit, int sound,
                              int effect);
int single_calculateArea(GameWorld& world, int kind, int width, int height, Unit* centre);
Unit* single_getAreaMonster(GameWorld& world, int index);
void single_moveDirect(GameWorld& world, int x, int y, int speed, Unit* unit);
/// The hundreds of the item are its kind, which the server hears of.
void single_changeWeapon(GameWorld& world, int item);
void single_changeFast(GameWorld& world, int attack, int secondBlow, int first, int second, int third);
void lua_userChangeSpeed(GameWorld& world, int speed);

SingleMonster* single_addMonster(int serial, int configId, int x, int y, int dir);  // null outside the prologue
bool single_isMonsterEmpty(GameWorld& world);                                       // none of them lives
void lua_monsterChangeSpeed(Unit* unit, int speed);
singleInteractMetiral* single_createMetiral(GameWorld& world, int id, int x, int y, int variant, int model, int modeId);
void single_addState(int number, Unit* owner);
void single_setPosition(GameWorld& world, Unit* unit, int x, int y);
void single_leaveMap(int x, int y, int direction);

}  // namespace prologueServices
