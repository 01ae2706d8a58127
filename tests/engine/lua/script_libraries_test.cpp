/*
 * Opens the script libraries on a bare Lua state and checks how far their functions reach: files
 * inside the writable folder work, names that lead elsewhere are refused, chunks load from source
 * text but not precompiled, and parts of the standard libraries are absent. The fixture lays out
 * real folders, files and links, sets the writable folder and then opens the libraries. Most
 * checks run one expression through value and compare the text it gives.
 */
#include "engine/lua/script_libraries.h"

#include <gtest/gtest.h>
#include <tolua++.h>

#include <filesystem>
#include <fstream>

#include "engine/files/package.h"
#include "tests/support/places.h"

namespace fs = std::filesystem;

namespace {

/// A writable folder with a neighbour that no script may reach.
class ScriptLibrariesTest : public testing::Test {
  protected:
    ScriptLibrariesTest() {
        fs::create_directories(own + "sub");
        fs::create_directories(outside);
        std::ofstream(outside + "secret") << "return 'secret'";
        // Since ... is not last in the list it is cut to one value, nil if there are no arguments.
        // That makes 'ran' the second result in either case.
        std::ofstream(own + "script.lua") << "return ..., 'ran'";
        fs::create_symlink(outside, own + "link");
        // The target does not exist, so opening this link for writing would create a file in the
        // neighbour folder if links were followed.
        fs::create_symlink(outside + "new", own + "dangling");
        engine::setWritableFolder(own);
        engine::lua::openScriptLibraries(L);
    }
    // Closes the state first, while the folder and the reader it was using are still set.
    ~ScriptLibrariesTest() override {
        lua_close(L);
        engine::setWritableFolder("");
        engine::setFileReader({});
    }

    /// What the expression's first value is as text, or its error.
    std::string value(const std::string& expression) {
        // The inner parentheses keep just the first value. If compiling or running fails, the
        // message takes the place of the result on top of the stack, so both are read in the same
        // way. An error value has to be text or a number, as lua_tostring gives null for others.
        const std::string script = "return tostring((" + expression + "))";
        if (luaL_loadstring(L, script.c_str()) == 0) lua_pcall(L, 0, 1, 0);
        std::string text = lua_tostring(L, -1);
        lua_settop(L, 0);
        return text;
    }

