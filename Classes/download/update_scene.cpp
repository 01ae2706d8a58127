/*
 * Decides at the start whether the app package must be renewed, and which scene comes next. A
 * first configuration over HTTP names the address of a second one, which brings the server
 * addresses and the version limits; a packet from the game server can bring the decision as well.
 * Both ways end in askForUpdate(), which shows a box or lets the scene go on. After that update()
 * polls the shared DownLoadResources until it names a scene, lacks its manifest or can't write.
 * Touches on the boxes lead to the installer, onwards, to another attempt or out of the game.
 */
#include "Classes/download/update_scene.h"

#include <utility>

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/download/download_resources.h"
#include "Classes/download/scene_kit.h"
#include "Classes/download/update_controller.h"
#include "Classes/net/pelk_http_controller_json.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/resource_data.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr char kConfigFile[] = "res://config/config.ini";
constexpr char kVersionFile[] = "version.dat";
constexpr int kWaitSeconds = 30;
constexpr u16 kUpdateDecision = 0x1042;  // the game server's
constexpr int kNoNetworkResult = 8;
constexpr int kLoginThroughServer = 1;  // a login type
constexpr int kPlainChannel = 2;        // its configuration has no number in front

// Tags of the boxes.
constexpr int kForcedBox = 0;
constexpr int kOptionalBox = 1;
constexpr int kServerBox = 2;
constexpr int kFailureBox = 3;
constexpr int kManifestBox = 33;

const SceneOfState kUpdate(GAMESTATE_UPDATE, &UpdateScene::scene);

std::string updateText(int id) { return TextParse::getString(9, id); }

/// "http://host/all.ini" becomes "http://host/5_all.ini".
std::string forChannel(const std::string& address, int channel) {
    if (channel == kPlainChannel) return address;
    // Without a slash rfind() gives the largest value, which wraps to 0 when one is added:
    // "all.ini" becomes "5_all.ini".
    const std::size_t file = address.rfind('/') + 1;  // 0 without a slash
    return address.substr(0, file) + intToString(channel) + "_" + address.substr(file);
}

}  // namespace

engine::Scene* UpdateScene::scene() { return sceneWith(engine::autoreleased(new UpdateScene)); }

UpdateScene::UpdateScene() {
    instance = this;
    fillScreen(this);
    const engine::Size& screen = getContentSize();
    if (engine::Sprite* const picture = UIResourcesManage::spriteWithFile("res://fonts/loadbg.png")) {
        coverArea(picture, screen);
        addChild(picture);
    }

    IniSimpleToolA config;
    config.LoadFile(kConfigFile);
    const std::string version = config.GetString("MEM", "version") + ":" + PublicConst::getInstance()->getShowVer();
    engine::Label* const corner = sceneLabel(version, "Helvetica-Bold", 20, kParchment);
    // Undoes the flip of the layer, which would turn the text upside down.
    corner->setScaleY(-1);
    corner->setAnchorPoint({0, 0});
    corner->setPosition({20, screen.height - 20});
    addChild(corner);

    KXTopMessage* const messages = KXTopMessage::node();
    messages->setScaleY(1);
    messages->setPosition(0, -50);
    addChild(messages, 20);
    scheduleUpdate();
}

UpdateScene::~UpdateScene() {
    // Another scene of this kind may have been made in the meantime, and its entry must not be
    // cleared.
    if (instance == this) instance = nullptr;
    // A wait that is still running would otherwise report to a deleted scene.
    KXTopMessage::getInstance()->removeListener(this);
    // The download scene takes the updater over; in other cases it ends with this scene.
    if (!keepsUpdater_) DownLoadResources::destroyInstance();
}

void UpdateScene::onEnterTransitionDidFinish() {
    Layer::onEnterTransitionDidFinish();
    // For this login type a connection is opened as well, over which processPacket() can get the
    // decision.
    if (PublicConst::getInstance()->getLoginType() == kLoginThroughServer) MainController::shortConnect();
    MainController::getInstance()->finishChange();
    checkUpdate();
}

// Used for the HTTP requests too. The id is the mark by which overTimeResult() recognises that
// this scene was waiting.
void UpdateScene::wait() { KXTopMessage::getInstance()->setNetWaiting(this, kWaitSeconds, kUpdateDecision); }

