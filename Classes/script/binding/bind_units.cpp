/*
 * Makes map units and the monsters of the prologue usable from Lua. Unit carries the shared name
 * and id calls, and MapUnit and SingleMonster are both registered with it as their parent.
 * SingleMonster offers scripts its state flags, area checks, skills and fighting values, so that a
 * script can steer a monster step by step. SingleAttackAttribute is a plain set of numbers whose
 * fields are open to reading and writing. Small adapters at the top stand in where a member can't
 * be bound as it is.
 */
#include "Classes/script/binding/kx_lua_module.h"
#include "Classes/script/prologue/single_attack_attribute.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/units/things/map_unit.h"

namespace {

// Returns the id as a LuaUnitId and not as a bare integer, so the binding can treat it as a type
// of its own. The braces also make the compiler refuse an id type that would be narrowed.
LuaUnitId idOfUnit(Unit* unit) { return {unit->getUnitId()}; }
LuaUnitId counterAttackerOf(SingleMonster* monster) { return {monster->getCounterAttackID()}; }
// Takes the same type that counterAttackerOf returns, so a script can pass an id it has read
// straight back.
void setCounterAttacker(SingleMonster* monster, LuaUnitId id) { monster->setCounterAttackID(id.value); }

// Fixes the form with two floats. If setPosition has overloads, its bare address wouldn't name a
// single function for the template.
void placeMapUnit(MapUnit* unit, float x, float y) { unit->setPosition(x, y); }

}  // namespace

