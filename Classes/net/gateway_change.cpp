/*
 * Moves the client to another gateway on the server's notice, with a limit on how often that may
 * happen.
 */
#include "Classes/net/gateway_change.h"

#include <array>
#include <string>

#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/server_text.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/login_data.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "kxtek/net/net_data_package.h"

bool mayFollowGateway() {
    constexpr s64 kMilliseconds = 10000;
    static std::array<s64, 5> last;  // when; the oldest stands at `next`
    static std::size_t next = 0;
    const s64 now = engine::clock::steadyMilliseconds();
    // A 0 marks a place not used yet. After moves at 0, 1, 2, 3 and 4 seconds on this count, a
    // sixth at 5 is refused, as the first is under 10000 ms old.
    if (last[next] != 0 && now - last[next] < kMilliseconds) {
        engine::logWarning("the gateways send the client round in circles");
        return false;
    }
    last[next] = now;
    next = (next + 1) % last.size();
    return true;
}

void changeGateway(NetDataPackage& notice) {
    const ServerText host = notice.popString();
    const u16 port = notice.popU16();
    const ServerText ticket = notice.popString();
    // A damaged notice is turned away first, so it doesn't count as a move.
    if (notice.failed() || !mayFollowGateway()) return;
    const LoginData& login = *MainController::loginData;
    SocketController::reConnect(host, port, login.connectionKey);
    KXSenderHandler::testChangeGateWay(ticket, login.uid);
}
