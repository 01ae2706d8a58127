// What scripts cost in the running game, in nanoseconds: events, formulas and bound calls, each beside bare Lua.
#include <lua.hpp>

#include "Classes/app/game_scene.h"
#include "Classes/script/function_targets.h"
#include "Classes/script/guide/color_mask.h"
#include "Classes/ui/util/formulas.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/yq_event_manager.h"
#include "bench/classes/measured_game.h"
#include "bench/support/allocations.h"

namespace {

constexpr int kScriptCalls = 200'000;

// Gives the lowest of five means, each over `times` runs of the work. The factor 1000 turns
// microseconds into nanoseconds.
template <class Work>
double nanosecondsEach(Work work, int times = kScriptCalls) {
    return leastOf(5, [&] { return meanMicroseconds(times, work); }) * 1000;
}

// Needs the global "handler" that measureScripts defines, in the same Lua state. The function is
// pushed once and stays on top of the stack through all three comparisons, until lua_pop takes it
// off.
void measureEvents(Figures& figures, GameWorld& world, lua_State* L) {
    YQEventManager& events = *YQEventManager::getEventManager();
    events.addEvent(1);
    FunctionTargets& targets = world.part<FunctionTargets>();
    User* const hero = world.getUser();
    lua_getglobal(L, "handler");
    std::size_t allocated = 0;
    // Counts allocations in 200,000 calls before the timing starts, so those of the bare Lua call
    // stay out of the sum. The sum runs over all three kinds of event, which makes 600,000 calls.
    const auto besideBareCall = [&](auto event) {
        const std::size_t before = allocations();
        for (int i = 0; i < kScriptCalls; ++i) event();
        allocated += allocations() - before;
        return compareWork(50, kScriptCalls / 20, event, [L] {
            // lua_pcall takes the function and its two arguments off the stack, so every call
            // needs a fresh copy of the handler. The one below it remains for the next call.
            lua_pushvalue(L, -1);
            lua_pushliteral(L, "doLogic");
            lua_pushnumber(L, 0.016);
            lua_pcall(L, 2, 0, 0);
        });
    };

    const Comparison event = besideBareCall([&] { world.excuteFunction("doLogic", 0.016f); });
    const Comparison dungeon = besideBareCall([&] { events.doLogic(0.016f); });
    const Comparison unit = besideBareCall([&] { targets.excuteSingleFunction("monster_doAI", 1, 0.05f, hero, hero); });
    lua_pop(L, 1);
    figures["event_allocations"] = static_cast<double>(allocated);
    figures["pcall_ns"] = event.yardstick * 1000;
    figures["event_ratio"] = event.ratio();
    figures["dungeon_frame_ratio"] = dungeon.ratio();
    figures["unit_event_ratio"] = unit.ratio();
}

int answerFalse(lua_State* L) {
    lua_pushboolean(L, 0);
    return 1;
}

void measureCalls(Figures& figures, lua_State* L) {
    lua_register(L, "plain", answerFalse);
    // Puts the loop into the Lua text, so that the text is compiled once for 200,000 calls and its
    // share in each is tiny. The world is held in a local, which spares a look-up of the global in
    // each turn. The work runs once per measurement, hence the division by the number of calls.
    const auto loop = [L](const std::string& call) {
        const std::string text = "local w = world for i = 1, " + std::to_string(kScriptCalls) + " do " + call + " end";
        return nanosecondsEach([&] { static_cast<void>(luaL_dostring(L, text.c_str())); }, 1) / kScriptCalls;
    };
    figures["plain_call_ns"] = loop("plain(w, i)");
    figures["bound_call_ns"] = loop("w:isPlotPlayed(i)");
    figures["new_state_ns"] = nanosecondsEach([] { engine::LuaEngine(); }, 50);

    // Leaves the compiled chunk on the stack. Each run below copies it and defines scriptVersion
    // again, so running is measured without compiling; lua_pop then removes the chunk.
    luaL_loadstring(L, "function scriptVersion() return 1 end");
    figures["chunk_pcall_ns"] = nanosecondsEach([L] {
        lua_pushvalue(L, -1);
        lua_pcall(L, 0, 0, 0);
    });
    lua_pop(L, 1);
    const std::string script = "lua/main.lua";
    figures["formula_ns"] = nanosecondsEach([&] { callFormula(script, "scriptVersion", 1, 2); });
}

Figures measureScripts() {
    engine::LuaEngine& lua = *engine::LuaEngine::defaultEngine();
    // Has to run before both measurements: measureEvents fetches "handler" and the loops of
    // measureCalls read "world". The sum is a local that the handler keeps between calls.
    lua.executeString(
        "local sum = 0 function handler(name, value) sum = sum + value end "
        "world = GameScene:getInstance():getGameWorld() "
        "world:setHandle(handler) YQEventManager:setHandle(handler)",
        "bench");
    Figures figures;
    measureEvents(figures, *GameScene::getInstance()->getGameWorld(), lua.state());
    measureCalls(figures, lua.state());

    const engine::Ref<ColorMask> mask = ColorMask::node();
    figures["changed_mask_ns"] = nanosecondsEach([&] {
        // Without this the areas of earlier rounds would still be there; each round is to work
        // with just three.
        mask->clearHoles();
        for (const float x : {10.0f, 300.0f, 600.0f}) mask->addToTouchArea({x, x / 2, 80, 80});
        benchmark::DoNotOptimize(mask->darkAreas().size());
    });
    return figures;
}

const MeasuredGame kMeasuredScripts("scripts", measureScripts);

}  // namespace
