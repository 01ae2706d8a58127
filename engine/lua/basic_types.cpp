#include "engine/base/geometry.h"
#include "engine/lua/lua_class.h"

namespace engine::lua {
namespace {

Point makePoint(float x, float y) { return {x, y}; }
Size makeSize(float width, float height) { return {width, height}; }

}  // namespace

void openBasicTypes(lua_State* L) {
    tolua_open(L);
    tolua_module(L, nullptr, 0);
    tolua_beginmodule(L, nullptr);
    // ".call" is what the class itself does when it is called: Point(3, 4).
    LuaClass<Point>(L)
        .function<makePoint, 0, 0>("new")
        .function<makePoint, 0, 0>(".call")
        .variable<&Point::x>("x")
        .variable<&Point::y>("y");
    LuaClass<Size>(L)
        .function<makeSize, 0, 0>("new")
        .function<makeSize, 0, 0>(".call")
        .variable<&Size::width>("width")
        .variable<&Size::height>("height");
    tolua_endmodule(L);
}

}  // namespace engine::lua
