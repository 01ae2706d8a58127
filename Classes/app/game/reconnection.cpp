/*
 * Handles a broken link in a running scene. tick takes the socket's close result once, ends
 * whatever waited for a reply, and then logs in again silently, offers to do so, or leads to the
 * login screen. The new login is a chain driven by processPacket: a login or gateway reply yields
 * a ticket and leads to a gateway, then come validation, the roles and the entry, and each
 * accepted reply sends the next request. logsInAgain_ stays set along this chain, and a refusal
 * that counts ends in giveUp.
 */
#include "Classes/app/game/reconnection.h"

#include <algorithm>

#include "Classes/app/game/scene_dialogs.h"
#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/login/login_replies.h"
#include "Classes/login/login_texts.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/gateway_change.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr TextId kLinkLost{6, 129};
constexpr TextId kLoggedInElsewhere{6, 194};
constexpr TextId kKickedOut{6, 217};
constexpr TextId kServerUnreachable{6, 219};
constexpr TextId kLoginAgainFailed{6, 229};
constexpr TextId kPlayedTooLong{0, 2000};

// The values above zero are reasons for a break. kDealtWith is below zero, so tick passes over it
// until the socket reports anew.
enum CloseResult { kConnectTimedOut = 1, kServerClosed = 2, kReceiveFailed = 7, kOffline = 8, kDealtWith = -1 };
enum ReloginCode : u16 { kServerSelected = 0x1007, kZoneSelected = 0x1049 };

constexpr s64 kLongestRun = 12 * 60 * 60;  // seconds
constexpr int kReconnectSeconds = 20;
constexpr int kLastRolesRefusal = 4;   // higher results aren't the end
constexpr int kLoginWithoutOffer = 1;  // a login type

/// The player may have changed it since the login. Places apart from all lines tell the one outside.
u32 lineOfHero() {
    // Zero in outsideLine means that the hero is on an ordinary line: with outsideLine 0 and
    // lineId 3 the answer is 3.
    const UserData& player = store();
    return player.outsideLine != 0 ? player.outsideLine : player.lineId;
}

}  // namespace

void Reconnection::tick() {
    const int result = SocketController::getCloseResult();
    UserData& player = store();
    if (result <= 0 || player.getIsSingleMode()) return;
    if (!SocketController::canGetPackege) return;  // the next scene deals with it
    // First: a reconnect that fails at once leaves a result of its own for the next tick.
    SocketController::setCloseResult(kDealtWith);
    if (player.isAutoFighting()) player.autoFightActionStop(/*tellServer=*/false);
    // Goes before failAll: the wait of a login under way would otherwise fail with the rest and
    // call giveUp, on top of the dialog chosen below.
    login_.end();
    ServerWait::failAll();   // no reply comes any more
    ServerWait::hideSign();  // nor to what panels have asked for anew
    scene_.closeDialogsOfLogin();
    // Who was sent away isn't logged in again: two devices with one account would throw each other out for ever.
    const GameWorld& world = *scene_.getGameWorld();
    if (world.loggedInElsewhere || world.kickedOut) return createExitToLoginUI(whyServerHungUp());
    switch (result) {
        case kConnectTimedOut:
            return createFastConnentUI(kServerUnreachable);
        case kReceiveFailed:
            return createFastConnentUI(kLinkBroken);
        case kOffline:
            return createFastConnentUI(kNoNetwork);
        case kServerClosed:
            return createExitToLoginUI(whyServerHungUp());
        default:
            return createExitToLoginUI(kLinkLost(result));
    }
}

Text Reconnection::whyServerHungUp() const {
    const GameWorld& world = *scene_.getGameWorld();
    // A refused move takes precedence over the other two reasons, so the player reads of a broken
    // link even if a kick was noted as well.
    if (world.moveRefused) return kLinkBroken;
    if (world.loggedInElsewhere) return kLoggedInElsewhere;
    return world.kickedOut ? kKickedOut : kClosedByServer;
}

void Reconnection::createFastConnentUI(const Text& text) {
    scene_.getGameMenu()->getMenuManage()->closeAllMenu();
    // After twelve hours two dialogs are made, the one that closes the game and then the usual one
    // below. mayGoUnasked isn't called in that case, so the silent attempt stays unspent.
    if (MainController::getDurationFromLaunch() > kLongestRun) {
        createCloseAppUI();
    } else if (mayGoUnasked()) {
        return fastConnect();
    }
    // This login type gets no offer to reconnect; its dialog leads back to the login screen.
    if (PublicConst::getInstance()->getLoginType() == kLoginWithoutOffer) return createExitToLoginUI(text);
    showSceneDialog(scene_, "netclose", "reconnect", text);
}

/// A server that ends each link soon after the entry would else be called for ever.
bool Reconnection::mayGoUnasked() {
    constexpr s64 kMilliseconds = 60 * 1000;
    // Static, because every scene has a Reconnection of its own but the pause must hold across
    // them. The start value lets the first attempt pass even with a clock near zero.
    static s64 last = -kMilliseconds;
    const s64 now = engine::clock::steadyMilliseconds();
    // The exchange spends the scene's silent attempt even when the time then forbids it. After one
    // at 100000 ms, a break in the next scene at 130000 leads to a question, at 160000 to another
    // silent login.
    if (!std::exchange(silent_, false) || now - last < kMilliseconds) return false;
    last = now;
    return true;
}

