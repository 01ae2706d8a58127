#include "Classes/script/binding/kx_lua_module.h"
#include "Classes/script/single_attack_attribute.h"
#include "Classes/script/single_monster.h"
#include "Classes/units/map_unit.h"

namespace {

LuaUnitId idOfUnit(Unit* unit) { return {unit->getUnitId()}; }
void placeMapUnit(MapUnit* unit, float x, float y) { unit->setPosition(x, y); }

}  // namespace

void bindUnits(lua_State* L) {
    engine::LuaClass<Unit>(L).method<&Unit::setShowName>("setShowName").method<idOfUnit>("getUnitId");

    tolua_constant(L, "ANIMATIONTYPE_LOOP", 0);
    tolua_constant(L, "ANIMATIONTYPE_PAUSE", 1);
    tolua_constant(L, "ANIMATIONTYPE_BACKWARD", 2);
    tolua_constant(L, "ANIMATIONTYPE_FORWARD", 3);
    tolua_constant(L, "ANIMATIONTYPE_ENDREMOVE", 4);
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

    engine::LuaClass<SingleMonster>(L, "Unit")
        .method<&SingleMonster::removeActList>("removeActList")
        .method<&SingleMonster::setVisible>("setVisible")
        .method<&SingleMonster::reborn>("reborn");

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
