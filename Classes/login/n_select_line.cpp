/*
 * Asks the server for the account's roles on the chosen line and leads the login on by the result.
 * sendRoleRQ starts the request, onReceived drops replies that are out of date, and onRoles hands
 * the rest to one handler for each kind of result. These lead to the preview, the creation, the
 * game, a download, a waiting queue or another server, and a refusal brings up a box. date_ and
 * MainController::loginData both take the role's id and line, so that the two agree.
 */
#include "Classes/login/n_select_line.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/login/login_box.h"
#include "Classes/login/n_login_menu.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kQueueLayout{"pelk_denglu/ui_paidui_1.gui.xml", {"num1", "num2", "but1"}};

// The results that have a handler of their own; onRoles shows a box for the others.
enum RolesResult { kRole = 0, kQueue = 4, kRoleId = 5, kOtherServer = 11 };

constexpr u32 kMostShown = 999;

/// Why there are no roles, by the reply's result.
std::string errorText(int result) {
    // Result 2 takes text 6. A result of 4 or more that onRoles has no case for, such as 7, gives
    // an empty text.
    constexpr int kTexts[] = {0, 5, 6, 4};  // of table 27
    return result < 4 ? TextParse::getString(27, kTexts[result]) : std::string();
}

}  // namespace

// Needs no init, unlike the layers with a fixed layout, because onQueue opens the only panel when
// it is first wanted.
N_SelectLine* N_SelectLine::layer() { return engine::autoreleased(new N_SelectLine); }

void N_SelectLine::sendRoleRQ() {
    const std::string city = MainController::loginData->cityName = ThirdSdkMgr::getCityName();
    KXSenderHandler::getRoles(date_.lineId, date_.account, city);
    waitFor(kRolesReply);
    ui.hide();  // the queue
}

void N_SelectLine::onReceived(NetDataPackage* package) {
    // Who has left the queue to ask for his roles anew waits for these.
    if (package->getType() == kLeaveQueueReply && KXTopMessage::msgId != kLeaveQueueReply) return;
    // Who has asked for his roles twice gets two answers, and the first one has led on.
    if (package->getType() == kRolesReply && !isVisible()) return;
    N_LoginScene::closeTopMessage();
    if (package->getType() == kRolesReply) return onRoles(package);
    // What is left here is the answer to leaving the queue.
    setSceneState(LOGIN_STATE_MENU);
}

void N_SelectLine::onRoles(NetDataPackage* reply) {
    switch (reply->getResult()) {
        case kRole:
            return onRole(reply);
        case kQueue: {
            // Read in a statement of its own: C++ does not fix the order in which arguments are
            // evaluated, so two reads within one call could swap position and seconds.
            const u32 position = reply->popU32();
            return onQueue(position, static_cast<s32>(reply->popU32()));
        }
        case kRoleId:
            return onRoleId(reply);
        case kOtherServer:
            return onOtherServer(reply);
        default:
            showLoginMessage(this, this, kRefusalBox, errorText(reply->getResult()));
    }
}

/// Its id and line, also for when a broken link is mended.
void N_SelectLine::takeRole(NetDataPackage* reply) {
    LoginData& login = *MainController::loginData;
    // The id comes before the line in the reply, so these two reads must keep their order.
    date_.roleId = login.roleId = reply->popU32();
    login.lineId = reply->popU32();
    date_.lineId = static_cast<s32>(login.lineId);
}

void N_SelectLine::onRole(NetDataPackage* reply) {
    N_LoginScene* const login = scene();
    if (!login) return;
    takeRole(reply);
    // Works on a copy, which goes back to the scene only when the preview is on. The name and the
    // sex are read in either case, since the map comes after them.
    PRE_CREATE_DATA preview = login->getPreCreateData();
    preview.roleName = PlayerName(reply->popString());
    preview.sex = reply->popAnByte();
    if (preview.previewOn) login->SetPreCreateData(preview);
    const u16 map = reply->popU16();
    // Id 0 means that there is no role yet. Only then are the nation mode and the camp read, which
    // the creation layer takes from the scene.
    if (date_.roleId != 0) return enterWithRole(map);
    login->nationMode = reply->popAnByte();
    login->nation = reply->popAnByte();
    moveOn(LOGIN_STATE_CREATE);
}

/// Unless the pictures of the role's map have to be loaded first.
void N_SelectLine::enterWithRole(int map) {
    N_LoginScene* const login = scene();
    const int level = store().getResourceLv(map);
    if (level < 1 || !store().getSlicedDownloadScene(level))
        return moveOn(login->getPreCreateData().previewOn ? LOGIN_STATE_PREVIEW : LOGIN_STATE_ENTER);
    // This path does not go through moveOn, so the scene is given date_ before the download
    // begins.
    login->setDate(date_);
    login->fetchPacks();
}

void N_SelectLine::onRoleId(NetDataPackage* reply) {
    takeRole(reply);
    // This shorter reply carries neither preview data nor a map, so a role goes to the preview
    // without either being checked.
    moveOn(date_.roleId != 0 ? LOGIN_STATE_PREVIEW : LOGIN_STATE_CREATE);
}

void N_SelectLine::onQueue(u32 position, s32 seconds) {
    // The panel is opened for the first report and used again for later ones.
    if (!ui && !open(kQueueLayout)) return;
    ui.show();
    const int minutes = seconds / 60;
    ui["num1"].setText(std::min(position, kMostShown));
    // Minutes are rounded down but never shown as 0: 59 seconds give 1, 150 give 2. Both numbers
    // stop at 999, so position 1500 reads 999.
    ui["num2"].setText(minutes == 0 ? 1 : std::min(minutes, static_cast<int>(kMostShown)));
}

/// The login begins anew there.
void N_SelectLine::onOtherServer(NetDataPackage* reply) {
    // These are the id, line, name, sex and map as in onRole. They are of no use here but have to
    // be read, with the same types, to get to the host behind them.
    reply->popU32();
    reply->popU32();
    reply->popString();
    reply->popAnByte();
    reply->popU16();
    const ServerText host = reply->popString();
    N_LoginScene* const login = scene();
    if (N_LoginMenu* const menu = login ? login->get_Loginmenu() : nullptr) menu->followTo(host, reply->popU16());
}

void N_SelectLine::overTimeResult() {
    // Both requests end in the same box, and its button leads to a new request for the roles.
    if (KXTopMessage::msgId == kRolesReply || KXTopMessage::msgId == kLeaveQueueReply)
        showLoginMessage(this, this, kTimeoutBox, kServerIsSilent.str());
}

void N_SelectLine::leaveQueue() {
    KXSenderHandler::cancelQueue();
    waitFor(kLeaveQueueReply);
}

void N_SelectLine::onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) {
    if (surface == ui.node()) {
        if (widget->getName() == "but1" && scene()) leaveQueue();
        return;
    }
    if (widget->getName() != SimpleMessageBox::getCenterBtnName()) return;
    SimpleMessageBox::cleanMessageBox(surface);
    KXSenderHandler::cancelQueue();  // who is in none may get no answer
    // After a timeout the roles are asked for again. waitFor then names kRolesReply, so onReceived
    // drops a late answer to the cancelling above. A refusal goes back to the menu instead.
    if (surface->getTag() == kTimeoutBox) return sendRoleRQ();
    setSceneState(LOGIN_STATE_MENU);
}
