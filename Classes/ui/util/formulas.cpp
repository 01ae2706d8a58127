/*
 * Runs Lua scripts from compiled handles that are kept by path. Both entry points go through
 * compiledScript, which drops the handles when new files have come; callFormula then calls a
 * global function by name.
 */
#include "Classes/ui/util/formulas.h"

#include <map>
#include <utility>

#include "Classes/ui/util/kx_util_ext.h"
#include "engine/lua/lua_engine.h"
#include "engine/lua/lua_types.h"
#include "kxtek/files/load_data.h"

namespace {

int compiledScript(const std::string& path) {
    static std::map<std::string, int> handles;
    static int patchedFiles = 0;
    // The map is emptied before the handles are released, so no path can lead to a released one.
    if (newFilesHaveCome(patchedFiles))
        for (const auto& entry : std::exchange(handles, {})) engine::releaseLuaFunction(entry.second);
    const auto [place, isNew] = handles.try_emplace(path);
    if (isNew)
        place->second =
            engine::LuaEngine::defaultEngine()->compile(KXUtilExt::getInstance()->loadStringData(path), path);
    return place->second;
}

}  // namespace

int callFormula(const std::string& script, const std::string& function, int a, int b, int c) {
    // Runs the script on each call, so its top level is executed again before the function is.
    runFormulas(script);
    return engine::LuaEngine::defaultEngine()->executeFunction_(function, a, b, c);
}

void runFormulas(const std::string& script) { engine::LuaEngine::tell(compiledScript(script), {}); }
