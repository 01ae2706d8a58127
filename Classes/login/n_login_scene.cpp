/*
 * Drives the login as a small state machine. A layer, a packet or a closed box asks for a state
 * with setState(); update() handles a lost link first, then the packets, then acts once on the
 * state asked for last, mostly by showing one layer and hiding the others. The account, role and
 * line travel between the states in date_, which is handed to the layers. An accepted enter-game
 * reply saves that data and starts the wait for the map, whose packet leads to the loading scene
 * or to the download. Message boxes hang on a layer of their own, and their tags decide in
 * onTouchInUE() which state follows.
 */
#include "Classes/login/n_login_scene.h"

#include <cctype>

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/chat/chat_data.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/guild/legion_manager.h"
#include "Classes/login/login_box.h"
#include "Classes/login/login_replies.h"
#include "Classes/login/login_texts.h"
#include "Classes/login/n_input_account.h"
#include "Classes/login/n_login_menu.h"
#include "Classes/login/n_notice_board.h"
#include "Classes/login/n_pre_role_select_scene.h"
#include "Classes/login/n_role_select_scene.h"
#include "Classes/login/n_select_line.h"
#include "Classes/net/gateway_change.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/pelk_http_controller_json.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_texts.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "engine/base/log.h"
#include "engine/nodes/sprite.h"
#include "engine/nodes/texture_cache.h"
#include "engine/run/director.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/platform/cc_platform_config_ext.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/scene/map_sprite.h"

namespace {

const SceneOfState kLogin(GAMESTATE_LOGIN, &N_LoginScene::scene);

constexpr TextId kReallyQuit{6, 62};
constexpr TextId kLoadWord{6, 1001};
constexpr TextId kQuitWord{6, 1002};

// Results of the enter-game reply that are handled by themselves. Other values are refusals whose
// text comes with the reply.
enum EnterResult { kEntered = 0, kNameNotFree = 4 };
// The boxes must lie above the top message, and both above the login layers, which are added
// without an order.
enum SceneOrder { kTopMessageOrder = 20, kSceneBoxOrder = 200 };

constexpr int kNetSeconds = 30;
constexpr float kPingSeconds = 10;
constexpr int kLogoTag = 9998;
constexpr int kLoginThroughServer = 1;  // a login type

// Sprites of maps, which the login's effects are, play faster here.
constexpr float kSpriteSeconds = 0.03f;
// The update time is shared by map sprites as a static, so the destructor puts this value back for
// the scenes that follow.
constexpr float kUsualSpriteSeconds = 0.1f;

void warn(const Text& text) { N_LoginScene::getTopMessage()->setWarning(text, kWarningRed, 0, 20); }

/// Why the link is down, by its close result.
std::string closeText(int result) {
    constexpr int kUnreachable = 219;
    // The reasons are told apart only for a login through the server. With another login type a
    // result of 7 also reads as text 219, not as a broken link.
    if (PublicConst::getInstance()->getLoginType() != kLoginThroughServer) return TextParse::getString(6, kUnreachable);
    switch (result) {
        case 1:
            return TextParse::getString(6, kUnreachable);
        case 7:
            return kLinkBroken.str();
        case 8:
            return kNoNetwork.str();
        default:
            return kClosedByServer.str();
    }
}

/// For the message boxes, above all other layers, whichever of them is shown. It hears the back key for the scene.
class BoxLayer : public engine::Layer {
  public:
    explicit BoxLayer(N_LoginScene& login) : login_(login) {
        setScaleY(-1);
        setKeypadEnabled(true);
    }
    void keyBackClicked() override { login_.keyBackClicked(); }

  private:
    // A plain reference, not an owner: the layer hangs in the scene that made it and must not
    // outlive it.
    N_LoginScene& login_;
};

}  // namespace

N_LoginScene* N_LoginScene::scene() {
    auto* const scene = engine::autoreleased(new N_LoginScene);
    // m_this changes only after init() has succeeded, so getInstance() doesn't yet give the new
    // scene while init() runs. A scene that fails is left to the pool.
    return scene->init() ? m_this = scene : nullptr;
}

