#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

// Replies that both the login scene and a reconnecting game scene get.

/// The way to the game server.
struct GatewayTicket {
    ServerText account;
    ServerText host;
    u16 port = 0;
    ServerText checkKey;
};

/// 0x1005, accepted: notes the server in the login record and the store.
[[nodiscard]] GatewayTicket readLoginReply(NetDataPackage* reply);
/// Connects and asks to be let in. The ticket also serves when the link has to be made again.
void enterGateway(const GatewayTicket& ticket);
/// 0x2007, accepted: notes the role, and tells the platform.
void readEnterGameReply(NetDataPackage* reply);