    // Comes first because the two paths are built from it; being destroyed last, it also outlives
    // them.
    ScratchFolder scratch;
    std::string own = scratch.path() + "own/";
    std::string outside = scratch.path() + "outside/";
    lua_State* L = luaL_newstate();
};

TEST_F(ScriptLibrariesTest, AScriptWorksWithFilesOfTheWritableFolder) {
    // Relative names count from the writable folder, so the rename moves a.txt up out of sub.
    // io.lines without a name continues on the default input, right after the line that io.read
    // took.
    const char* const script = R"(
        local file = assert(io.open("sub/a.txt", "w"))
        file:write("one\ntwo\n")
        assert(file:close() and io.type(file) == "closed file")
        local lines = {}
        for line in io.lines("sub/a.txt") do lines[#lines + 1] = line end
        assert(#lines == 2 and lines[2] == "two")
        assert(os.rename("sub/a.txt", "b.txt"))
        io.input("b.txt")
        assert(io.read("*l") == "one" and io.lines()() == "two")
        io.input():close()
        io.output("c.txt"):write("x")
        io.close()
        local name = os.tmpname()
        assert(io.open(name)):close()
        assert(os.remove(name) and not io.open(name))
        local scratch = io.tmpfile()
        assert(scratch:write("y") and scratch:seek("set") == 0 and scratch:read("*a") == "y")
        assert(select(2, dofile("script.lua")) == "ran")
        assert(select(2, loadfile("script.lua")(7)) == "ran"))";
    EXPECT_EQ(luaL_dostring(L, script), 0) << lua_tostring(L, -1);
    EXPECT_TRUE(fs::exists(own + "b.txt"));
    // The single byte shows that io.close without an argument closed the default output and wrote
    // it out.
    EXPECT_EQ(fs::file_size(own + "c.txt"), 1u);
}

TEST_F(ScriptLibrariesTest, NoNameLeadsOutOfTheWritableFolder) {
    // Covers absolute paths, climbing with .., both links, and the folder itself, which is not a
    // file to open.
    const std::string names[] = {outside + "secret",
                                 "../outside/secret",
                                 "sub/../../outside/secret",
                                 "link/secret",
                                 "link/../outside/secret",
                                 "dangling",
                                 "..",
                                 "",
                                 "/",
                                 own};
    for (const std::string& name : names) {
        const std::string quoted = "'" + name + "'";
        // The % marks where the quoted name goes. Renaming is tried with the name as source and as
        // target, since either end could lie outside.
        for (const char* call : {"io.open(%)", "io.open(%, 'w')", "os.remove(%)", "os.rename(%, 'taken')",
                                 "os.rename('script.lua', %)", "loadfile(%)"})
            EXPECT_EQ(value(std::string(call).replace(std::string(call).find('%'), 1, quoted)), "nil") << call << name;
        for (const char* call : {"io.lines", "io.input", "io.output"})
            EXPECT_NE(value(call + ("(" + quoted + ")")).find("bad argument #1"), std::string::npos) << call << name;
        EXPECT_NE(value("dofile(" + quoted + ")").find("cannot open"), std::string::npos) << name;
    }
    // The message repeats the name as the script gave it, not the full path on disk.
    EXPECT_EQ(value("select(2, io.open('../outside/secret'))"), "../outside/secret: Permission denied");
    // Looks at the disk as well, since a call could return nil and still have removed, moved or
    // created something.
    EXPECT_TRUE(fs::exists(outside + "secret"));
    EXPECT_FALSE(fs::exists(outside + "new"));
}

TEST_F(ScriptLibrariesTest, ScriptsAreTextWithOrWithoutAMark) {
    engine::Bytes file;
    // Captures file by reference, so assigning to it changes what the next load reads.
    engine::setFileReader(
        [&](const std::string& name) { return name == "lua/tool.lua" ? std::optional(file) : std::nullopt; });
    ASSERT_EQ(luaL_dostring(L, "code = string.dump(function() return 'ran' end)"), 0);
    lua_getglobal(L, "code");
    std::size_t size = 0;
    const char* const code = lua_tolstring(L, -1, &size);
    // Copied with its length, as compiled code may contain zero bytes, and before the pop takes
    // the string off the stack. The global code keeps the script's own copy for the checks further
    // down.
    const engine::Bytes compiled(code, code + size);
    lua_pop(L, 1);

    const char* const kLoads[] = {"loadfile('lua/tool.lua')()", "dofile('lua/tool.lua')", "require('lua.tool')"};
    for (const char* const load : kLoads) {
        // Each way of loading first meets compiled code and must not run it, then meets text
        // behind a UTF-8 byte order mark, which is skipped. The order matters for require: a
        // failed load leaves no module behind, whereas a successful one would be answered from the
        // cache.
        file = compiled;
        EXPECT_NE(value(std::string("select(2, pcall(function() return ") + load + " end))"), "ran") << load;
        const std::string marked = "\xEF\xBB\xBFreturn 'ran'";
        file = engine::Bytes(marked.begin(), marked.end());
        EXPECT_EQ(value(load), "ran");
    }
    EXPECT_EQ(value("loadstring('return 7')()"), "7");
    // load collects pieces until the function returns nothing, so the two yields join to "return
    // 8".
    EXPECT_EQ(value("load(coroutine.wrap(function() coroutine.yield('return ') coroutine.yield('8') end))()"), "8");
    EXPECT_EQ(value("select(2, load(function() error('broken', 0) end))"), "broken");
    EXPECT_EQ(value("loadstring(code)"), "nil");
    // Hands over the first byte alone, so compiled code has to be recognized even when its opening
    // mark is spread over two pieces.
    EXPECT_NE(value("select(2, load(coroutine.wrap(function() coroutine.yield(code:sub(1, 1)) "
                    "coroutine.yield(code:sub(2)) end)))")
                  .find("precompiled"),
              std::string::npos);
}

// It would run in the midst of a call that allocates, and could free what that one works on.
TEST_F(ScriptLibrariesTest, NothingTakesAFinalizerOfAScript) {
    EXPECT_EQ(value("newproxy"), "nil");
    // The false stands where the metatable would be, so a script gets no table in which to set
    // __gc.
    EXPECT_EQ(value("getmetatable(io.stdout)"), "false");
    for (const char* const name : {"__gc", "__index", "__metatable"})
        EXPECT_EQ(value("io.stdout." + std::string(name)), "nil") << name;
    EXPECT_EQ(value("io.type(io.tmpfile())"), "file");
    EXPECT_EQ(value("(function() local f = io.tmpfile() f:write('a', 1) f:seek('set') return f:read('*a') end)()"),
              "a1");
}

TEST_F(ScriptLibrariesTest, OfTheDebugLibraryOnlyTracebackIsLeft) {
    // The first key is traceback and none follows it, so the table has exactly one entry.
    EXPECT_EQ(value("next(debug) == 'traceback' and next(debug, 'traceback') == nil"), "true");
    // require must give this same table and not a fuller one kept among the loaded modules.
    EXPECT_EQ(value("require('debug') == debug"), "true");
}

}  // namespace
