/*
 * Shows the player how the packs come and takes the updater from step to step until the login
 * scene can follow. In each frame update() first deals with an installation error that was left
 * for it, then followUpdater() reads the updater's event and either draws progress or sets the
 * next step. Answers to the boxes arrive in onTouchInUE(), which ends the game or begins again
 * with a new manifest. The bar and the warning are made by startDownload(), which only then
 * schedules update(), so the frame code can rely on them.
 */
#include "Classes/download/download_scene.h"

#include <cstdio>

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/download/download_bar.h"
#include "Classes/download/download_resources.h"
#include "Classes/download/download_tip.h"
#include "Classes/download/scene_kit.h"
#include "Classes/login/login_texts.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/message/kx_top_message.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"
#include "kxtek/platform/pelk_platform_helper.h"

namespace {

constexpr int kMusic = 1;
constexpr int kBarOrder = 100;
constexpr int kHandOrder = 10;
constexpr int kBoxOrder = 9999;
constexpr float kBarHeight = 38;       // of its middle above the lower edge
constexpr float kPercentHeight = 100;  // the same

// Tags of the boxes.
constexpr int kQuitBox = 12;
constexpr int kSpaceBox = 20;
constexpr int kInstallBox = 41;
constexpr int kDownloadBox = 153;

const SceneOfState kDownload(GAMESTATE_DOWNLOAD, &DownloadScene::scene);

std::string downloadText(int id) { return TextParse::getString(15, id); }

// 1572864 bytes give 1.5.
double mebibytes(u64 bytes) { return static_cast<double>(bytes) / (1 << 20); }

}  // namespace

engine::Scene* DownloadScene::scene() { return sceneWith(engine::autoreleased(new DownloadScene)); }

DownloadScene::DownloadScene() : LoadingLayer("loading") {
    instance = this;
    GameSoundSystem::getInstance()->playBackgroundMusic(kMusic);
    setKeypadEnabled(true);
    const NeedDirMem room = DownLoadResources::getInstance(/*create=*/true)->getNeedDirMem();
    // Three ways to begin: too little room shows a box and starts nothing; on mobile data
    // showTip() adds a tip and the start is left to a later call; otherwise the download starts at
    // once. showTip() has an effect, so it must stay behind the test for mobile data.
    if (room.lacking != 0)
        showSpaceBox(room.needed);
    else if (!isOnMobileData() || !showTip())
        startDownload();
}

bool DownloadScene::showTip() {
    const DownLoadResources& updater = *DownLoadResources::getInstance(/*create=*/true);
    const u64 bytes = updater.getTotalFileSize() - updater.getDownLoadFileSize();
    char size[32];
    std::snprintf(size, sizeof size, "%.2fM", mebibytes(bytes));
    // With nothing left to fetch there is no tip, and the false result lets the constructor start
    // at once, for instance when packs only have to be copied.
    DownloadTip* const tip = bytes != 0 ? DownloadTip::node(size) : nullptr;
    if (tip) addChild(tip, kBarOrder);
    return tip != nullptr;
}

DownloadScene::~DownloadScene() {
    // A newer scene may have put itself there already, and its pointer must stay.
    if (instance == this) instance = nullptr;
}

void DownloadScene::onEnter() {
    LoadingLayer::onEnter();
    createHandNode();
}

void DownloadScene::onExit() {
    // The updater doesn't outlive the scene. Later code has to ask for it with create=false, or it
    // would make a new one that requests the manifest.
    DownLoadResources::destroyInstance();
    LoadingLayer::onExit();
}

void DownloadScene::startDownload() {
    // After a failure this runs again, so the widgets are made only the first time; the scheduling
    // below is needed each time, because askToRetry() has stopped it.
    if (!progressBar_) {
        const engine::Size& screen = getContentSize();
        // Here y grows downwards, which is why children are flipped with a scale of -1. On a
        // screen 720 high the middle of the bar is at 682, and the tip, with its smaller y, lies
        // above it.
        const engine::Point place{screen.width / 2, screen.height - kBarHeight};
        progressBar_ = DownloadBar::create();
        progressBar_->setScaleY(-1);
        progressBar_->setPosition(place);
        addChild(progressBar_.get(), kBarOrder);
        addTip({place.x, place.y - progressBar_->getContentSize().height / 2 - 3});
        warnLabel_ = sceneLabel(downloadText(25), "Arial", 16, 0xFF0000);
        warnLabel_->setScaleY(-1);
        warnLabel_->setPosition({screen.width / 2, screen.height / 2 - 190});
        warnLabel_->setVisible(false);
        addChild(warnLabel_.get());
    }
    engine::logInfo("----------------------------------------------------------------------00000>");
    PelkPlatformHelper::startCheckDownLoadState();
    scheduleUpdate();
}

// ---- Following the updater ----

