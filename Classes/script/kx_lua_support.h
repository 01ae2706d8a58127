#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/script/param_group.h"
#include "engine/lua/lua_value.h"

struct lua_State;

/// Calls functions of the default Lua state with typed values. A failure is a result, with a line in the log; the stack
/// stays as it was. GL thread. Only kept: nothing in the game uses it.
class KXLuaSupport {
  public:
    [[nodiscard]] static KXLuaSupport* shareSupport();

    /// Runs the file and then its global function. Nothing when that fails, or answers neither a text nor a number.
    std::optional<std::string> callLuaFunction(const char* file, const char* function,
                                               const std::vector<engine::LuaValue>& values = {"TestString", 23, true});
    // Both run a file; true when it ran to its end.
    bool loadLuaString(const char* path);
    bool loadLuaFile(const char* path);

    // A global function, or one in a global table. A result of another kind than its entry leaves that as it is.
    bool callLuaByLuaParam(const char* function, ParamGroup& in, ParamGroup& out);
    bool callLuaByLuaParam(const char* table, const char* function, ParamGroup& in, ParamGroup& out);

    // False for null.
    bool pushLuaData(lua_State* L, ParamData* param);  // nil for a type that Lua doesn't know
    /// A text comes without its terminator. Of classes only plain values are copied: points, sizes, ids and records.
    bool popLuaData(lua_State* L, ParamData* param, int index);

  private:
    KXLuaSupport() = default;
    bool callOnTop(lua_State* L, const char* function, ParamGroup& in, ParamGroup& out);
};
