/*
 * Builds the permanent panels in one pass from build() and keeps plain pointers to them for the
 * other parts. Some go to the HUD itself, the others to a canvas of screen size within it. The
 * minimap's measured size is kept in mapSizes_, from which its neighbours are placed. The part
 * also listens to the hero, whose target it shows through addTarget and removeTarget. The
 * remaining methods pass later changes, such as the delay or the battle score, on to panels that
 * may be missing.
 */
#include "Classes/hud/parts/hud_panels.h"

#include "Classes/hud/panels/kx_fast_activity_panel.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/kx_main_tool_bar.h"
#include "Classes/hud/panels/kx_notify_tool_bar.h"
#include "Classes/hud/panels/target_ui.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/hud_guests.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/canvas.h"

namespace {

constexpr TextId kHighDelay{1, 3161};
constexpr int kHighDelayMs = 1000;
constexpr float kButtonRowHeight = 60;  // between the minimap and the notices

engine::Point screenTopLeft() { return {MainUI::screen().minX(), MainUI::screen().maxY()}; }

/// The top left corner of what fills the corner under the right thumb.
engine::Point underRightThumb(const engine::Node* widget) {
    // On a screen of 960 by 640 from 0, a widget of 300 by 250 gets (660, 250): its right and
    // lower edges then touch the screen's. A null widget gives the corner itself.
    return {MainUI::screen().maxX() - sizeOf(widget).width, MainUI::screen().minY() + sizeOf(widget).height};
}

}  // namespace

HudPanels::HudPanels(MainUI& hud) : HudPart(hud) {}

HudPanels::~HudPanels() {
    // Someone else may have become the listener since, and his entry must stay. His own entry has
    // to go, or the hero would report to a destroyed part.
    if (hero_ && hero_->getTargetListner() == this) hero_->setTargetListner(nullptr);
}

// ---- Building ----

void HudPanels::build(bool lowSynchroLayout) {
    lowSynchroLayout_ = lowSynchroLayout;
    parentCanvas = engine::autoreleased(new KXUICanvas);
    parentCanvas->setContentSize(MainUI::screen().size);
    hud_.addChild(parentCanvas);

    // The canvas must exist before these calls, since several add to it. The minimap has to
    // precede the tool bar, which reads mapSizes_.
    updateTouchWheelPanel();
    updateSmallMap();
    updateRoleHeadPanel();
    updateToolBar();
    updateSkillPanel();
    updateActivityPanel();

    hero_ = running::hero();
    if (hero_) hero_->setTargetListner(this);
}

void HudPanels::updateTouchWheelPanel() {
    touchWheel = TouchWheel::node();
    if (!touchWheel) return;
    parentCanvas->addChild(touchWheel, 1);
    // The wheel is made even when the setting is off, and then only hidden.
    touchWheel->setVisible(GameSetData::getInstance()->isTouchWheel());
}

void HudPanels::updateSmallMap() {
    smallMap = TouchSmallMap::node();
    if (smallMap)
        mapSizes_ = {smallMap->getSmallMapContentSize(), smallMap->getSmallMapSize(), smallMap->getSwichButtonSize()};
    // The 1 on both axes pushes the map slightly over the corner: at a width of 184 its left edge
    // lies 183 from the right of the screen.
    hang(hud_, smallMap, screenTopRight() + engine::Point{1 - mapSizes_.whole.width, 1}, 1000, kSmallMapTag);

    if (KXNotifyToolBar* const notices = KXNotifyToolBar::node()) {
        // With a map 200 high, the notices begin 200 + 60 = 260 below the top of the screen, and
        // their right edge meets the screen's.
        const engine::Point corner{notices->getNotifyToolBarContentSize().width,
                                   mapSizes_.whole.height + kButtonRowHeight};
        hang(hud_, notices, screenTopRight() - corner, 1001, kNotifyBarTag);
    }
}

void HudPanels::updateRoleHeadPanel() {
    touchHeroIcon = TouchHeroIcon::node();
    hang(*parentCanvas, touchHeroIcon, screenTopLeft(), 1001);
    if (touchHeroIcon) touchHeroIcon->updateHPMPNums();
}

