/*
 * Takes the player from the login server to the game server. loginServer() sends the first
 * request, and the replies carry the login on through onReceived(): a redirect leads to another
 * login server, an acceptance to the gateway, and the gateway's consent to LOGIN_STATE_LINE. hops_
 * limits the length of that chain. A waiting message accompanies each request until a reply closes
 * it or overTimeResult() reports the silence. date_ is filled at the acceptance but reaches the
 * scene only after the gateway's consent.
 */
#include "Classes/login/n_login_menu.h"

#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/login/login_box.h"
#include "Classes/login/login_replies.h"
#include "Classes/login/login_texts.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/login/n_touch_only_server.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "engine/base/log.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kMenuLayout{"pelk_denglu/ui_denglu_1.gui.xml",
                              {"totalcontainers", "but1", "fuwuqi", "qiehuan", "luntan"}};

enum LoginResult { kAccepted = 0, kRedirected = 15 };

constexpr int kMenuNetSeconds = 30;
constexpr int kMostHops = 6;  // over login servers to the gateway
constexpr int kLastOwnChannel = 2;
constexpr int kPopupOrder = 200;
constexpr int kButtonMargin = 30;

}  // namespace

N_LoginMenu* N_LoginMenu::node() {
    auto* const menu = engine::autoreleased(new N_LoginMenu);
    return menu->init() ? menu : nullptr;
}

bool N_LoginMenu::init() {
    if (!open(kMenuLayout)) return false;
    placePlatformButtons();
    if (N_LoginScene::s_bIsNeedEnterGameDirectly || N_LoginScene::isLoginGame) {
        // Both flags are static and outlive the menu; left set, they would make the next menu log
        // in by itself too.
        N_LoginScene::s_bIsNeedEnterGameDirectly = false;
        N_LoginScene::isLoginGame = false;
        loginServer();
    }
    return true;
}

/// At the right edge. Other channels have no forum: joining the group takes its place.
void N_LoginMenu::placePlatformButtons() {
    const int channel = PublicConst::getInstance()->getCocode();
    const bool own = channel >= 0 && channel <= kLastOwnChannel;
    const Widget change = ui["qiehuan"].show(own && ThirdSdkMgr::isswitchaccount());
    const Widget forum = ui["luntan"].show(own);
    const Widget group = ui["jiaqun"];
    const int screen = static_cast<int>(KXUIEditDecode::getRealUsedScreenSize().width);
    const int container = static_cast<int>(ui["totalcontainers"].size().width);
    // Takes the container as centred on the screen. With a screen of 1000, a container of 800 and
    // a button of 100, x is 1000 - 100 - 30 - 100 = 770 within the container; the button ends at
    // 870, 30 short of the screen's edge at 900. The other buttons share this x, so their left
    // edges line up.
    const auto x = static_cast<float>(screen - (screen - container) / 2 - kButtonMargin) - change.size().width;

    if (own) {
        change.moveTo(x, change.position().y);
        forum.moveTo(x, forum.position().y);
    }
    group.moveTo(x, (own ? group : forum).position().y);
}

void N_LoginMenu::menuonEnter() {
    if (N_LoginScene::getIsdoFastLoginFlag() || toLine_) return loginServer();
    // Reads and clears the flag in one step, so that it starts one login only. The return above
    // leaves it set.
    if (std::exchange(N_LoginScene::isLoginGame, false)) loginServer();
}

void N_LoginMenu::judgeIsCanVisible() {
    ui.show(!N_LoginScene::getIsdoFastLoginFlag() && !toLine_);
    // Cleared only after show() has used it: without a fast login, toLine_ hides the menu for one
    // call. During a fast login it is kept.
    if (!N_LoginScene::getIsdoFastLoginFlag()) toLine_ = false;
}

// ---- The login ----

void N_LoginMenu::loginServer() {
    // A fresh login gets the full number of hops. Redirects go straight to loginAt(), or they
    // would reset the count and could go round forever.
    hops_ = 0;
    const PublicConst& servers = *PublicConst::getInstance();
    loginAt(servers.loginAddress, servers.getLoginPort());
}

void N_LoginMenu::loginAt(const std::string& host, int port) {
    const LoginData& login = *MainController::loginData;
    // The link is made anew before the request, which has to go to this host.
    SocketController::reConnect(host, port, login.connectionKey);
    KXSenderHandler::pelkLogin(login.uid, login.token);
    N_LoginScene::getTopMessage()->setNetConnecting(this, kMenuNetSeconds, kLoginReply);
}

void N_LoginMenu::followTo(const std::string& host, int port) {
    if (mayGoOn()) loginAt(host, port);
}

// Counts a hop and tells whether it is allowed. Hops 1 to 6 pass. The 7th brings up a box, whose
// empty text turns into the one about a silent server; later ones are refused without another box.
bool N_LoginMenu::mayGoOn() {
    if (++hops_ == kMostHops + 1) tell(kRefusalBox, "");
    return hops_ <= kMostHops;
}

