/*
 * Gives a Lua state the classes Point, Size, Node and Sprite. The small functions at the top take
 * plain numbers and texts where the engine wants values, and openBasicTypes binds them next to the
 * engine's own members. Classes bound later can name Node as their base, as Sprite does here.
 */
#include "engine/base/geometry.h"
#include "engine/lua/lua_class.h"
#include "engine/nodes/sprite.h"

namespace engine::lua {
namespace {

// A number arrives here limited to ±1e9, and NaN as 0. The defaults in the binding stand in for
// missing arguments: Point(3) is {3, 0}.
Point makePoint(float x, float y) { return {x, y}; }
Size makeSize(float width, float height) { return {width, height}; }

void setPlace(Node* node, float x, float y) { node->setPosition({x, y}); }
void setAnchor(Node* node, float x, float y) { node->setAnchorPoint({x, y}); }
void addChild(Node* node, Node* child) {
    // A script's nil arrives as null and is ignored without an error.
    if (child) node->addChild(child);
}
Sprite* makeBlankSprite() { return Sprite::create(); }
Sprite* makeSprite(const std::string& file) { return Sprite::create(file); }
// Channels wrap instead of stopping at the ends: 300 becomes 44, -1 becomes 255.
void setColor(Sprite* sprite, std::uint8_t red, std::uint8_t green, std::uint8_t blue) {
    sprite->setColor({red, green, blue});
}

}  // namespace

void openBasicTypes(lua_State* L) {
    tolua_open(L);
    tolua_module(L, nullptr, 0);
    tolua_beginmodule(L, nullptr);
    // Scripts own nothing that the collector would have to delete.
    tolua_beginmodule(L, "tolua");
    for (const char* const name : {"takeownership", "releaseownership"}) {
        lua_pushnil(L);
        lua_setfield(L, -2, name);
    }
    tolua_endmodule(L);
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
    // setPosition(10, 20) runs setPlace; given a Point, setPlace doesn't fit and the call goes on
    // to the earlier binding. removeFromParent() without an argument passes true.
    LuaClass<Node>(L)
        .function<&Node::create>("create")
        .method<&Node::setPosition>("setPosition")
        .method<setPlace>("setPosition")
        .method<&Node::getPosition>("getPosition")
        .method<&Node::setScale>("setScale")
        .method<&Node::getScale>("getScale")
        .method<&Node::setScaleX>("setScaleX")
        .method<&Node::setScaleY>("setScaleY")
        .method<&Node::setRotation>("setRotation")
        .method<&Node::getRotation>("getRotation")
        .method<setAnchor>("setAnchorPoint")
        .method<&Node::setContentSize>("setContentSize")
        .method<&Node::getContentSize>("getContentSize")
        .method<&Node::setVisible>("setVisible")
        .method<&Node::isVisible>("isVisible")
        .method<&Node::setTag>("setTag")
        .method<&Node::getTag>("getTag")
        .method<&Node::setZOrder>("setZOrder")
        .method<&Node::getZOrder>("getZOrder")
        .method<addChild>("addChild")
        .method<&Node::removeFromParent, true>("removeFromParent")
        .method<&Node::getChildByTag>("getChildByTag")
        .method<&Node::getParent>("getParent");
    // Node must be registered by now, since the link to the base is made here. create() lacks the
    // text that makeSprite requires and so ends in makeBlankSprite.
    LuaClass<Sprite>(L, "Node")
        .function<makeBlankSprite>("create")
        .function<makeSprite>("create")
        .method<setColor>("setColor")
        .method<&Sprite::setOpacity>("setOpacity")
        .method<&Sprite::getOpacity>("getOpacity")
        .method<&Sprite::setFlipX>("setFlipX")
        .method<&Sprite::setFlipY>("setFlipY");
    tolua_endmodule(L);
}

}  // namespace engine::lua
