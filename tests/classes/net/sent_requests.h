#pragma once

#include <cstdio>
#include <string>

#include "Classes/net/socket_controller.h"
#include "kxtek/net/net_data_package.h"

/// The codes of the requests that the game has made without a link since the last call, in hexadecimal.
inline std::string takeRequests() {
    std::string codes;
    for (const auto& package : SocketController::takeWaitingPackages()) {
        char code[8];
        std::snprintf(code, sizeof code, "%04X ", package->getType());
        codes += code;
    }
    return codes;
}
