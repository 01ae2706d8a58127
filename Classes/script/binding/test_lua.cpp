/*
 * Offers scripts a small class whose constructor and method each print a line, to standard output
 * and to the log.
 */
#include "Classes/script/binding/test_lua.h"

#include <cstdio>
#include <deque>

#include "Classes/script/binding/kx_lua_module.h"
#include "engine/base/log.h"

namespace {

void sayAloud(const char* text) {
    std::puts(text);
    engine::logInfo("%s", text);
}

TestLua* makeLastingTest() {
    // The deque is never freed and doesn't move its elements as it grows, so pointers held by
    // scripts stay valid.
    static auto* const all = new std::deque<TestLua>;
    return &all->emplace_back();
}

TestLua makeCollectedTest() { return {}; }

}  // namespace

TestLua::TestLua() { sayAloud("TestLua is constructor ..."); }

void TestLua::doSth() { sayAloud("The TestLua's function doSth is doing ..."); }

void bindTestLua(lua_State* L) {
    engine::LuaClass<TestLua>(L)
        .function<makeLastingTest>("new")
        .function<makeCollectedTest>("new_local")
        .function<makeCollectedTest>(".call")
        .method<&TestLua::doSth>("doSth");
}