void Reconnection::createExitToLoginUI(const Text& text) { showSceneDialog(scene_, "netclose", "", text); }

void Reconnection::createCloseAppUI() {
    constexpr char kBeforeTheOffer = 3;  // a priority
    showSceneDialog(scene_, "closeapp", "", kPlayedTooLong, kBeforeTheOffer);
}

void Reconnection::giveUp() {
    login_.end();
    createExitToLoginUI(kLoginAgainFailed);
}

// ---- The login ----

void Reconnection::fastConnect() {
    SocketController::closeSocket();
    // The wait is open before the login is sent. If no login reply comes within 20 seconds, giveUp
    // ends the attempt.
    login_.begin(ServerWait::Sign::Connecting, kLoginReply, kReconnectSeconds, [this] { giveUp(); });
    const PublicConst& last = *PublicConst::getInstance();
    // Account, gateway and key are those of the last login, so the player needn't type anything.
    logIn({last.account, SocketController::host, static_cast<u16>(SocketController::port), last.loginKey});
}

void Reconnection::logIn(const GatewayTicket& ticket) {
    logsInAgain_ = true;
    enterGateway(ticket);
}

bool Reconnection::processPacket(NetDataPackage* packet) {
    static constexpr struct {
        u16 code;
        void (Reconnection::*accepted)(NetDataPackage*);
    } kSteps[] = {
        {kLoginReply, &Reconnection::onLogin},     {kServerSelected, &Reconnection::onGateway},
        {kZoneSelected, &Reconnection::onGateway}, {kValidateReply, &Reconnection::onValidated},
        {kRolesReply, &Reconnection::onRoles},     {KXDATA_RP_ENTERGAME, &Reconnection::onEntered},
    };
    const u16 code = packet->getType();
    // A code found here is taken even when its result is a refusal: the true at the end keeps it
    // from being treated as somebody else's packet.
    const auto step = std::find_if(std::begin(kSteps), std::end(kSteps), [&](const auto& s) { return s.code == code; });
    if (step == std::end(kSteps)) return false;
    if (code == kRolesReply && !logsInAgain_) return true;  // the login scene had asked twice

    // Zero leads to the next step. For the roles reply a result from 1 to 4 ends the login, while
    // a 5 or a negative one is swallowed and the login goes on waiting. For the other steps
    // anything but zero is the end.
    const int result = packet->getResult();
    if (result == 0) {
        (this->*step->accepted)(packet);
    } else if (code != kRolesReply || (result > 0 && result <= kLastRolesRefusal)) {
        engine::logInfo("the login was refused: %x %d", code, result);
        logsInAgain_ = false;
        giveUp();
    }
    return true;
}

void Reconnection::onLogin(NetDataPackage* reply) {
    // Replaces the wait of 20 seconds: the server has answered, so the steps that follow pass no
    // deadline of their own.
    login_.begin(ServerWait::Sign::Late);
    takeTicket(readLoginReply(reply));
}

void Reconnection::onGateway(NetDataPackage* reply) {
    // The first two fields aren't needed, but must be popped to reach the host.
    reply->popString();
    reply->popU32();
    // The braces matter: they evaluate from left to right, so host, port and key are popped in the
    // packet's order. Function arguments in parentheses would give no such promise.
    const GatewayTicket ticket{MainController::loginData->account, reply->popString(), reply->popU16(),
                               reply->popString()};
    // Asked after the last pop, so that a packet that was too short yields no ticket.
    if (!reply->failed()) takeTicket(ticket);
}

void Reconnection::takeTicket(const GatewayTicket& ticket) {
    if (!mayFollowGateway()) return giveUp();
    // Stored before the next gateway is entered, since the later steps read the account from
    // loginData and not from the ticket.
    MainController::loginData->account = ticket.account;
    MainController::loginData->token = ticket.checkKey;
    logIn(ticket);
}

void Reconnection::onValidated(NetDataPackage*) {
    LoginData& login = *MainController::loginData;
    // Zero means that no line is known; the one from the login then stays.
    if (const u32 line = lineOfHero()) login.lineId = line;
    KXSenderHandler::getRoles(static_cast<s32>(login.lineId), login.account, login.cityName);
}

void Reconnection::onRoles(NetDataPackage*) {
    const LoginData& login = *MainController::loginData;
    const PublicConst& app = *PublicConst::getInstance();
    KXSenderHandler::enterGame(login.account, static_cast<s32>(login.lineId), app.getPlatform(), app.getCocode());
}

void Reconnection::onEntered(NetDataPackage* reply) {
    // From here on the server takes requests of the role again, so those who ask logsInAgain may
    // send.
    logsInAgain_ = false;
    readEnterGameReply(reply);
    MainController::loginData->loginSaved = true;
    N_LoginScene::saveLoginDataInFile();
}
