#include "engine/lua/lua_class.h"

#include <cstdio>

namespace engine::lua {

int refuseArguments(lua_State* L, tolua_Error* error) {
    if (lua_isfunction(L, lua_upvalueindex(2))) {
        lua_pushvalue(L, lua_upvalueindex(2));
        lua_insert(L, 1);
        lua_call(L, lua_gettop(L) - 1, LUA_MULTRET);
        return lua_gettop(L);
    }
    char text[128];  // not on Lua's stack: there it would pass for the argument that is missing
    std::snprintf(text, sizeof text, "#ferror in function '%s'.", lua_tostring(L, lua_upvalueindex(1)));
    tolua_error(L, text, error);
    return 0;
}

int refuseSelf(lua_State* L, const char* format) { return luaL_error(L, format, lua_tostring(L, lua_upvalueindex(1))); }

void storeFunction(lua_State* L, const char* name, lua_CFunction binder) {
    lua_pushstring(L, name);
    lua_pushstring(L, name);
    lua_pushstring(L, name);
    lua_rawget(L, -4);
    lua_pushcclosure(L, binder, 2);
    lua_rawset(L, -3);
}

void storeVariable(lua_State* L, const char* name, lua_CFunction get, lua_CFunction set) {
    tolua_variable(L, name, get, set);
    for (const auto& [table, accessor] : {std::pair(".get", get), std::pair(".set", set)}) {
        // The same accessor again, now with its name for error texts.
        lua_pushstring(L, table);
        lua_rawget(L, -2);
        lua_pushstring(L, name);
        lua_pushstring(L, name);
        lua_pushcclosure(L, accessor, 1);
        lua_rawset(L, -3);
        lua_pop(L, 1);
    }
}

}  // namespace engine::lua