N_LoginScene::N_LoginScene() {
    ThirdSdkMgr::setSdkLoginBridge(this);
    PublicConst::getInstance()->init();
    GameSoundSystem::getInstance()->playBackgroundMusic(1);
    EMapSprite::s_fUpdateTime = kSpriteSeconds;
}

N_LoginScene::~N_LoginScene() {
    EMapSprite::s_fUpdateTime = kUsualSpriteSeconds;
    // A new login scene may have been made before the old one is destroyed. Then m_this already
    // points to the new one and must stay.
    if (m_this == this) m_this = nullptr;
}

bool N_LoginScene::init() {
    IniSimpleToolA settings;
    settings.LoadFile("res://myset.ini");
    // The present value goes in as the fallback, so a missing entry leaves the cloud as it was.
    cloudScale_ = static_cast<float>(settings.GetDoubleValue("set11", "v1", cloudScale_));
    cloudPeriod_ = static_cast<float>(settings.GetDoubleValue("set11", "v2", cloudPeriod_));
    const auto logoHeight = static_cast<float>(settings.GetLongValue("set11", "v3"));

    SimpleMessageBox::getInstance()->setConfigName("qv_tongyong/ui_messageBox.gui.xml");
    forgetLastGame();
    MainController::loginData->load();
    // loginData must be loaded before this, since the last account and password are copied from it
    // for the input layer.
    date_.spare = MainController::loginData->rememberedAccount;
    date_.password = MainController::loginData->password;
    setUpdating(true);

    KXTopMessage* const top = KXTopMessage::node();
    top->setPosition(0, engine::Director::get().getWinSize().height - 50);
    addChild(top, kTopMessageOrder);
    boxes_ = engine::Ref<engine::Node>::adopt(new BoxLayer(*this));
    addChild(boxes_.get(), kSceneBoxOrder);
    initBG();
    logo_ = engine::Sprite::create("pelkui/res/picture/denglu/logo.png");
    if (logo_) {
        const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
        logo_->setPosition({screen.width / 2 + 30, screen.height / 2 + 185 + logoHeight});
        addChild(logo_.get(), 0, kLogoTag);
    }
    // Only notes the first state; the first update() acts on it. The direct way skips the account
    // input and the notices.
    setState(s_bIsNeedEnterGameDirectly ? LOGIN_STATE_MENU : LOGIN_STATE_SDK);
    return true;
}

void N_LoginScene::forgetLastGame() {
    YQResourceManager* const resources = YQResourceManager::getInstance();
    resources->doCleanAllResInfo();
    resources->releaseRes(100);
    store().funcRedMap.clear();
}

// ---- On the stage ----

void N_LoginScene::onEnter() {
    ChatData::getInstance()->cleanVoicePlayList();
    LoginBackground::onEnter();
    YQResourceManager::getInstance()->releaseRes(100);
    // Comes after releaseRes(), because only textures that nobody holds any more are dropped here.
    engine::TextureCache::shared().removeUnusedTextures();
    schedule(&N_LoginScene::pingServer, kPingSeconds);
    ParticleSystemExt::showRect.x = 0;
    ParticleSystemExt::showRect.y = 0;
}

void N_LoginScene::onEnterTransitionDidFinish() {
    LoginBackground::onEnterTransitionDidFinish();
    MainController::getInstance()->finishChange();
    MainController::getInstance()->refreshUserData();
}

void N_LoginScene::onExit() {
    // The top message must not report the end of a wait to a scene that has left the stage.
    getTopMessage()->removeListener(this);
    MainController::clearFlag = false;
    setUpdating(false);
    unschedule(&N_LoginScene::pingServer);
    LoginBackground::onExit();
}

void N_LoginScene::visit() {
    YQResourceManager* const resources = YQResourceManager::getInstance();
    resources->beginRender();
    LoginBackground::visit();
    resources->endRender();
}

void N_LoginScene::setUpdating(bool on) {
    // Remembers whether update() is scheduled, so that closing a timeout box can tell if
    // overTimeResult() had stopped it.
    updating_ = on;
    if (on) {
        scheduleUpdate();
    } else {
        unscheduleUpdate();
    }
}