void HudPanels::updateToolBar() {
    mainToolBar = KXMainToolBar::node();
    if (!mainToolBar) return;
    // With a map 184 wide, the bar's right edge stays 184 + 5 = 189 away from the right of the
    // screen, and its top 23 below the upper edge.
    const engine::Point corner{mainToolBar->getToolBarContentSize().width + mapSizes_.whole.width + 5, 23};
    hang(hud_, mainToolBar, screenTopRight() - corner, 1000);
}

void HudPanels::updateSkillPanel() {
    fastSkillPanel = KXFastSkillPanel::node();
    if (!fastSkillPanel) return;
    engine::Node* const buttons = widgetOf(surfaceOf(fastSkillPanel), "skillbtns");
    fastSkillPanel->setPosition(underRightThumb(buttons));
    parentCanvas->addChild(fastSkillPanel, 1);
    // Single mode hides just the buttons; the panel's own visibility still follows the layout
    // below.
    if (store().isInSingleMode()) showNode(buttons, false);
    // updateActivityPanel uses the same flag the other way round, so one of the two panels shows
    // and the other is hidden. Both stand in the same corner.
    fastSkillPanel->setVisible(!lowSynchroLayout_);
}

void HudPanels::updateActivityPanel() {
    fastActivityPanel = KXFastActivityPanel::node();
    if (!fastActivityPanel) return;
    engine::Node* const buttons = widgetOf(surfaceOf(fastActivityPanel), "gnbtns");
    hang(*parentCanvas, fastActivityPanel, underRightThumb(buttons), 1);
    if (store().isInSingleMode()) showNode(buttons, false);
    fastActivityPanel->setVisible(lowSynchroLayout_);
}

void HudPanels::updateTeamAndTaskPanel() {
    taskAndTeamPanel = TeamTaskTipUI::node();
    if (!taskAndTeamPanel) return;
    parentCanvas->addChild(taskAndTeamPanel, 1);
    if (store().isInSingleMode()) taskAndTeamPanel->setVisible(false);
}

// ---- The target ----

void HudPanels::addTarget(Unit* unit) {
    // The old panel goes first, so that there is one at most. If setTarget gives null, hang skips
    // it and no target is shown.
    removeTarget();
    targetUI = TargetUI::setTarget(unit);
    hang(hud_, targetUI, screenTopLeft(), 0);
}

void HudPanels::removeTarget() {
    // The pointer is cleared before the panel leaves, so nothing that runs during the removal
    // finds it here, and a second call does nothing.
    if (targetUI) std::exchange(targetUI, nullptr)->removeFromParent();
}

// ---- What follows the game ----

void HudPanels::doHookButton() { Widget(surfaceOf(touchHeroIcon))["guaji"].check(store().isAutoFighting()); }

void HudPanels::doPKButton() {
    if (touchHeroIcon) touchHeroIcon->showPkMode();
}

// The text of "ping1" doubles as the memory of the last call: it is filled only after a high
// delay. Delays of 1200 and then 1300 show "ping1" at once, but the other label only at the
// second, and only in a dungeon with the map panel not expanded. A following 900 hides and empties
// both. The text names the limit of 1000, not the measured delay.
void HudPanels::updatePingValue(int delayMs) {
    KXUILabel* const onMap = smallMap ? surfaceOf(smallMap)->getUILabel("ping1") : nullptr;
    KXUILabel* const whenFolded = smallMap ? smallMap->getPingLabel() : nullptr;
    if (!onMap || !whenFolded) return;
    const bool high = delayMs > kHighDelayMs;
    // This must be read before the loop below writes the new text.
    const bool warnedBefore = !onMap->getText().empty();
    if (!high) whenFolded->setVisible(false);
    if (high && warnedBefore && worldTools::isDungeonMap() && !smallMap->getMapPanelExpandState())
        whenFolded->setVisible(true);
    onMap->setVisible(high);
    for (KXUILabel* const label : {onMap, whenFolded}) {
        label->setText(high ? kxStringFormat("{0%s}>{1%d}ms", kHighDelay.str(), kHighDelayMs) : "");
        if (high) label->setTextColor(Color(0.84f, 0.38f, 0.38f, 1));
    }
}

void HudPanels::updateLegionBattleScore() {
    if (engine::Node* const board = hudGuests::makeBattleScore()) {
        // With a map 200 high the board hangs 210 below the top of the screen.
        const engine::Point corner{hudGuests::battleScoreWidth(), mapSizes_.whole.height + 10};
        hang(hud_, board, screenTopRight() - corner, 0);
    }
    hudGuests::updateBattleScore();
}
