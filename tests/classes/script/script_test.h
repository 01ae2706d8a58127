#pragma once

#include <lua.hpp>

#include "tests/classes/world/world_test.h"

/// The meadow with a script that notes what it hears. It has the globals `world` and `events`.
class ScriptTest : public WorldTest {
  protected:
    ScriptTest() {
        lua("world = GameScene:getInstance():getGameWorld(); events = YQEventManager:getEventManager(); heard = {} "
            "function note(name) if name ~= 'doLogic' then heard[#heard + 1] = name end end world:setHandle(note)");
    }

    /// What the statements return, as a text; or their error.
    static std::string lua(const std::string& statements) {
        lua_State* const L = engine::LuaEngine::defaultEngine()->state();
        const int top = lua_gettop(L);
        lua_getglobal(L, "tostring");
        if (luaL_loadstring(L, statements.c_str()) == 0) lua_pcall(L, 0, 1, 0);
        lua_call(L, 1, 1);
        std::string answer = lua_tostring(L, -1);
        lua_settop(L, top);
        return answer;
    }
    static bool fails(const std::string& statements, const std::string& with) {
        return lua(statements).find(with) != std::string::npos;
    }
    static std::string takeHeard() { return lua("local all = table.concat(heard, ' '); heard = {}; return all"); }
};
