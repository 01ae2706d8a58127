/*
 * Ties a layer to the login scene through its parent; without such a parent, a new state or date
 * goes nowhere.
 */
#include "Classes/login/login_layer.h"

#include "Classes/login/n_login_scene.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

N_LoginScene* LoginLayer::scene() const { return dynamic_cast<N_LoginScene*>(getParent()); }

// setState() runs before the scene gets this layer's date_, so it still works with the former one.
void LoginLayer::moveOn(int state) {
    setSceneState(state);
    if (N_LoginScene* const login = scene()) login->setDate(date_);
}

void LoginLayer::setSceneState(int state) const {
    if (N_LoginScene* const login = scene()) login->setState(state);
}

bool LoginLayer::open(const PanelLayout& layout) {
    ui = layout.open(this);
    if (ui) addChild(ui.node());
    return ui.node();
}

void LoginLayer::waitFor(int code) { KXTopMessage::getInstance()->setNetWaiting(this, 30, code); }

void LoginLayer::onExit() {
    KXTopMessage::getInstance()->removeListener(this);
    Layer::onExit();
}
