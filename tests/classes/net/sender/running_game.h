/*
 * Stands in for the world, scene, top message and chat of a game, and notes in `shown` what they
 * are asked to show. Each part holds a reference to the one RunningGame, so the notes form a
 * single list in the order of the calls. Scene, top message and chat enter themselves as instance_
 * and set it to null when destroyed, so only one RunningGame may live at a time.
 */
#pragma once

#include <string>
#include <vector>

#include "Classes/app/game_scene.h"
#include "Classes/chat/chat_data.h"
#include "Classes/ui/kx_top_message.h"
#include "Classes/units/sprite_base.h"
#include "Classes/units/user.h"
#include "Classes/world/game_world.h"

/// As much of a running game as requests ask for: it notes what they show to the player. Where one of these classes
/// is there in full, take it instead.
class RunningGame {
  public:
    // Declared before the parts that write to it, so it is built before them and destroyed after
    // them.
    std::vector<std::string> shown;
    struct Hero : User {
        [[nodiscard]] SpriteBase* getRoleShow() const override { return figure.get(); }
        engine::Ref<SpriteBase> figure;
    } hero;

  private:
    struct World final : GameWorld {
        // The hero is declared above world_, so it exists by the time the world takes its address.
        explicit World(RunningGame& game) : game_(game) { user_ = &game.hero; }
        void cancelTheMatch(int textId) override { game_.shown.push_back("match " + std::to_string(textId)); }
        void showMissionExpEffect() override { game_.shown.push_back("experience"); }
        RunningGame& game_;
    } world_{*this};
    struct Scene final : GameScene {
        explicit Scene(RunningGame& game) : game_(game) {
            instance_ = this;
            gameWorld_ = &game.world_;
        }
        ~Scene() { instance_ = nullptr; }
        void showRechargeLayer(bool, int delay) override {
            game_.shown.push_back("recharge in " + std::to_string(delay));
        }
        void isrechargeSuccess(int result) override { game_.shown.push_back("paid " + std::to_string(result)); }
        void openExitPopNode() override { game_.shown.push_back("exit?"); }
        RunningGame& game_;
    } scene_{*this};
    struct TopMessage final : KXTopMessage {
        explicit TopMessage(RunningGame& game) : game_(game) { instance_ = this; }
        ~TopMessage() { instance_ = nullptr; }
        void setWarning(const std::string& text, int, int, int) override { game_.shown.push_back(text); }
        void setNetWaiting(WaitingListener*, int, int, bool) override { game_.shown.push_back("waiting"); }
        RunningGame& game_;
    } topMessage_{*this};
    struct Chat final : ChatData {
        explicit Chat(RunningGame& game) : game_(game) { instance_ = this; }
        ~Chat() { instance_ = nullptr; }
        // Keeps the name and the text, as in `to Bob: hi`, and drops the id and the two numbers.
        void addSendSecreteMessage(int, const std::string& targetName, const std::string& text, u8, u8) override {
            game_.shown.push_back("to " + targetName + ": " + text);
        }
        void removeAllMessage() override { game_.shown.push_back("no messages"); }
        RunningGame& game_;
    } chat_{*this};
};
