/*
 * Opens the controller, the game scene and one request sender to Lua scripts, which reach the
 * first two through getInstance. The controller's userData can be read, but assigning to it never
 * replaces the object.
 */
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/binding/kx_lua_module.h"
#include "Classes/store/user_data.h"
#include "Classes/world/game_world.h"

namespace {

int getUserDataVariable(lua_State* L) { return engine::lua::pushResult(L, MainController::userData); }

/// The controller owns the store: no other one can take its place.
int setUserDataVariable(lua_State* L) {
    tolua_Error error{2, 0, engine::kLuaType<UserData>};
    // The type is checked before the address. Assigning the controller's own store passes and
    // changes nothing; another UserData raises a Lua error.
    if (!tolua_isusertype(L, 2, error.type, 0, &error) || engine::lua::addressAt(L, 2) != MainController::userData)
        tolua_error(L, "#vinvalid type in variable assignment.", &error);
    return 0;
}

}  // namespace

void bindApplication(lua_State* L) {
    {
        engine::LuaClass<MainController> controller(L);
        controller.function<&MainController::getInstance>("getInstance");
        // Needs the class to be open still, hence the named object and the braces around it.
        tolua_variable(L, "userData", getUserDataVariable, setUserDataVariable);
    }
    engine::LuaClass<GameScene>(L)
        .function<&GameScene::getInstance>("getInstance")
        .method<&GameScene::getGameWorld>("getGameWorld");
    engine::LuaClass<KXSenderHandler>(L).function<&KXSenderHandler::notifyPlotFinish>("notifyPlotFinish");
}
