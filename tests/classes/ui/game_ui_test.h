#pragma once

#include "Classes/app/main_controller.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/message_box.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/engine_hooks.h"
#include "tests/classes/running_game.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/gl_surface.h"

/// A running game with a player, the sample's files, and the UI layer on a screen of 960 x 640, with y down. Its panels
/// are updated each frame.
class GameUITest : public GLSurface {
  protected:
    GameUITest() : GLSurface(960, 640) {
        installKxtekHooks();
        TextParse::release();  // what tests without the files have read
        MainController::userData = &player;
        game.uiLayer->setPosition({0, 640});
        scene_->addChild(game.scene.get(), 1004);
        scene_->addChild(game.uiLayer.get());
        director_.replaceScene(scene_.get());
        frames(1);
        while (!engine::openMessageBoxes().empty()) engine::closeMessageBox();  // of other tests: they take the taps
    }
    ~GameUITest() override {
        director_.releaseScenes();
        KXUIEditDecode::destoryInstance();
        YQResourceManager::release();
        TextParse::release();
        KXUtilExt::releaseConfigs();
        MainController::userData = nullptr;
    }

    void frames(int count, float seconds = 1 / 60.0f) {
        for (int i = 0; i < count; ++i) {
            game.panels.update(seconds);
            director_.mainLoop(seconds);
        }
    }
    /// In steps that the clock counts exactly.
    void run(float seconds) { frames(static_cast<int>(seconds * 64 + 0.5f), 1 / 64.0f); }

    FilePlaces places_;
    UserData player;
    RunningGame game;
    engine::Director& director_ = engine::Director::get();
    engine::Ref<engine::Scene> scene_ = engine::Scene::create();
};
