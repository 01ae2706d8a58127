/*
 * Takes accepted replies apart and spreads them over the login record, the store and the
 * platform's SDK. Values are popped in the order of the package, so no pop can be moved or
 * dropped. The ticket of readLoginReply() feeds enterGateway(), and the server id and name it
 * notes are passed on by readEnterGameReply().
 */
#include "Classes/login/login_replies.h"

#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/text.h"
#include "engine/base/log.h"
#include "kxtek/base/string_format.h"
#include "kxtek/net/net_data_package.h"

GatewayTicket readLoginReply(NetDataPackage* reply) {
    engine::logInfo("login: %s", reply->popString().bytes().c_str());
    // Braces evaluate from left to right, which keeps the pops in order; arguments in parentheses
    // would have no fixed order.
    const GatewayTicket ticket{reply->popString(), reply->popString(), reply->popU16(), reply->popString()};
    LoginData& login = *MainController::loginData;
    login.serverId = reply->popU32();
    store().loginServerId = login.serverId;
    login.serverName = ServerText(reply->popString());
    const ServerText code1 = reply->popString();
    const ServerText code2 = reply->popString();
    constexpr TextId kCodeAddress{5, 306};
    // Both codes are needed. With either one empty the URL is set to an empty string.
    const bool hasCode = !code1.empty() && !code2.empty();
    ThirdSdkMgr::set2DCodeURL(hasCode ? kxStringFormat(kCodeAddress.str(), code1, code2) : std::string());
    return ticket;
}

void enterGateway(const GatewayTicket& ticket) {
    SocketController::reConnect(ticket.host, ticket.port, MainController::loginData->connectionKey);
    KXSenderHandler::validateClient(ticket.account, ticket.checkKey);
    PublicConst::getInstance()->account = ticket.account;
    PublicConst::getInstance()->loginKey = ticket.checkKey;
}

void readEnterGameReply(NetDataPackage* reply) {
    LoginData& login = *MainController::loginData;
    // Not used, but it has to come off before the role id can be read.
    reply->popString();
    login.roleId = reply->popU32();
    login.roleName = PlayerName(reply->popString());
    const std::string role = std::to_string(login.roleId);
    store().beginLogin();
    store().settingsSection = role;
    ThirdSdkMgr::sdkloginOkGame(role, login.roleName, std::to_string(reply->popU16()), std::to_string(login.serverId),
                                login.serverName);
}
