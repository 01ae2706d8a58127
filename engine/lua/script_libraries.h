#pragma once

#include <string>
#include <string_view>

struct lua_State;

namespace engine::lua {

/// Opens Lua's standard libraries for scripts that may have come with a download:
/// - Every function that names a file works inside writableFolder(): relative names begin there, and any other name
///   fails as a file does that nobody may open. `dofile` and `loadfile` also find what readFile does.
/// - `require "a.b"` reads the file a/b.lua through readFile.
/// - There is no os.execute, os.exit, io.popen or package.loadlib, and os.getenv knows no variable.
/// - Whatever loads a script loads it as loadScriptText does, and of the debug library only `traceback` is left:
/// nothing
///   gets around Lua's types.
void openScriptLibraries(lua_State* L);

/// Pushes a script as a function, or why there is none. A UTF-8 mark in front of it is passed over. Precompiled code is
/// refused: Lua runs it unchecked.
[[nodiscard]] bool loadScriptText(lua_State* L, std::string_view text, const std::string& chunkName);

}  // namespace engine::lua
