/*
 * These tests run the Lua binding from both sides: statements call into the game and come back as
 * text, and C++ calls Lua functions with typed parameters. They check the errors for wrong
 * arguments, what becomes of Lua values whose C++ object has gone, and who keeps a handler alive.
 * One test calls the functions of whole classes with nil and dead objects, where surviving is the
 * main result.
 */
#include "Classes/script/function_targets.h"
#include "Classes/script/kx_lua_support.h"
#include "engine/base/log.h"
#include "tests/classes/script/script_test.h"

namespace {

using LuaBinding = ScriptTest;

TEST_F(LuaBinding, ChecksWhatScriptsPass) {
    // The answer only has to occur in the text that comes back. "KXNodeUnit" is two type names in
    // a row, first of the cast hero and then of the hero himself. The position is handed out as a
    // copy: setting a.x to 1 leaves the world's 1520. The last case gives 444 because the constant
    // is 4.
    const std::pair<const char*, const char*> kCases[] = {
        {"world.getMapID(nil)", "invalid 'self' in function 'getMapID'"},
        {"GameWorld:getMapID()", "error in function 'getMapID'."},
        {"world:getMapID(1)", "error in function 'getMapID'."},
        {"world:setUserPos(nil)", "error in function 'setUserPos'."},
        {"world:addPlotMonsterModel(1, {}, 3, 4, 5)", "error in function 'addPlotMonsterModel'."},
        {"YQEventManager:setHandle(3)", "error in function 'setHandle'."},
        {"MainController.userData = 3", "invalid type in variable assignment."},
        {"MainController.userData = nil", "invalid type in variable assignment."},
        {"MainController.userData = MainController.userData; return 'kept'", "kept"},
        {"local a = world:getUserPos(); a.x = 1; return world:getUserPos().x", "1520"},
        {"return tolua.type(tolua.cast(world:getUser(), 'KXNode')) .. tolua.type(world:getUser())", "KXNodeUnit"},
        {"return tolua.cast(world:getUser(), 'Monster')", "nil"},
        {"TestLua():doSth(); TestLua:new():doSth(); return ANIMATIONTYPE_ENDREMOVE * 111", "444"},
    };
    // The streamed part is evaluated only on failure; the statements then run a second time to
    // show their real answer.
    for (const auto& [statements, answer] : kCases) EXPECT_TRUE(fails(statements, answer)) << lua(statements);
}

TEST_F(LuaBinding, AUnitThatHasGoneIsAnErrorButItsIdIsNot) {
    hero().setAim(addMonster(1, 2, 0));
    EXPECT_EQ(lua("return world:lua_getTarget()"), "nil");  // it is no offline monster
    // Both are globals, so they outlast this call, and Lua still holds `kept` after the world has
    // removed the monster.
    lua("kept = world:getUserAim(); id = kept:getUnitId()");
    EXPECT_EQ(lua("return world:getSpFromId(id) == kept"), "true");
    world().spRemove(idOf(EntityId::kMonster, 1));
    run(1);
    EXPECT_TRUE(fails("kept:setShowName(true)", "invalid 'self' in function 'setShowName'"));
    EXPECT_EQ(lua("return world:getSpFromId(id)"), "nil");
}

// Each function is tried with longer and longer arguments, led by what its error asks for next.
TEST_F(LuaBinding, NilAndDeadObjectsCrashNoFunction) {
    store().mapKind = 1;
    engine::setLogLevel(engine::LogLevel::Error);
    // Hands Lua the metatable registered under a class name, so that the script can go through the
    // functions in it.
    lua_register(engine::LuaEngine::defaultEngine()->state(), "functionsOf", [](lua_State* L) {
        luaL_getmetatable(L, lua_tostring(L, 1));
        return 1;
    });
    // tryAll calls a function with no arguments first and reads from the error which type is
    // missing. The object itself counts as argument 1, so with n arguments passed the next one is
    // number n + 2: at n = 0 the error must speak of #2. A plain type gets its sample value,
    // another type a dead object or nil. The loop ends when the call succeeds or fails for a
    // different reason, and only successes are counted.
    const std::string called = lua(R"(
        local dead = {Node = Node:create(), Unit = world:addYQAnimation('gone', '', '')}
        dead.KXNode = tolua.cast(dead.Unit, 'KXNode')
        world:removeYQAnimation('gone')
        local plain = {number = 0, string = '', boolean = false, Point = Point(), LUA_FUNCTION = note,
                       UnitId = world:getUserUnitId(), SkillDisplay = world:getSkillDisplay()}
        function tryAll(class, self, useDead)
            local count = 0
            for name, call in pairs(class) do
                local arguments, n = {}, 0
                while type(call) == 'function' and name:match('^%a') and not name:match('^tolua') do
                    local ok, problem = pcall(call, self, unpack(arguments, 1, n))
                    local kind = not ok and problem:match("#" .. n + 2 .. " is '%[no object%]'; '(.-)' expected")
                    if not kind then count = count + (ok and 1 or 0) break end
                    n = n + 1
                    if plain[kind] ~= nil then arguments[n] = plain[kind] elseif useDead then arguments[n] = dead[kind] end
                end
            end
            return count
        end
        return 'ready')");
    ASSERT_EQ(called, "ready");
    // These frames lie between removing the animation and passing it on as a dead object.
    run(0.2f);
    for (const std::string useDead : {"false", "true"}) {
        // The lower limits make sure that many calls really got through. If each one failed at its
        // arguments, nothing would crash either and the test would prove nothing.
        EXPECT_GT(std::stoi(lua("return tryAll(functionsOf('GameWorld'), world, " + useDead + ")")), 155);
        EXPECT_GT(std::stoi(lua("return tryAll(functionsOf('YQEventManager'), events, " + useDead + ")")), 35);
        EXPECT_GT(std::stoi(lua("return tryAll(functionsOf('LuaScene'), LuaScene:getInstance(), " + useDead + ")")), 3);
        // What the calls have left in the world must survive some frames too.
        run(0.2f);
    }
}

TEST_F(LuaBinding, AReplacedHandlerIsLetGo) {
    // A weak table doesn't keep its value alive, so weak[1] shows whether anybody else holds the
    // function. The first collection must spare it because the world does; after the handler is
    // replaced, the second must take it.
    lua("weak = setmetatable({}, {__mode = 'v'}); do local n = 0; weak[1] = function() n = 1 end end "
        "world:setHandle(weak[1])");
    EXPECT_NE(lua("collectgarbage(); return weak[1]"), "nil");
    EXPECT_EQ(lua("world:setHandle(note); collectgarbage(); return weak[1]"), "nil");
}

TEST_F(LuaBinding, AnInnerEventLeavesTheOuterOneItsUnit) {
    // A lambda passed as a plain C function can't capture, hence the static. It is assigned
    // separately because an initialiser would run only once, even if the test is repeated.
    static FunctionTargets* targets;
    targets = &world().part<FunctionTargets>();
    lua_register(engine::LuaEngine::defaultEngine()->state(), "raiseInner", [](lua_State*) {
        targets->excuteSingleFunction("inner", "2", &hero(), 0);
        return 0;
    });
    // The name is noted after the inner event has returned. The inner event is about the hero and
    // gives true; the outer one must find its monster again and give false. Had the inner unit
    // stayed behind, the outer line would say true.
    lua("world:setHandle(function(name) if name == 'outer' then raiseInner() end "
        "note(name .. '=' .. tostring(world:single_getFunctionTarget() == world:getUser())) end)");
    Unit* const monster = addMonster(1, 2, 0);
    targets->excuteSingleFunction("outer", "1", monster, 0);
    EXPECT_EQ(takeHeard(), "inner=true outer=false");
    EXPECT_EQ(targets->single_getFunctionTarget(), monster);
    // The target outlasts its event, so removing the unit has to clear it, or the pointer would
    // dangle.
    world().removeSp(monster);
    EXPECT_EQ(targets->single_getFunctionTarget(), nullptr);
}

TEST_F(LuaBinding, TypedCallsStoreWhatFits) {
    // With n = 3 and p = (1, 2) this returns -3.9, two texts, the point (2, 3) and an object. The
    // results go to the outputs in the order in which those were added.
    lua("Maths = {mix = function(n, p) return -n - 0.9, 'abc', 'far too long', Point(p.y, n), world end}");
    int number = 3;
    engine::Point point{1, 2};
    // Filled to the end, to show how much is written: "abc" replaces three characters and no
    // closing zero follows, which leaves "abc4567".
    char shortText[8] = "1234567";
    char longText[8] = "kept";
    char noPlainValue[8] = "kept";
    ParamGroup in, out;
    const auto add = [](ParamGroup& group, auto& storage, const char* type) {
        auto* const param = new ParamData;
        // The parameter gets the variable's address and size, so the variables must outlive both
        // groups. Taking the storage by reference keeps the arrays' size at 8; as pointers they
        // would report the size of a pointer.
        param->setParam(&storage, type, sizeof storage);
        group.pushParam(param);
    };
    add(in, number, "int");
    add(in, point, "Point");
    add(out, number, "int");
    add(out, shortText, "string");
    add(out, longText, "string");
    add(out, point, "Point");
    add(out, noPlainValue, "GameWorld");

    KXLuaSupport& support = *KXLuaSupport::shareSupport();
    EXPECT_TRUE(support.callLuaByLuaParam("Maths", "mix", in, out));
    EXPECT_EQ(number, -3);
    EXPECT_STREQ(shortText, "abc4567");
    // The 12 characters of 'far too long' don't fit into 8 bytes, and the old text stays whole
    // instead of being cut.
    EXPECT_STREQ(longText, "kept");
    EXPECT_EQ(point, (engine::Point{2, 3}));
    EXPECT_STREQ(noPlainValue, "kept");
    EXPECT_FALSE(support.callLuaByLuaParam("Maths", "missing", in, out));
    EXPECT_EQ(support.callLuaFunction("lua/main.lua", "scriptVersion"), "1");
    // Successful and failed calls alike must leave Lua's stack as they found it.
    EXPECT_EQ(lua_gettop(engine::LuaEngine::defaultEngine()->state()), 0);
    in.close();
    out.close();
}

}  // namespace
