/*
 * Loads the layout and both portraits in init, then lets SetPreCreateData show the one that fits
 * the role's sex and fill in the name, while a tap on play sends the login on to
 * LOGIN_STATE_ENTER.
 */
#include "Classes/login/n_pre_role_select_scene.h"

#include "Classes/login/n_login_scene.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kPreviewLayout{"pelk_chuangjue/ui_chuangjue2_4.gui.xml", {"man", "woman", "name", "play"}};

}  // namespace

N_PreRoleSelectScene* N_PreRoleSelectScene::layer() {
    auto* const layer = engine::autoreleased(new N_PreRoleSelectScene);
    return layer->init() ? layer : nullptr;
}

bool N_PreRoleSelectScene::init() {
    if (!open(kPreviewLayout)) return false;
    ui["man"].setPicture("pelkui/res/picture/chuangjue/nand.png", /*stretch=*/false);
    ui["woman"].setPicture("pelkui/res/picture/chuangjue/nvda.png", /*stretch=*/false);
    return true;
}

void N_PreRoleSelectScene::SetPreCreateData(const PRE_CREATE_DATA& data) {
    // Sex 0 shows the man and any other value the woman, so exactly one of the portraits is asked
    // to show.
    ui["man"].show(data.sex == 0);
    ui["woman"].show(data.sex != 0);
    ui["name"].setText(data.roleName);
}

void N_PreRoleSelectScene::onTouchInUE(TopUIEditNode*, KXUIEComponent* widget) {
    if (widget->getName() == "play") setSceneState(LOGIN_STATE_ENTER);
}
