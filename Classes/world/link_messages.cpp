// What the server says about the connection and the role as a whole.
#include "Classes/app/main_controller.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/gateway_change.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "kxtek/net/net_data_package.h"

namespace {

// The exchange takes the measured delay and leaves 0, so each measurement is shown once and 0
// means there is nothing new. The check for the main UI comes first: without it the delay isn't
// taken and stays for a later reply.
void onPingAnswered(GameWorld&, NetDataPackage&) {
    if (!MainUI::getInstance()) return;
    if (const u32 delay = SocketController::m_uPingOffsetTime.exchange(0))
        MainUI::getInstance()->updatePingValue(static_cast<int>(delay));
}

void onSentToLogin(GameWorld&, NetDataPackage&) {
    MainController::closeConnect();
    MainController::getInstance()->changeScene(GAMESTATE_LOGIN);
}

void onGameLeft(GameWorld& world, NetDataPackage&) { world.backToLogin(); }

// A refused key is only logged; neither the connection nor the scene changes here.
void onGatewayTested(GameWorld&, NetDataPackage& package) {
    if (package.getResult() != 0) warn("Change GATEWAY false");
}

// The store reads the package before failed() is asked, as only the reading can show that it is
// too short. After a failure the flags and a running meditation stay as they are.
void onRoleData(GameWorld& world, NetDataPackage& package) {
    store().fileProcess(&package);
    if (package.failed()) return;
    store().setisFirst(true);
    world.getUser()->endMeditation();
    world.hasGameData = false;
}

// An entry with a code alone names no handler.
const WorldMessages kLinkMessages{
    {kPingReply, onPingAnswered},
    {0x1105, onSentToLogin},
    {0x1114, +[](GameWorld& world, NetDataPackage&) { world.kickedOut = true; }},
    {KXDATA_RP_ENTERGAME},
    {0x2009, onGameLeft},
    {0x2028, +[](GameWorld& world, NetDataPackage&) { world.loggedInElsewhere = true; }},
    {KXDATA_NT_CHANGEGATEWAY, +[](GameWorld&, NetDataPackage& package) { changeGateway(package); }},
    {KXDATA_RP_CHANGECHECKKEY, onGatewayTested},
    {KXDATA_RP_SENDFILE, onRoleData},
};

}  // namespace
