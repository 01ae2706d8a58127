/*
 * Lets Lua scripts reach the two scene singletons, LuaScene for creating and finding interface
 * parts and LuaSceneControl for its buttons.
 */
#include "Classes/script/binding/kx_lua_module.h"
#include "Classes/script/lua_scene.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

void bindLuaScene(lua_State* L) {
    // Scripts look these up by the string, so "Lable_setText" and "getLable" must keep their
    // spelling.
    engine::LuaClass<LuaScene>(L)
        .function<&LuaScene::getInstance>("getInstance")
        .method<&LuaScene::createUI>("createUI")
        .method<&LuaScene::getTopUIEditNode>("getTopUIEditNode")
        .method<&LuaScene::Lable_setText>("Lable_setText")
        .method<&LuaScene::getLable>("getLable");
    engine::LuaClass<LuaSceneControl>(L)
        .function<&LuaSceneControl::getInstance>("getInstance")
        .method<&LuaSceneControl::getUIButton>("getUIButton");
}
