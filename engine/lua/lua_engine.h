#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/base/object.h"

struct lua_State;

namespace engine {

/// A number or a text of an event. It doesn't hold the text.
struct LuaArgument {
    LuaArgument(double value) : number(value) {}
    LuaArgument(std::string_view value) : text(value), isText(true) {}
    LuaArgument(const std::string& value) : text(value), isText(true) {}
    LuaArgument(const char* value) : text(value), isText(true) {}

    double number = 0;
    std::string_view text;
    bool isText = false;
};

/// Runs scripts in a Lua state of its own. Calls nest: a script may call native code that calls the same engine again.
/// An engine may even be destroyed from inside its own script; the state then closes after the call. GL thread only.
///
/// A script's error never reaches the caller. It goes to the log as "[LUA ERROR] ..." and into a message box titled
/// "LUA ERROR"; when the scripts define the global function __G__TRACKBACK__, that one hears the error instead of the
/// log and its result is the text of the box.
class LuaEngine {
  public:
    /// A state with the standard libraries (see script_libraries.h), this layer's types and every added module.
    LuaEngine();
    ~LuaEngine();
    LuaEngine(const LuaEngine&) = delete;
    LuaEngine& operator=(const LuaEngine&) = delete;

    /// The one that most scripts run in, made on first use. It lives until the process ends.
    [[nodiscard]] static LuaEngine* defaultEngine();

    /// Opens a module of a layer above in every state made from now on, in the order of adding.
    using Module = int (*)(lua_State*);
    static void addModule(Module open);

    [[nodiscard]] lua_State* state() const;

    // Running whole scripts; true when they ran to their end.
    bool executeString(const std::string& text, const std::string& chunkName);
    bool executeFile(const std::string& name);  // through readFile
    /// A script as a function, which runs it with each call. 0 when it doesn't compile; see releaseLuaFunction.
    [[nodiscard]] int compile(const std::string& text, const std::string& chunkName);

    /// Calls a function that a script has handed over (see LuaFunction), in the state that keeps it, whichever
    /// engine's that is. Handle 0 is nobody. False when the function has failed. Events come many times a frame:
    /// nothing is allocated.
    static bool tell(int handle, std::initializer_list<LuaArgument> arguments);

    /// Calls a global function with those numbers that are not negative and returns its result as a number. 0 when
    /// the function is missing or fails; that only goes to the log.
    int executeFunction_(const std::string& name, int a = -1, int b = -1, int c = -1);
    int executeFunction_(const std::string& name, const std::string& text);

  private:
    class State;
    Ref<State> state_;
};

}  // namespace engine