// ---- Configuration ----

void UpdateScene::checkUpdate() {
    IniSimpleToolA config;
    config.LoadFile(kConfigFile);
    const std::string url = "http://" + config.GetString("config", "address") + "version.ini";
    PelkHttpController_Json::getInstance()->requestVerifyConfig(
        url, static_cast<u16>(config.GetLongValue("config", "port")));
    wait();
}

void UpdateScene::processHttpPacket(const PelkHttpResponsetPacket& packet) {
    switch (packet.requestId) {
        case PelkHttpController_Json::kVersionConfig:
        case PelkHttpController_Json::kBackVersionConfig:
            return parserConfigAddress(packet.text);
        case PelkHttpController_Json::kSpecificConfig:
            return parserAllConfig(packet.text);
        default:
            return;
    }
}

// Reads the first configuration, chooses one of its sections by the version of this app, and
// requests the second configuration from the address in there.
void UpdateScene::parserConfigAddress(const std::string& text) {
    IniSimpleToolA config;
    config.LoadFromData(text.data(), static_cast<int>(text.size()));
    PublicConst* const constants = PublicConst::getInstance();
    // Without an entry the check stays on, while the translation below stays off.
    constants->setSourchCheck(config.GetBoolValue("gameset", "sourcecheck", /*fallback=*/true));
    constants->setTranslate(config.GetBoolValue("gameset", "ifly", /*fallback=*/false));

    const char* source = "normal";
    // The first match wins: if both "verify" and "test" name version 12, an app of version 12 uses
    // "verify". A version that neither names uses "normal".
    if (config.GetLongValue("verify", "version") == constants->getUpdateVer())
        source = "verify";
    else if (config.GetLongValue("test", "androidv") == constants->getUpdateVer())
        source = "test";
    std::string address = config.GetString(source, "address");
    if (!config.GetValue(source, "address") && stringEquals(source, "verify")) address.clear();

    const int channel = constants->getCocode();
    engine::logInfo("ios=---%d", channel);
    address = forChannel(address, channel);
    const s32 port = config.GetLongValue(source, "port");
    PelkHttpController_Json::getInstance()->requestSpecificConfig(address, static_cast<u16>(port));
    engine::logInfo("%s,%d", address.c_str(), port);
    wait();
}

// Nothing is stored until an address for the login server is found, so a wrong answer leaves the
// settings as they were.
void UpdateScene::parserAllConfig(const std::string& text) {
    engine::logInfo("specific content %s", text.c_str());
    IniSimpleToolA config;
    config.LoadFromData(text.data(), static_cast<int>(text.size()));
    // Networks with a login page of their own answer everything with that.
    if (!config.GetValue("serveradd", "address")) return engine::logWarning("this is no configuration");

    PublicConst* const constants = PublicConst::getInstance();
    const auto address = [&config](const char* section) { return stringTrim(config.GetString(section, "address")); };
    constants->resourceAddress = address("sourceadd");
    constants->setResourcePort(config.GetLongValue("sourceadd", "port"));
    engine::logInfo("sourceadd = %s", constants->resourceAddress.c_str());
    constants->loginAddress = address("serveradd");
    constants->setLoginPort(config.GetLongValue("serveradd", "port"));
    constants->noticeAddress = address("noticeadd");
    constants->setNoticePort(config.GetLongValue("noticeadd", "port"));
    constants->isReadNotice = config.GetBoolValue("noticeadd", "isreadnotice", /*fallback=*/false);

    const int version = constants->getUpdateVer();
    // With base 5 and top 8, version 4 is forced to update, 5 to 7 may update, and 8 or higher is
    // current.
    updateKind_ = version < config.GetLongValue("version", "base")  ? Forced
                  : version < config.GetLongValue("version", "top") ? Optional
                                                                    : Current;
    updateUrl_ = config.GetString("updateadd", "address");
    engine::logInfo("channel id:%d,update url:%s", constants->getCocode(), updateUrl_.c_str());
    doUpdate();
}

// ---- The app package ----

