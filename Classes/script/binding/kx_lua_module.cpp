#include "Classes/script/binding/kx_lua_module.h"

#include "engine/lua/lua_engine.h"

namespace {

/// Scripts may hold one object under several classes at once. Without a table of its own for them, a class would take
/// over what they hold under another.
void declareType(lua_State* L, const char* name) {
    tolua_usertype(L, name);
    luaL_getmetatable(L, name);
    lua_pushliteral(L, "tolua_ubox");
    lua_pushvalue(L, -1);
    lua_rawget(L, -3);
    if (lua_isnil(L, -1)) {
        lua_pop(L, 1);
        lua_newtable(L);
        lua_newtable(L);
        lua_pushliteral(L, "v");
        lua_setfield(L, -2, "__mode");
        lua_setmetatable(L, -2);
    }
    lua_rawset(L, -3);
    lua_pop(L, 1);
}

/// `tolua.cast(unit, "KXNode")`: the same object under another class, or nil when it isn't one.
int checkedCast(lua_State* L) {
    const BoundType* const wanted = findBoundType(luaL_checkstring(L, 2));
    lua_settop(L, 2);
    if (!wanted) return 0;
    if (wanted->addressAt(L, 1)) {
        lua_pop(L, 1);
        return 1;
    }
    for (const BoundType& type : boundTypes()) {
        engine::Object* const object = type.objectAt && wanted->pushIfOfKind ? type.objectAt(L, 1) : nullptr;
        if (!object) continue;
        wanted->pushIfOfKind(L, object);
        break;
    }
    lua_settop(L, 3);
    return 1;
}

[[maybe_unused]] const bool kGameIsBound = (engine::LuaEngine::addModule(tolua_KXLuaModule_open), true);

}  // namespace

int tolua_KXLuaModule_open(lua_State* L) {
    tolua_open(L);
    for (const BoundType& type : boundTypes()) declareType(L, type.name);
    tolua_module(L, nullptr, 0);
    tolua_beginmodule(L, nullptr);
    for (const auto bind : {bindTestLua, bindEventManager, bindUnits, bindWorld, bindLuaScene, bindApplication})
        bind(L);
    tolua_beginmodule(L, "tolua");
    tolua_function(L, "cast", checkedCast);
    tolua_endmodule(L);
    tolua_endmodule(L);
    return 1;
}
