#pragma once

#include "Classes/script/binding/bound_types.h"
#include "engine/lua/lua_class.h"

/// Gives a Lua state all that scripts know of the game; every LuaEngine has it. Answers 1.
int tolua_KXLuaModule_open(lua_State* L);

// Its classes, a row for each function. A base comes before its subclasses.
void bindTestLua(lua_State* L);
void bindEventManager(lua_State* L);
void bindUnits(lua_State* L);
void bindWorld(lua_State* L);
void bindLuaScene(lua_State* L);
void bindApplication(lua_State* L);

// Only kept: nothing in the game calls this.
inline int luaopen_KXLuaModule(lua_State* L) { return tolua_KXLuaModule_open(L); }
