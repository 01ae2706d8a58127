/*
 * Runs the jump as one timed chain that starts in init: the shade fades in, a burst plays, then
 * the JumpToNext panel opens. From the start a watch also polls canLeave, which is how the end of
 * that panel gets back here. Once it is set, the watch marks the jump finished, clears and closes
 * this panel and sends the request for the experience. The flags in JumpToNextFlags carry the
 * state of the jump between the panels.
 */
#include "Classes/combat/panels/jump_ui.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/tower_flags.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

constexpr int kJumpOrder = 10;
constexpr int kJumpSound = 228;

const PanelOpener kJumpOpener{"JumpUI", [](const OpenerArgs&) { return JumpUI::node(); }};

}  // namespace

bool JumpUI::init() {
    canLeave = false;  // the last floors may have closed after their overlay
    watch_.every(0, [this] { leaveWhenAllowed(); });
    showShade();
    // The shade is fully dark after 1.0 s (0.5 s of waiting, 0.5 s of fading), so the burst at 1.5
    // s and the panel at 2.0 s both appear on a dark screen.
    runAction(engine::sequence({engine::delay(1.5f), engine::callFunction([this] { showEffect(); }),
                                engine::delay(0.5f), engine::callFunction([this] { showDrop(); })}));
    return true;
}

void JumpUI::onExit() {
    // After a finished jump isExist stays as it is; only a jump that was cut short clears it.
    if (!JumpToNextFlags::jumpFinish) JumpToNextFlags::isExist = false;
    Panel::onExit();
}

void JumpUI::showShade() {
    engine::Sprite* const shade = UIResourcesManage::spriteWithFile("pelkui/res/picture/zongmen1/mengban.png");
    if (!shade) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    shade->setPosition({screen.width / 2, screen.height / 2});
    // The extra 1 makes the shade one picture larger than the screen each way: 960 over a picture
    // of 96 gives 10 + 1 = 11.
    shade->setScaleX(screen.width / shade->getContentSize().width + 1);
    shade->setScaleY(screen.height / shade->getContentSize().height + 1);
    shade->setOpacity(0);
    addChild(shade, kJumpOrder);
    shade->runAction(engine::sequence({engine::delay(0.5f), engine::fadeTo(0.5f, 255)}));
}

void JumpUI::showEffect() {
    const engine::Size window = engine::Director::get().getWinSize();
    KXBlinkSkill* const burst = KXBlinkSkill::initBlinkSKill();
    burst->setShowByPath("uieffect/baobiao/output/baobiao.xml", "baobiao");
    burst->setPosition({window.width * 0.5f, window.height * 0.3f});
    addChild(burst, kJumpOrder);
    GameSoundSystem::getInstance()->playUIEffect(kJumpSound);
}

void JumpUI::showDrop() {
    JumpToNextFlags::jumpToHigh = true;
    // The range starts one above exLevel: with 5 and 9 the panel is given 6 and 9.
    openPanel("JumpToNext", {KXWizardUIFlags::exLevel + 1, KXWizardUIFlags::nowLevel});
}

void JumpUI::leaveWhenAllowed() {
    if (!canLeave.take()) return;
    // Must come before the closing, since onExit reads it to tell a finished jump from a broken
    // one.
    JumpToNextFlags::jumpFinish = true;
    removeAllChildren();
    setClosedEvent();
    KXSenderHandler::reqGetWizardJumpExp();
}
