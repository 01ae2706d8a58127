#pragma once

#include "Classes/store/hook.h"
#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

class TaskListNotifyMission;
class TopUIEditNode;

// What the floors below the HUD ask of its panels, under the names of their members in Classes/hud/panels. While the
// panel isn't there a call does nothing and answers zero.

namespace hudPortrait {  // TouchHeroIcon
inline constinit Hook<TopUIEditNode*()> getCurrentSurfaceNode;
inline constinit Hook<void()> updateHPMP;
inline constinit Hook<void(s64 before, s64 now)> updateHPEffect;
inline constinit Hook<void(s64 before, s64 now)> updateMPEffect;
inline constinit Hook<void()> updateHPMPNums;
inline constinit Hook<void()> showHPEffect;
inline constinit Hook<void()> showMPEffect;
inline constinit Hook<void()> updateRoleHeadAnim;
/// The combat power that the digits show.
inline constinit Hook<int()> shownStrength;
inline constinit Hook<void(int shown)> updateHeroIconStrength;
inline constinit Hook<void()> resetBuffListBtnState;
/// The middle of the portrait's frame, a world point: where gains fly to.
inline constinit Hook<engine::Point()> frameCentre;
}  // namespace hudPortrait

namespace hudTracker {  // TeamTaskTipUI
inline constinit Hook<void()> listUpdate;
/// As a tap on the task's line, but a panel that it opens waits until none is in front.
inline constinit Hook<void(TaskListNotifyMission*)> clickEvent;
inline constinit Hook<void(TaskListNotifyMission*)> setAutoRunMission;
inline constinit Hook<void()> runFirstMisstion;
inline constinit Hook<void(const engine::Point& hero)> CheckIsLeaveMissionPos;
inline constinit Hook<void(bool)> setTeamVisible;
inline constinit Hook<void(int taskId)> lookAt;
inline constinit Hook<void(bool)> showTipAnimation;
inline constinit Hook<void()> ShowFingerAction;
inline constinit Hook<void(int roleId)> invite;
inline constinit Hook<bool(const engine::Point& screen)> inInCavas;
}  // namespace hudTracker

namespace hudWheel {  // TouchWheel
inline constinit Hook<void()> repeatHeading;
inline constinit Hook<void(bool cancelAutoRun)> setMoveStop;
inline constinit Hook<void(bool cancelAutoRun)> stopTouchWheelControl;
inline constinit Hook<engine::Size()> getWheelSize;
}  // namespace hudWheel

namespace hudSkills {  // KXFastSkillPanel
inline constinit Hook<void(int count, u8 slot)> fastNumChanged;
inline constinit Hook<void(bool check)> checkSkillUnlock;
inline constinit Hook<void(int index, float seconds)> runAction;
}  // namespace hudSkills

namespace hudTarget {  // TargetUI
inline constinit Hook<bool()> isShown;
inline constinit Hook<engine::Point()> getTargetUIPosition;
}  // namespace hudTarget

namespace hudToolBar {  // KXMainToolBar
/// Hides the group of activity buttons. False when it wasn't shown.
inline constinit Hook<bool()> closeGroup;
inline constinit Hook<bool()> isGroupShown;
}  // namespace hudToolBar

namespace hudFuncPanel {  // KXMainFuncPanel
inline constinit Hook<bool()> isOpen;
inline constinit Hook<void(bool)> setMainFuncBtnTouchState;
inline constinit Hook<bool()> getDragActionBegin;
inline constinit Hook<bool()> getDragActionCompleted;
}  // namespace hudFuncPanel
