/*
 * Each update does one thing: it follows the open screen, else begins the next step, else leaves
 * the prologue and asks the server to let the player in, else counts down. Leaving releases the
 * stored single data. If the countdown ends while this controller is still being updated, the
 * whole game is reset.
 */
#include "Classes/script/prologue/single_controller.h"

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/prologue/single_cartoon.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "engine/base/log.h"

SingleController* SingleController::node() { return engine::autoreleased(new SingleController); }

SingleController::SingleController() {
    if (!store().haveSingleData() || !MainController::loginData) return;
    // Taken over at construction, because reset() releases the stored data that the id comes from.
    MainController::loginData->roleId = store().getLoginDataRoleId();
    N_LoginScene::saveLoginDataInFile();
}

SingleController::~SingleController() {
    if (!resetDone_ && MainController::userData) reset();
    removeAllChildren();  // screens read their records to the last
}

SingleData* SingleController::runningData() {
    const GameScene* const scene = GameScene::getInstance();
    return scene && scene->getSingleController() ? scene->getSingleController()->getSingleData() : nullptr;
}

void SingleController::update(float dt) {
    if (currentScreen_) return followScreen();
    if (stepIndex_ < data_.steps.size()) return beginNextStep();
    // Exactly 0 marks that the server hasn't been asked yet. overSingleMode() sets 15, and later
    // updates subtract dt until nothing is left.
    if (fallbackTime_ == 0) return overSingleMode();
    if ((fallbackTime_ -= dt) > 0) return;
    unscheduleUpdate();
    engine::logInfo("MainController::resetGame_____5");
    MainController::getInstance()->resetGame();
}

void SingleController::followScreen() {
    controllerOk_ = !currentScreen_->isOver();
    // The pointer is cleared before the release, so the next update can't touch a screen that has
    // been removed.
    if (!controllerOk_) std::exchange(currentScreen_, nullptr)->doRelease();
}

void SingleController::beginNextStep() {
    controllerOk_ = false;
    SingleCartoonData& step = data_.steps[stepIndex_];
    // The index moves on inside this call's arguments; without the line the same step would begin
    // again and again.
    engine::logInfo("Single step:%d--%d", static_cast<int>(stepIndex_++), step.kind);
    // A step without a screen is done at this point, and the next update takes the record after
    // it.
    if (SingleCartoon* const screen = parseCartoonData(&step)) showScreen(screen, step.kind);
}

void SingleController::showScreen(SingleCartoon* screen, s8 kind) {
    constexpr s8 kKindInFront = 1;
    currentScreen_ = screen;
    // Parent and controller are in place before init(), which may already finish the step. A
    // screen that has a parent is left where it is.
    if (!screen->getParent()) addChild(screen, kind == kKindInFront ? 1 : 0);
    screen->setSingleController(this);
    screen->init();
}

void SingleController::overSingleMode() {
    constexpr float kSecondsToEnter = 15;
    // reset() is evaluated first, so single mode is left even when missing login data leads to the
    // login screen.
    if (!reset() || !MainController::loginData) {
        unscheduleUpdate();
        return MainController::getInstance()->goToLoginScreen();
    }
    fallbackTime_ = kSecondsToEnter;
    engine::logInfo("SingleController::overSingleMode()-----111");
    const PublicConst& app = *PublicConst::getInstance();
    const LoginData& login = *MainController::loginData;
    KXSenderHandler::enterGame(login.account, static_cast<s32>(login.lineId), app.getPlatform(), app.getCocode());
}

bool SingleController::reset() {
    resetDone_ = true;
    store().setSingleMode(false);
    // Asked before the release, since the answer is about what the store held until now.
    const bool hadRole = store().haveSingleData();
    store().singleDataRelease();
    return hadRole;
}
