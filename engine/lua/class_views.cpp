/*
 * Replaces the classes among a state's globals with empty views, whose metatables forward reads,
 * writes and calls to the class's table but leave out its inner names. Reads on objects pass the
 * same filter, and three functions of the tolua table get checks of their arguments in front. Each
 * wrapper carries what it wraps as its only upvalue. The order is objects, then classes, then
 * tolua.
 */
#include "engine/lua/class_views.h"

#include <tolua++.h>

#include <string_view>
#include <utility>

extern "C" {
#include <lualib.h>
}

namespace engine::lua {
namespace {

/// Whether it isn't for scripts: ".set", "__gc", "tolua_ubox".
bool isInner(lua_State* L, int key) {
    // Number keys end here, because lua_tostring would turn them into strings on the stack.
    if (lua_type(L, key) != LUA_TSTRING) return false;
    const std::string_view name(lua_tostring(L, key));
    return name.starts_with('.') || name.starts_with("__") || name.starts_with("tolua_");
}

// Both indexes must be absolute: the name is pushed before they are used.
void setClosure(lua_State* L, int table, const char* name, lua_CFunction function, int upvalue) {
    lua_pushstring(L, name);
    lua_pushvalue(L, upvalue);
    lua_pushcclosure(L, function, 1);
    lua_rawset(L, table);
}

// With this field getmetatable gives scripts false and setmetatable raises an error. The C API
// still sees the metatable, which checkObject needs.
void hideMetatable(lua_State* L, int metatable) {
    lua_pushliteral(L, "__metatable");
    lua_pushboolean(L, false);
    lua_rawset(L, metatable);
}

// ---- Objects ----

/// `unit.name`; the upvalue is how that was read before.
int readMember(lua_State* L) { return isInner(L, 2) ? 0 : lua_tocfunction(L, lua_upvalueindex(1))(L); }

void guardObjects(lua_State* L, int type) {
    lua_pushliteral(L, "__index");
    lua_rawget(L, type);
    // readMember runs the old handler as a plain C function in its own frame, so that one can't
    // rely on upvalues.
    setClosure(L, type, "__index", readMember, lua_gettop(L));
    lua_pop(L, 1);
    hideMetatable(L, type);
}

// ---- Classes. The upvalue is the class's table. ----

int readClass(lua_State* L) {
    if (isInner(L, 2)) return 0;
    lua_gettable(L, lua_upvalueindex(1));
    return 1;
}

int writeClass(lua_State* L) {
    if (isInner(L, 2)) return luaL_error(L, "'%s' of a class isn't for scripts", lua_tostring(L, 2));
    lua_settable(L, lua_upvalueindex(1));
    return 0;
}

/// `Point(3, 4)`
int callClass(lua_State* L) {
    lua_pushliteral(L, ".call");
    lua_rawget(L, lua_upvalueindex(1));
    if (!lua_isfunction(L, -1)) return luaL_error(L, "this class makes no objects");
    // For Point(3, 4) the stack goes from view, 3, 4, function to function, view, 3, 4, and the
    // view counts as the first of three arguments.
    lua_insert(L, 1);
    lua_call(L, lua_gettop(L) - 1, 1);
    return 1;
}

void pushView(lua_State* L, int type) {
    lua_newtable(L);
    lua_newtable(L);
    const int metatable = lua_gettop(L);
    setClosure(L, metatable, "__index", readClass, type);
    setClosure(L, metatable, "__newindex", writeClass, type);
    setClosure(L, metatable, "__call", callClass, type);
    hideMetatable(L, metatable);
    lua_setmetatable(L, -2);
}

/// Pushes the name under which the registry has the value on top as a class. False, and nothing pushed, for any other.
bool pushClassName(lua_State* L) {
    if (!lua_istable(L, -1)) return false;
    lua_pushvalue(L, -1);
    lua_rawget(L, LUA_REGISTRYINDEX);
    if (lua_type(L, -1) == LUA_TSTRING) return true;
    lua_pop(L, 1);
    return false;
}

// ---- What scripts keep on objects ----

/// An open file has there how it is closed.
void checkObject(lua_State* L, int index) {
    luaL_checktype(L, index, LUA_TUSERDATA);
    luaL_getmetatable(L, LUA_FILEHANDLE);
    if (lua_getmetatable(L, index) && lua_rawequal(L, -1, -2)) luaL_argerror(L, index, "a file is no object");
}

int callChecked(lua_State* L, int arguments) {
    // Drops what checkObject has left, so that only results remain after the call and the top is
    // their count.
    lua_settop(L, arguments);
    lua_pushvalue(L, lua_upvalueindex(1));
    lua_insert(L, 1);
    lua_call(L, arguments, LUA_MULTRET);
    return lua_gettop(L);
}

int setPeer(lua_State* L) {
    // Makes a missing peer nil. Otherwise the metatable that checkObject pushes would land at
    // index 2 and pass for the peer.
    lua_settop(L, 2);
    checkObject(L, 1);
    if (!lua_isnil(L, 2)) luaL_checktype(L, 2, LUA_TTABLE);
    return callChecked(L, 2);
}
int getPeer(lua_State* L) {
    checkObject(L, 1);
    return callChecked(L, 1);
}
int inherit(lua_State* L) {
    luaL_checktype(L, 1, LUA_TTABLE);
    checkObject(L, 2);
    return callChecked(L, 2);
}
constexpr std::pair<const char*, lua_CFunction> kChecked[] = {
    {"setpeer", setPeer}, {"getpeer", getPeer}, {"inherit", inherit}};

}  // namespace

void hideClassTables(lua_State* L) {
    // Must come before the views are made: they get registry entries of the same kind, table to
    // name, and would match this test.
    for (lua_pushnil(L); lua_next(L, LUA_REGISTRYINDEX) != 0; lua_pop(L, 1))
        if (lua_istable(L, -2) && lua_type(L, -1) == LUA_TSTRING) guardObjects(L, lua_gettop(L) - 1);

    for (lua_pushnil(L); lua_next(L, LUA_GLOBALSINDEX) != 0; lua_pop(L, 1)) {
        if (!pushClassName(L)) continue;
        const int name = lua_gettop(L) - 2, type = name + 1, className = name + 2;
        pushView(L, type);
        lua_pushvalue(L, -1);  // functions of the class take the view for it
        lua_pushvalue(L, className);
        lua_rawset(L, LUA_REGISTRYINDEX);
        // The name is already a key of the globals, and lua_next allows assigning to those during
        // the walk, but not adding new ones.
        lua_pushvalue(L, name);
        lua_insert(L, -2);
        lua_rawset(L, LUA_GLOBALSINDEX);
        lua_pop(L, 1);
    }

    lua_getglobal(L, "tolua");
    for (const auto& [name, checked] : kChecked) {
        lua_getfield(L, -1, name);
        // The function on top becomes the upvalue of its own replacement, for callChecked to call.
        setClosure(L, lua_gettop(L) - 1, name, checked, lua_gettop(L));
        lua_pop(L, 1);
    }
    lua_pop(L, 1);
}

}  // namespace engine::lua