void UpdateScene::doUpdate() { askForUpdate(static_cast<UpdateKind>(updateKind_)); }

void UpdateScene::askForUpdate(UpdateKind kind) {
    // Kinds other than these two mean going on. That includes unknown values, as the server's byte
    // is cast without a check.
    if (kind != Forced && kind != Optional) return readyToChangeScene();
    KXTopMessage::getInstance()->closeNetWaiting();
    showCheckInfo(UpdateController::checkWithPlatform(kind == Forced));
}

void UpdateScene::processPacket(NetDataPackage* packet) {
    engine::logInfo("UpdateScene receive %x  result=%d", packet->getType(), packet->getResult());
    if (packet->getType() != kUpdateDecision) return;
    // The string comes before the byte in the packet, so it is taken first in both cases: it is
    // the address of the package on success, else the error text.
    ServerText answer = packet->popString();
    if (packet->getResult() == 0) {
        updateUrl_ = std::move(answer);
        askForUpdate(static_cast<UpdateKind>(packet->popAnByte()));
    } else {
        KXTopMessage::getInstance()->closeNetWaiting();
        showErrorBox(answer);
    }
    // The connection served only for this decision and isn't needed after either answer.
    MainController::closeConnect();
}

// Codes 0 and 1 come from checkWithPlatform(). Their boxes have the same left button, which starts
// the update; the right one ends the game at 0 and goes on without the update at 1.
void UpdateScene::showCheckInfo(int code) {
    if (code == 0)
        showSceneBox(this, this, {kForcedBox, updateText(26), updateText(28), updateText(25), SceneBox::Two});
    else if (code == 1)
        showSceneBox(this, this, {kOptionalBox, updateText(26), updateText(3), updateText(29), SceneBox::Two});
    else if (code == 2)
        readyToChangeScene();
    else if (code == 3)
        showErrorBox(updateText(25));
}

void UpdateScene::showErrorBox(const std::string& error) {
    // Has one button, and touching it ends the game.
    showSceneBox(this, this, {kServerBox, updateText(28), "", error});
}

void UpdateScene::forceUpdateCancelSdk() { MainController::exitGame(); }

void UpdateScene::onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) {
    const int tag = box->getTag();
    const std::string& button = widget->getName();
    const bool left = button == SimpleMessageBox::getLeftBtnName();
    const bool right = button == SimpleMessageBox::getRightBtnName();
    // Touches on other parts of the box are ignored and leave it open.
    if (!left && !right && button != SimpleMessageBox::getCenterBtnName()) return;
    // The player may come back from the installer without having installed anything.
    if (left && (tag == kForcedBox || tag == kOptionalBox)) return UpdateController::doUpdate(updateUrl_);

    // From here on the box is closed, whatever the answer was.
    SimpleMessageBox::cleanMessageBox();
    if (right && tag == kOptionalBox) return readyToChangeScene();
    // What is left ends the game, except for the left button of the manifest box, which tries
    // again.
    if (!left || tag != kManifestBox) return MainController::exitGame();
    // The retry has to undo stopChecking(): the manifest is requested anew, the scene made ready
    // again and the frame updates resumed, without which nobody would notice the answer.
    DownLoadResources::getInstance(/*create=*/true)->requestConfigFile();
    readyToChangeScene();
    scheduleUpdate();
    wait();
}

// ---- On to the next scene ----

