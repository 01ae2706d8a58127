/*
 * Puts questions and offers over a game scene and carries out the answers. Most dialogs hang on
 * one shared pop-up node and name their buttons by strings that come back to itemAction, so a name
 * must be the same in both places. The exit question has a layer of its own, kept by ExitDialog.
 * Shares and ended payments are noted outside the scene, per role, because their news may come
 * when no scene or no login can deal with it; they are told later.
 */
#include "Classes/app/game/scene_dialogs.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Classes/app/game/reconnection.h"
#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/guild/legion_manager.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/script/plot/plot.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/public_const.h"
#include "Classes/shop/recharge/kx_first_recharge_layer.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/run/director.h"

namespace {

constexpr TextId kLeaveTheGame{6, 190};
constexpr TextId kReasonToStay{6, 203};
constexpr TextId kShareTheGame{6, 3002};
constexpr TextId kRechargeAtPlatform{11, 34};
constexpr TextId kNoRecharging{11, 40};
constexpr TextId kRechargingAllowed{11, 50};  // "false" switches it off

constexpr s16 kChannelWithOwnPayment = 57;
constexpr int kPaymentWantsExit = 1000;

bool hasOwnPayment() { return PublicConst::getInstance()->getCocode() == kChannelWithOwnPayment; }

std::string paymentText(int result) {
    constexpr int kTexts[] = {29, 30, 31, 33};  // of table 11, from result 1 on
    // Result 1 gives text 29 and result 4 gives 33, as 32 is left out. For 0 or 5 the string is
    // empty, which isrechargeSuccess takes as nothing to tell.
    return result >= 1 && result <= std::ssize(kTexts) ? TextId{11, kTexts[result - 1]}.str() : std::string();
}

/// How they have ended. It waits for a scene that can tell.
PerRole<std::vector<int>> endedPayments;

// Shares of which the server hasn't heard yet. The count outlives the scene in which they were
// made.
PerRole<int> untoldShares;

void backToLogin() {
    engine::logInfo("MainController::resetGame______________2");
    if (hasOwnPayment()) ThirdSdkMgr::quitSDK();
    MainController::closeConnect();
    MainController::getInstance()->resetGame();
}

}  // namespace

void showSceneDialog(GameScene& scene, const std::string& ok, const std::string& cancel, const Text& text,
                     char priority) {
    scene.getPopUpNode()->createPopUpUI(ok, cancel, text, &scene, priority, DialogEvent::None, nullptr, nullptr,
                                        /*blackScreen=*/false, kWarningRed, "", /*finger=*/false);
}

YQPopUpShow* GameScene::getPopUpNode() {
    YQPopUpShow::initPopUpNode();
    YQPopUpShow* const dialogs = YQPopUpShow::getInstance();
    // A node that has a parent has been placed before. One without, as after a change of scene, is
    // fitted and hung up anew.
    if (dialogs->getParent()) return dialogs;
    const auto [width, height] = KXUIEditDecode::getRealUsedScreenSize();
    // The smaller ratio makes the whole 960 x 640 design fit. A screen of 960 x 720 gives min(1,
    // 1.125) = 1, counts as narrow with 1.33, and the node goes to (0, 720).
    const float scale = std::min(width / 960, height / 640);
    const bool narrow = width / height < 1.5f;
    dialogs->setScaleX(scale);
    dialogs->setScaleY(-scale);
    dialogs->setPosition(narrow ? (width - width * scale) / 2 : 0, narrow ? height : (height * scale + height) / 2);
    put(dialogs, kDialogLayer);
    return dialogs;
}

void GameScene::createSkipPlotUI(int kind) {
    if (gameWorld_) gameWorld_->part<Plot>().askToSkip(kind);
}

void GameScene::showShareLollipopUI() { showSceneDialog(*this, "shareGame", "cancle", kShareTheGame); }

void GameScene::shareIsFinished() {
    // Counted before the attempt to send, so that a share made without a working link isn't lost.
    ++static_cast<int&>(untoldShares);
    tellOfShares();
}

void GameScene::tellOfShares() {
    // During a new login there is a link, but the server takes no requests of a role yet.
    // Returning before take() keeps the count for a later call.
    if (SocketController::hasConnectionFailed() || (instance_ && instance_->reconnection_->logsInAgain())) return;
    // One message for each share: a count of 3 sends three.
    for (int untold = untoldShares.take(); untold > 0; --untold) KXSenderHandler::shareGameIsOk(1);
}

void GameScene::itemAction(UIComponent*, ActionEvent* event) {
    // An event without an action names no button, and there would be nothing to compare.
    if (!event || !event->action) return;
    const std::string& name = event->action->toString();
    if (name == "netclose") return backToLogin();
    if (name == "exit" || name == "closeapp") return MainController::exitGame();
    if (name == "reconnect") return reconnection_->fastConnect();
    if (name == "shareGame") openPanel("KXTwoDCode");
    if (name == "back") exitDialog_->close();
}

// ---- Leaving the game ----

