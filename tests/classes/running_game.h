#pragma once

#include <lua.hpp>
#include <string>
#include <vector>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "engine/lua/lua_engine.h"
#include "engine/lua/lua_types.h"
#include "engine/run/director.h"

/// The scene, UI layer, HUD and world of a running game, with nothing in them but the hero: no map, no panels of the
/// HUD, no ticks. A test puts on its own stage what it wants to see. For the whole game there is WorldTest.
class RunningGame {
    struct EmptyWorld final : GameWorld {
        explicit EmptyWorld(User* hero) { user_ = hero; }
    };
    struct EmptyMenu final : GameMenu {
        EmptyMenu() {
            setAnchorPoint({0, 0});
            unscheduleUpdate();
            mainUI_ = MainUI::node();
        }
    };
    struct EmptyScene final : GameScene {
        EmptyScene(GameWorld* world, GameMenu* menu) {
            instance_ = this;
            gameWorld_ = world;
            gameMenu_ = menu;
            // The UI layer is left to the test's panels.
            for (engine::Node* const own :
                 std::initializer_list<engine::Node*>{menu->getMainUI(), menu->getEffectCartoon()}) {
                addChild(own);
                own->setVisible(false);
            }
        }
        void close() {
            instance_ = nullptr;
            gameWorld_ = nullptr;
            gameMenu_ = nullptr;
            removeFromParent();
        }
        void onEnter() override { Node::onEnter(); }
        void onEnterTransitionDidFinish() override { Node::onEnterTransitionDidFinish(); }
        void onExit() override { Node::onExit(); }
        void visit() override { Node::visit(); }
    };

    const engine::Ref<User> hero_ = engine::Ref<User>::adopt(new User);
    EmptyWorld world_{hero_.get()};

  public:
    RunningGame() { listenToWorld(); }
    ~RunningGame() {
        YQPopUpShow::release();
        scene->close();
    }

    std::vector<std::string> scripts;  // calls of the world's handler, with a text or without
    User& hero = *hero_;
    GameWorld& world = world_;
    engine::Ref<KXTopMessage> topMessage{KXTopMessage::node()};
    const engine::Ref<GameMenu> uiLayer = engine::Ref<GameMenu>::adopt(new EmptyMenu);  // y down; the test updates it
    MenuManage& panels = *uiLayer->getMenuManage();
    MainUI& hud = *uiLayer->getMainUI();
    const engine::Ref<EmptyScene> scene =
        engine::Ref<EmptyScene>::adopt(new EmptyScene(&world, uiLayer.get()));  // of dialogs

    /// Whether the HUD shows the dim picture behind the main function panel.
    [[nodiscard]] bool isDimmed() const {
        constexpr int kDimOrder = 10004;
        for (const auto& child : hud.getChildren())
            if (child->getZOrder() == kDimOrder) return child->isVisible();
        return false;
    }

  private:
    void listenToWorld() {
        lua_State* const lua = engine::LuaEngine::defaultEngine()->state();
        lua_pushlightuserdata(lua, &scripts);
        lua_pushcclosure(lua, noteCall, 1);
        world.setHandle(engine::keepLuaFunction(lua, lua_gettop(lua)).handle);
        lua_pop(lua, 1);
    }
    static int noteCall(lua_State* lua) {
        std::string call = lua_tostring(lua, 1);
        if (call == "touchBtn") return 0;
        if (lua_type(lua, 2) == LUA_TSTRING) call += std::string(" ") + lua_tostring(lua, 2);
        static_cast<std::vector<std::string>*>(lua_touserdata(lua, lua_upvalueindex(1)))->push_back(call);
        return 0;
    }
};
