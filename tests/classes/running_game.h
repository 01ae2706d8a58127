#pragma once

#include <string>
#include <vector>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/chat/chat_data.h"
#include "Classes/hud/main_ui.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/sprite_base.h"
#include "Classes/units/user.h"
#include "Classes/world/game_world.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"

/// As much of a running game as the rest of it asks for: it notes what it is told. Where one of these classes is there
/// in full, take it instead.
class RunningGame {
  public:
    std::vector<std::string> shown;    // what the player would see beside the top message
    std::vector<std::string> scripts;  // calls of the world's handler, with a text or without
    User hero;
    bool anyPanelOpen = false;  // as the world knows
    int mask = -1;              // of a guide or plot

    engine::Ref<KXTopMessage> topMessage{KXTopMessage::node()};
    engine::Ref<engine::Node> uiLayer{engine::Node::create()};
    MenuManage panels{uiLayer.get()};

    struct Hud final : MainUI {
        void moveBKAdaptation(bool show) override { backdropShown = show; }
        void bkFadeAction(bool show) override { dimmed = show; }
        bool dimmed = false;
    } hud;

  private:
    struct World final : GameWorld {
        explicit World(RunningGame& game) : game_(game) { user_ = &game.hero; }
        void cancelTheMatch(int textId) override { game_.shown.push_back("match " + std::to_string(textId)); }
        void showMissionExpEffect() override { game_.shown.push_back("experience"); }
        void excuteFunction(const std::string& name, float) override { game_.scripts.push_back(name); }
        void excuteFunction(const std::string& name, const std::string& text) override {
            game_.scripts.push_back(name + " " + text);
        }
        void setWinOpen(bool open) override { game_.anyPanelOpen = open; }
        [[nodiscard]] int getCurrnetMaskType() const override { return game_.mask; }
        RunningGame& game_;
    } world_{*this};
    struct Menu final : GameMenu {
        explicit Menu(RunningGame& game) {
            menuManage_ = &game.panels;
            mainUI_ = &game.hud;
        }
    } menu_{*this};
    struct Scene final : GameScene {
        explicit Scene(RunningGame& game) : game_(game) {
            instance_ = this;
            gameWorld_ = &game.world_;
            gameMenu_ = &game.menu_;
        }
        ~Scene() { instance_ = nullptr; }
        /// On the running scene, y down.
        YQPopUpShow* getPopUpNode() override {
            if (YQPopUpShow* const there = YQPopUpShow::getInstance()) return there;
            YQPopUpShow::initPopUpNode();
            YQPopUpShow* const made = YQPopUpShow::getInstance();
            made->setScaleY(-1);
            made->setPosition(0, engine::Director::get().getWinSize().height);
            engine::Director::get().getRunningScene()->addChild(made, 1004);
            return made;
        }
        void showRechargeLayer(bool, int delay) override {
            game_.shown.push_back("recharge in " + std::to_string(delay));
        }
        void isrechargeSuccess(int result) override { game_.shown.push_back("paid " + std::to_string(result)); }
        void openExitPopNode() override { game_.shown.push_back("exit?"); }
        RunningGame& game_;
    } scene_{*this};
    struct Chat final : ChatData {
        explicit Chat(RunningGame& game) : game_(game) { instance_ = this; }
        ~Chat() { instance_ = nullptr; }
        void addSendSecreteMessage(int, const std::string& targetName, const std::string& text, u8, u8) override {
            game_.shown.push_back("to " + targetName + ": " + text);
        }
        void removeAllMessage() override { game_.shown.push_back("no messages"); }
        void cleanVoicePlayList() override {}
        RunningGame& game_;
    } chat_{*this};
};