void N_LoginScene::update(float dt) {
    updateBackground(dt);
    if (SocketController::getCloseResult() >= 1) {
        // Asked before closeTopMessage(), because needsLink() looks whether an answer is still
        // being waited for, and closing the wait would change the result.
        const bool matters = needsLink();
        if (matters) {
            closeTopMessage();
            overTimeResult();
        }
        // Reset after overTimeResult(), which still reads it for its text. Left as it was, the
        // same loss would be handled again in the next frame. If it mattered, the packets and the
        // state of this frame are left alone.
        SocketController::setCloseResult(-1);
        if (matters) return;
    }
    // Packets go before the state, so a setState() made by one of them is acted on in the same
    // frame.
    processAllData();
    actOnState();
}

// Decides by the page and by the running wait. On the menu the link matters only while a login or
// validation reply is due; the account input and the notices do without it; later pages, such as
// the role list, need it throughout.
bool N_LoginScene::needsLink() const {
    const auto isRefused = [](const auto& layer) {
        return layer && layer->isVisible() && layer->getChildByTag(kRefusalBox);
    };
    // A refusal is already on the screen and has its own way back, so a second box about the link
    // would only cover it.
    if (isRefused(menu_) || isRefused(lines_) || isRefused(boxes_)) return false;
    const int answer = getTopMessage()->getIsNetWaitting() ? KXTopMessage::msgId : -1;
    if (page_ == LOGIN_STATE_MENU) return answer == kLoginReply || answer == kValidateReply;
    return page_ != LOGIN_STATE_SDK && page_ != LOGIN_STATE_NOTICE;
}

void N_LoginScene::pingServer(float) {
    if (SocketController::isConnected) KXSenderHandler::pingServer();
}

// ---- States ----

void N_LoginScene::actOnState() {
    // Indexed by LOGIN_STATE, so the order must match that enum: LOGIN_STATE_LINE is 4 and finds
    // askForRoles(). A new state needs its entry at the same place.
    constexpr void (N_LoginScene::*kActions[])() = {
        nullptr,
        &N_LoginScene::askForAccount,
        &N_LoginScene::showNotices,
        &N_LoginScene::showMenu,
        &N_LoginScene::askForRoles,
        &N_LoginScene::createRole,
        &N_LoginScene::enterGame,
        &N_LoginScene::previewRole,
    };
    // The request is taken out before the action runs, so the action can ask for the next state,
    // as showNotices() does, and that one is kept for the next frame. With 0, a negative number or
    // 8 and above nothing happens, and page_ stays.
    const int state = std::exchange(state_, LOGIN_STATE_NONE);
    if (state <= LOGIN_STATE_NONE || state >= static_cast<int>(std::size(kActions))) return;
    page_ = state;
    (this->*kActions[state])();
}

void N_LoginScene::setN_layersIsVisit(bool visible) {
    const auto set = [visible](const auto& layer) {
        if (layer) layer->setVisible(visible);
    };
    set(creation_);
    set(lines_);
    set(preview_);
    // Showing again stops here: the notice board, the menu and the account input come back only
    // through show(), when their own state is acted on.
    if (visible) return;
    set(noticeBoard_);
    set(menu_);
    set(accountInput_);
}

/// Hides the others. Where figures stand there is no room for the logo.
template <class Layer>
bool N_LoginScene::show(engine::Ref<Layer>& layer, Layer* (*make)(), bool withFigures) {
    // The others are hidden before the layer is made, so if make() gives null no layer is left
    // visible and the caller must give up. The Ref stays null then, and the next call tries again.
    // A layer once made is kept and shown again, which is why make() is not called twice for it.
    setN_layersIsVisit(false);
    showStage(withFigures);
    if (logo_) logo_->setVisible(!withFigures);
    if (!layer) {
        layer = make();
        if (!layer) return false;
        addChild(layer.get());
    }
    closeLoginMessages(layer.get());  // of an earlier login
    layer->setVisible(true);
    return true;
}