void bindUnits(lua_State* L) {
    // Comes before the two classes that name "Unit" as their parent; setShowName and getUnitId are
    // bound only here and reach them through it.
    engine::LuaClass<Unit>(L).method<&Unit::setShowName>("setShowName").method<idOfUnit>("getUnitId");

    // Set between the class registrations, while no class object is alive, so the constants don't
    // become members of Unit. The values are written out and not taken from a C++ enum, so a
    // change on the C++ side has to be repeated here.
    tolua_constant(L, "ANIMATIONTYPE_LOOP", 0);
    tolua_constant(L, "ANIMATIONTYPE_PAUSE", 1);
    tolua_constant(L, "ANIMATIONTYPE_BACKWARD", 2);
    tolua_constant(L, "ANIMATIONTYPE_FORWARD", 3);
    tolua_constant(L, "ANIMATIONTYPE_ENDREMOVE", 4);
    // safeRemoveFromParent is the only way of removal offered to scripts here.
    engine::LuaClass<MapUnit>(L, "Unit")
        .method<placeMapUnit>("setPosition")
        .method<&MapUnit::setActionAndFrame>("setActionAndFrame")
        .method<&MapUnit::setPlayType>("setPlayType")
        .method<&MapUnit::setVisible>("setVisible")
        .method<&MapUnit::setScale>("setScale")
        .method<&MapUnit::setScaleX>("setScaleX")
        .method<&MapUnit::setScaleY>("setScaleY")
        .method<&MapUnit::safeRemoveFromParent, true>("safeRemoveFromParent")
        .method<&MapUnit::isVisible>("isVisible")
        .method<&MapUnit::isEnd>("isEnd")
        .method<&MapUnit::setAction, true>("setAction")
        .method<&MapUnit::getCurrentAction>("getCurrentAction")
        .method<&MapUnit::getAlpha>("getAlpha")
        .method<&MapUnit::setAlpha>("setAlpha");

    // The parent is "Unit" and not MapUnit, so the MapUnit entries above aren't inherited through
    // it, and setVisible is bound once more. Scripts depend on the exact names: the getter is
    // "getphyMaxDmg" with a small p, while its setter is "setPhyMaxDmg". The field relation
    // appears under another name, "enemyFlag", and is read and written directly, with no setter in
    // between.
    engine::LuaClass<SingleMonster>(L, "Unit")
        .method<&SingleMonster::removeActList>("removeActList")
        .method<&SingleMonster::setVisible>("setVisible")
        .method<&SingleMonster::reborn>("reborn")
        .method<&SingleMonster::isInFight>("isInFight")
        .method<&SingleMonster::setIsInFight>("setIsInFight")
        .method<&SingleMonster::isCanPatrol>("isCanPatrol")
        .method<&SingleMonster::setCanPatrol>("setCanPatrol")
        .method<&SingleMonster::isActive>("isActive")
        .method<&SingleMonster::setIsActive>("setIsActive")
        .method<&SingleMonster::isCanMove>("isCanMove")
        .method<&SingleMonster::setCanMove>("setCanMove")
        .method<&SingleMonster::isCanFight>("isCanFight")
        .method<&SingleMonster::setCanFight>("setCanFight")
        .method<&SingleMonster::isCanReborn>("isCanReborn")
        .method<&SingleMonster::setCanReborn>("setCanReborn")
        .method<&SingleMonster::isActListEmpty>("isActListEmpty")
        .method<&SingleMonster::useSkill>("useSkill")
        .method<&SingleMonster::doMoveLogic>("doMoveLogic")
        .method<&SingleMonster::doPursuit>("doPursuit")
        .method<&SingleMonster::damagedShow>("damagedShow")
        .method<&SingleMonster::setState>("setState")
        .method<&SingleMonster::isInOriginArea>("isInOriginArea")
        .method<&SingleMonster::isInAggroArea>("isInAggroArea")
        .method<&SingleMonster::isInChaseArea>("isInChaseArea")
        .method<&SingleMonster::isInAttackArea>("isInAttackArea")
        .method<&SingleMonster::setUnShow>("setUnShow")
        .method<&SingleMonster::clearCounterAttackID>("clearCounterAttackID")
        .method<&SingleMonster::getPhyMinDmg>("getPhyMinDmg")
        .method<&SingleMonster::getphyMaxDmg>("getphyMaxDmg")
        .method<&SingleMonster::getMagMinDmg>("getMagMinDmg")
        .method<&SingleMonster::getMagMaxDmg>("getMagMaxDmg")
        .method<&SingleMonster::getPhyCrit>("getPhyCrit")
        .method<&SingleMonster::getMagCrit>("getMagCrit")
        .method<&SingleMonster::getPhyDefense>("getPhyDefense")
        .method<&SingleMonster::getMagDefense>("getMagDefense")
        .method<&SingleMonster::getAttackRange>("getAttackRange")
        .method<&SingleMonster::setPhyMinDmg>("setPhyMinDmg")
        .method<&SingleMonster::setPhyMaxDmg>("setPhyMaxDmg")
        .method<&SingleMonster::setMagMinDmg>("setMagMinDmg")
        .method<&SingleMonster::setMagMaxDmg>("setMagMaxDmg")
        .method<&SingleMonster::setPhyCrit>("setPhyCrit")
        .method<&SingleMonster::setMagCrit>("setMagCrit")
        .method<&SingleMonster::setPhyDefense>("setPhyDefense")
        .method<&SingleMonster::setMagDefense>("setMagDefense")
        .method<&SingleMonster::setAttackRange>("setAttackRange")
        .method<&SingleMonster::getSkillSize>("getSkillSize")
        .method<&SingleMonster::updateSkillCD>("updateSkillCD")
        .method<&SingleMonster::isSkillReady>("isSkillReady")
        .method<&SingleMonster::getSkillID>("getSkillID")
        .method<&SingleMonster::createRoots>("createRoots")
        .method<&SingleMonster::createDamagedData>("createDamagedData")
        .method<&SingleMonster::setDamageData>("setDamageData")
        .method<&SingleMonster::setTarget>("setTarget")
        .method<&SingleMonster::getTarget>("getTarget")
        .method<&SingleMonster::clearTarget>("clearTarget")
        .method<&SingleMonster::isLive>("isLive")
        .method<counterAttackerOf>("getCounterAttackID")
        .method<setCounterAttacker>("setCounterAttackID")
        .variable<&SingleMonster::relation>("enemyFlag");

    // Eight of these fields match fighting values that SingleMonster offers through getters and
    // setters; addPercentage and addValue have no counterpart there. Nothing registered with this
    // class creates one, so a script has to get the object from elsewhere. An assignment writes
    // straight into the field, without any range check.
    engine::LuaClass<SingleAttackAttribute>(L)
        .variable<&SingleAttackAttribute::phyMinDmg>("phyMinDmg")
        .variable<&SingleAttackAttribute::phyMaxDmg>("phyMaxDmg")
        .variable<&SingleAttackAttribute::magMinDmg>("magMinDmg")
        .variable<&SingleAttackAttribute::magMaxDmg>("magMaxDmg")
        .variable<&SingleAttackAttribute::phyCrit>("phyCrit")
        .variable<&SingleAttackAttribute::magCrit>("magCrit")
        .variable<&SingleAttackAttribute::phyDefense>("phyDefense")
        .variable<&SingleAttackAttribute::magDefense>("magDefense")
        .variable<&SingleAttackAttribute::addPercentage>("addPercentage")
        .variable<&SingleAttackAttribute::addValue>("addValue");
}
