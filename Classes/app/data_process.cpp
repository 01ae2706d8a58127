#include "Classes/app/data_process.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/pelk_http_controller_json.h"
#include "Classes/net/socket_controller.h"
#include "engine/base/log.h"
#include "kxtek/net/net_data_package.h"

void DataProcess::processAllData() {
    processAllSocketData();
    processAllHTTPData();
}

void DataProcess::processAllSocketData() {
    while (!hasEnoughPackets()) {
        const auto packet = SocketController::getPackage();
        if (!packet) return;
        processPacket(packet.get());
        KXSenderHandler::checkPackages(packet.get());
    }
}

void DataProcess::processAllHTTPData() {
    PelkHttpController_Json* const client = PelkHttpController_Json::getInstance();
    while (const auto packet = client->getResponcePacket()) {
        engine::logInfo("HTTP--receive:0x%x", packet->requestId);
        processHttpPacket(*packet);
        client->checkPackages(*packet);
    }
}