void DownloadScene::update(float dt) {
    if (demoMoving_) doDemoMoveShow();
    updateBG(dt);
    // Taken and reset in one go, so that an error opens one box and not one in each frame.
    const int error = std::exchange(unzipError_, 0);
    // An outdated package needs no answer from the player: the list is made anew, and
    // followUpdater() can begin the fetching in this same frame.
    if (error == PackInstaller::kOutdatedPackage) {
        if (DownLoadResources* const updater = DownLoadResources::getInstance(/*create=*/false))
            updater->initDownload();
        clearForRetry();
    } else if (error != 0) {
        showSceneBox(this, this,
                     {kInstallBox, downloadText(11), downloadText(12), downloadText(19), SceneBox::Two, kBoxOrder});
    }
    // followUpdater() uses the updater without a test for null, so the test has to be here.
    if (DownLoadResources::getInstance(/*create=*/false)) followUpdater(dt);
}

void DownloadScene::followUpdater(float dt) {
    DownLoadResources* const updater = DownLoadResources::getInstance(/*create=*/false);
    if (updater->isFileSystemLoaded()) {
        // The local pointer is dead after this, hence the return right behind it.
        DownLoadResources::destroyInstance();
        return MainController::getInstance()->changeScene(GAMESTATE_LOGIN);
    }
    switch (updater->getDownLoadEvent()) {
        case kDownloadResManifest:
            // True also while the manifest is still coming, so the box appears only when none can
            // be had.
            if (!updater->readNewManifest()) askToRetry();
            return;
        case kDownloadResListed:
            return updater->startDownloadRes();
        case kDownloadResFetch:
            return showDownLoad(dt);
        case kDownloadResFetched:
            waitForPacks();
            // The listener is set before copying begins. Without it the updater would handle a
            // failure by itself, and no box would be shown.
            updater->setUnzipListener(this);
            updater->setDownLoadEvent(kDownloadResCopy);
            // Setting the event has already tried to start the copy, so the answer is there at
            // once. The size is in bytes and the box takes KiB.
            if (updater->isSpaceShort()) showSpaceBox(updater->getCopySize() / 1024);
            return;
        case kDownloadResCopy:
            return showPercent(updater->getCopyingPercent());
        case kDownloadResCopied:
            // The last step set from here: after unpacking, the updater goes on to loading by
            // itself, which falls under default until the packs are open.
            return updater->setDownLoadEvent(kDownloadResUnpack);
        case kDownloadResUnpack:
            return showPercent(updater->getUnzipPercent());
        case kDownloadResFailed:
            return askToRetry();
        default:
            return;
    }
}

void DownloadScene::showDownLoad(float dt) {
    DownLoadResources* const updater = DownLoadResources::getInstance(/*create=*/false);
    progressBar_->setFraction(updater->downloadPercent(dt));
    char sizes[64];
    // 1572864 of 3145728 bytes reads "1.50M/3.00M".
    std::snprintf(sizes, sizeof sizes, "%.2fM/%.2fM", mebibytes(updater->getDownLoadFileSize()),
                  mebibytes(updater->getTotalFileSize()));
    progressBar_->setSizes(sizes);
    progressBar_->showSpeed();
}

/// Shows the waiting sign, with the share that is done in it.
void DownloadScene::waitForPacks() {
    const engine::Size& screen = getContentSize();
    // Kept in a member so that clearForRetry() can take the sign away; the percentage is its child
    // and leaves the screen with it.
    messageNode_ = KXTopMessage::node();
    messageNode_->setShowPosition(0, 0);
    messageNode_->setPosition(screen.width / 2, screen.height - kPercentHeight);
    addChild(messageNode_.get(), kBarOrder);
    percent_ = sceneLabel("0", "Helvetica-Bold", 16, kParchment);
    messageNode_->addChild(percent_.get());
    messageNode_->setNetWaiting(nullptr, kForEver, -1);
    progressBar_->setTextsVisible(false);
    progressBar_->setFraction(1);
    warnLabel_->setVisible(false);
}

// Needs the label from waitForPacks(), which runs at kDownloadResFetched and so before the copying
// and unpacking that are shown here.
void DownloadScene::showPercent(int percent) { percent_->setString(intToString(percent) + "%"); }

// ---- Boxes ----

void DownloadScene::showSpaceBox(s64 kibibytes) {
    // Rounded up to a whole MiB, and one more when it is even: 500 KiB show as 1, 2048 KiB as 3.
    // It is never 0.
    showSceneBox(this, this,
                 {kSpaceBox, downloadText(11), downloadText(12), withNumber(downloadText(18), kibibytes / 1024 + 1),
                  SceneBox::One, kBoxOrder});
}

void DownloadScene::askToRetry() {
    // A failed write is named as such; any other failure gets the general text.
    const int error = DownLoadResources::getInstance(/*create=*/true)->getWriteError();
    const std::string text = error ? folderProblem(error) : kLoadFailed.str();
    showSceneBox(this, this, {kDownloadBox, kCloseWord.str(), "", text, SceneBox::One, kBoxOrder});
    // The event still says that it failed, so another frame would add another box. startDownload()
    // schedules the updates again.
    unscheduleUpdate();
}

