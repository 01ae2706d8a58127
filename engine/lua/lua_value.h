#pragma once

#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/base/object.h"

struct lua_State;

namespace engine {

/// A value on its way into Lua.
struct LuaValue {
    using List = std::vector<LuaValue>;                           // a table that counts from 1
    using Table = std::vector<std::pair<std::string, LuaValue>>;  // a table by name
    struct Reference {
        Ref<Object> object;
        std::string type;  // the name that Lua knows the class by
    };

    LuaValue() = default;  // nil
    LuaValue(bool value) : content(value) {}
    LuaValue(int value) : content(static_cast<double>(value)) {}
    LuaValue(double value) : content(value) {}
    LuaValue(const char* value) : content(std::string(value)) {}
    LuaValue(std::string value) : content(std::move(value)) {}
    LuaValue(List value) : content(std::move(value)) {}
    LuaValue(Table value) : content(std::move(value)) {}
    LuaValue(Reference value) : content(std::move(value)) {}

    std::variant<std::monostate, bool, double, std::string, List, Table, Reference> content;
};

void pushValueToLua(lua_State* L, const LuaValue& value);

}  // namespace engine
