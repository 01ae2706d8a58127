/*
 * Lays the fashion page out and fills it: a Wardrobe on the same layout handles the figure and the
 * fashion pack, while level and combat power are drawn here. The layout has to be open before the
 * wardrobe is made on it.
 */
#include "Classes/items/character/kx_fashion_bag.h"

#include "Classes/items/character/role_bag.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/store/user_data.h"
#include "engine/nodes/digit_label.h"

namespace {

const PanelLayout kFashionLayout{"pelk_jiaose/ui_shizhuang1.gui.xml",
                                 {"shizhuangqiehuan", "shuzi", "huadong", "yemian0"}};

}  // namespace

KXFashionBag* KXFashionBag::node(MenuManage* manage, int pageKind) {
    return getInstance() ? getInstance() : initPanel(new KXFashionBag(manage, pageKind));
}

bool KXFashionBag::init() {
    if (!openPart(kFashionLayout)) return false;
    ui["shizhuangPanel"].disable();
    wardrobe_.emplace(ui, menuManage_, pageKind_, kFashionPack);
    wardrobe_->showFigure();
    onTap({{"shizhuangqiehuan", &KXFashionBag::leave}});
    updateRolePanel();
    return true;
}

void KXFashionBag::updateRolePanel() {
    const PersonalAttributeResponse* const attributes = store().personalAttribute.get();
    // Without a stored attribute reply, the level comes from the store itself.
    ui["dengji"].setText(attributes ? attributes->level : store().level);
    const std::string power = std::to_string(store().fightPower);
    engine::DigitLabel* const digits =
        engine::DigitLabel::create(power, "pelkui/res/picture/beibao/shuzi.png", 17, 23, '0');
    digits->setScaleY(-1);
    digits->setAnchorPoint({0, 0.5f});
    digits->setPosition({0, ui["shuzi"].middle().y});
    // The old digits are cleared first, or each further update would lay new ones over them.
    ui["shuzi"].clear().add(digits);
}

void KXFashionBag::leave() {
    setClosed();
    safeRemoveFromParent();
    // The character panel is told only after this page is removed, and only if it exists.
    if (RoleBag* const panel = RoleBag::getInstance()) panel->resetButton();
}
