/*
 * Opens layouts for HUD panels, sets pictures upright into widgets and answers small questions
 * about the hero, open panels and unlocked functions. The answers are taken from the running game
 * and the store at each call; nothing is kept here, so callers should ask again instead of holding
 * on to a result.
 */
#include "Classes/hud/panels/hud_layout.h"

#include <algorithm>

#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/ui/base_component.h"

TopUIEditNode* openHudLayout(const PanelLayout& layout, engine::Node& panel, UIEditTouchListener* listener,
                             std::initializer_list<const char*> untouchable) {
    TopUIEditNode* const surface = layout.open(listener);
    if (!surface) return nullptr;
    surface->resetScreenAdaptPosition();
    surface->setTouchEnable(false);
    surface->setChildrenMultiTouch(true);  // the other thumb may lie on the joystick
    surface->getMainRoot()->setPosition(0, 0);
    surface->getMainRoot()->setEnable(false, -128, true);
    for (const char* const name : untouchable) uiEnableBtn(surface, name, false);
    // The panel now holds the surface. The returned pointer is only good for as long as it stays a
    // child there.
    panel.addChild(surface);
    return surface;
}

void addUpright(engine::Node& widget, engine::Node* child, int zOrder) {
    if (!child) return;
    const engine::Size& room = widget.getContentSize();
    child->setAnchorPoint({0.5f, 0.5f});
    child->setPosition({room.width / 2, room.height / 2});
    // Replaces any y scale the child had. Because the anchor is the middle, the flip leaves the
    // child in place.
    child->setScaleY(-1);
    widget.addChild(child, zOrder);
}

User* runningHero() {
    const GameWorld* const world = running::world();
    return world ? world->getUser() : nullptr;
}

const char* headName(int gender, int weaponType) {
    constexpr const char* kHeads[2][3] = {{"nanqiang", "nandao", "nanzhang"}, {"nvqiang", "nvdao", "nvzhang"}};
    // Any gender but 0 takes the second row. Weapon types 2 and 3 take columns 1 and 2, all others
    // column 0: (1, 3) gives "nvzhang".
    return kHeads[gender != 0][weaponType == 2 || weaponType == 3 ? weaponType - 1 : 0];
}

// Without a UI layer the answer is false.
bool isPanelOpen(const char* className) { return running::panels() && running::panels()->findOpen(className); }

bool isToolUnlocked(int funcId) {
    const std::vector<sToolBarFuncInfo>& tools = store().funcUnlockCache.toolBarFuncs;
    return std::any_of(tools.begin(), tools.end(), [funcId](const auto& tool) { return tool.funcId == funcId; });
}
