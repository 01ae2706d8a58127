#include "Classes/download/part_download_scene.h"

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/download/download_bar.h"
#include "Classes/download/download_control_node.h"
#include "Classes/download/scene_kit.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/settings/colours.h"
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

engine::Scene* PartDownloadScene::scene() {
    engine::Scene* const scene = engine::Scene::create();
    scene->addChild(engine::autoreleased(new PartDownloadScene));
    return scene;
}

PartDownloadScene::PartDownloadScene() : LoadingLayer("loading2") {
    MainController::closeConnect();
    DownloadControlNode::endDownload();  // it would write the same files
    setKeypadEnabled(true);
    if (!download_.start()) return;
    addBar();
    scheduleUpdate();
}

PartDownloadScene::~PartDownloadScene() = default;

void PartDownloadScene::onExit() {
    updater_ = nullptr;
    LoadingLayer::onExit();
}

void PartDownloadScene::addBar() {
    const engine::Point place{getContentSize().width / 2, getContentSize().height - kPartBarHeight};
    bar_ = DownloadBar::create();
    bar_->setScaleY(-1);
    bar_->setPosition(place);
    addChild(bar_.get(), kPartBarOrder);
    addTip({place.x, place.y - bar_->getContentSize().height / 2 - 3});
    if (engine::Sprite* const gloss = engine::Sprite::create("res://fonts/22.png")) {
        gloss->setPosition({bar_->getContentSize().width / 2, bar_->getContentSize().height / 2});
        bar_->addChild(gloss);
    }
}

void PartDownloadScene::update(float dt) {
    updateBG(dt);
    if (!updater_) return;
    download_.update();
    if (updater_->isFileSystemLoaded()) return returnToGame();
    if (updater_->getInstallError()) return stopWaiting();
    const kDownloadResEvent event = updater_->getDownLoadEvent();
    if (event == kDownloadResFetch || event == kDownloadResFailed) showUpdateEventUI();
    if (event == kDownloadResUnpack) showUnzipEventUI();
}

void PartDownloadScene::showUpdateEventUI() {
    stopWaiting();
    bar_->setTextsVisible(true);
    bar_->setFraction(updater_->downloadPercent(/*dt=*/0));  // after a failure the player says when to go on
    bar_->setSizes(
        kxStringFormat("{0%d}M/{1%d}M", updater_->getDownLoadFileSize() >> 20, updater_->getTotalFileSize() >> 20));
    bar_->showSpeed();
}

void PartDownloadScene::showUnzipEventUI() {
    if (!waiting_) waitForUnzip();
    bar_->setTextsVisible(false);
    bar_->setFraction(1);
    percent_->setString(std::to_string(updater_->getUnzipPercent()) + "%");
}

void PartDownloadScene::waitForUnzip() {
    waiting_ = KXTopMessage::node();
    waiting_->setShowPosition(0, 0);
    waiting_->setPosition(getContentSize().width / 2,
                          getContentSize().height - bar_->getContentSize().height / 2 - kPartPercentHeight);
    addChild(waiting_.get(), kPartBarOrder);
    percent_ = sceneLabel(" ", "Helvetica-Bold", 16, kParchment);
    waiting_->addChild(percent_.get());
    waiting_->setNetWaiting(nullptr, kForEver, -1, false);
}

void PartDownloadScene::stopWaiting() {
    if (waiting_) std::exchange(waiting_, nullptr)->removeFromParent();
}

void PartDownloadScene::returnToGame() {
    updater_ = nullptr;
    N_LoginScene::setIsdoFastLogin(true);
    N_LoginScene::s_bIsNeedEnterGameDirectly = true;
    MainController::getInstance()->changeScene(GAMESTATE_LOGIN);
}
