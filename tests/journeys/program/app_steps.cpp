/*
 * Gives the journeys their steps around the start of the client: going to the login, naming the
 * current scene, opening a panel and playing the platform's side of a login. Each constant pairs a
 * step's name with a function that takes JSON arguments and returns JSON, null where there is
 * nothing to tell.
 */
#include <optional>

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "Classes/ui/panel/openers.h"
#include "engine/gl/texture.h"
#include "engine/java/java_side.h"
#include "tests/journeys/program/step.h"

namespace {

/// While it lives, the login's landscape is made of blank pictures: its eleven large ones are a good part of a start.
class NoLandscape {
  public:
    // The filler keeps a pointer to this object, which therefore must stay where it was built;
    // emplace sees to that. Names outside the three folders go on to the filler that was there
    // before.
    NoLandscape()
        : before_(engine::setTextureFiller([this](std::string& name, engine::Texture& texture) {
              const auto isOf = [&name](const char* time) {
                  return name.starts_with(std::string("res://fonts/") + time);
              };
              if (!isOf("day/") && !isOf("evening/") && !isOf("night/")) return before_(name, texture);
              texture.setContent({}, {}, {1, 1}, {1, 1});
              return true;
          })) {}
    ~NoLandscape() { engine::setTextureFiller(before_); }

  private:
    const engine::TextureFiller before_;
};

/// Past logo, film and update: the client is told what the update would have learnt.
const JourneyStep kToLogin{"to_login", [](const Json::Value& args) {
                               // One file server stands for both notices and resources. A missing
                               // "notices" counts as false, since JsonCpp reads an absent key as
                               // null.
                               PublicConst& servers = *PublicConst::getInstance();
                               servers.loginAddress = MainController::loginData->host = "127.0.0.1";
                               servers.setLoginPort(MainController::loginData->port = args["game_port"].asInt());
                               servers.noticeAddress = servers.resourceAddress =
                                   "http://127.0.0.1:" + args["file_port"].asString() + "/";
                               servers.setNoticePort(args["file_port"].asInt());
                               servers.setResourcePort(args["file_port"].asInt());
                               servers.isReadNotice = args["notices"].asBool();
                               // Declared ahead of changeScene so that it lives until the step
                               // returns; pictures asked for later come from the old filler again.
                               std::optional<NoLandscape> passing;
                               if (args["passing"].asBool()) passing.emplace();
                               MainController::getInstance()->changeScene(GAMESTATE_LOGIN);
                               return Json::Value();
                           }};

const JourneyStep kScene{"scene", [](const Json::Value&) {
                             // The name may be null, which can't become a JSON string.
                             const char* const name =
                                 SceneOfState::nameOf(static_cast<GAMESTATE>(MainController::gameState));
                             return Json::Value(name ? name : "");
                         }};

const JourneyStep kOpenPanel{
    "open_panel", [](const Json::Value& args) {
        std::vector<OpenerArgs::Value> values;
        // Whatever isn't a string is read as a whole number: 2.7 becomes 2 and true becomes 1.
        for (const Json::Value& value : args["args"]) {
            if (value.isString())
                values.emplace_back(value.asString());
            else
                values.emplace_back(value.asInt64());
        }
        return Json::Value(openPanel(args["name"].asString(), OpenerArgs(std::move(values))) != nullptr);
    }};

constexpr char kSdk[] = "com/pelk4/vRm/pelkRm";

/// A platform that lets the player change his account.
const JourneyStep kManyAccounts{
    "platform_with_accounts", [](const Json::Value&) {
        // Static, so it stays after the step returns, and a second call makes no second one.
        static const engine::java::Methods platform{{kSdk, "isswitchAccount", "()I", [] { return 1; }}};
        return Json::Value();
    }};

/// Its answer, whoever waits for it.
const JourneyStep kPlatformLogin{"platform_login", [](const Json::Value& args) {
                                     // The signature and the arguments have to agree: two strings
                                     // and an int, with nothing returned.
                                     engine::java::callVoid(kSdk, "reqLogin",
                                                            "(Ljava/lang/String;Ljava/lang/String;I)V",
                                                            args["uid"].asString(), "token", 1);
                                     return Json::Value();
                                 }};

}  // namespace
