// Faults that the game doesn't make, for the journeys that test the journeys.

#include "Classes/net/socket_controller.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/message/kx_top_message.h"
#include "engine/base/clock.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/resource/resource_manager.h"
#include "tests/journeys/program/step.h"

namespace {

// Builds a packet from plain numbers, whatever the game itself would send under this code. Each
// entry of "body" becomes one byte, so 257 goes out as 1, and the code is cut to 16 bits.
const JourneyStep kSendBytes{"send_bytes", [](const Json::Value& args) {
                                 auto package = NetDataPackage::packWithAutoSize();
                                 for (const Json::Value& byte : args["body"])
                                     package->pushDataToPack(static_cast<u8>(byte.asUInt()));
                                 // The package is handed over here and must not be used
                                 // afterwards.
                                 SocketController::fileHead(static_cast<u16>(args["code"].asUInt()), std::move(package),
                                                            /*sendNow=*/true);
                                 return Json::Value();
                             }};

// Shows a text of the game's tables as a warning in white, picked by table and id, so a journey
// can name a text that doesn't exist.
const JourneyStep kWarn{"warn", [](const Json::Value& args) {
                            const TextId text{args["table"].asInt(), args["id"].asInt()};
                            KXTopMessage::getInstance()->setWarning(text, 0xFFFFFF, 0, 20);
                            return Json::Value();
                        }};

const JourneyStep kLoadEffect{
    "load_effect", [](const Json::Value& args) {
        // Only whether something was loaded is answered, so a name without an effect gives false.
        return Json::Value(YQResourceManager::getInstance(true)->getEffectResource(args["name"].asString()) != nullptr);
    }};

// Reads the engine's clock and not the system's, so the answer is the time that the engine goes
// by.
const JourneyStep kWallSeconds{"wall_seconds",
                               [](const Json::Value&) { return Json::Value(engine::clock::wallSeconds()); }};

}  // namespace
