/*
 * Opens a panel's layout in up to three stages, each built on the one before: on the screen, laid
 * from the corner, and turned over. A stage that fails returns false at once, and the later ones
 * are left out. The free functions below serve the panels with upright children, texts and picture
 * names, and look up in the store what the player has unlocked.
 */
#include "Classes/hud/panels/hud_panel.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/canvas.h"

namespace {

// Gives every widget that the surface lacks an invisible canvas of the same name, so that a search
// by name still finds a node.
void addMissingWidgets(const PanelLayout& layout, TopUIEditNode& surface) {
    for (const std::string& name : layout.missingIn(surface)) {
        KXUICanvas* const unseen = engine::autoreleased(new KXUICanvas);
        unseen->changeName(name);
        unseen->setVisible(false);
        surface.getMainRoot()->addChild(unseen);
    }
}

}  // namespace

bool HudPanel::openOnScreen(const PanelLayout& layout, std::initializer_list<const char*> untouchable) {
    // The surface may be used only after this has succeeded.
    if (!openPart(layout)) return false;
    TopUIEditNode* const surface = getSurface();
    // Has to come before disableAll, so that a name in untouchable which the surface lacked has
    // its widget by then.
    addMissingWidgets(layout, *surface);
    surface->setChildrenMultiTouch(true);  // the other thumb may lie on the joystick
    surface->resetScreenAdaptPosition();
    ui.disableAll(untouchable);
    return true;
}

bool HudPanel::openHud(const PanelLayout& layout, std::initializer_list<const char*> untouchable) {
    if (!openOnScreen(layout, untouchable)) return false;
    ui.layFromCorner();
    return true;
}

bool HudPanel::openHudFlipped(const PanelLayout& layout, std::initializer_list<const char*> untouchable) {
    if (!openHud(layout, untouchable)) return false;
    getSurface()->setScaleY(-1);
    return true;
}

// Needs an opened panel, as the surface is used without a check.
engine::Size HudPanel::layoutSize() const { return getSurface()->getMainRoot()->getContentSize(); }

void addUpright(Widget widget, engine::Node* child, int zOrder) {
    // With an empty widget the child is added nowhere, and the caller isn't told.
    if (!widget || !child) return;
    child->setAnchorPoint({0.5f, 0.5f});
    child->setPosition(widget.middle());
    child->setScaleY(-1);
    widget.node()->addChild(child, zOrder);
}

Text levelText(int level) {
    constexpr TextId kLevel{6, 324};
    return kLevel(level);
}

const char* headName(int gender, int weaponType) {
    constexpr const char* kHeads[2][3] = {{"nanqiang", "nandao", "nanzhang"}, {"nvqiang", "nvdao", "nvzhang"}};
    // Only weapon types 2 and 3 have columns of their own: (0, 2) gives kHeads[0][1], "nandao",
    // while type 7 falls back to column 0.
    return kHeads[gender != 0][weaponType == 2 || weaponType == 3 ? weaponType - 1 : 0];
}

// Searches the head functions, a separate list from that of the tool bar below; an id found in one
// needn't be in the other.
bool isExistFuncWithUnLockFuncCache(int funcId) {
    const std::vector<sHeadFuncInfo>& functions = store().funcUnlockCache.headFuncs;
    return std::any_of(functions.begin(), functions.end(), [funcId](const auto& each) { return each.id == funcId; });
}

bool isExistFuncWithUnLockToolBar(int funcId) {
    const std::vector<sToolBarFuncInfo>& tools = store().funcUnlockCache.toolBarFuncs;
    return std::any_of(tools.begin(), tools.end(), [funcId](const auto& tool) { return tool.funcId == funcId; });
}

bool knowsAutoFight() {
    constexpr int kTeachingTask = 7;
    constexpr int kLevelAnyway = 10;
    // One of the three is enough, and they are asked in this order. At level 9 with task 7
    // unfinished, the stored guide value decides alone; from level 10 on neither of the others is
    // looked at.
    return store().level >= kLevelAnyway || GameWorld::isTaskFinish(kTeachingTask) ||
           MainUI::loadSoftGuideData("AutoFight") != 0;
}
