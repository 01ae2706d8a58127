#include "engine/lua/script_libraries.h"

#include <tolua++.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/files/package.h"

extern "C" {
#include <lualib.h>
}

namespace fs = std::filesystem;

// Lua's errors jump over destructors: a function that raises one holds no C++ object while it does.

namespace engine::lua {
namespace {

/// The real path of a file in the writable folder, which need not exist yet. Empty, with the reason in errno, when the
/// name leads anywhere else.
std::string pathOf(const char* name) {
    std::error_code failure;
    const fs::path folder = fs::canonical(writableFolder(), failure);
    const fs::path wanted = (folder / name).lexically_normal();
    fs::path path = fs::canonical(wanted.parent_path(), failure) / wanted.filename();
    if (!failure && fs::is_symlink(fs::symlink_status(path))) path = fs::canonical(path, failure);
    const std::string inside = folder.string() + "/";
    const bool isInside = path.string().starts_with(inside) && path.string() != inside;
    errno = failure ? failure.value() : EACCES;
    return !failure && isInside ? path.string() : std::string();
}

/// How the standard libraries report a failure: nil, a text and the number in errno.
int reportFailure(lua_State* L, const char* name) {
    const int reason = errno;
    lua_pushnil(L);
    lua_pushfstring(L, "%s: %s", name, std::strerror(reason));
    lua_pushinteger(L, reason);
    return 3;
}

int report(lua_State* L, bool done, const char* name) {
    if (!done) return reportFailure(L, name);
    lua_pushboolean(L, true);
    return 1;
}

/// An open file as Lua's own functions know it. They close it by the environment of the function that made it.
std::FILE*& pushFile(lua_State* L) {
    auto** const file = static_cast<std::FILE**>(lua_newuserdata(L, sizeof(std::FILE*)));
    *file = nullptr;
    luaL_getmetatable(L, LUA_FILEHANDLE);
    lua_setmetatable(L, -2);
    return *file;
}

bool pushOpened(lua_State* L, const char* name, const char* mode) {
    std::FILE*& file = pushFile(L);
    const std::string path = pathOf(name);
    if (!path.empty()) file = std::fopen(path.c_str(), mode);
    return file != nullptr;
}

void pushOpenedOrRaise(lua_State* L, const char* name, const char* mode) {
    if (pushOpened(L, name, mode)) return;
    reportFailure(L, name);
    luaL_argerror(L, 1, lua_tostring(L, -2));
}

int openFile(lua_State* L) {
    const char* const name = luaL_checkstring(L, 1);
    return pushOpened(L, name, luaL_optstring(L, 2, "r")) ? 1 : reportFailure(L, name);
}

// Where Lua's own functions keep the files that io.read and io.write use.
constexpr int kInput = 1;
constexpr int kOutput = 2;

int chooseStream(lua_State* L, int stream, const char* mode) {
    if (!lua_isnoneornil(L, 1)) {
        if (const char* const name = lua_tostring(L, 1)) {
            pushOpenedOrRaise(L, name, mode);
        } else {
            luaL_checkudata(L, 1, LUA_FILEHANDLE);
            lua_pushvalue(L, 1);
        }
        lua_rawseti(L, LUA_ENVIRONINDEX, stream);
    }
    lua_rawgeti(L, LUA_ENVIRONINDEX, stream);
    return 1;
}
int chooseInput(lua_State* L) { return chooseStream(L, kInput, "r"); }
int chooseOutput(lua_State* L) { return chooseStream(L, kOutput, "w"); }

int readLines(lua_State* L) {
    if (lua_isnoneornil(L, 1))
        lua_rawgeti(L, LUA_ENVIRONINDEX, kInput);
    else
        pushOpenedOrRaise(L, luaL_checkstring(L, 1), "r");
    lua_getfield(L, -1, "lines");
    lua_insert(L, -2);
    lua_call(L, 1, 1);
    return 1;
}

/// Makes an empty file of a new name. -1 when it can't.
int makeTemporary(std::string& path) {
    path = writableFolder() + "lua_XXXXXX";
    return mkstemp(path.data());
}

int openTemporary(lua_State* L) {
    std::FILE*& file = pushFile(L);
    {
        std::string path;
        const int descriptor = makeTemporary(path);
        if (descriptor >= 0) {
            file = fdopen(descriptor, "w+b");
            unlink(path.c_str());  // it lives on until it is closed
        }
    }
    return file ? 1 : reportFailure(L, "tmpfile");
}

int nameTemporary(lua_State* L) {
    {
        std::string path;
        const int descriptor = makeTemporary(path);
        if (descriptor >= 0) {
            close(descriptor);
            lua_pushstring(L, path.substr(path.rfind('/') + 1).c_str());
            return 1;
        }
    }
    return luaL_error(L, "unable to generate a unique filename");
}

bool removeAt(const std::string& path) { return !path.empty() && std::remove(path.c_str()) == 0; }

int removeFile(lua_State* L) {
    const char* const name = luaL_checkstring(L, 1);
    return report(L, removeAt(pathOf(name)), name);
}

bool renameInside(const char* from, const char* to) {
    const std::string source = pathOf(from);
    const std::string target = source.empty() ? source : pathOf(to);
    return !target.empty() && std::rename(source.c_str(), target.c_str()) == 0;
}

int renameFile(lua_State* L) {
    const char* const from = luaL_checkstring(L, 1);
    const char* const to = luaL_checkstring(L, 2);
    return report(L, renameInside(from, to), from);
}

int knowNoVariable(lua_State* L) {
    lua_pushnil(L);
    return 1;
}

std::optional<Bytes> readScript(const char* name) {
    const std::string path = pathOf(name);
    std::error_code failure;
    if (path.empty() || !fs::is_regular_file(path, failure)) return readFile(name);
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return std::nullopt;
    Bytes text(fs::file_size(path, failure));
    text.resize(std::fread(text.data(), 1, text.size(), file.get()));
    return text;
}

/// Pushes the script as a function, or why there is none.
bool pushScript(lua_State* L, const std::string& name, const std::optional<Bytes>& text) {
    if (text) return loadScriptText(L, {reinterpret_cast<const char*>(text->data()), text->size()}, "@" + name);
    lua_pushfstring(L, "cannot open %s", name.c_str());
    return false;
}

/// The function on top, or nil and the error there.
int returnLoaded(lua_State* L, bool loaded) {
    if (loaded) return 1;
    lua_pushnil(L);
    lua_insert(L, -2);
    return 2;
}

int loadScript(lua_State* L) {
    const char* const name = luaL_checkstring(L, 1);
    return returnLoaded(L, pushScript(L, name, readScript(name)));
}

int loadText(lua_State* L) {
    std::size_t size = 0;
    const char* const text = luaL_checklstring(L, 1, &size);
    const char* const name = luaL_optstring(L, 2, text);
    return returnLoaded(L, loadScriptText(L, {text, size}, name));
}

/// `load`: a function gives the text piece by piece, up to an empty one or nil.
int loadPieces(lua_State* L) {
    luaL_checktype(L, 1, LUA_TFUNCTION);
    const char* const name = luaL_optstring(L, 2, "=(load)");
    luaL_Buffer text;
    luaL_buffinit(L, &text);
    while (true) {
        lua_pushvalue(L, 1);
        if (lua_pcall(L, 0, 1, 0) != 0) return returnLoaded(L, /*loaded=*/false);
        if (lua_isnil(L, -1) || lua_objlen(L, -1) == 0) break;
        if (!lua_isstring(L, -1)) return luaL_error(L, "reader function must return a string");
        luaL_addvalue(&text);
    }
    lua_pop(L, 1);
    luaL_pushresult(&text);
    std::size_t size = 0;
    const char* const whole = lua_tolstring(L, -1, &size);
    return returnLoaded(L, loadScriptText(L, {whole, size}, name));
}

int runScript(lua_State* L) {
    const char* const name = luaL_checkstring(L, 1);
    if (!pushScript(L, name, readScript(name))) return lua_error(L);
    const int below = lua_gettop(L) - 1;
    lua_call(L, 0, LUA_MULTRET);
    return lua_gettop(L) - below;
}

/// For require: the chunk, or the text that it adds to its error.
int loadModule(lua_State* L) {
    std::string file = luaL_checkstring(L, 1);
    std::replace(file.begin(), file.end(), '.', '/');
    file += ".lua";
    const std::optional<Bytes> text = readFile(file);
    if (text)
        pushScript(L, file, text);
    else
        lua_pushfstring(L, "\n\tno file '%s'", file.c_str());
    return 1;
}

/// The loaders for native libraries go.
void replaceLoaders(lua_State* L) {
    lua_getglobal(L, "package");
    lua_getfield(L, -1, "loaders");
    const int count = static_cast<int>(lua_objlen(L, -1));
    lua_pushcfunction(L, loadModule);
    lua_rawseti(L, -2, 2);  // behind the one for package.preload
    for (int i = count; i > 2; --i) {
        lua_pushnil(L);
        lua_rawseti(L, -2, i);
    }
    lua_pop(L, 2);
}

void leaveOnlyTraceback(lua_State* L) {
    lua_getglobal(L, "debug");
    for (lua_pushnil(L); lua_next(L, -2) != 0;) {
        lua_pop(L, 1);
        if (std::string_view(lua_tostring(L, -1)) == "traceback") continue;
        lua_pushvalue(L, -1);
        lua_pushnil(L);
        lua_rawset(L, -4);
    }
    lua_pop(L, 1);
}

struct Replacement {
    const char* library;
    const char* name;
    lua_CFunction function;  // null: scripts have no such function
};
constexpr Replacement kReplacements[] = {
    {"_G", "dofile", runScript},  {"_G", "loadfile", loadScript},   {"_G", "loadstring", loadText},
    {"_G", "load", loadPieces},   {"io", "lines", readLines},       {"io", "input", chooseInput},
    {"io", "popen", nullptr},     {"io", "output", chooseOutput},   {"io", "tmpfile", openTemporary},
    {"io", "open", openFile},     {"os", "remove", removeFile},     {"os", "getenv", knowNoVariable},
    {"os", "rename", renameFile}, {"os", "tmpname", nameTemporary}, {"os", "execute", nullptr},
    {"os", "exit", nullptr},      {"package", "loadlib", nullptr},  {"_G", "newproxy", nullptr},
};

/// Whoever can give an object a finalizer has it run in the midst of any call that allocates, and there it could free
/// what the call works on. So scripts get the files' methods, and no metatable.
void hideFileMetatable(lua_State* L) {
    luaL_getmetatable(L, LUA_FILEHANDLE);
    lua_newtable(L);
    for (const char* const method : {"close", "flush", "lines", "read", "seek", "setvbuf", "write"}) {
        lua_getfield(L, -2, method);
        lua_setfield(L, -2, method);
    }
    lua_setfield(L, -2, "__index");
    lua_pushboolean(L, false);
    lua_setfield(L, -2, "__metatable");
    lua_pop(L, 1);
}

}  // namespace

bool loadScriptText(lua_State* L, std::string_view text, const std::string& chunkName) {
    constexpr std::string_view kUtf8Mark = "\xEF\xBB\xBF";
    if (text.starts_with(kUtf8Mark)) text.remove_prefix(kUtf8Mark.size());
    if (!text.starts_with(LUA_SIGNATURE[0]))
        return luaL_loadbuffer(L, text.data(), text.size(), chunkName.c_str()) == 0;
    lua_pushfstring(L, "%s is precompiled code, not a script", chunkName.c_str());
    return false;
}

void openScriptLibraries(lua_State* L) {
    luaL_openlibs(L);
    lua_getglobal(L, "io");
    lua_getfield(L, -1, "open");
    lua_getfenv(L, -1);  // what the functions for files share
    const int environment = lua_gettop(L);
    for (const Replacement& replacement : kReplacements) {
        lua_getglobal(L, replacement.library);
        if (replacement.function) {
            lua_pushcfunction(L, replacement.function);
            lua_pushvalue(L, environment);
            lua_setfenv(L, -2);
        } else {
            lua_pushnil(L);
        }
        lua_setfield(L, -2, replacement.name);
        lua_pop(L, 1);
    }
    lua_pop(L, 3);
    hideFileMetatable(L);
    replaceLoaders(L);
    leaveOnlyTraceback(L);
}

}  // namespace engine::lua
