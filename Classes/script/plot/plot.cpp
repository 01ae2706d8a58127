/*
 * Runs a scripted event on top of normal play. Raising the event flag stops what the player was
 * doing; from then on the frame update advances the camera glide and calls the script's doLogic
 * until the flag is 0 again. The hooks below connect the world's update and cleanup to this part.
 * An event can be cut short in two ways: a working script is told to skip, while after a failure
 * the hero, the view and the frame rate are also given back from here.
 */
#include "Classes/script/plot/plot.h"

#include "Classes/app/game_scene.h"
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/guide/guide_decor.h"
#include "Classes/script/plot/plot_units.h"
#include "Classes/script/script_services.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_hooks.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"

namespace {

constexpr int kSkipButtonOrder = 20;
constexpr int kPrologueSkipKind = 1;
constexpr int kPlotSkipKind = 2;
constexpr TextId kSkipThePlot{5, 109};
constexpr TextId kSkipThePrologue{5, 114};
constexpr double kFullSpeedInterval = 1.0 / 60;

ImageButton* makeSkipButton(int kind, GameWorld& world) {
    const auto picture = [kind](const std::string& name) {
        // The prologue's button has one picture, whichever name is asked for; the plot's has two.
        const std::string file = "pelkui/res/picture/juqing/" + (kind == kPrologueSkipKind ? "tgjq" : name) + ".png";
        return UIResourcesManage::spriteWithFile(file);
    };
    ImageButton* const button = ImageButton::buttonWithCCNode(picture("skipBtn"), picture("skipBtn1"));
    if (!button) return nullptr;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Size size = button->getContentSize();
    button->setAnchorPoint({0.5f, 0.5f});
    // The position is that of the button's centre, so 1.5 sizes leave a gap of one button to the
    // edge. On a screen 1000 wide, a button of 100 has its centre at 850 and ends at 900.
    button->setPosition(KXUIEditDecode::getRealZeroPositon() +
                        engine::Point{screen.width - 1.5f * size.width, screen.height - 1.5f * size.height});
    button->setAction("skipPlot", &world);
    return button;
}

/// The fingers that lead to the next task rest during an event, and the tracker's also behind a panel.
void showTaskFingers(bool show) {
    const MenuManage* const panels = running::panels();
    const bool panelIsOpen = panels && panels->getController();
    if (panelIsOpen && show)
        showTaskPanelFinger();
    else if (panelIsOpen)
        hideTaskPanelFinger();
    hudTracker::showTipAnimation(show && !panelIsOpen);
}

void flashTaskDone(GameWorld& world) {
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShowByPath("uieffect/man_getexp/output/man_getexp.xml", "man_getexp");
    world.getUser()->addChild(flash);
}

const HookFilling kPlotLogicHook{worldHooks::updatePlotLogic,
                                 [](GameWorld& world, float dt) { world.part<Plot>().updatePlotLogic(dt); }};
const HookFilling kSlowPauseHook{worldHooks::doSlowPause,
                                 [](GameWorld& world, float dt) { world.part<Plot>().doSlowPause(dt); }};
// Plot's constructor dereferences the camera focus, so without one the part isn't asked for here.
const HookFilling kSlowPauseEndHook{worldHooks::endSlowPause, [](GameWorld& world) {
                                        if (world.getCameraFocus()) world.part<Plot>().endSlowPause();
                                    }};
const HookFilling kClearPlotHook{worldHooks::clearPlot, [](GameWorld& world) { world.part<Plot>().clearPlot(); }};
const HookFilling kTaskDoneHook{showMissionCompletedEffect, flashTaskDone};

}  // namespace

// The world must have its camera focus already. The glide reports an event by its name, which is
// called as a function of the script, with -1 where doLogic gets the frame time.
Plot::Plot(GameWorld& world)
    : world_(world),
      glide_(*world.getCameraFocus(), [&world](const char* event) { world.excuteFunction(event, -1); }) {}

Plot::~Plot() = default;

// The new flag is stored after suspendPlay, which still reads the former one. Setting a flag also
// forgets an earlier script failure, so a new event starts unbroken.
void Plot::setEventFlag(int flag) {
    hudToolBar::closeGroup();
    if (flag != 0)
        suspendPlay();
    else
        store().resumeHook();
    world_.eventFlag = flag;
    isBroken_ = false;

    User& hero = *world_.getUser();
    hero.inPlot = flag >= GameWorld::kOfflineEvent;
    if (hero.inPlot) hero.forgetMapChange();
    showTaskFingers(flag == 0);
}

void Plot::suspendPlay() {
    RecordVoiceUI::cancelRecording();
    // The back key closes the panel, but doesn't end the sitting.
    if (isPanelOpen("HaveSitUI") || store().heroBusyState() == kHeroMeditates) KXSenderHandler::cancelHaveSit();
    world_.closeAllMenuForLua();
    // This is still the former flag: touches are cleared when normal play stops, not when one
    // event follows another.
    if (world_.getEventFlag() == 0) world_.clearTouchEvent();  // a held joystick would lead him away
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
    scriptServices::cancelAutoRun(world_);
    TrackerState::cancelAutoRunMission();
    store().pauseHook();
}

// The server is told at every call, while the local list takes an id once.
void Plot::notifyPlotFinish(u32 plotId) {
    KXSenderHandler::notifyPlotFinish(plotId);
    const int id = static_cast<int>(plotId);
    if (!store().isPlotPlayed(id)) store().playedPlots.push_back(id);
}

