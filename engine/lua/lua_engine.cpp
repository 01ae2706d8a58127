#include "engine/lua/lua_engine.h"

#include <tolua++.h>

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/files/package.h"
#include "engine/lua/class_views.h"
#include "engine/lua/lua_types.h"
#include "engine/lua/lua_value.h"
#include "engine/lua/script_libraries.h"

namespace engine {
namespace {

std::vector<LuaEngine::Module>& modules() {
    static std::vector<LuaEngine::Module> all;
    return all;
}

void pushGlobal(lua_State* L, const char* name) {  // without metamethods, which could raise an error here
    lua_pushstring(L, name);
    lua_rawget(L, LUA_GLOBALSINDEX);
}

/// False, and nothing pushed, when they have none.
bool pushScriptsTracer(lua_State* L) {
    pushGlobal(L, "__G__TRACKBACK__");
    if (lua_isfunction(L, -1)) return true;
    lua_pop(L, 1);
    return false;
}

/// The error function of all calls. It looks for that of the scripts only when there is an error.
int traceError(lua_State* L) {
    if (pushScriptsTracer(L)) {
        lua_insert(L, 1);
        lua_call(L, 1, 1);
    }
    return 1;
}

std::string textAt(lua_State* L, int index) {
    std::size_t size = 0;
    const char* text = lua_tolstring(L, index, &size);
    return text ? std::string(text, size) : std::string("an error without a text");
}

/// Shows the error on top and pops it. A script that fails every frame gets one box: a box takes all taps, and so the
/// player would never get past the next one.
void showError(lua_State* L) {
    static std::string shown;
    const std::string text = textAt(L, -1);
    lua_pop(L, 1);
    if (std::exchange(shown, text) != text) messageBox(text, "LUA ERROR");
}

int openLibraries(lua_State* L) {
    lua::openScriptLibraries(L);
    lua::openBasicTypes(L);
    for (const LuaEngine::Module open : modules()) {
        open(L);
        lua_settop(L, 0);
    }
    lua::hideClassTables(L);
    return 0;
}

struct Pusher {
    lua_State* L;
    void operator()(std::monostate) const { lua_pushnil(L); }
    void operator()(bool value) const { lua_pushboolean(L, value); }
    void operator()(double value) const { lua_pushnumber(L, value); }
    void operator()(const std::string& value) const { lua_pushlstring(L, value.data(), value.size()); }
};

}  // namespace

void pushValueToLua(lua_State* L, const LuaValue& value) {
    lua_checkstack(L, 1);
    std::visit(Pusher{L}, value.content);
}

/// The Lua state. Calls hold it, so that an engine may go while its script runs.
class LuaEngine::State : public Object {
  public:
    State() : L_(luaL_newstate()) {
        lua::openState(L_);
        lua_pushcfunction(L_, traceError);
        tracer_ = luaL_ref(L_, LUA_REGISTRYINDEX);
        if (lua_cpcall(L_, openLibraries, nullptr) != 0) fail();
        open().push_back(this);
    }
    ~State() override {
        std::erase(open(), this);
        lua::closeState(L_);
        lua_close(L_);
    }
    State(const State&) = delete;
    State& operator=(const State&) = delete;

    /// The one that keeps a script's function; null when it has been released.
    [[nodiscard]] static Ref<State> thatKeeps(int handle) {
        const auto keeper = std::ranges::find_if(open(), [handle](const State* state) {
            const bool known = lua::pushFunction(state->L_, handle);
            if (known) lua_pop(state->L_, 1);
            return known;
        });
        return keeper == open().end() ? nullptr : Ref<State>(*keeper);
    }

    [[nodiscard]] lua_State* get() const { return L_; }

