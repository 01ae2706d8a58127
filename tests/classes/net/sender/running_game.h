#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/app/game_scene.h"
#include "Classes/chat/chat_data.h"
#include "Classes/ui/kx_top_message.h"
#include "Classes/ui/kx_util_ext.h"
#include "Classes/units/user.h"
#include "Classes/world/game_world.h"

/// As much of a running game as requests ask for: it notes what they show to the player. Where one of these classes
/// is there in full, take it instead.
class RunningGame {
  public:
    std::vector<std::string> shown;
    std::map<std::string, std::string> settings;  // by section of willback.ini
    User hero;

  private:
    struct World final : GameWorld {
        explicit World(RunningGame& game) : game_(game) { user_ = &game.hero; }
        void cancelTheMatch(int textId) override { game_.shown.push_back("match " + std::to_string(textId)); }
        RunningGame& game_;
    } world_{*this};
    struct Scene final : GameScene {
        explicit Scene(GameWorld* world) {
            instance_ = this;
            gameWorld_ = world;
        }
        ~Scene() { instance_ = nullptr; }
    } scene_{&world_};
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
        void addSendSecreteMessage(int, const std::string& targetName, const std::string& text, u8, u8) override {
            game_.shown.push_back("to " + targetName + ": " + text);
        }
        void removeAllMessage() override { game_.shown.push_back("no messages"); }
        RunningGame& game_;
    } chat_{*this};
    struct Settings final : KXUtilExt {
        explicit Settings(RunningGame& game) : game_(game) { instance_ = this; }
        ~Settings() { instance_ = nullptr; }
        std::string getStringByConfig(const std::string&, const std::string& section, const std::string&,
                                      const std::string& byDefault) override {
            const auto value = game_.settings.find(section);
            return value == game_.settings.end() ? byDefault : value->second;
        }
        RunningGame& game_;
    } settingsReader_{*this};
};
