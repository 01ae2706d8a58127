#include "Classes/login/n_pre_role_select_scene.h"

#include "Classes/login/n_login_scene.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kPreviewLayout{"pelk_chuangjue/ui_chuangjue2_4.gui.xml", {"man", "woman", "name", "play"}};
constexpr int kPictureTag = 1;

}  // namespace

N_PreRoleSelectScene* N_PreRoleSelectScene::layer() {
    auto* const layer = engine::autoreleased(new N_PreRoleSelectScene);
    return layer->init() ? layer : nullptr;
}

bool N_PreRoleSelectScene::init() {
    surface_ = addLayout(kPreviewLayout);
    if (!surface_) return false;
    updateIcon(surface_->getUINode("man"), "pelkui/res/picture/chuangjue/nand.png", kPictureTag, false, true);
    updateIcon(surface_->getUINode("woman"), "pelkui/res/picture/chuangjue/nvda.png", kPictureTag, false, true);
    return true;
}

void N_PreRoleSelectScene::SetPreCreateData(const PRE_CREATE_DATA& data) {
    uiShowNode(surface_, "man", data.sex == 0);
    uiShowNode(surface_, "woman", data.sex != 0);
    uiSetText(surface_, "name", data.roleName);
}

void N_PreRoleSelectScene::onTouchInUE(TopUIEditNode*, KXUIEComponent* widget) {
    if (widget->getName() == "play") setSceneState(LOGIN_STATE_ENTER);
}