    void pushTracer() const { lua_rawgeti(L_, LUA_REGISTRYINDEX, tracer_); }
    /// Runs the script on top, and pops it.
    bool run() {
        const int script = lua_gettop(L_);
        pushTracer();
        lua_insert(L_, script);
        const bool done = call(0, script) || failTraced();
        lua_settop(L_, script - 1);
        return done;
    }
    /// Calls the function below its arguments. One result is on top then, or the text of the error.
    bool call(int argumentCount, int errorFunction) { return lua_pcall(L_, argumentCount, 1, errorFunction) == 0; }
    /// After a call with the tracer: what the scripts have heard themselves doesn't go to the log.
    bool failTraced() {
        if (!pushScriptsTracer(L_)) return fail();
        lua_pop(L_, 1);
        showError(L_);
        return false;
    }
    bool fail() {
        logError("[LUA ERROR] %s", textAt(L_, -1).c_str());
        showError(L_);
        return false;
    }
    /// Pops the result of a call.
    int takeNumber() {
        const int number = lua_isboolean(L_, -1) ? lua_toboolean(L_, -1) : static_cast<int>(lua_tointeger(L_, -1));
        lua_pop(L_, 1);
        return number;
    }

    int callGlobal(const std::string& name, const std::vector<LuaValue>& arguments) {
        pushGlobal(L_, name.c_str());
        if (!lua_isfunction(L_, -1)) {
            lua_pop(L_, 1);
            logError("[LUA ERROR] name '%s' does not represent a Lua function", name.c_str());
            return 0;
        }
        for (const LuaValue& argument : arguments) pushValueToLua(L_, argument);
        if (call(static_cast<int>(arguments.size()), 0)) return takeNumber();
        logError("[LUA ERROR] %s", textAt(L_, -1).c_str());
        lua_pop(L_, 1);
        return 0;
    }

  private:
    static std::vector<State*>& open() {
        static std::vector<State*> states;
        return states;
    }

    lua_State* L_;
    int tracer_ = 0;  // in the registry
};

LuaEngine::LuaEngine() : state_(Ref<State>::adopt(new State)) {}

LuaEngine::~LuaEngine() = default;

LuaEngine* LuaEngine::defaultEngine() {
    static auto* const engine = new LuaEngine;
    return engine;
}

void LuaEngine::addModule(Module open) { modules().push_back(open); }

lua_State* LuaEngine::state() const { return state_->get(); }

bool LuaEngine::executeString(const std::string& text, const std::string& chunkName) {
    const Ref<State> state = state_;
    return lua::loadScriptText(state->get(), text, "@" + chunkName) ? state->run() : state->fail();
}

bool LuaEngine::executeFile(const std::string& name) {
    const std::optional<Bytes> text = readFile(name);
    if (!text) logError("[LUA ERROR] can't read the script %s", name.c_str());
    return text && executeString(std::string(text->begin(), text->end()), name);
}

int LuaEngine::compile(const std::string& text, const std::string& chunkName) {
    lua_State* const L = state();
    if (!lua::loadScriptText(L, text, "@" + chunkName)) return state_->fail();
    const int handle = keepLuaFunction(L, lua_gettop(L)).handle;
    lua_pop(L, 1);
    return handle;
}

bool LuaEngine::tell(int handle, std::initializer_list<LuaArgument> arguments) {
    const Ref<State> state = handle == 0 ? nullptr : State::thatKeeps(handle);
    if (!state) return true;
    lua_State* const L = state->get();
    const int count = static_cast<int>(arguments.size());
    const int top = lua_gettop(L);
    bool done = true;
    lua_checkstack(L, count + 2);
    state->pushTracer();
    if (lua::pushFunction(L, handle)) {
        for (const LuaArgument& argument : arguments) {
            if (argument.isText)
                lua_pushlstring(L, argument.text.data(), argument.text.size());
            else
                lua_pushnumber(L, argument.number);
        }
        done = state->call(count, top + 1) || state->failTraced();
    }
    lua_settop(L, top);
    return done;
}

int LuaEngine::executeFunction_(const std::string& name, int a, int b, int c) {
    std::vector<LuaValue> arguments;
    for (const int number : {a, b, c})
        if (number >= 0) arguments.emplace_back(number);
    const Ref<State> state = state_;
    return state->callGlobal(name, arguments);
}

int LuaEngine::executeFunction_(const std::string& name, const std::string& text) {
    const Ref<State> state = state_;
    return state->callGlobal(name, {text});
}

}  // namespace engine
