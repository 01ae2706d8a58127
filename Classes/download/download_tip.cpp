/*
 * Holds the download behind a panel until one of two things happens. update asks for the
 * connection type each frame and goes on when it is Wi-Fi; confirm puts a question box on screen,
 * and onTouchInUE goes on when the player agrees. Both ways meet in letDownloadBegin, which hides
 * the panel, ends the polling and starts the download scene.
 */
#include "Classes/download/download_tip.h"

#include "Classes/app/main_controller.h"
#include "Classes/download/download_scene.h"
#include "Classes/download/scene_kit.h"
#include "Classes/ui/kit/above_masks.h"
#include "Classes/ui/kit/common_texts.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/sprite.h"
#include "kxtek/layout/component.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

const PanelLayout kDownloadTipLayout{"res://ui_ziyuangengxin.gui.xml", {"1", "2", "b1", "b2", "close"}};
constexpr int kTipQuestionBox = 1101;

constexpr TextId kPacksAreWaiting{15, 21};
constexpr TextId kPacksAreSoLarge{15, 22};
constexpr TextId kLoadWithoutWiFi{15, 23};
constexpr TextId kWiFiIsBest{15, 27};

}  // namespace

bool DownloadTip::init() {
    addBackground();
    if (!open(kDownloadTipLayout)) return false;
    attach<AboveMasks>(this);
    onTap({{"close", [] { MainController::exitGame(); }},
           {"b1", &DownloadTip::confirm},
           {"b2", [] { CCPlatformConfigExt::openWIFI(); }}});
    if (isOnMobileData()) {
        ui["1"].setRichText(Text(kPacksAreWaiting) + coloured(kWiFiIsBest, kWarningRed));
        ui["2"].setRichText(kPacksAreSoLarge(sizeText_));
    }
    ui["b2"].show();
    scheduleUpdate();
    return true;
}

void DownloadTip::addBackground() {
    engine::Sprite* const picture = engine::Sprite::create("res://fonts/loadbg.png");
    if (!picture) return;
    coverArea(picture, KXUIEditDecode::getRealUsedScreenSize());
    // Must follow coverArea, because it reads the scale set there. A scale of 1.5 becomes -1.5 in
    // height: the picture is flipped without being distorted.
    picture->setScaleY(-picture->getScaleX());
    addChild(picture);
}

void DownloadTip::update(float) {
    constexpr int kWiFi = 1;
    if (CCPlatformConfigExt::getNetworkConnectedType() == kWiFi) letDownloadBegin();
}

// Asks only on mobile data. On Wi-Fi the next update starts the download without a question.
void DownloadTip::confirm() {
    if (isOnMobileData())
        showSceneBox(this, this,
                     {kTipQuestionBox, kOkWord.str(), kCancelWord.str(), kLoadWithoutWiFi.str(), SceneBox::Two});
}

void DownloadTip::onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) {
    if (box->getTag() != kTipQuestionBox) return PanelPart::onTouchInUE(box, widget);
    const bool agrees = widget->getName() == SimpleMessageBox::getLeftBtnName();
    // A touch on another widget of the box leaves it open.
    if (!agrees && widget->getName() != SimpleMessageBox::getRightBtnName()) return;
    SimpleMessageBox::cleanMessageBox(box);
    if (agrees) letDownloadBegin();
}

void DownloadTip::letDownloadBegin() {
    setVisible(false);
    // Without this, update would start the download again in every frame on Wi-Fi.
    unscheduleUpdate();
    if (DownloadScene* const scene = DownloadScene::getInstance()) scene->startDownload();
}
