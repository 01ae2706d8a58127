/*
 * Leads the player from launch to the version scene with a small state machine that a one-second
 * timer drives. The timer first lets the SDK's seconds pass, then adds up the time for which
 * pictures are shown, and in the end asks the main controller for the next scene. The channel code
 * chooses both the first state and the length of the wait. States change through
 * changeLogoState(), which stores the new one and at once does what belongs to it.
 */
#include "Classes/app/logo_scene.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/settings/public_const.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"

namespace {

constexpr int kChannelPictureTag = 12;
constexpr int kPictureOrder = 10;

// The channels with a splash picture of their own, and with an SDK that is ready at once.
constexpr int kSplashChannel = 57;
constexpr int kReadyChannel = 2;

int channel() { return PublicConst::getInstance()->getCocode(); }

}  // namespace

engine::Scene* LogoScene::scene() { return sceneWith(engine::autoreleased(new LogoScene)); }

LogoScene::LogoScene() {
    // The flag is static, as is the time counted for the SDK, so a second logo scene in the same
    // run doesn't wait again.
    if (channel() == kSplashChannel || channel() == kReadyChannel) sdkFinish = true;
    changeLogoState(channel() == kSplashChannel ? LOGOSTATE_CHANNEL_PICTURE : LOGOSTATE_VIDEO);
    // With one tick a second the limits in step() round up to whole ticks: 2.5 is reached by the
    // third one.
    schedule(&LogoScene::step, 1);
}

LogoScene::~LogoScene() { engine::logInfo("DELETE LogoScene"); }

void LogoScene::onEnterTransitionDidFinish() {
    Layer::onEnterTransitionDidFinish();
    engine::logInfo("the logo scene has entered");
}

int LogoScene::getInfoToIni() {
    switch (channel()) {
        case 23:
        case 37:
        case 69:
            return 2;
        case 33:
            return 1;
        default:
            return 0;
    }
}

void LogoScene::step(float dt) {
    // The picture is up during this wait, but elapsed_ stands still. With a limit of 0 the first
    // tick already ends it; with 2 it takes about two ticks. The tick that ends the wait returns,
    // so it isn't counted as picture time.
    if (!sdkFinish) {
        sdkTime_ += dt;
        const int limit = getInfoToIni();
        if (sdkTime_ < static_cast<float>(limit)) return;
        sdkTime_ = 0;
        sdkFinish = true;
        engine::logInfo("sdkFinishsdkFinishsdkFinish%d", limit);
        return;
    }
    elapsed_ += dt;
    if (channel() != kSplashChannel) {
        // The scene goes on ticking until it is replaced; the test of the state keeps it from
        // asking for the next scene twice.
        if (elapsed_ >= 2 && state_ != LOGOSTATE_NEXT) changeLogoState(LOGOSTATE_NEXT);
    } else if (elapsed_ >= 5 && state_ == LOGOSTATE_PICTURE) {
        // Counted from the end of the SDK's wait, not from the change of picture: the channel's
        // picture goes at about 3 seconds, so the notice picture has about 2 left.
        changeLogoState(LOGOSTATE_NEXT);
    } else if (elapsed_ >= 2.5f && state_ == LOGOSTATE_CHANNEL_PICTURE) {
        changeLogoState(LOGOSTATE_VIDEO);
    }
}

void LogoScene::changeLogoState(LOGOSTATE state) {
    // Stored before the switch, because showLogoVideo() calls this method again with
    // LOGOSTATE_PICTURE. Stored afterwards, the outer call would put LOGOSTATE_VIDEO over it, and
    // the five-second step would find no matching state.
    state_ = state;
    switch (state) {
        case LOGOSTATE_PICTURE:
            return showLogoPicture();
        case LOGOSTATE_VIDEO:
            return showLogoVideo();
        case LOGOSTATE_NEXT:
            return showOtherScene();
        case LOGOSTATE_CHANNEL_PICTURE:
            return showTencentPic();
        case LOGOSTATE_NONE:
            return;
    }
}

void LogoScene::showLogoPicture() {
    engine::Sprite* const picture = showPicture("res://gamenotice.jpg");
    if (!picture) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Size& own = picture->getContentSize();
    // The larger ratio fills the screen and lets the rest hang over. A picture of 1280 x 800 on a
    // screen of 1920 x 1080 has the ratios 1.5 and 1.35; at 1.5 it is 1200 high, 120 more than the
    // screen.
    picture->setScale(std::max(screen.width / own.width, screen.height / own.height));
}

void LogoScene::showTencentPic() {
    if (engine::Sprite* const picture = showPicture("res://1280_800.jpg")) picture->setTag(kChannelPictureTag);
}

void LogoScene::showLogoVideo() {
    removeChildByTag(kChannelPictureTag, /*cleanup=*/true);
    changeLogoState(LOGOSTATE_PICTURE);
}

void LogoScene::showOtherScene() { MainController::getInstance()->changeScene(GAMESTATE_VERSION); }

/// In the middle of the screen; null when it can't be loaded.
engine::Sprite* LogoScene::showPicture(const char* file) {
    setPosition(KXUIEditDecode::getRealZeroPositon());
    setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    engine::Sprite* const picture = engine::Sprite::create(file);
    if (!picture) return nullptr;
    const engine::Size& window = engine::Director::get().getWinSize();
    picture->setPosition({window.width / 2, window.height / 2});
    addChild(picture, kPictureOrder);
    return picture;
}