void DownloadScene::keyBackClicked() {
    // Pressing the key again while the box is open adds no second one.
    if (!getChildByTag(kQuitBox))
        showSceneBox(this, this,
                     {kQuitBox, downloadText(11), downloadText(12), downloadText(17), SceneBox::Two, kBoxOrder});
}

void DownloadScene::onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) {
    const std::string& button = widget->getName();
    const bool left = button == SimpleMessageBox::getLeftBtnName();
    const bool right = button == SimpleMessageBox::getRightBtnName();
    if (!left && !right && button != SimpleMessageBox::getCenterBtnName()) return;
    // The tag and the pressed side are read before the box is cleaned away; neither box nor widget
    // is used after that.
    const int tag = box->getTag();
    SimpleMessageBox::cleanMessageBox(box);
    switch (tag) {
        case kQuitBox:
            if (left) return MainController::exitGame();
            return engine::logInfo("DownloadScene::Exit cancled");
        case kInstallBox:
            // The left button means going on here, but leaving in the quit box.
            if (!left) return MainController::exitGame();
            DownLoadResources::getInstance(/*create=*/true)->renewManifest();
            // Updates have kept running behind this box, so only the display is put back;
            // kDownloadBox needs startDownload() to schedule them again.
            return clearForRetry();
        case kSpaceBox:
            return MainController::exitGame();
        case kDownloadBox:
            DownLoadResources::getInstance(/*create=*/true)->renewManifest();
            return startDownload();
        default:
            return;
    }
}

// Puts the bar back as it was before waitForPacks(), and shows the warning until that runs again.
// The bar and the warning have to exist, the waiting sign needn't.
void DownloadScene::clearForRetry() {
    if (messageNode_) messageNode_->removeFromParent();
    messageNode_ = nullptr;
    progressBar_->setTextsVisible(true);
    warnLabel_->setVisible(true);
}

std::string DownloadScene::withNumber(std::string text, s64 number) {
    // Puts the number in place of the first whole-number conversion: "need %lldM" with 7 has its
    // mark at 5 and its end at 8, so four characters go and "need 7M" remains. The search goes on
    // two characters after any other mark, which also steps over "%%". A text without such a
    // conversion comes back unchanged, and it is never used as a format string.
    for (std::size_t mark = text.find('%'); mark != std::string::npos; mark = text.find('%', mark + 2)) {
        const std::size_t end = text.find_first_not_of("-+ #0123456789.hlLqjzt", mark + 1);
        if (end == std::string::npos) break;
        if (std::string_view("diuxX").find(text[end]) == std::string_view::npos) continue;
        return text.replace(mark, end + 1 - mark, std::to_string(number));
    }
    return text;
}

// ---- A hand shows that the water moves ----

void DownloadScene::createHandNode() {
    using namespace engine;
    const Size& screen = getContentSize();
    const Point place{screen.width * 3 / 4, screen.height * 3 / 4};
    Sprite* const help = Sprite::create("res://load/help.png");
    Sprite* const picture = Sprite::create("res://load/hand.png");
    // The hand and its text come together or not at all.
    if (!help || !picture) return;
    help->setScaleY(-1);
    help->setAnchorPoint({1, 0.5f});
    help->setPosition({place.x - 10, place.y});
    // A child of the scene and not of the hand, so it neither moves nor scales with it and fades
    // by itself.
    addChild(help, kHandOrder);

    handNode_ = Node::create();
    handNode_->setPosition(place);
    handNode_->setScale(2);
    addChild(handNode_.get(), kHandOrder);
    picture->setScaleY(-1);
    // Puts this spot on the origin of handNode_: scaling leaves it in place, and the ripples,
    // which start at the node's position, appear right under it.
    picture->setAnchorPoint({0.4296875f, 0.78125f});  // the fingertip
    handNode_->addChild(picture);

    // The first touch comes after 0.6 + 1 + 0.5 = 2.1 seconds and the line runs from 5.1 to 6.1.
    // The picture has faded 0.5 + 2 seconds later, at about 8.6, just when the node is removed.
    handNode_->runAction(sequence({scaleTo(0.6f, 1), delay(1),
                                   // It touches the water once ...
                                   scaleTo(0.5f, 0.8f), callFunction([=, this] {
                                       doDemoMoveShow();
                                       help->runAction(fadeOut(2));
                                   }),
                                   scaleTo(0.5f, 1), delay(2),
                                   // ... and then draws a line.
                                   scaleTo(0.5f, 0.8f), callFunction([this] { demoMoving_ = true; }),
                                   moveTo(1, {400, 350}), callFunction([=, this] {
                                       // While this was true, update() made a ripple in each frame
                                       // along the way.
                                       demoMoving_ = false;
                                       picture->runAction(sequence({delay(0.5f), fadeOut(2)}));
                                   }),
                                   scaleTo(0.5f, 1), delay(2), callFunction([this] {
                                       handNode_->removeFromParent();
                                       handNode_ = nullptr;
                                   })}));
}

void DownloadScene::doDemoMoveShow() {
    // The hand is missing when its pictures are, and after its show has ended.
    if (handNode_) ripple(handNode_->getPosition(), 512, 20);
}
