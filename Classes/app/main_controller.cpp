/*
 * Makes the stores, the settings and the socket controller at launch, switches scenes while the
 * game runs, and takes everything down at the end. The public pointers loginData and userData only
 * mirror the unique pointers, so whoever makes or frees a store here has to change both. A scene
 * change closes the gate for received packets first, and finishChange() opens it again. The ways
 * back to the login scene all pass through forgetRole() and changeScene().
 */
#include "Classes/app/main_controller.h"

#include "Classes/app/logo_scene.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/download/pack_record.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/server_address.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/lasting.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "engine/base/clock.h"
#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/image_file.h"
#include "engine/nodes/layer.h"
#include "engine/nodes/texture_cache.h"
#include "engine/run/director.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"
#include "kxtek/net/http_client.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/platform/cc_platform_config_ext.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/ui/resource_manager.h"

namespace {

constexpr char kDefaultGameHost[] = "127.0.0.1";
constexpr int kDefaultGamePort = 21542;

constexpr int kAskForAccount = 1;       // a state of the login scene
constexpr int kLoginThroughServer = 1;  // a login type

// Pictures that are shown in other sizes than their own.
const char* const kSmoothPictures[] = {
    "a18.png",       "a53.png",       "a66.png",        "a68.png",       "a47.png",       "a85.png",
    "fb1.png",       "fb3.png",       "jn1.png",        "jn2.png",       "sc.png",        "xh2.png",
    "bui/bback.png", "bui/bcd.png",   "bui/bclick.png", "bui/zjm29.png", "bui/zjm31.png", "bui/zjm34.png",
    "bui/zjm35.png", "bui/zjm36.png", "bui/zjm38.png",  "bui/zjm41.png", "bui/zjm42.png", "bui/zjm43.png",
    "bui/zjm46.png", "bui/zjm50.png", "bui/zjm51.png",  "bui/zjm52.png",
};
const char* const kSmoothSets[] = {"kangjuchi", "chongzhi", "ditu",    "dongtai", "fuben",   "game_1",
                                   "jinglian",  "liaotian", "richang", "juntuan", "shuxing", "youjian"};

void prepareLayouts() {
    KXTextureCache::sharedTextureCache();  // before anybody asks the engine for its own

    SimpleMessageBox* const box = SimpleMessageBox::getInstance();
    box->setConfigName("res://ui_messageBox.gui.xml");
    box->setUEName("msgbox_leftbtn", "msgbox_rightbtn", "msgbox_centerbtn", "neikuang", "title");

    KXUIEditDecode::setV2qStudio(UIResourceManager::getInstance());
    KXUIEditDecode* const layouts = KXUIEditDecode::getInstance();
    for (const char* const picture : kSmoothPictures)
        layouts->addToSetAntiAliasTexture(std::string("big_picture/") + picture);
    for (const char* const set : kSmoothSets) layouts->addToSetAntiAliasTexture("atlas_game/output/game1.xml", set);
    layouts->setAutoReleseRes(false);
}

/// A pack with a damaged picture isn't what the server has. One picture is enough.
void checkPacksAgain(const std::string& picture) {
    const std::string scheme = getPriFix(picture.c_str());
    if (scheme != "" && scheme != "patch://") return;
    if (!existData(("patch://" + getSubFix(picture.c_str())).c_str())) return;
    // The work is left to the GL thread, so the static flag is touched by one thread only and
    // needs no lock. The exchange returns the old value: false for the first damaged picture, true
    // for those that follow, which then do nothing.
    engine::postToGLThread([picture] {
        static bool isTold = false;
        if (!std::exchange(isTold, true)) MainController::textureException(picture);
    });
}

}  // namespace

MainController* MainController::getInstance() {
    static auto* const controller = new MainController;  // lives as long as the process
    return controller;
}

MainController::MainController() { PublicConst::getInstance()->caculateTotalMemory(); }
// Defined here because the header only declares the three classes that the unique pointers hold,
// and an incomplete type can't be deleted.
MainController::~MainController() = default;