void N_LoginScene::askForAccount() {
    // Has to be read before show(), which makes the layer and would turn the answer into true each
    // time.
    const bool again = accountInput_.get() != nullptr;
    if (!show(accountInput_, &N_InputAccount::layer, /*withFigures=*/false)) return;
    // False is passed in one case only: the layer is new and the player came from the game to
    // switch accounts. The flag is used up right after.
    accountInput_->inputonEnter(again || !MainController::m_bSwitchAccountFromGameSet);
    MainController::m_bSwitchAccountFromGameSet = false;
    accountInput_->SetDate(date_);
    if (menu_) menu_->SetTOLineFlag(true);
}

void N_LoginScene::loginSdk(const std::string& uid, const std::string& token, const std::string& /*extra*/,
                            int channel) {
    MainController::m_bSwitchAccountFromGameSet = false;  // this is the answer
    LoginData& login = *MainController::loginData;
    // Past the first page an account has been chosen. There an empty uid changes nothing, the same
    // uid only renews the token, and a different one replaces the account and goes back to the
    // notices. On the first page the answer is taken in each case.
    const bool hasAccount = page_ != LOGIN_STATE_SDK;
    if (hasAccount && uid.empty()) return;  // he keeps it
    login.token = token;
    if (hasAccount && uid == login.uid) return;
    login.uid = date_.uid = uid;
    date_.checkKey = token;
    if (uid.empty()) warn("uid is null");
    PublicConst::getInstance()->setCocode(static_cast<s16>(channel));
    setState(LOGIN_STATE_NOTICE);
}

void N_LoginScene::showNotices() {
    if (!PublicConst::getInstance()->isReadNotice) return setState(LOGIN_STATE_MENU);
    // Fixes the mode, because show() takes a maker without arguments. A lambda that captures
    // nothing converts to such a pointer, but template deduction doesn't see that, so the layer
    // type is named in the call.
    constexpr auto kMake = [] { return N_NoticeBoard::getN_NoticeBoard(N_NoticeBoard::kLogin); };
    if (!show<N_NoticeBoard>(noticeBoard_, kMake, /*withFigures=*/false)) return setState(LOGIN_STATE_MENU);
    // show() has just made the board visible; getNotice() hides it again until there is something
    // to read.
    noticeBoard_->getNotice();
}

void N_LoginScene::showMenu() {
    if (!show(menu_, &N_LoginMenu::node, /*withFigures=*/false)) return;
    // The flag must be cleared before menuonEnter(), which would otherwise log in without showing
    // the menu.
    menu_->SetTOLineFlag(false);
    menu_->menuonEnter();
    menu_->judgeIsCanVisible();
    menu_->SetDate(date_);
}

void N_LoginScene::askForRoles() {
    if (!show(lines_, &N_SelectLine::layer, /*withFigures=*/false)) return;
    // The layer gets the login data first, since the request for the roles follows from there at
    // once.
    lines_->setDate(date_);
    lines_->sendRoleRQ();
}

void N_LoginScene::createRole() {
    // Unlike the other layers this one is made anew each time, so no choice from an earlier visit
    // is left in it. It must leave the scene before the Ref is dropped, or the old layer would
    // remain as a child. previewRole() does the same.
    if (creation_) creation_->removeFromParent();
    creation_ = nullptr;
    if (!show(creation_, &N_RoleSelectScene::layer, /*withFigures=*/true)) return;
    creation_->SetDate(date_);
    creation_->SetPreCreateData(preCreateData_);
}

void N_LoginScene::previewRole() {
    if (preview_) preview_->removeFromParent();
    preview_ = nullptr;
    if (!show(preview_, &N_PreRoleSelectScene::layer, /*withFigures=*/true)) return;
    preview_->SetPreCreateData(preCreateData_);
    preview_->SetDate(date_);
}

