// Fifty offline monsters ask their script, beside as many bare calls of the same function.
#include <lua.hpp>

#include "Classes/app/game_scene.h"
#include "Classes/script/prologue/single_data.h"
#include "Classes/world/game_world.h"
#include "bench/classes/measured_game.h"
#include "engine/lua/lua_engine.h"

namespace {

constexpr int kOfflineMonsters = 50;
constexpr int kAskingRounds = 50;

template <class Work>
double nanosecondsARound(Work work) {
    // The mean of one whole round over the monsters, in microseconds, times 1000 for nanoseconds.
    return leastOf(100, [&] { return meanMicroseconds(kAskingRounds, work); }) * 1000;
}

Figures measureOfflineMonsters() {
    SingleData data;
    for (int serial = 0; serial < kOfflineMonsters; ++serial) data.single_addMonster(serial, 1, 1400 + serial, 860, 2);
    const auto updateAll = [monsters = data.getMonsterList()] {
        for (SingleMonster* const monster : monsters) monster->update(0.05f);
    };
    GameScene::getInstance()->getGameWorld()->setHandle(0);
    // The updates with no handler set, subtracted below so that only the asking remains.
    const double unasked = nanosecondsARound(updateAll);

    engine::LuaEngine& lua = *engine::LuaEngine::defaultEngine();
    // The handler does next to nothing, so the figure is the cost of asking and not of a script's
    // work.
    lua.executeString(
        "local sum = 0 function handler(name, state, seconds) sum = sum + state end "
        "GameScene:getInstance():getGameWorld():setHandle(handler)",
        "bench");
    const double asking = nanosecondsARound(updateAll) - unasked;

    lua_State* const L = lua.state();
    lua_getglobal(L, "handler");
    const double bare = nanosecondsARound([L] {
        // 100 calls, two for each monster.
        for (int call = 0; call < 2 * kOfflineMonsters; ++call) {
            // `lua_pcall` takes the function and its arguments off the stack, so each call gets a
            // copy and the original stays for the next.
            lua_pushvalue(L, -1);
            lua_pushliteral(L, "monster_doAI");
            lua_pushnumber(L, 1);
            lua_pushnumber(L, 0.05);
            lua_pcall(L, 3, 0, 0);
        }
    });
    // Takes the original off too, which leaves the stack as it was.
    lua_pop(L, 1);

    Figures figures;
    figures["asking_ns"] = asking;
    figures["asking_ratio"] = asking / bare;
    return figures;
}

const MeasuredGame kMeasuredPrologue("offlineMonsters", measureOfflineMonsters);

}  // namespace
