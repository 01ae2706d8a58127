#include "Classes/hud/parts/hud_panels.h"

#include "Classes/guild/battle/kx_legion_battle_score.h"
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
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/user.h"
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
    return {MainUI::screen().maxX() - sizeOf(widget).width, MainUI::screen().minY() + sizeOf(widget).height};
}

}  // namespace

HudPanels::HudPanels(MainUI& hud) : HudPart(hud) {}

HudPanels::~HudPanels() {
    if (hero_ && hero_->getTargetListner() == this) hero_->setTargetListner(nullptr);
}

// ---- Building ----

void HudPanels::build(bool shortcutsForSkills) {
    showsShortcuts_ = shortcutsForSkills;
    canvas = engine::autoreleased(new KXUICanvas);
    canvas->setContentSize(MainUI::screen().size);
    hud_.addChild(canvas);

    updateTouchWheelPanel();
    updateSmallMap();
    updateRoleHeadPanel();
    updateToolBar();
    updateSkillPanel();
    updateActivityPanel();

    hero_ = hudHero();
    if (hero_) hero_->setTargetListner(this);
}

void HudPanels::updateTouchWheelPanel() {
    wheel = TouchWheel::node();
    if (!wheel) return;
    canvas->addChild(wheel, 1);
    wheel->setVisible(GameSetData::getInstance()->isTouchWheel());
}

void HudPanels::updateSmallMap() {
    smallMap = TouchSmallMap::node();
    if (smallMap)
        mapSizes_ = {smallMap->getSmallMapContentSize(), smallMap->getSmallMapSize(), smallMap->getSwichButtonSize()};
    hang(hud_, smallMap, screenTopRight() + engine::Point{1 - mapSizes_.whole.width, 1}, 1000, kSmallMapTag);

    if (KXNotifyToolBar* const notices = KXNotifyToolBar::node()) {
        const engine::Point corner{notices->getNotifyToolBarContentSize().width,
                                   mapSizes_.whole.height + kButtonRowHeight};
        hang(hud_, notices, screenTopRight() - corner, 1001, kNotifyBarTag);
    }
}

void HudPanels::updateRoleHeadPanel() {
    portrait = TouchHeroIcon::node();
    hang(*canvas, portrait, screenTopLeft(), 1001);
    if (portrait) portrait->updateHPMPNums();
}

void HudPanels::updateToolBar() {
    toolBar = KXMainToolBar::node();
    if (!toolBar) return;
    const engine::Point corner{toolBar->getToolBarContentSize().width + mapSizes_.whole.width + 5, 23};
    hang(hud_, toolBar, screenTopRight() - corner, 1000);
}

void HudPanels::updateSkillPanel() {
    skills = KXFastSkillPanel::node();
    if (!skills) return;
    engine::Node* const buttons = widgetOf(surfaceOf(skills), "skillbtns");
    skills->setPosition(underRightThumb(buttons));
    canvas->addChild(skills, 1);
    if (store().isInSingleMode()) showNode(buttons, false);
    skills->setVisible(!showsShortcuts_);
}

void HudPanels::updateActivityPanel() {
    shortcuts = KXFastActivityPanel::node();
    if (!shortcuts) return;
    engine::Node* const buttons = widgetOf(surfaceOf(shortcuts), "gnbtns");
    hang(*canvas, shortcuts, underRightThumb(buttons), 1);
    if (store().isInSingleMode()) showNode(buttons, false);
    shortcuts->setVisible(showsShortcuts_);
}

void HudPanels::buildTracker() {
    tracker = TeamTaskTipUI::node();
    if (!tracker) return;
    canvas->addChild(tracker, 1);
    if (store().isInSingleMode()) tracker->setVisible(false);
}

// ---- The target ----

void HudPanels::addTarget(Unit* unit) {
    removeTarget();
    target = TargetUI::setTarget(unit);
    const TopUIEditNode* const left = surfaceOf(portrait);
    hang(hud_, target, screenTopLeft() + engine::Point{left ? sizeOf(left->getMainRoot()).width : 0, 0}, 0);
}

void HudPanels::removeTarget() {
    if (target) std::exchange(target, nullptr)->removeFromParent();
}

// ---- What follows the game ----

void HudPanels::doHookButton() { uiSelectBtn(surfaceOf(portrait), "guaji", store().isAutoFighting()); }

void HudPanels::doPKButton() {
    if (portrait) portrait->showPkMode();
}

void HudPanels::updatePingValue(int delayMs) {
    KXUILabel* const onMap = smallMap ? surfaceOf(smallMap)->getUILabel("ping1") : nullptr;
    KXUILabel* const whenFolded = smallMap ? smallMap->getPingLabel() : nullptr;
    if (!onMap || !whenFolded) return;
    const bool high = delayMs > kHighDelayMs;
    const bool warnedBefore = !onMap->getText().empty();
    if (!high) whenFolded->setVisible(false);
    if (high && warnedBefore && store().mapKind == 1 && !smallMap->getMapPanelExpandState())
        whenFolded->setVisible(true);
    onMap->setVisible(high);
    for (KXUILabel* const label : {onMap, whenFolded}) {
        label->setText(high ? kxStringFormat("{0%s}>{1%d}ms", kHighDelay.str(), kHighDelayMs) : "");
        if (high) label->setTextColor(Color(0.84f, 0.38f, 0.38f, 1));
    }
}

void HudPanels::updateLegionBattleScore() {
    KXLegionBattleScore* board = KXLegionBattleScore::getInstance();
    if (!board && (board = KXLegionBattleScore::node())) {
        const engine::Point corner{board->getLegionBattleScoreContentSize().width, mapSizes_.whole.height + 10};
        hang(hud_, board, screenTopRight() - corner, 0);
    }
    if (board) board->updateScore();
}
