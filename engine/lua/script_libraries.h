#pragma once

struct lua_State;

namespace engine::lua {

/// Opens Lua's standard libraries for scripts that may have come with a download:
/// - Every function that names a file works inside writableFolder(): relative names begin there, and any other name
///   fails as a file does that nobody may open. `dofile` and `loadfile` also find what readFile does.
/// - `require "a.b"` reads the file a/b.lua through readFile.
/// - There is no os.execute, os.exit, io.popen or package.loadlib, and os.getenv knows no variable.
void openScriptLibraries(lua_State* L);

}  // namespace engine::lua
