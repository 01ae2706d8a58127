/*
 * Runs Lua files and calls Lua functions in the engine's default state, with arguments given as
 * values or as typed parameter groups. Each call borrows the stack, pushes the function and its
 * arguments, runs them protected and copies the results out before the stack is put back.
 * Parameters are turned by their type name: strings and ints here, other types through the table
 * of bound types.
 */
#include "Classes/script/kx_lua_support.h"

#include <cstring>

#include "Classes/script/binding/bound_types.h"
#include "engine/base/log.h"
#include "engine/lua/lua_class.h"
#include "engine/lua/lua_engine.h"

namespace {

/// The default state, whose stack is put back at the end.
class BorrowedStack {
  public:
    BorrowedStack() = default;
    // A copy would put the stack back a second time, perhaps below values still in use.
    BorrowedStack(const BorrowedStack&) = delete;
    BorrowedStack& operator=(const BorrowedStack&) = delete;
    // Runs on each way out, so early returns need no cleaning up. Results must be copied out
    // before it.
    ~BorrowedStack() { lua_settop(L, top_); }

    /// Without metamethods, which could raise an error here.
    void pushField(int table, const char* name) const {
        // The table needs an absolute or pseudo index, because the name pushed here would shift a
        // negative one. The raw read then replaces the name with the value, or with nil if there
        // is none.
        lua_pushstring(L, name);
        lua_rawget(L, table);
    }

    // Must stay declared before top_, whose initial value is read from this state.
    lua_State* const L = engine::LuaEngine::defaultEngine()->state();

  private:
    const int top_ = lua_gettop(L);
};

bool callProtected(lua_State* L, const char* function, int arguments, int results) {
    // On success the results replace function and arguments; on failure a single error value does.
    if (lua_pcall(L, arguments, results, 0) == 0) return true;
    const char* const error = lua_tostring(L, -1);
    engine::logError("call function(%s) error(%s).", function, error ? error : "");
    return false;
}

}  // namespace

KXLuaSupport* KXLuaSupport::shareSupport() {
    static KXLuaSupport support;
    return &support;
}

std::optional<std::string> KXLuaSupport::callLuaFunction(const char* file, const char* function,
                                                         const std::vector<engine::LuaValue>& values) {
    // The file is run before each call, so its top-level code takes effect again each time.
    if (!loadLuaFile(file)) return {};
    const BorrowedStack stack;
    stack.pushField(LUA_GLOBALSINDEX, function);
    for (const engine::LuaValue& value : values) engine::pushValueToLua(stack.L, value);
    // A missing function is pushed as nil, so the protected call fails and is logged. A number as
    // result passes lua_isstring and comes back as text.
    if (!callProtected(stack.L, function, static_cast<int>(values.size()), 1) || !lua_isstring(stack.L, -1)) return {};
    return engine::lua::read<std::string>(stack.L, -1);
}

// Despite the name it takes a path, not Lua code.
bool KXLuaSupport::loadLuaString(const char* path) { return loadLuaFile(path); }

bool KXLuaSupport::loadLuaFile(const char* path) { return engine::LuaEngine::defaultEngine()->executeFile(path); }

bool KXLuaSupport::callLuaByLuaParam(const char* function, ParamGroup& in, ParamGroup& out) {
    const BorrowedStack stack;
    stack.pushField(LUA_GLOBALSINDEX, function);
    return callOnTop(stack.L, function, in, out);
}

bool KXLuaSupport::callLuaByLuaParam(const char* table, const char* function, ParamGroup& in, ParamGroup& out) {
    const BorrowedStack stack;
    stack.pushField(LUA_GLOBALSINDEX, table);
    if (!lua_istable(stack.L, -1)) {
        engine::logError("[LUA ERROR] name %s does not represent a Lua table", table);
        return false;
    }
    stack.pushField(lua_gettop(stack.L), function);
    // A missing function in the table gives false without a log entry, unlike a missing global
    // one, which fails in the protected call.
    return lua_isfunction(stack.L, -1) && callOnTop(stack.L, function, in, out);
}

bool KXLuaSupport::callOnTop(lua_State* L, const char* function, ParamGroup& in, ParamGroup& out) {
    // The function lies on top now, and the first result will take its place. With the function at
    // index 3, two results land at 3 and 4.
    const int firstResult = lua_gettop(L);
    if (!lua_checkstack(L, in.getParamCount() + out.getParamCount() + LUA_MINSTACK)) return false;
    for (int i = 0; i < in.getParamCount(); ++i) pushLuaData(L, in.getParamByIndex(i));
    if (!callProtected(L, function, in.getParamCount(), out.getParamCount())) return false;
    for (int i = out.getParamCount() - 1; i >= 0; --i) popLuaData(L, out.getParamByIndex(i), firstResult + i);
    return true;
}

// Gives false only for a null parameter, and then pushes nothing. A null string becomes nil, and
// so does a type that isn't known.
bool KXLuaSupport::pushLuaData(lua_State* L, ParamData* param) {
    if (!param) return false;
    void* const storage = param->getParam();
    if (param->compareType("string"))
        lua_pushstring(L, static_cast<const char*>(storage));
    else if (param->compareType("int") && storage)
        lua_pushnumber(L, *static_cast<const s32*>(storage));
    else if (const BoundType* const type = findBoundType(param->getType()))
        type->push(L, storage);
    else
        lua_pushnil(L);
    return true;
}

// A result of the wrong type, or an empty string, leaves the parameter as it was, and the answer
// is still true.
bool KXLuaSupport::popLuaData(lua_State* L, ParamData* param, int index) {
    if (!param) return false;
    if (param->compareType("string")) {
        std::size_t size = 0;
        const char* const text = lua_tolstring(L, index, &size);
        // The size doesn't count the closing zero.
        if (size > 0) param->setData(text, static_cast<int>(size));
    } else if (param->compareType("int")) {
        const auto number = engine::lua::read<s32>(L, index);
        if (lua_isnumber(L, index)) param->setData(&number, sizeof number);
    } else if (const BoundType* const type = findBoundType(param->getType()); type && type->plainSize > 0) {
        // Only bound types with a plain size are copied back; for others the result is ignored.
        if (const void* const value = type->addressAt(L, index)) param->setData(value, type->plainSize);
    }
    return true;
}
