/*
 * Binds a few small classes to Lua and checks the traffic in both directions: scripts calling C++
 * through the binders, and C++ calling scripts through handler numbers and global function names.
 * Scripts answer by World's hear, which appends to the global heard, while handler, native and
 * shown are what the bound functions store, run or hand out. All engines in the process share
 * these globals, so the fixture resets them around each test. Further tests cover error boxes,
 * object lifetime, and which library functions scripts are given.
 */
#include "engine/lua/lua_engine.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/base/geometry.h"
#include "engine/base/gl_thread.h"
#include "engine/base/message_box.h"
#include "engine/files/package.h"
#include "engine/lua/lua_class.h"
#include "engine/nodes/sprite.h"
#include "tests/support/expect_log.h"

namespace {

struct Unit : engine::Object {
    explicit Unit(int number) : id(number) {}
    int getId() const { return id; }
    int id;
    engine::Point place{1, 2};
};
// Bound below with Unit as its base, which lets a script call getId on it. flag is one byte wide,
// so a script's 300 is stored as 300 - 256 = 44.
struct Monster : Unit {
    using Unit::Unit;
    unsigned char flag = 0;
};

// What the scripts of these tests reach: the module that a layer above would add.
int handler = 0;
// A semicolon closes each entry, so both the order and the number of calls can be read from it.
std::string heard;
// Starts as an empty lambda and not as an empty std::function, which would throw when call runs
// it.
std::function<void()> native = [] {};
// Holds the reference that keeps the object alive; getUnit and getPlace hand out pointers into it.
// Setting it to null is how a test lets the object die.
engine::Ref<Unit> shown;

struct World {};

void setHandle(World*, engine::LuaFunction function) { handler = function.handle; }
void hear(World*, const std::string& text) { heard += text + ";"; }
// Bound under the same name as the text form; the # shows which of the two was chosen.
void hearNumber(World*, int number) { heard += "#" + std::to_string(number) + ";"; }
void call(World*) { native(); }
Unit* getUnit(World*) { return shown.get(); }
// The binding supplies 3 for b and true for negative when a script leaves them out, so sum(2)
// gives -2 - 3 = -5.
int sum(World*, int a, unsigned char b, bool negative) { return negative ? -a - b : a + b; }
World* getWorld() {
    static World world;
    return &world;
}

}  // namespace

// Stands outside the unnamed namespace because a specialization has to be declared in a namespace
// that encloses the template. The name is also the one by which Monster refers to its base class.
template <>
inline constexpr const char* engine::kLuaType<Unit> = "Unit";
template <>
inline constexpr const char* engine::kLuaType<Monster> = "Monster";
template <>
inline constexpr const char* engine::kLuaType<World> = "World";

namespace {

// Pushes a member of *shown together with its owner, so the script's value becomes invalid when
// the owner dies. shown must not be null here.
int getPlace(lua_State* L) {
    engine::pushPartToLua(L, *shown, &shown->place);
    return 1;
}

// Opens the module with a null name, which puts the classes among the script's globals. Unit is
// bound before Monster, which names it as its base.
int openModule(lua_State* L) {
    tolua_module(L, nullptr, 0);
    tolua_beginmodule(L, nullptr);
    engine::LuaClass<Unit>(L).method<&Unit::getId>("getId");
    engine::LuaClass<Monster>(L, "Unit").variable<&Monster::flag>("flag");
    engine::LuaClass<World>(L)
        .function<getWorld>("get")
        .method<setHandle>("setHandle")
        .method<hear>("hear")
        .method<hearNumber>("hear")
        .method<call>("call")
        .method<getUnit>("getUnit")
        .method<sum, 3, true>("sum");
    tolua_function(L, "getPlace", getPlace);
    tolua_endmodule(L);
    return 1;
}
// The comma expression makes addModule run while statics are initialized, before a test creates an
// engine. The value itself has no use.
const bool kAdded = (engine::LuaEngine::addModule(openModule), true);

class LuaEngineTest : public testing::Test {
  protected:
    LuaEngineTest() {
        heard.clear();
        handler = 0;
    }
    // Runs while lua is still open. native may hold references to a test's local variables, so it
    // is replaced before it can be called again, and dropping shown releases the test's object.
    ~LuaEngineTest() override {
        native = [] {};
        shown = nullptr;
    }

