#pragma once

#include <cstddef>
#include <type_traits>

#include "engine/base/object.h"

struct lua_State;

namespace engine {

struct Point;
struct Size;
class Node;
class Sprite;

/// The name that Lua knows a class by. Modules of the layers above add theirs beside their binding.
template <class T>
inline constexpr const char* kLuaType = nullptr;
template <>
inline constexpr const char* kLuaType<Point> = "Point";
template <>
inline constexpr const char* kLuaType<Size> = "Size";
template <>
inline constexpr const char* kLuaType<Node> = "Node";
template <>
inline constexpr const char* kLuaType<Sprite> = "Sprite";

namespace lua {
// Behind the templates below. Each pushes one value; a null address pushes nil.
void pushObject(lua_State* L, Object* owner, void* address, const char* type);
void pushLasting(lua_State* L, void* address, const char* type);
void pushCopy(lua_State* L, const void* value, std::size_t size, const char* type);
[[nodiscard]] void* addressAt(lua_State* L, int index);

// For LuaEngine: every state is opened before its first value and closed before it ends.
void openState(lua_State* L);
void closeState(lua_State* L);
void openBasicTypes(lua_State* L);  // point, size, node and sprite
/// Pushes the kept function. False, and nothing pushed, when this state has none of that handle.
[[nodiscard]] bool pushFunction(lua_State* L, int handle);
}  // namespace lua

// The only ways to hand a value of a class to Lua.

/// By address. Lua doesn't own the object; when it dies, every variable that holds it becomes an object without an
/// address, in all states, and calls through it fail with an error of the script. What is no engine::Object must live
/// as long as the process.
template <class T>
void pushToLua(lua_State* L, T* object) {
    static_assert(kLuaType<T>, "the class has no name in Lua");
    if constexpr (std::is_base_of_v<Object, T>)
        lua::pushObject(L, object, static_cast<Object*>(object), kLuaType<T>);
    else
        lua::pushLasting(L, object, kLuaType<T>);
}
/// By address too: a member of an object, which dies with it.
template <class T>
void pushPartToLua(lua_State* L, Object& owner, T* part) {
    lua::pushObject(L, &owner, part, kLuaType<T>);
}
/// As a copy that is Lua's own.
template <class T>
void pushCopyToLua(lua_State* L, const T& value) {
    static_assert(std::is_trivially_copyable_v<T> && alignof(T) <= alignof(void*));
    lua::pushCopy(L, &value, sizeof(T), kLuaType<T>);
}

/// What a binder takes for a Lua function: it keeps the function and gives its handle, which no other function of any
/// state has and which is never 0.
struct LuaFunction {
    int handle = 0;
};
/// For binders written by hand: whether the argument is a function, and its handle.
[[nodiscard]] bool isLuaFunction(lua_State* L, int index);
[[nodiscard]] LuaFunction keepLuaFunction(lua_State* L, int index);
/// Lets go of it, even while it runs. Its handle stays unused; 0 is ignored.
void releaseLuaFunction(int handle);

}  // namespace engine