// ---- Life ----

engine::Scene* MainController::init() {
    FileControl::setWriteablePathInSD("Pelk");
    loginData_ = std::make_unique<LoginData>();
    loginData = loginData_.get();
    userData_ = std::make_unique<UserData>();
    userData = userData_.get();
    GameSetData::getInstance();
    socketController_ = std::make_unique<SocketController>();
    prepareLayouts();
    engine::onDamagedPicture = checkPacksAgain;
    KXUtilExt::getInstance()->readConfig();
    engine::logInfo("var Main Init");
    sceneIndex_ = 0;
    return LogoScene::scene();
}

void MainController::AppOnExit() {
    engine::logInfo("var apponExit");
    // Goes first, while the managers that are freed below still exist: it saves the settings and
    // ends what belongs to the role.
    removeM();
    NHttpClient::destroyInstance();
    SimpleMessageBox::destroy();
    KXUIEditDecode::destoryInstance();
    // Cleared before the manager itself is released in the next step, so the decoder keeps no
    // pointer to a freed object.
    KXUIEditDecode::setV2qStudio(nullptr);
    UIResourceManager::release();
    TextParse::release();
    engine::TextureCache::shared().removeAllTextures();
    YQResourceManager::release();
}

void MainController::removeM() {
    doSaveData();  // first: it asks the player's data
    // Ended while the user data still exists; refreshUserData() keeps the same order.
    LastingBase::end(Lifetime::Role);
    closeConnect();
    socketController_.reset();
    // The mirror is cleared before the store is destroyed, so code that runs during the
    // destruction finds null and not a half-destroyed object. The same holds for userData.
    loginData = nullptr;
    loginData_.reset();
    userData = nullptr;
    userData_.reset();
    GameSetData::deleteObject();
}

void MainController::exitGame() { engine::Director::get().end(); }
void MainController::doSaveData() { GameSetData::getInstance()->saveGameSetData(); }

void MainController::setLaunchTime() { launchTime_ = engine::clock::wallSeconds(); }
// Both readings are wall time, so the result moves along when the device's clock is set. Until
// setLaunchTime() has run the start is 0, and the result is the seconds since the epoch.
s64 MainController::getDurationFromLaunch() { return engine::clock::wallSeconds() - launchTime_; }

// ---- Scenes ----

void MainController::changeScene(GAMESTATE state) {
    // Closed before anything else, so no packet reaches a scene that is about to go. The ways out
    // below either replace the scene, which then has to call finishChange(), or call it here; the
    // exception is a state without a name.
    SocketController::canGetPackege = false;
    const char* const name = SceneOfState::nameOf(state);
    engine::logInfo("var changeScene: %s", name ? name : "none");
    sceneIndex_ = state;
    if (!name) return;

    if (state == GAMESTATE_LOGIN) {
        userData->resetLoginData();
        userData->setShouChongIconAnim(true);
        // The instance is asked for only if the login state was the last one entered. If the scene
        // is there it is kept: it forgets the role, asks for the account, and the packets flow
        // again without a replacement.
        N_LoginScene* const running = gameState == GAMESTATE_LOGIN ? N_LoginScene::getInstance() : nullptr;
        if (running) {
            forgetRole();
            running->setState(kAskForAccount);
            return finishChange();
        }
    }

    // Set ahead of the creation, so code that runs while the scene is built reads the new state.
    // If no scene comes out of it, the former value is put back, because the old scene goes on.
    const u8 former = gameState;
    gameState = static_cast<u8>(state);
    if (engine::Scene* const scene = SceneOfState::create(state)) return engine::Director::get().replaceScene(scene);
    gameState = former;
    engine::logError("there is no way to the %s scene", name);
    // Calls itself once at most, since the second call has another state. If that scene can't be
    // made either, the inner call opens the gate.
    if (state == GAMESTATE_CG) return changeScene(GAMESTATE_UPDATE);  // the film can be missed
    finishChange();
}