    /// What the expression gives, as text; after an error the error.
    std::string value(const std::string& expression) {
        heard.clear();
        // The '=' keeps a result such as 8 from being taken by the number form of hear, which is
        // tried first. A result of 8 is thus heard as "=8;", and the substr below cuts off the
        // first and last character. The pcall turns an error into the text that is heard, so the
        // script as a whole still succeeds.
        const std::string script =
            "local ok, text = pcall(function() return " + expression + " end) World:get():hear('=' .. tostring(text))";
        EXPECT_TRUE(lua.executeString(script, "test"));
        return heard.empty() ? heard : heard.substr(1, heard.size() - 2);
    }
    static std::string shownBox() {
        // Boxes are posted as work for later, so that work has to run before they can be seen.
        engine::runPostedWork();
        const auto& boxes = engine::openMessageBoxes();
        return boxes.empty() ? "" : boxes.front().title + ": " + boxes.front().text;
    }

    engine::LuaEngine lua;
};

TEST_F(LuaEngineTest, TellsAHandlerTextsAndNumbers) {
    // In Lua + binds tighter than .., so a + b is added up as numbers, 21 + 0.5, before the name
    // is put in front.
    lua.executeString("World:get():setHandle(function(name, a, b) World:get():hear(name .. a + b) end)", "test");
    EXPECT_TRUE(engine::LuaEngine::tell(handler, {"move", 21, 0.5}));
    EXPECT_EQ(heard, "move21.5;");
}

TEST_F(LuaEngineTest, NumbersOfScriptsStayWithinWhatPlacesCanBe) {
    // Coordinates are held within a thousand million either way, infinity included. What is not a
    // number becomes 0, and ordinary fractions pass unchanged.
    EXPECT_EQ(value("Point(1/0, -1e30).x"), "1000000000");
    EXPECT_EQ(value("Point(1/0, -1e30).y"), "-1000000000");
    EXPECT_EQ(value("Point(0/0, 0.5).x"), "0");
    EXPECT_EQ(value("Point(0/0, 0.5).y"), "0.5");
}

TEST_F(LuaEngineTest, ScriptsAddToClassesAndObjects) {
    EXPECT_EQ(value("(function() function World:twice(n) return 2 * n end return World:get():twice(4) end)()"), "8");
    EXPECT_EQ(value("(function() local p = Point() tolua.setpeer(p, {note = 3}) return tolua.getpeer(p).note end)()"),
              "3");
    // The plain table t stands in as self for the World it inherits from. With b and negative
    // filled in, the sum is -1 - 3 = -4.
    EXPECT_EQ(value("(function() local t = {} tolua.inherit(t, World:get()) return World.sum(t, 1) end)()"), "-4");
}

TEST_F(LuaEngineTest, ScriptsReachNothingThatTrustsItsArguments) {
    // For the pcall cases, value shows the first result, so "false" means that the call raised an
    // error. The two getmetatable cases instead see the false that the metatable gives in its own
    // place.
    const std::pair<const char*, const char*> kCases[] = {
        {"getmetatable(World)", "false"},
        {"getmetatable(World:get())", "false"},
        {"Point['.set']", "nil"},
        {"Point()['.get']", "nil"},
        {"Point.__gc", "nil"},
        {"World:get().tolua_ubox", "nil"},
        {"pcall(function() World['.get'] = {} end)", "false"},
        {"tolua.takeownership", "nil"},
        {"pcall(tolua.setpeer, Point(), 12345)", "false"},
        {"pcall(tolua.setpeer, io.stdout, {})", "false"},
        {"pcall(tolua.getpeer, io.open)", "false"},
        {"pcall(tolua.inherit, 5, Point())", "false"},
    };
    for (const auto& [expression, result] : kCases) EXPECT_EQ(value(expression), result) << expression;
}

TEST_F(LuaEngineTest, AnInnerCallKeepsTheOuterCallsArguments) {
    lua.executeString(R"(World:get():setHandle(function(name, value)
        if name == 'outer' then World:get():call() end
        World:get():hear(name .. value) end))",
                      "test");
    // Tells the same handler again while its first call is still running. That inner call reports
    // first; the outer one then goes on with its own name and value, which the nested arguments
    // must not have overwritten.
    native = [] { engine::LuaEngine::tell(handler, {"inner", 2}); };  // raised by what the script called
    engine::LuaEngine::tell(handler, {"outer", 1});
    EXPECT_EQ(heard, "inner2;outer1;");
}

