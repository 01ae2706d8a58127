// Leads the calls of the lower floors to the panels of the HUD that there is.

#include "Classes/store/hud_hooks.h"

#include <functional>

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/kx_main_func_panel.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/target_ui.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/base/strings.h"

namespace {

// Makes a finder out of one of MainUI's getters. It asks for the HUD anew at every call and gives
// null when there is no HUD or the HUD has no such panel.
template <auto getter>
auto* ofHud() {
    const MainUI* const hud = MainUI::getInstance();
    return hud ? (hud->*getter)() : nullptr;
}

constexpr auto thePortrait = ofHud<&MainUI::getTouchHeroIcon>;
constexpr auto theTracker = ofHud<&MainUI::getTaskAndTeamPanel>;
constexpr auto theWheel = ofHud<&MainUI::getTouchWheel>;
constexpr auto theSkills = ofHud<&MainUI::getFastSkillPanel>;
constexpr auto theTarget = ofHud<&MainUI::getTargetUI>;
// Not asked of the HUD: this panel is found through its own getInstance. As a plain function
// pointer it fits the same template parameter as the finders above.
constexpr auto theFuncPanel = KXMainFuncPanel::getInstance;

/// Fills the hook, for the life of the program, with a member of the panel that `find` gives.
template <auto find, auto member, class Result, class... Args>
void lead(Hook<Result(Args...)>& hook) {
    // The static belongs to one combination of finder, member and signature and is set up only
    // once. Leading the same combination to a second hook would therefore leave that hook
    // unfilled. The lambda needs no captures, since finder and member are template arguments.
    static const HookFilling filling{hook, [](Args... args) {
                                         auto* const panel = find();
                                         // The panel is looked up at each call, so panels may come
                                         // and go after the hook is filled. Without one the caller
                                         // gets an empty value: false, 0 or null. The cast to
                                         // Result also lets a member that returns something serve
                                         // a hook that returns nothing.
                                         return panel ? Result(std::invoke(member, panel, args...)) : Result();
                                     }};
}

template <class Panel>
bool isThere(const Panel*) {
    return true;
}

// Reads the number back from the label's text, so it is what the player sees at that moment.
// Without a portrait the hook answers 0.
int shownStrength(const TouchHeroIcon* portrait) {
    return stringToLong(portrait->getLabelAtlasStrength()->getString());
}
// A hook can pass on only its own arguments. This wrapper and the next add the fixed ones that the
// tracker's methods want besides.
void showTasksAnew(TeamTaskTipUI* tracker) { tracker->listUpdate(nullptr, 0); }
void tapTask(TeamTaskTipUI* tracker, TaskListNotifyMission* task) { tracker->clickEvent(task, nullptr); }
void flySkillButton(KXFastSkillPanel* skills, int index, float seconds) { skills->runAction(index, seconds); }

// Exists for the side effect of its initialiser, which fills the hooks during static
// initialisation; its value is never read. A new hook needs its own line here to reach a panel.
[[maybe_unused]] const bool kHudHooksAreFilled = [] {
    // Result and arguments are taken from the hook, so a member that can't be called with them
    // fails to compile at its line.
    lead<thePortrait, &TouchHeroIcon::getCurrentSurfaceNode>(hudPortrait::getCurrentSurfaceNode);
    lead<thePortrait, &TouchHeroIcon::updateHPMP>(hudPortrait::updateHPMP);
    lead<thePortrait, &TouchHeroIcon::updateHPEffect>(hudPortrait::updateHPEffect);
    lead<thePortrait, &TouchHeroIcon::updateMPEffect>(hudPortrait::updateMPEffect);
    lead<thePortrait, &TouchHeroIcon::updateHPMPNums>(hudPortrait::updateHPMPNums);
    lead<thePortrait, &TouchHeroIcon::showHPEffect>(hudPortrait::showHPEffect);
    lead<thePortrait, &TouchHeroIcon::showMPEffect>(hudPortrait::showMPEffect);
    lead<thePortrait, &TouchHeroIcon::updateRoleHeadAnim>(hudPortrait::updateRoleHeadAnim);
    // The first name is the function above, the second the hook of the same name.
    lead<thePortrait, shownStrength>(hudPortrait::shownStrength);
    lead<thePortrait, &TouchHeroIcon::updateHeroIconStrength>(hudPortrait::updateHeroIconStrength);
    lead<thePortrait, &TouchHeroIcon::resetBuffListBtnState>(hudPortrait::resetBuffListBtnState);
    lead<thePortrait, &TouchHeroIcon::frameCentre>(hudPortrait::frameCentre);

    // The first two go through the wrappers above, the others straight to the panel's methods.
    lead<theTracker, showTasksAnew>(hudTracker::listUpdate);
    lead<theTracker, tapTask>(hudTracker::clickEvent);
    lead<theTracker, &TeamTaskTipUI::setAutoRunMission>(hudTracker::setAutoRunMission);
    lead<theTracker, &TeamTaskTipUI::runFirstMisstion>(hudTracker::runFirstMisstion);
    lead<theTracker, &TeamTaskTipUI::CheckIsLeaveMissionPos>(hudTracker::CheckIsLeaveMissionPos);
    lead<theTracker, &TeamTaskTipUI::setTeamVisible>(hudTracker::setTeamVisible);
    lead<theTracker, &TeamTaskTipUI::lookAt>(hudTracker::lookAt);
    lead<theTracker, &TeamTaskTipUI::showTipAnimation>(hudTracker::showTipAnimation);
    lead<theTracker, &TeamTaskTipUI::ShowFingerAction>(hudTracker::ShowFingerAction);
    lead<theTracker, &TeamTaskTipUI::invite>(hudTracker::invite);
    lead<theTracker, &TeamTaskTipUI::inInCavas>(hudTracker::inInCavas);

    lead<theWheel, &TouchWheel::repeatHeading>(hudWheel::repeatHeading);
    lead<theWheel, &TouchWheel::setMoveStop>(hudWheel::setMoveStop);
    lead<theWheel, &TouchWheel::stopTouchWheelControl>(hudWheel::stopTouchWheelControl);
    // Without a wheel this gives an empty value, not the size of a wheel that could be shown.
    lead<theWheel, &TouchWheel::getWheelSize>(hudWheel::getWheelSize);

    lead<theSkills, &KXFastSkillPanel::fastNumChanged>(hudSkills::fastNumChanged);
    lead<theSkills, &KXFastSkillPanel::checkSkillUnlock>(hudSkills::checkSkillUnlock);
    lead<theSkills, flySkillButton>(hudSkills::runAction);

    // True as soon as the HUD has a target panel, whether or not that panel is visible.
    lead<theTarget, isThere<TargetUI>>(hudTarget::isShown);
    lead<theTarget, &TargetUI::getTargetUIPosition>(hudTarget::getTargetUIPosition);

    // The tool bar's getInstance serves as the finder directly, without going through the HUD.
    lead<KXMainToolBar::getInstance, &KXMainToolBar::closeGroup>(hudToolBar::closeGroup);
    lead<KXMainToolBar::getInstance, &KXMainToolBar::isGroupShown>(hudToolBar::isGroupShown);

    // Here being open means no more than that getInstance gives a panel.
    lead<theFuncPanel, isThere<KXMainFuncPanel>>(hudFuncPanel::isOpen);
    lead<theFuncPanel, &KXMainFuncPanel::setMainFuncBtnTouchState>(hudFuncPanel::setMainFuncBtnTouchState);
    lead<theFuncPanel, &KXMainFuncPanel::getDragActionBegin>(hudFuncPanel::getDragActionBegin);
    lead<theFuncPanel, &KXMainFuncPanel::getDragActionCompleted>(hudFuncPanel::getDragActionCompleted);
    return true;
}();

}  // namespace
