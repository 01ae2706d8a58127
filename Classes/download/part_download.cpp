/*
 * Drives the updater that its owner holds: makes it, advances it once a frame and turns its errors
 * into message boxes. The answer to a box comes back through onTouchInUE(), which begins again,
 * gives up or ends the game. Since the updater is held by reference, the owner sees a replacement
 * at once and may also drop it, after which update() does nothing. start() has to succeed before
 * update() has anything to lead.
 */
#include "Classes/download/part_download.h"

#include "Classes/app/main_controller.h"
#include "Classes/download/download_scene.h"
#include "Classes/download/scene_kit.h"
#include "Classes/login/login_texts.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/game.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace {

enum PartBox { kPartInstallBox = 100, kPartQuitBox = 101, kPartSpaceBox = 102, kPartFailureBox = 103 };  // tags
constexpr int kPartBoxOrder = 9999;

constexpr TextId kPartQuit{15, 17};
constexpr TextId kPartNoRoom{15, 18};
constexpr TextId kPartNotInstalled{15, 19};

}  // namespace

bool PartDownload::start() {
    // An updater that is already under way isn't measured against the disk again.
    if (updater_) return true;
    beginAnew();
    const NeedDirMem room = updater_->getNeedDirMem();
    if (room.lacking == 0) return true;
    updater_ = nullptr;
    // The division drops the remainder, so one is added to avoid naming too little: 2500 gives 3,
    // and 2048 gives 3 as well.
    showBox(kPartSpaceBox, DownloadScene::withNumber(kPartNoRoom.str(), room.needed / 1024 + 1));
    return false;
}

/// What a download has begun with, it fetches to its end: the store's list may be another by then.
std::vector<std::string> PartDownload::directories() const {
    return updater_ ? updater_->directories() : store().downloadResList;
}

void PartDownload::beginAnew() {
    // Has to be read before the next line replaces the updater, as directories() asks the old one
    // for its list.
    const std::vector<std::string> wanted = directories();
    updater_ = std::make_unique<DownloadPartResources>();
    updater_->startDownLoad(wanted);
}

void PartDownload::renew() {
    const std::vector<std::string> wanted = directories();
    updater_ = std::make_unique<DownloadPartResources>();
    updater_->startRenewed(wanted);
}

void PartDownload::update() {
    if (!updater_) return;
    updater_->doing();
    // Needs no answer from the player: a new updater starts with the same directories. The return
    // keeps the checks below from running on it in this frame.
    if (updater_->getInstallError() == PackInstaller::kOutdatedPackage) return beginAnew();
    if (updater_->getInstallError()) return showBox(kPartInstallBox, kPartNotInstalled.str());
    const kDownloadResEvent event = updater_->getDownLoadEvent();
    const int error = updater_->getWriteError();
    if (event == kDownloadResFailed) showBox(kPartFailureBox, error ? folderProblem(error) : kLoadFailed.str());
    if (event == DownloadPartResources::kFetched) updater_->setDownLoadEvent(kDownloadResUnpack);
}

void PartDownload::askToQuit() { showBox(kPartQuitBox, kPartQuit.str()); }

void PartDownload::showBox(int tag, const std::string& text) {
    // update() comes here in each frame while an error lasts, so a box that is still open must not
    // be doubled.
    if (host_.getChildByTag(tag)) return;
    // A failure offers a second button only where giving up leads somewhere other than out of the
    // game.
    const bool asks = tag == kPartInstallBox || tag == kPartQuitBox || (tag == kPartFailureBox && giveUp_);
    showSceneBox(&host_, this,
                 {tag, (tag == kPartFailureBox ? kCloseWord : kOkWord).str(), kCancelWord.str(), text,
                  asks ? SceneBox::Two : SceneBox::One, kPartBoxOrder});
}

void PartDownload::onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) {
    const std::string& button = widget->getName();
    const bool declines = button == SimpleMessageBox::getRightBtnName();
    if (!declines && button != SimpleMessageBox::getLeftBtnName() && button != SimpleMessageBox::getCenterBtnName())
        return;
    const int tag = box->getTag();
    SimpleMessageBox::cleanMessageBox(box);
    if (tag == kPartQuitBox) {
        if (!declines) MainController::exitGame();
        return;
    }
    // With too little room there is nothing to begin again, whichever button was touched.
    if (tag == kPartSpaceBox || declines) return decline();
    renew();
}

void PartDownload::decline() const {
    if (giveUp_) return giveUp_();
    MainController::exitGame();
}