TEST_F(LuaEngineTest, CallsGlobalFunctionsByName) {
    lua.executeString(
        "function count(...) return select('#', ...) + 0.9 end function text(s) return #s end "
        "function fail() error('no') end",
        "test");
    EXPECT_EQ(lua.executeFunction_("count"), 0);
    // The -1 ends the list of numbers, so count sees two arguments and returns 2.9, which is cut
    // to 2. A 0 is an ordinary argument.
    EXPECT_EQ(lua.executeFunction_("count", 5, 0, -1), 2);
    EXPECT_EQ(lua.executeFunction_("text", "four"), 4);
    expectErrorLine("[LUA ERROR] name 'missing' does not represent a Lua function");
    EXPECT_EQ(lua.executeFunction_("missing"), 0);
    expectErrorLine("[LUA ERROR] test:1: no");
    EXPECT_EQ(lua.executeFunction_("fail"), 0);
    // Errors from executeFunction_ reach the log but open no box, unlike those of executeString
    // below.
    EXPECT_EQ(shownBox(), "");
}

TEST_F(LuaEngineTest, ShowsAScriptsErrorOnceAndGoesOn) {
    const char* kText = "[LUA ERROR] map/7.lua:1: ";
    // One line for each of the three runs of the same broken script: the log repeats the error
    // although the box does not.
    for (int i = 0; i < 3; ++i) expectErrorLine(kText);
    EXPECT_FALSE(lua.executeString("error('broken')", "map/7.lua"));
    EXPECT_EQ(shownBox(), "LUA ERROR: map/7.lua:1: broken");
    EXPECT_FALSE(lua.executeString("error('broken')", "map/7.lua"));
    // Called to run the posted work; the next check then finds that no second box has joined the
    // open one.
    shownBox();
    EXPECT_EQ(engine::openMessageBoxes().size(), 1u);
    engine::closeMessageBox();
    EXPECT_FALSE(lua.executeString("error('broken')", "map/7.lua"));
    EXPECT_EQ(shownBox(), "") << "it would come back for ever";
    // A different error from the same script still gets a box of its own.
    expectErrorLine(kText);
    EXPECT_FALSE(lua.executeString("not Lua", "map/7.lua"));
    EXPECT_EQ(shownBox(), "LUA ERROR: map/7.lua:1: unexpected symbol near 'not'");
}

TEST_F(LuaEngineTest, TheScriptsOwnErrorFunctionWritesTheBox) {
    lua.executeString("function __G__TRACKBACK__(text) return 'traced ' .. text end", "test");
    // Level 0 keeps Lua from putting the position in front, so the handler receives just "broken".
    // What it returns becomes the text of the box.
    EXPECT_FALSE(lua.executeString("error('broken', 0)", "test"));
    EXPECT_EQ(shownBox(), "LUA ERROR: traced broken");
}

TEST_F(LuaEngineTest, AnEventReachesTheStateThatKeepsItsHandler) {
    lua.executeString("World:get():setHandle(function(event) World:get():hear('first ' .. event) end)", "test");
    // Kept aside because the second setHandle overwrites handler. tell is given nothing but the
    // number, so numbers must differ between states for each event to find its own.
    const int first = handler;
    engine::LuaEngine panel;
    panel.executeString("World:get():setHandle(function(event) World:get():hear('second ' .. event) end)", "test");
    engine::LuaEngine::tell(first, {"touchBtn"});
    engine::LuaEngine::tell(handler, {"touchBtn"});
    EXPECT_EQ(heard, "first touchBtn;second touchBtn;");
}

