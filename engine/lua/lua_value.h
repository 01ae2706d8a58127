/*
 * Holds nil, a boolean, a number or a string for Lua in one type; the implicit constructors let
 * callers pass plain C++ values.
 */
#pragma once

#include <string>
#include <utility>
#include <variant>

struct lua_State;

namespace engine {

/// A value on its way into Lua.
struct LuaValue {
    LuaValue() = default;  // nil
    LuaValue(bool value) : content(value) {}
    LuaValue(int value) : content(static_cast<double>(value)) {}
    LuaValue(double value) : content(value) {}
    // Without this overload a literal would become a bool, which pointers convert to before
    // std::string. Null is not allowed.
    LuaValue(const char* value) : content(std::string(value)) {}
    LuaValue(std::string value) : content(std::move(value)) {}

    std::variant<std::monostate, bool, double, std::string> content;
};

void pushValueToLua(lua_State* L, const LuaValue& value);

}  // namespace engine
