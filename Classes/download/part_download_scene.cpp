/*
 * Shows the download of resource packs as a scene: a bar while files are fetched, a message with a
 * percentage while they are unpacked. The constructor closes what could interfere and starts the
 * download; from then on update() first lets the PartDownload member advance the shared updater,
 * then reads its state and picks the display. When the packs are loaded, or the player gives up
 * where a way back exists, returnToGame() drops the updater and changes to the login. A null
 * updater marks the scene as finished, and update() then only moves the background.
 */
#include "Classes/download/part_download_scene.h"

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/download/download_bar.h"
#include "Classes/download/download_control_node.h"
#include "Classes/download/scene_kit.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/settings/colours.h"
#include "Classes/store/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/string_format.h"

namespace {

constexpr int kPartBarOrder = 100;
constexpr float kPartBarHeight = 38;       // of its middle above the lower edge
constexpr float kPartPercentHeight = 100;  // the same, less half the bar

const SceneOfState kPartDownload(GAMESTATE_PART_DOWNLOAD, &PartDownloadScene::scene);

}  // namespace

engine::Scene* PartDownloadScene::scene() { return sceneWith(engine::autoreleased(new PartDownloadScene)); }

PartDownloadScene::PartDownloadScene() : LoadingLayer("loading2") {
    MainController::closeConnect();
    DownloadControlNode::endDownload();  // it would write the same files
    setKeypadEnabled(true);
    // Without room there is no updater, so neither bar nor frame updates are set up; only the box
    // about the space remains.
    if (!download_.start()) return;
    addBar();
    scheduleUpdate();
}

PartDownloadScene::~PartDownloadScene() = default;

void PartDownloadScene::onExit() {
    // The updater ends with the display, even if something still holds the scene object.
    downloadPart_ = nullptr;
    LoadingLayer::onExit();
}

void PartDownloadScene::addBar() {
    const engine::Point place{getContentSize().width / 2, getContentSize().height - kPartBarHeight};
    progressBar_ = DownloadBar::create();
    // The layer is flipped, so the bar is flipped back to stand upright.
    progressBar_->setScaleY(-1);
    progressBar_->setPosition(place);
    addChild(progressBar_.get(), kPartBarOrder);
    // Smaller y is higher here: with a bar 20 high the tip sits 38 + 10 + 3 = 51 above the lower
    // edge.
    addTip({place.x, place.y - progressBar_->getContentSize().height / 2 - 3});
    if (engine::Sprite* const gloss = engine::Sprite::create("res://fonts/22.png")) {
        gloss->setPosition({progressBar_->getContentSize().width / 2, progressBar_->getContentSize().height / 2});
        progressBar_->addChild(gloss);
    }
}

void PartDownloadScene::update(float dt) {
    updateBG(dt);
    if (!downloadPart_) return;
    // May put another updater into downloadPart_, so the state is read only after this call.
    download_.update();
    // returnToGame() sets the updater to null, hence the return before it is asked for more.
    if (downloadPart_->isFileSystemLoaded()) return returnToGame();
    if (downloadPart_->getInstallError()) return stopWaiting();
    const kDownloadResEvent event = downloadPart_->getDownLoadEvent();
    if (event == kDownloadResFetch || event == kDownloadResFailed) showUpdateEventUI();
    if (event == kDownloadResUnpack) showUnzipEventUI();
}

void PartDownloadScene::showUpdateEventUI() {
    // Fetching can follow unpacking when the updater was replaced, and the unpacking message would
    // otherwise stay on top.
    stopWaiting();
    progressBar_->setTextsVisible(true);
    progressBar_->setFraction(
        downloadPart_->downloadPercent(/*dt=*/0));  // after a failure the player says when to go on
    // Shifting by 20 turns bytes into whole megabytes, rounded down: 5,500,000 bytes show as 5M.
    progressBar_->setSizes(kxStringFormat("{0%d}M/{1%d}M", downloadPart_->getDownLoadFileSize() >> 20,
                                          downloadPart_->getTotalFileSize() >> 20));
    progressBar_->showSpeed();
}

void PartDownloadScene::showUnzipEventUI() {
    // The message is made in the first frame of unpacking only; later frames just change its
    // label.
    if (!messageNode_) waitForUnzip();
    progressBar_->setTextsVisible(false);
    progressBar_->setFraction(1);
    unzipLabel_->setString(std::to_string(downloadPart_->getUnzipPercent()) + "%");
}

void PartDownloadScene::waitForUnzip() {
    messageNode_ = KXTopMessage::node();
    messageNode_->setShowPosition(0, 0);
    messageNode_->setPosition(getContentSize().width / 2,
                              getContentSize().height - progressBar_->getContentSize().height / 2 - kPartPercentHeight);
    addChild(messageNode_.get(), kPartBarOrder);
    unzipLabel_ = sceneLabel(" ", "Helvetica-Bold", 16, kParchment);
    messageNode_->addChild(unzipLabel_.get());
    messageNode_->setNetWaiting(nullptr, kForEver, -1);
}

void PartDownloadScene::stopWaiting() {
    // The member is null before the node is removed, while the temporary reference keeps the node
    // alive until the call is over.
    if (messageNode_) std::exchange(messageNode_, nullptr)->removeFromParent();
}

/// None for who comes from the login: that would only lead here again.
std::function<void()> PartDownloadScene::wayBack() {
    // Called while the members are initialised, so the world that exists at that moment decides
    // for the whole life of the scene.
    if (!running::world()) return {};
    return [this] { returnToGame(); };
}

void PartDownloadScene::returnToGame() {
    // Stops further work by update() in the frames until the scene is really replaced.
    downloadPart_ = nullptr;
    N_LoginScene::setIsdoFastLogin(true);
    N_LoginScene::s_bIsNeedEnterGameDirectly = true;
    MainController::getInstance()->changeScene(GAMESTATE_LOGIN);
}