void UpdateScene::update(float dt) {
    KXTopMessage* const messages = KXTopMessage::getInstance();
    if (SocketController::getCloseResult() > 0) {
        messages->closeNetWaiting();
        // Has to come before the two steps below: it reads the close result, which is then reset,
        // and readyToChange_, which stopChecking() clears.
        overTimeResult();
        // Marks the closing as handled, so that it isn't reported a second time.
        SocketController::setCloseResult(-1);
        return stopChecking();
    }
    processAllData();
    ResourceData::getInstnce()->setISDownLoadAll(false);
    DownLoadResources::setIsCheckUpdate(false);
    // Until the question about the app package is settled, a frame does no more than process data
    // and reset the two flags.
    if (!readyToChange_) return;
    if (changeDelay_ > 0) {
        // Counts down in seconds: 0.5 at 0.1 a frame takes about five frames before the updater is
        // asked.
        changeDelay_ -= dt;
        return;
    }
    DownLoadResources* const updater = DownLoadResources::getInstance(/*create=*/true);
    const int next = updater->getNextScene();
    if (next == DownLoadResources::kNotYet) {
        // An error in writing won't pass by waiting, so polling stops and the box names the folder
        // and the cause.
        if (const int error = updater->getWriteError()) {
            messages->closeNetWaiting();
            stopChecking();
            showSceneBox(this, this, {kFailureBox, updateText(26), "", folderProblem(error)});
            return;
        }
        // No server is waited for any more, and digests may take their time.
        if (updater->getDownLoadEvent() == kDownloadResLoad && !std::exchange(checksPacks_, true))
            messages->setNetWaiting(nullptr, kForEver, kUpdateDecision, /*showIconNow=*/true);
        return;
    }
    messages->closeNetWaiting();
    stopChecking();
    // Results other than kNotYet and kNoManifest are game states, which leaveFor() casts as they
    // are.
    if (next != DownLoadResources::kNoManifest) return leaveFor(next);
    const auto ask = [](int id) { return TextParse::getString(15, id); };
    showSceneBox(this, this, {kManifestBox, ask(11), ask(12), ask(20), SceneBox::Two});
}

// Both are needed: the schedule ends the polling, and the cleared flag makes a later
// scheduleUpdate() wait for readiness again.
void UpdateScene::stopChecking() {
    readyToChange_ = false;
    unscheduleUpdate();
}

void UpdateScene::leaveFor(int nextScene) {
    // Set before the change of scene because the destructor reads it: with a false value there,
    // the download scene would lose the updater it is to continue with.
    keepsUpdater_ = nextScene == GAMESTATE_DOWNLOAD;
    MainController::getInstance()->changeScene(static_cast<GAMESTATE>(nextScene));
    if (!keepsUpdater_) DownLoadResources::destroyInstance();
    MainController::closeConnect();
}

void UpdateScene::overTimeResult() {
    // 0 means that there is nothing to tell. Otherwise it is the number of the text: 39 without a
    // network, and for a wait of this scene 36 once it was ready to go on, 35 before.
    int reason = 0;
    if (SocketController::getCloseResult() == kNoNetworkResult)
        reason = 39;
    else if (KXTopMessage::msgId == kUpdateDecision)
        reason = readyToChange_ ? 36 : 35;
    if (reason > 0) showSceneBox(this, this, {kFailureBox, updateText(26), "", updateText(reason)});
}

// ---- The version that was started last ----

bool UpdateScene::checkVersion() {
    const UserLocationScope location(kSdCardLocation);
    const auto file =
        FileControl::createFileControl(kVersionFile, "rb", FileControl::kWritable, /*createParents=*/false);
    // A missing file counts as another version, so a first start cleans up too.
    return file && file->readInt() == PublicConst::getInstance()->getUpdateVer();
}

void UpdateScene::saveVersionInFile() {
    const UserLocationScope location(kSdCardLocation);
    const auto file =
        FileControl::createFileControl(kVersionFile, "wb", FileControl::kWritable, /*createParents=*/false);
    // If the file can't be opened nothing is noted, and the next checkVersion() fails again.
    if (file) file->writeInt(PublicConst::getInstance()->getUpdateVer());
}

void UpdateScene::cleanFile() {
    const UserLocationScope location(kSdCardLocation);
    std::vector<std::string> names;
    FileControl::searchAllFile(".", names);
    engine::logInfo("file count=%d", static_cast<int>(names.size()));
    // Names with "res" anywhere in them stay, such as "res10". For the others deletion as a file
    // is tried first, and when that fails the name is taken for a folder and removed with its
    // contents.
    for (const std::string& name : names)
        if (name.find("res") == std::string::npos && !FileControl::removeFile(name))
            FileControl::removeDirRecursion(name);
}

void UpdateScene::cleanFileLogic() {
    if (checkVersion()) return;
    // Has to run before the version is saved: "version.dat" has no "res" in its name and would be
    // deleted with the rest. If the program ends in between, the next call cleans again.
    cleanFile();
    saveVersionInFile();
}