engine::Node* Plot::showSkipBtn(bool show, int kind) {
    GameScene* const scene = GameScene::getInstance();
    engine::Node* const layer = scene ? scene->getPlotLayer() : nullptr;
    if (!layer) return nullptr;
    // The reference keeps a button that its layer has already dropped. Having no parent means that
    // it can't be seen any more, so it is let go here and a new one is made below.
    if (skipButton_ && (!show || !skipButton_->getParent())) std::exchange(skipButton_, nullptr)->removeFromParent();
    if (show && !skipButton_) {
        skipButton_ = makeSkipButton(kind, world_);
        if (skipButton_) layer->addChild(skipButton_.get(), kSkipButtonOrder, kind);
    }
    if (!show) skipQuestion_.close();
    // Undoes the hiding that updatePlotLogic does while no event runs.
    if (skipButton_) skipButton_->setVisible(true);
    // This may pass null, so that the scene doesn't keep a button that has gone.
    scene->setSkipButton(skipButton_.get());
    return skipButton_.get();
}

void Plot::askToSkip(int kind) {
    skipQuestion_.ask({.text = kind == kPrologueSkipKind ? kSkipThePrologue : kSkipThePlot,
                       .yes = [this] { skip(); },
                       .priority = 1});
}

void Plot::skip() {
    // Tested when the answer comes, not when the question was put: the script may have failed in
    // between.
    if (isBroken_) return breakOffEvent();
    // Clearing comes first, so that it doesn't take away what the script sets up in its skipPlot.
    clearPlot();
    world_.excuteFunction("skipPlot", -1);
    if (store().isInSingleMode()) KXSenderHandler::notifyWeaponSelect(0);
}

void Plot::clearPlot() {
    world_.part<PlotUnits>().clearPlotUnit();
    world_.part<GuideDecor>().clearBothLayers();
    // The kind has no effect when the button is taken away.
    showSkipBtn(false, kPrologueSkipKind);
    scriptServices::setAutoFight(true);
}

// The script gets one more chance to end its event. If its skipPlot lowers the flag, nothing more
// is done. If it doesn't, for example because it fails again, whatever it took meanwhile is given
// back a second time and the flag is lowered here.
void Plot::breakOffEvent() {
    clearPlot();
    giveBackAll();
    world_.excuteFunction("skipPlot", -1);
    if (world_.getEventFlag() == 0) return;
    giveBackAll();
    setEventFlag(0);
}

/// Whatever the script can have taken from the player.
void Plot::giveBackAll() {
    constexpr int kAllVisible = 3;
    User& hero = *world_.getUser();
    endSlowPause();
    setFocusBack(true);
    world_.setWaitTouch(false);
    scriptServices::showUI(true);
    hero.release(User::kScript);
    hero.showBackMask(false);
    PlotUnits::removeBlackMask(&hero);
    // Either sign is enough, since the hero can be hidden while the mode still reads 3.
    if (!hero.isVisible() || world_.showMode != kAllVisible) scriptServices::lua_setShowMode(world_, kAllVisible);
}

// The failure mark is read and cleared before the other conditions are tested. One left over from
// normal play is thus used up and doesn't break the next event.
void Plot::updatePlotLogic(float dt) {
    // The prologue is more than one event.
    if (std::exchange(world_.scriptFailed, false) && world_.getEventFlag() != 0 && !store().isInSingleMode())
        isBroken_ = true;
    // Asked for in every frame until the flag is set again, so the button comes back even if its
    // layer was cleared meanwhile.
    if (isBroken_) showSkipBtn(true, kPlotSkipKind);
    if (world_.getHandle() != 0 && world_.getEventFlag() != 0) {
        // The glide goes first, so doLogic runs after the camera's step of this frame.
        glide_.advance(dt);
        world_.excuteFunction("doLogic", dt);
    } else if (skipButton_) {
        skipButton_->setVisible(false);
    }
}

// ---- The camera ----

void Plot::setEarthQuick(bool on, int amplitude) { world_.getCameraFocus()->setEarthQuick(on, amplitude); }

void Plot::setCameraBackSpeed(float speed) { world_.getCameraFocus()->setCameraBackSpeed(speed); }

float Plot::getMapScaleforlua() const { return world_.getGameMap()->getMapScale(); }

// A rate of 20 makes the interval 0.05 seconds. With a rate of 0 or less the interval stays as it
// is, but the time still runs, and its end sets full speed.
void Plot::setSlowPauseTime(float time, float framesPerSecond) {
    slowTime_ = time;
    slowed_ = true;
    if (framesPerSecond > 0) engine::Director::get().setAnimationInterval(1.0 / framesPerSecond);
}

void Plot::doSlowPause(float dt) {
    // With 0.01 seconds left, a frame of 0.016 ends the pause at once and puts kNoEnd back, so a
    // time that has run out isn't taken for one without end.
    if (slowTime_ != kNoEnd && (slowTime_ -= dt) <= 0) endSlowPause();
}

void Plot::endSlowPause() {
    slowTime_ = kNoEnd;
    // The interval is touched only after setSlowPauseTime, so the extra calls from giveBackAll or
    // the world's hook change nothing.
    if (std::exchange(slowed_, false)) engine::Director::get().setAnimationInterval(kFullSpeedInterval);
}