void N_LoginScene::enterGame() {
    setN_layersIsVisit(false);
    // With the preview on, its figures stay in sight while the server is asked; otherwise the
    // stage is bare until the reply.
    if (preview_ && preCreateData_.previewOn) preview_->setVisible(true);
    const PublicConst& build = *PublicConst::getInstance();
    KXSenderHandler::enterGame(date_.account, date_.lineId, build.getPlatform(), build.getCocode());
    // The wait ends in processPacket() when the reply comes, or in overTimeResult() after 30
    // seconds.
    getTopMessage()->setNetWaiting(this, kNetSeconds, KXDATA_RP_ENTERGAME);
}

// ---- Messages ----

void N_LoginScene::processPacket(NetDataPackage* packet) {
    engine::logInfo("loginscene receive %x %d", packet->getType(), packet->getResult());
    switch (packet->getType()) {
        case KXDATA_RP_ENTERGAME:
            closeTopMessage();
            if (packet->getResult() == kEntered) return onGameEntered(packet);
            return onEnterRefused(packet);
        case KXDATA_NT_CHANGEGATEWAY:
            return changeGateway(*packet);
        case KXDATA_RP_CHANGECHECKKEY:
            return warn(packet->getResult() == 0 ? "Change GATEWAY success" : "Change GATEWAY false");
        case KXDATA_RP_SENDFILE:
            store().setisFirst(false);
            return store().fileProcess(packet);
        case kSitData:
            return store().dazuoSave(packet);
        case KXDATA_RP_ENTERMAP:
            return enterMap(packet);
        // Other packets are passed over here; the menu, for one, hears the login replies through
        // its own subscription.
        default:
            return;
    }
}

void N_LoginScene::processHttpPacket(const PelkHttpResponsetPacket& packet) {
    engine::logInfo("type is %d", packet.requestId);
}

void N_LoginScene::onGameEntered(NetDataPackage* reply) {
    // The order matters: the reply is read first, because the role id is then taken from
    // loginData. After that date_ is copied back into loginData, and only then is it written to
    // the file.
    readEnterGameReply(reply);
    date_.roleId = MainController::loginData->roleId;
    saveLoginDateTOMainControllerLoginDate();
    saveLoginDataInFile();
    getTopMessage()->setNetWaiting(this, kNetSeconds, KXDATA_RP_ENTERMAP);
}

void N_LoginScene::onEnterRefused(NetDataPackage* reply) {
    // A name that isn't free is no reason to log in again: the player returns to the preview, or
    // without one to the menu. Other refusals show the server's text in a box, and closing it
    // leads back to the account.
    if (reply->getResult() == kNameNotFree) {
        if (preCreateData_.previewOn) warn(TextId{6, 701});
        return setState(preCreateData_.previewOn ? LOGIN_STATE_PREVIEW : LOGIN_STATE_MENU);
    }
    setN_layersIsVisit(false);
    showLoginMessage(boxes_.get(), this, kRefusalBox, ServerText(reply->popString()));
    if (preCreateData_.previewOn) setState(LOGIN_STATE_PREVIEW);
}

/// Where there is no map to enter, only a new login leads on.
void N_LoginScene::enterMap(NetDataPackage* notice) {
    closeTopMessage();
    // The notice is processed before its result is looked at, so a failed one passes through the
    // store too.
    const bool hasPacks = store().enterMapProcess(notice);
    if (notice->failed()) {
        setN_layersIsVisit(false);
        return showLoginMessage(boxes_.get(), this, kTimeoutBox, "");
    }
    // Without the map's packs the scene doesn't change yet; the download comes first.
    if (!hasPacks) return fetchPacks();
    MainController::getInstance()->changeScene(GAMESTATE_LOADING);
    getGameInitData();
}

const HookFilling kGameDataHook{worldHooks::getGameInitData, &N_LoginScene::getGameInitData};

void N_LoginScene::getGameInitData() {
    KXSenderHandler::getEquipPack();
    KXSenderHandler::getPacksack();
    KXSenderHandler::getFashionPacksack();
    LegionManager::Intance();
}

// ---- The last login ----

void N_LoginScene::saveLoginDateTOMainControllerLoginDate() const {
    // Copies what the layers have gathered in date_. The uid and the token are not among it, since
    // loginSdk() writes them to loginData directly.
    LoginData& login = *MainController::loginData;
    login.account = date_.account;
    login.password = date_.password;
    login.serverId = static_cast<u32>(date_.serverId);
    login.roleId = date_.roleId;
    login.loginSaved = true;
}