TEST_F(LuaEngineTest, AnEngineMayGoWhileItsScriptRuns) {
    auto panel = std::make_unique<engine::LuaEngine>();
    // Destroys the engine from inside its own executeString. The Lua state has to stay open until
    // the script ends, as the next statement still uses it.
    native = [&panel] { panel.reset(); };
    EXPECT_TRUE(panel->executeString("World:get():call() World:get():hear('still here')", "test"));
    EXPECT_EQ(heard, "still here;");
}

TEST_F(LuaEngineTest, ADeadObjectIsEmptyInAllStates) {
    engine::LuaEngine other;
    // Created as a Monster but handed to the scripts as a Unit, in two separate states that each
    // keep their own variables for it.
    shown = engine::Ref<Unit>::adopt(new Monster(7));
    for (engine::LuaEngine* state : {&lua, &other})
        state->executeString("unit = World:get():getUnit() place = getPlace() same = World:get():getUnit()", "test");
    EXPECT_EQ(value("unit:getId()"), "7");
    EXPECT_EQ(value("unit == same"), "true");
    EXPECT_EQ(value("place.y"), "2");

    // Another object at the same address must not bring the old variable to life.
    alignas(Unit) static unsigned char memory[sizeof(Unit)];
    // Placement new puts both units at the same address, so a lookup by pointer alone would
    // confuse them. The death of the first must therefore clear what the state knows about that
    // address before the second is pushed. No Ref owns these two, hence the direct destructor
    // calls.
    auto* first = new (memory) Unit(1);
    engine::pushToLua(lua.state(), first);
    lua_setglobal(lua.state(), "first");
    first->~Unit();
    auto* second = new (memory) Unit(2);
    engine::pushToLua(lua.state(), second);
    lua_setglobal(lua.state(), "second");
    EXPECT_EQ(value("first:getId()"), "test:1: invalid 'self' in function 'getId'");
    EXPECT_EQ(value("second:getId()"), "2");
    second->~Unit();

    // Drops the last reference. The variables remain in both states, but using them must now raise
    // an error, and the same holds for place, which is part of the dead object.
    shown = nullptr;
    for (engine::LuaEngine* state : {&lua, &other})
        state->executeString("local ok, text = pcall(unit.getId, unit) World:get():hear(text)", "test");
    // pcall calls getId directly, so no script position precedes the message and the two errors
    // stand side by side. heard still begins with the result of the last value call, which is why
    // the text is searched.
    EXPECT_NE(heard.find("invalid 'self' in function 'getId';invalid 'self'"), std::string::npos) << heard;
    EXPECT_NE(value("place.x").find("invalid 'self' in accessing variable 'x'"), std::string::npos);
}

TEST_F(LuaEngineTest, BindersCheckConvertAndFillIn) {
    shown = engine::Ref<Unit>::adopt(new Monster(1));
    // Pushed as a Monster so that flag can be reached; getUnit would hand it out as a Unit. The
    // downcast holds because the object was created as a Monster.
    engine::pushToLua(lua.state(), static_cast<Monster*>(shown.get()));
    lua_setglobal(lua.state(), "monster");
    // Numbers are cut to the parameter's type: -1.9 becomes -1 and 260 becomes 4 in an unsigned
    // char, which gives 3. An explicit nil counts as false, so sum(1, 2, nil) is 3, while leaving
    // the argument out takes the default true. Argument numbers count self as the first, so the
    // first value after it is #2 and a surplus fourth is #5.
    const struct {
        const char* expression;
        const char* result;
    } kCases[] = {
        {"World:get():sum(-1.9, 256 + 4, false)", "3"},
        {"World:get():sum('2')", "-5"},
        {"World:get():sum(1, 2, nil)", "3"},
        {"World:get():sum({})", "error in function 'sum'.\n     argument #2 is 'table'; 'number' expected.\n"},
        {"World:get():sum(1, 2, true, 4)", "argument #5 is 'number'; '[no object]' expected"},
        {"World.sum(nil, 1)", "invalid 'self' in function 'sum'"},
        {"World.sum(World, 1)", "'World' expected"},
        {"World:get():setHandle(4)", "'LUA_FUNCTION' expected"},
        {"World:get():hear(nil)", "nil"},
        {"monster:getId()", "1"},
        {"(function() monster.flag = 300 return monster.flag end)()", "44"},
        {"(function() monster.flag = {} end)()", "invalid type in variable assignment."},
        {"Point(3, 4).y + Point:new(5).x + Size().width", "9"},
    };
    for (const auto& c : kCases)
        EXPECT_NE(value(c.expression).find(c.result), std::string::npos) << c.expression << " gave " << heard;
    // Bound twice: the number form is tried first.
    EXPECT_TRUE(lua.executeString("World:get():hear(5) World:get():hear('a')", "test"));
    EXPECT_NE(heard.find("#5;a;"), std::string::npos);
}