void N_LoginMenu::onReceived(NetDataPackage* package) {
    // A preview notice doesn't answer the request, so the waiting message has to stay up for it.
    if (package->getType() == kPreviewNotice) return onPreview(package);
    N_LoginScene::closeTopMessage();
    if (package->getType() == kLoginReply) onLogin(package);
    if (package->getType() == kValidateReply) onValidated(package->getResult());
}

void N_LoginMenu::onLogin(NetDataPackage* reply) {
    if (reply->getResult() == kAccepted) return onAccepted(reply);
    // Popped before the result is looked at, as both cases begin with a string. After a redirect
    // it is the host, and the port follows.
    const ServerText text = reply->popString();  // another login server, or what is wrong
    if (reply->getResult() == kRedirected) return followTo(text, reply->popU16());
    tell(kRefusalBox, text);
}

void N_LoginMenu::onAccepted(NetDataPackage* reply) {
    // The gateway counts as a hop too: five redirects and the acceptance make six, while after six
    // redirects the acceptance is turned down.
    if (!mayGoOn()) return;
    const GatewayTicket ticket = readLoginReply(reply);
    date_.account = ticket.account;
    date_.gatewayHost = ticket.host;
    date_.gatewayPort = ticket.port;
    date_.checkKey = ticket.checkKey;
    // readLoginReply() has just put the id into the record; the ticket doesn't carry it.
    date_.serverId = static_cast<s32>(MainController::loginData->serverId);
    enterGateway(ticket);
    N_LoginScene::getTopMessage()->setNetConnecting(this, kMenuNetSeconds, kValidateReply);
}

// Consent hands date_ to the scene. Other results up to 4 are themselves the number of their text
// in table 27.
void N_LoginMenu::onValidated(int result) {
    if (result == 0) return moveOn(LOGIN_STATE_LINE);
    if (result <= 4) tell(kRefusalBox, TextParse::getString(27, result));
}

void N_LoginMenu::onPreview(NetDataPackage* notice) const {
    N_LoginScene* const login = scene();
    if (!login) return;
    // Changed as a copy and handed back, so that sex and role name stay as they were. The byte is
    // popped only if the result is 0; otherwise the preview is off.
    PRE_CREATE_DATA data = login->getPreCreateData();
    data.previewOn = notice->getResult() == 0 && notice->popAnByte() == 1;
    login->SetPreCreateData(data);
}

void N_LoginMenu::overTimeResult() {
    if (KXTopMessage::msgId == kLoginReply || KXTopMessage::msgId == kValidateReply)
        tell(kTimeoutBox, kServerIsSilent.str());
}

/// The message needs the menu to be visible, also while another layer is shown.
void N_LoginMenu::tell(int tag, const std::string& text) {
    setVisible(true);
    showLoginMessage(this, this, tag, text);
}

// ---- Buttons ----

void N_LoginMenu::onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) {
    const std::string& name = widget->getName();
    // The menu listens to its message boxes as well. A surface other than its own layout is such a
    // box, where only the centre button counts.
    if (surface != ui.node()) {
        if (name == SimpleMessageBox::getCenterBtnName()) onBoxClosed(surface);
        return;
    }
    if (name == "but1") pressEnter();
    if (name == "qiehuan" && ThirdSdkMgr::isswitchaccount()) ThirdSdkMgr::switchaccount();
    if (name == "luntan") ThirdSdkMgr::openBBSGame();
    if (name == "jiaqun") ThirdSdkMgr::joinQQGroup();
    if (name == "fuwuqi") showServer();
}

void N_LoginMenu::onBoxClosed(TopUIEditNode* box) {
    SimpleMessageBox::cleanMessageBox(box);
    // After a timeout the player stays at the menu and can try again; a refusal takes him back to
    // LOGIN_STATE_SDK.
    if (box->getTag() == kTimeoutBox) ui.show();
    if (box->getTag() == kRefusalBox) setSceneState(LOGIN_STATE_SDK);
}

// The lock holds back the button alone: logins started by init() or menuonEnter() don't look at
// it.
void N_LoginMenu::pressEnter() {
    if (!canLogin_) return;
    canLogin_ = false;
    lockTime_ = 0;
    scheduleUpdate();
    loginServer();
}

/// Presses that come too soon do nothing.
void N_LoginMenu::update(float dt) {
    // Counts up from the press, and the button works again in the first frame beyond the limit.
    // The limit is read from the texts each time.
    lockTime_ += dt;
    if (lockTime_ <= stringToFloat(kEnterLockSeconds.str())) return;
    canLogin_ = true;
    unscheduleUpdate();
}

// The popup is made at the first press and then kept, so later presses only show it and turn its
// countdown on. If it couldn't be made, the next press tries again.
void N_LoginMenu::showServer() {
    if (serverPopup_) {
        serverPopup_->setVisible(true);
        return serverPopup_->setCountDownNum(true);
    }
    serverPopup_ = N_TouchOnlyServer::node();
    if (serverPopup_) addChild(serverPopup_.get(), kPopupOrder);
}