void MainController::finishChange() { SocketController::canGetPackege = true; }

void MainController::changeToSlicedDownloadScene() {
    KXSenderHandler::offLine();
    changeScene(GAMESTATE_PART_DOWNLOAD);
}

void MainController::forgetRole() {
    // With the key at 0, reConnect() asks for the same as resetNetWork(): a connection that
    // doesn't continue an earlier one.
    loginData->connectionKey = 0;
    loginData->serverId = 0;
    loginData->roleId = 0;
    clearFlag = true;
}

void MainController::resetGame() {
    forgetRole();
    changeScene(GAMESTATE_LOGIN);
}

void MainController::goToLoginScreen() {
    // Called before closeConnect(), while there is still a connection to send through.
    KXSenderHandler::exitGame();
    engine::logInfo("MainController::clearFlag-----------------------------------true5");
    // Set before the connection is closed, so whatever the closing sets off already sees it.
    // resetGame() sets it again through forgetRole().
    clearFlag = true;
    closeConnect();
    KXTopMessage::getInstance()->closeNetWaiting();
    resetGame();
}

void MainController::goToAccountRegistrationScreen() {
    resetGame();
    // Matters when changeScene() has just made the login scene. One that was running already has
    // been put into this state there.
    if (N_LoginScene* const login = N_LoginScene::getInstance()) login->setState(kAskForAccount);
}

// ---- The player's data ----

void MainController::refreshUserData() {
    LastingBase::end(Lifetime::Role);
    // Slices on purpose: only the OfThisRun base of the old store is copied, and at the end it is
    // assigned to the same base of the new one. All other members start as the constructor of
    // UserData leaves them.
    const OfThisRun kept = *userData;
    // From here until the new store is assigned, userData is null. The old store is gone before
    // the new one is made, so the two never exist side by side.
    userData = nullptr;
    userData_.reset();
    userData_ = std::make_unique<UserData>();
    userData = userData_.get();
    static_cast<OfThisRun&>(*userData) = kept;
}

void MainController::ClearAllData() {
    engine::logInfo("MainController::ClearAllData() XXXXXXXXXXXXXXXXXXXXXXXXX");
    userData->initGame();
}

// ---- The game server ----

void MainController::netConnect() {
    // Reads the address anew on each call, but an existing connection keeps the one it was made
    // with.
    checkConnAddress();
    if (!SocketController::conn) SocketController::connect(loginData->host, loginData->port, 0);
}

void MainController::shortConnect() {
    netConnect();
    KXSenderHandler::macInfo(0, CCPlatformConfigExt::getDeviceUUID(), 0);
}

void MainController::reConnect() {
    SocketController::reConnect(loginData->host, loginData->port, loginData->connectionKey);
}

void MainController::resetNetWork() {
    // Asks for the state of the link, where netConnect() asks whether there is a connection
    // object. An object whose link is down is therefore replaced here and left alone there.
    if (!SocketController::isConnected) SocketController::reConnect(loginData->host, loginData->port, 0);
}

void MainController::reConnectLoginServer() {
    if (PublicConst::getInstance()->getLoginType() != kLoginThroughServer) return;
    checkConnAddress();
    SocketController::reConnect(loginData->host, loginData->port, 0);
}

void MainController::closeConnect() { SocketController::closeCurrentConnect(); }

void MainController::checkConnAddress() {
    const ServerAddress address = ServerAddress::read(kDefaultGameHost, kDefaultGamePort);
    loginData->host = address.host;
    loginData->port = address.port;
}

// ---- Textures that can't be read ----

void MainController::textureException(const std::string& /*name*/) {
    // Without a root path the file is addressed below "res/", otherwise by its bare name.
    FileControl::removeFile(FileControl::getRootPath().empty() ? "res/version.dat" : "version.dat");
    if (PublicConst::getInstance()->getSourchCheck()) forgetVerifiedPacks();
}

void MainController::textureReloadException() { engine::assertionFailed("Classes/MainController", __func__, 96); }