void GameScene::doBackKey() {
    engine::logInfo("doBackKey");
    // While the game waits for the server the key does nothing, so no question covers the sign.
    if (KXTopMessage::getInstance()->getIsNetWaitting()) return;
    engine::logInfo("openExitPopNode");
    if (!gameWorld_ || gameWorld_->getEventFlag() != 0) return;
    MenuManage* const panels = gameMenu_->getMenuManage();
    // A front panel that holds the game is left alone; another is told that it has been dismissed.
    // The exit question opens in both cases.
    if (MenuController* const front = panels->getController(); front && !front->getHoldsGame()) front->dismissed();
    panels->closeDispensable();
    openExitPopNode();
}

void GameScene::openExitPopNode() { exitDialog_->open(); }

// Reconnection calls this when the link breaks: what these dialogs ask belongs to a login that has
// ended, and an answer would reach no one.
void GameScene::closeDialogsOfLogin() {
    exitDialog_->close();
    LegionManager::forgetInvitations();
    YQPopUpShow::endThoseOf(Lifetime::Login);
}

ExitDialog::ExitDialog(GameScene& scene) : scene_(scene) {}

ExitDialog::~ExitDialog() = default;

void ExitDialog::open() {
    // layer_ tells whether the question is open, so a second press of the back key doesn't stack
    // another.
    if (layer_) return;
    dialog_ = YQPopComponent::createPopUpUI("exit", "back", kLeaveTheGame(kReasonToStay.str()), &scene_, kSand, "",
                                            /*finger=*/false);
    // Leaves layer_ empty, so the next call can try again. It also comes before new pop-ups are
    // hidden, since close() would return early and never show them again.
    if (!dialog_) return;
    Widget(dialog_->getSurfaceNode())["but1"].showFinger(false);
    // Pop-ups created from now on stay hidden until close() takes this back.
    YQPopUpShow::setCreateFutureVisiable(false);
    layer_ = engine::Layer::create();
    layer_->setScaleY(-1);
    dialog_->setPosition(layer_->getAnchorPointInPoints());
    layer_->addChild(dialog_.get());
    scene_.put(layer_.get(), kExitQuestionLayer);
    dialog_->setPopUIScale(1);
}

void ExitDialog::close() {
    // Callers needn't know whether the question is open. Without one, the visibility of other
    // pop-ups must not be touched.
    if (!layer_) return;
    layer_->removeFromParent();
    layer_ = nullptr;
    dialog_ = nullptr;
    YQPopUpShow::setCreateFutureVisiable(true);
}

// ---- Recharging ----

bool GameScene::showRechargeLayer(bool closeCurrent, int delaySeconds) {
    if (hasOwnPayment() && ThirdSdkMgr::isTencentRecharge()) {
        ThirdSdkMgr::getorsettencentinfo(3);
        warn(kRechargeAtPlatform);
        return false;
    }
    if (kRechargingAllowed.str() == "false") {
        warn(kNoRecharging);
        return false;
    }
    // An offer wanted at once replaces one that is still counting down.
    if (delaySeconds == 0) unschedule(&GameScene::showRechargeUpdate);
    // An offer that is already open counts as success, and no second one is made.
    if (KXFirstRechargeLayer::getInstance()) return true;
    if (delaySeconds > 0) {
        // True is returned before the offer exists. With 3 seconds and ticks of one second the
        // rest goes 2, 1, 0, and the third tick opens it. A further call with a delay sets the
        // countdown anew.
        rechargeDelay_ = static_cast<float>(delaySeconds);
        schedule(&GameScene::showRechargeUpdate, 1);
        return true;
    }
    KXFirstRechargeLayer* const offer = gameMenu_ ? KXFirstRechargeLayer::node() : nullptr;
    if (offer) gameMenu_->getMenuManage()->setMenuController(offer, closeCurrent, /*toFront=*/true);
    return offer != nullptr;
}

void GameScene::showRechargeUpdate(float dt) {
    rechargeDelay_ -= dt;
    if (rechargeDelay_ > 0) return;
    // Stops the timer before anything can fail, so the offer is tried once and not every second.
    unschedule(&GameScene::showRechargeUpdate);
    // The player may have opened the offer himself during the delay; then there is nothing left to
    // do.
    KXFirstRechargeLayer* const offer = KXFirstRechargeLayer::getInstance() ? nullptr : KXFirstRechargeLayer::node();
    if (!offer) return;
    gameMenu_->getMenuManage()->setMenuController(offer, /*closeCurrent=*/false, /*toFront=*/true);
    offer->setLableVisible(true);
}

void GameScene::isrechargeSuccess(int result) {
    // Keeps results 1 to 4, which have a text, and the wish to exit; others are dropped here, so
    // the dialog later finds a text for each.
    if (result != kPaymentWantsExit && paymentText(result).empty()) return;
    std::vector<int>& results = endedPayments;
    results.push_back(result);
    // Without a scene the result stays in the list until a scene shows it.
    if (instance_) instance_->scheduleOnce(&GameScene::showRechargedialog, 1);
}

/// Who comes back from a payment often finds his link broken, and then his scene goes: the answer waits until he has
/// read it.
void GameScene::showRechargedialog(float) {
    for (const int result : endedPayments.take()) {
        // The wish to exit has no text; it takes the same way as the back key and so ends in the
        // exit question. The others become a dialog of Lifetime::Role, whereas closeDialogsOfLogin
        // ends those of Lifetime::Login.
        if (result == kPaymentWantsExit)
            doBackKey();
        else
            askPlayer({.text = Text(paymentText(result)), .okOnly = true, .priority = 1, .lasts = Lifetime::Role});
    }
}