TEST_F(LuaEngineTest, ScriptsBuildNodes) {
    auto* root = engine::Node::create();
    engine::pushToLua(lua.state(), root);
    lua_setglobal(lua.state(), "root");
    // setPosition takes a Point or two numbers; the second call keeps x and changes y, which ends
    // at (3, 8). Adding nil must be ignored, so root has one child afterwards. The comparison with
    // == needs the same object to come back as the same Lua value.
    EXPECT_TRUE(lua.executeString(R"(
        local child = Sprite:create()
        child:setTag(5)
        child:setPosition(Point(3, 4))
        child:setPosition(child:getPosition().x, 8)
        child:setContentSize(Size(20, 10))
        child:setColor(1, 2, 3)
        root:addChild(child)
        root:addChild(nil)
        assert(root:getChildByTag(5) == child and child:getParent() == root)
        assert(child:getContentSize().width == 20))",
                                  "test"));
    ASSERT_EQ(root->getChildrenCount(), 1u);
    const auto* child = dynamic_cast<engine::Sprite*>(root->getChildByTag(5));
    ASSERT_TRUE(child);
    EXPECT_EQ(child->getPosition(), (engine::Point{3, 8}));
    EXPECT_EQ(child->getColor(), (engine::Color3{1, 2, 3}));
    EXPECT_TRUE(lua.executeString("root:getChildByTag(5):removeFromParent()", "test"));
    EXPECT_EQ(root->getChildrenCount(), 0u);
}

TEST_F(LuaEngineTest, ScriptsHaveNoProcessAndNoNativeCode) {
    // In Lua 5.1 the third entry of package.loaders is the one that searches for C libraries.
    for (const char* name : {"os.execute", "os.exit", "io.popen", "package.loadlib", "package.loaders[3]"})
        EXPECT_EQ(value(name), "nil") << name;
    EXPECT_EQ(value("os.getenv('PATH')"), "nil");
    EXPECT_EQ(value("type(os.time)"), "function");
}

TEST_F(LuaEngineTest, FilesAndModulesComeThroughTheFileReader) {
    // Serves three files from memory; other names give an empty text and so no file. require turns
    // the dots of a module name into slashes and adds .lua, so lua.map.tools is read as
    // lua/map/tools.lua.
    engine::setFileReader([](const std::string& name) -> std::optional<engine::Bytes> {
        const std::string text = name == "lua/main.lua"        ? "World:get():hear(require('lua.map.tools'))"
                                 : name == "lua/map/tools.lua" ? "return 'tools'"
                                 : name == "broken.lua"        ? "return ("
                                                               : "";
        return text.empty() ? std::nullopt : std::optional(engine::Bytes(text.begin(), text.end()));
    });
    EXPECT_TRUE(lua.executeFile("lua/main.lua"));
    EXPECT_EQ(heard, "tools;");
    expectErrorLine("can't read the script lua/none.lua");
    EXPECT_FALSE(lua.executeFile("lua/none.lua"));
    EXPECT_NE(value("require('none')").find("no file 'none.lua'"), std::string::npos);
    EXPECT_NE(value("require('broken')").find("broken.lua:1: unexpected symbol"), std::string::npos);
    // The reader is global and would otherwise serve the tests that follow.
    engine::setFileReader({});
}

}  // namespace