void N_LoginScene::saveLoginDataInFile() { MainController::loginData->save(); }

// The mark is an empty-looking file named after the user: if it exists he has been here, if not it
// is written now, so a second call gives false.
bool N_LoginScene::isTheFirstTimes() {
    std::string file;  // the id is what the player typed: it must not lead out of the folder
    for (const char c : MainController::loginData->uid) {
        const auto byte = static_cast<unsigned char>(c);
        const bool plain = byte < 0x80 && (std::isalnum(byte) || c == '-' || c == '_');
        // Each other byte becomes a percent sign and two hex digits: "a/b" gives "a%2Fb", and ".."
        // gives "%2E%2E". The percent sign is itself replaced, so two different ids can't end up
        // with one name.
        file += plain ? std::string(1, c) : kxStringFormat("%{0%02X}", static_cast<u32>(byte));
    }
    // Without a uid nothing is written, and the answer is false.
    if (file.empty() || FileControl::isFileOrDirExist(file, FileControl::kWritable)) return false;
    FileControl::saveDataToFile(file, "1", 1, /*createParents=*/true);
    return true;
}

// ---- Message boxes ----

void N_LoginScene::overTimeResult() {
    // Reached in two ways: from update() when the link was lost, and from the top message when a
    // wait ran out. A close result above 0 gives the reason; a wait for entering the game or the
    // map replaces that text by the one about the silent server. If neither applies the text stays
    // empty and no box appears.
    std::string text;
    if (SocketController::getCloseResult() > 0) {
        text = closeText(SocketController::getCloseResult());
        setUpdating(false);  // until the player has read it
    }
    if (KXTopMessage::msgId == KXDATA_RP_ENTERGAME || KXTopMessage::msgId == KXDATA_RP_ENTERMAP)
        text = kServerIsSilent.str();
    if (text.empty()) return;
    setN_layersIsVisit(false);
    showLoginMessage(boxes_.get(), this, kTimeoutBox, text);
}

void N_LoginScene::showSliceDownLoad() {
    setN_layersIsVisit(false);
    showLoginBox(boxes_.get(), this, kDownloadBox, kDownloadWithoutWiFi.str(), kLoadWord.str(), kQuitWord.str());
}

void N_LoginScene::fetchPacks() {
    if (CCPlatformConfigExt::isWiFi()) return MainController::getInstance()->changeToSlicedDownloadScene();
    showSliceDownLoad();
}

void N_LoginScene::keyBackClicked() {
    // The back key can be pressed again while the question is up; one box is enough. The layers
    // stay visible behind it, as the player may cancel.
    if (boxes_->getChildByTag(kQuitBox)) return;
    showLoginBox(boxes_.get(), this, kQuitBox, kReallyQuit.str(), kOkWord.str(), kCancelWord.str());
}

void N_LoginScene::onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) {
    const bool left = widget->getName() == SimpleMessageBox::getLeftBtnName();
    const bool right = widget->getName() == SimpleMessageBox::getRightBtnName();
    // A touch on something other than the three buttons leaves the box open.
    if (!left && !right && widget->getName() != SimpleMessageBox::getCenterBtnName()) return;
    SimpleMessageBox::cleanMessageBox(surface);
    switch (surface->getTag()) {
        case kTimeoutBox:
            setState(LOGIN_STATE_MENU);
            // overTimeResult() may have stopped update(). Without it the state just set would
            // never be acted on.
            if (!updating_) setUpdating(true);
            return;
        case kRefusalBox:
            return setState(LOGIN_STATE_SDK);
        case kDownloadBox:
            if (left) return MainController::getInstance()->changeToSlicedDownloadScene();
            // The right button of the download box refuses the download, and without the packs
            // there is no game to go on to.
            return MainController::exitGame();
        case kQuitBox:
            if (left) MainController::exitGame();
            return;
        default:
            return;
    }
}
