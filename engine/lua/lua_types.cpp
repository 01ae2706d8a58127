#include "engine/lua/lua_types.h"

#include <tolua++.h>

#include <cstring>
#include <vector>

namespace engine {
namespace {

// Its address is the key of a table in a state's registry. Kept functions stand there too, at minus their handle.
char boxesKey;  // object -> set of the boxes that hold it or a part of it; the boxes are weak

struct OpenState {
    lua_State* main;
    lua_State* cleaner;  // a thread of that state: its stack is free whatever the scripts are doing
};
std::vector<OpenState>& openStates() {
    static auto* const all = new std::vector<OpenState>;  // objects die until the very end
    return *all;
}

void pushTable(lua_State* L, char& key) {
    lua_pushlightuserdata(L, &key);
    lua_rawget(L, LUA_REGISTRYINDEX);
}

/// Pushes the table in which tolua++ looks for a box of an address before it makes a new one.
void pushKnownBoxes(lua_State* L, int box) {
    if (lua_getmetatable(L, box)) {
        lua_pushliteral(L, "tolua_ubox");
        lua_rawget(L, -2);
        lua_remove(L, -2);
        if (lua_istable(L, -1)) return;
        lua_pop(L, 1);
    }
    lua_pushliteral(L, "tolua_ubox");
    lua_rawget(L, LUA_REGISTRYINDEX);
}

void emptyBox(lua_State* L) {
    void*& address = *static_cast<void**>(lua_touserdata(L, -1));
    pushKnownBoxes(L, lua_gettop(L));
    lua_pushlightuserdata(L, address);
    lua_pushnil(L);
    lua_rawset(L, -3);
    lua_pop(L, 1);
    address = nullptr;
}

void objectDies(Object* object) {
    for (const OpenState& state : openStates()) {
        lua_State* L = state.cleaner;
        pushTable(L, boxesKey);
        lua_pushlightuserdata(L, object);
        lua_rawget(L, -2);
        if (lua_istable(L, -1)) {
            for (lua_pushnil(L); lua_next(L, -2);) {
                lua_pop(L, 1);
                emptyBox(L);
            }
            lua_pushlightuserdata(L, object);
            lua_pushnil(L);
            lua_rawset(L, -4);
        }
        lua_settop(L, 0);
    }
}

/// Notes that the box on top belongs to this object. The box stays on top.
void rememberBox(lua_State* L, Object* owner) {
    pushTable(L, boxesKey);
    lua_pushlightuserdata(L, owner);
    lua_rawget(L, -2);
    if (!lua_istable(L, -1)) {
        lua_pop(L, 1);
        lua_newtable(L);
        lua_newtable(L);
        lua_pushliteral(L, "k");
        lua_setfield(L, -2, "__mode");
        lua_setmetatable(L, -2);
        lua_pushlightuserdata(L, owner);
        lua_pushvalue(L, -2);
        lua_rawset(L, -4);
    }
    lua_pushvalue(L, -3);
    lua_pushboolean(L, 1);
    lua_rawset(L, -3);
    lua_pop(L, 2);
}

}  // namespace

namespace lua {

void openState(lua_State* L) {
    Object::setWatcher(Object::Watcher::Lua, objectDies);
    lua_pushlightuserdata(L, &boxesKey);
    lua_newtable(L);
    lua_rawset(L, LUA_REGISTRYINDEX);
    lua_State* cleaner = lua_newthread(L);
    luaL_ref(L, LUA_REGISTRYINDEX);
    openStates().push_back({L, cleaner});
}

void closeState(lua_State* L) {
    std::erase_if(openStates(), [L](const OpenState& state) { return state.main == L; });
}

void pushObject(lua_State* L, Object* owner, void* address, const char* type) {
    tolua_pushusertype(L, address, type);
    if (!address) return;
    owner->watch(Object::Watcher::Lua);
    rememberBox(L, owner);
}

void pushLasting(lua_State* L, void* address, const char* type) { tolua_pushusertype(L, address, type); }

void pushCopy(lua_State* L, const void* value, std::size_t size, const char* type) {
    // A box holds an address; here that of the value behind it, so that both go together, and scripts can't part them.
    auto** const box = static_cast<void**>(lua_newuserdata(L, sizeof(void*) + size));
    *box = box + 1;
    std::memcpy(box + 1, value, size);
    luaL_getmetatable(L, type);
    lua_setmetatable(L, -2);
    lua_pushvalue(L, TOLUA_NOPEER);
    lua_setfenv(L, -2);
}

void* addressAt(lua_State* L, int index) { return tolua_tousertype(L, index, nullptr); }

bool pushFunction(lua_State* L, int handle) {
    if (handle <= 0) return false;
    lua_rawgeti(L, LUA_REGISTRYINDEX, -handle);
    if (lua_isfunction(L, -1)) return true;
    lua_pop(L, 1);
    return false;
}

}  // namespace lua

bool isLuaFunction(lua_State* L, int index) { return lua_isfunction(L, index); }

LuaFunction keepLuaFunction(lua_State* L, int index) {
    static int lastHandle = 0;
    lua_pushvalue(L, index);
    lua_rawseti(L, LUA_REGISTRYINDEX, -++lastHandle);
    return {lastHandle};
}

void releaseLuaFunction(int handle) {
    if (handle <= 0) return;
    for (const OpenState& state : openStates()) {
        lua_pushnil(state.cleaner);
        lua_rawseti(state.cleaner, LUA_REGISTRYINDEX, -handle);
    }
}

}  // namespace engine
