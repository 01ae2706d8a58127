/*
 * Makes the small pieces that the HUD's parts share: sprites, picture digits, buttons, points of
 * the screen and lookups in panel layouts. The helpers pass a missing thing along instead of
 * failing: without a surface widgetOf gives null, and sizeOf turns that into 0 by 0. So a caller
 * can chain them and check once, or not at all.
 */
#include "Classes/hud/parts/hud_nodes.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/layout/component.h"

engine::Sprite* hudSprite(const std::string& file) {
    engine::Sprite* const sprite = UIResourcesManage::spriteWithFile(file);
    return sprite ? sprite : engine::Sprite::create();
}

engine::DigitLabel* hudDigits(const std::string& strip, int width, int height, const engine::Point& anchor) {
    engine::DigitLabel* const digits = engine::DigitLabel::create("", "res://" + hudPicture(strip), width, height, '0');
    digits->setAnchorPoint(anchor);
    return digits;
}

ImageButton* hudButton(MainUI& hud, const std::string& action, const std::string& normal, const std::string& pressed,
                       const engine::Point& anchor) {
    ImageButton* const button =
        ImageButton::buttonWithCCNode(hudSprite(hudPicture(normal)), hudSprite(hudPicture(pressed)));
    // The flip is made here because callers add buttons themselves, without hang. On a parent that
    // is flipped already, the two cancel out, and the child needs its scale set back to 1.
    button->setScaleY(-1);
    button->setAnchorPoint(anchor);
    button->setAction(action, &hud);
    return button;
}

void playHudTap() { GameSoundSystem::getInstance()->playUIEffect(kHudTapSound); }

void hang(engine::Node& parent, engine::Node* node, const engine::Point& topLeft, int z, int tag) {
    // Callers hand over what a panel's node() gave them unchecked, so a panel without its layout
    // is skipped here.
    if (!node) return;
    node->setScaleY(-1);
    node->setPosition(topLeft);
    parent.addChild(node, z, tag);
}

void showNode(engine::Node* node, bool visible) {
    if (node) node->setVisible(visible);
}

void addBlueFrame(engine::Node* button) {
    addSimpleAnimat(button, "uieffect/fangkuang_blue/output/fangkuang_blue.xml", "fangkuang_blue", /*loop=*/true);
}

engine::Point screenMiddle() {
    const engine::Rect screen = MainUI::screen();
    // The origin counts, as the visible area need not begin at 0: from (0, 20) with a size of 960
    // by 600 the middle is (480, 320).
    return screen.origin + engine::Point{screen.size.width / 2, screen.size.height / 2};
}

engine::Point screenTopRight() {
    const engine::Rect screen = MainUI::screen();
    return {screen.maxX(), screen.maxY()};
}

engine::Point middleOnHud(const MainUI& hud, const engine::Node& node) {
    const engine::Size& size = node.getContentSize();
    // The way through world space takes in the flips and offsets of all the node's parents, so the
    // result fits a direct child of the HUD.
    return hud.convertToNodeSpace(node.convertToWorldSpace({size.width / 2, size.height / 2}));
}

engine::Node* widgetOf(const TopUIEditNode* surface, const std::string& name) {
    return surface ? surface->getUINode(name) : nullptr;
}

engine::Size sizeOf(const engine::Node* node) { return node ? node->getContentSize() : engine::Size{}; }

void walkToFirstTask() {
    GameWorld* const world = running::world();
    if (!world) return;
    const User& hero = *world->getUser();
    // A hero who is already under way keeps his course; the task's run would replace it.
    if (hero.getMoveData().moving || hero.isAutoRunning() || hero.isFollowTarget()) return;
    const TaskListNotifyMission* const task = TeamTaskTipUI::getFirstMission();
    if (task && task->pathTarget.hasTarget) world->autoRunMission();
}
