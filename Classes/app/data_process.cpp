#include "Classes/app/data_process.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/packet_age.h"
#include "Classes/net/pelk_http_controller_json.h"
#include "Classes/net/result_means.h"
#include "Classes/net/socket_controller.h"
#include "Classes/ui/kit/game.h"
#include "Classes/world/world_messages.h"
#include "engine/base/log.h"
#include "kxtek/net/net_data_package.h"

namespace {

/// Once, however many hear of it, and even when the panel that asked has closed.
void tellRefusal(const NetDataPackage& packet) {
    const u16 code = packet.getType();
    if (!isRefusal(packet) || resultMeans(code) != ResultMeans::Text) return;
    // What nobody has ever listened for may bring anything. Who asks for something without listening gives the answer a
    // row of WorldMessages, or the player never hears of a refusal.
    if (!WorldMessages::knows(code) && !KXSenderHandler::hasBeenHeard(code)) return;
    if (const auto copy = NetDataPackage::packWithPackage(&packet, NetDataPackage::kBodyCopy)) warnOf(copy.get());
}

}  // namespace

void DataProcess::processAllData() {
    processAllSocketData();
    processAllHTTPData();
}

void DataProcess::processAllSocketData() {
    while (!hasEnoughPackets()) {
        const auto packet = SocketController::getPackage();
        if (!packet) return;
        receive(*packet);
    }
}

void DataProcess::receive(NetDataPackage& packet) {
    const PacketAge age(packet.receivedAt);
    tellRefusal(packet);
    processPacket(&packet);
    KXSenderHandler::checkPackages(&packet);
}

void DataProcess::processAllHTTPData() {
    PelkHttpController_Json* const client = PelkHttpController_Json::getInstance();
    while (const auto packet = client->getResponcePacket()) {
        engine::logInfo("HTTP--receive:0x%x", packet->requestId);
        processHttpPacket(*packet);
        client->checkPackages(*packet);
    }
}
