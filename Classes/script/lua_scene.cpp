/*
 * Turns a script into a panel. The script runs in the panel's own Lua state, can have a layout
 * loaded into the panel, and is called again with the name of whatever is tapped. A static pointer
 * to the newest panel is set before the script runs, so that code called from the script can find
 * it.
 */
#include "Classes/script/lua_scene.h"

#include "Classes/ui/kit/widget.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"

LuaScene* LuaScene::node(const std::string& script) {
    LuaScene* const panel = current_ = engine::autoreleased(new LuaScene);
    panel->luaEngine_.executeString(KXUtilExt::getInstance()->loadStringData(script), script);
    return panel;
}

LuaScene::LuaScene() = default;

LuaScene::~LuaScene() {
    // An older panel can go after a newer one was made; the test leaves the newer one current.
    if (current_ == this) current_ = nullptr;
}

void LuaScene::createUI(const std::string& layout) {
    TopUIEditNode* const surface = KXUIEditDecode::getInstance()->createFromFile(layout);
    if (!surface) return;
    if (editNode_) editNode_->safeRemoveFromParent();  // it may be telling of a tap
    editNode_ = surface;
    surface->setTouchListener(this);
    addChild(surface);
}

KXUIPLabelExt* LuaScene::getLable(const std::string& name) const {
    return editNode_ ? editNode_->getUILabel(name) : nullptr;
}

void LuaScene::Lable_setText(KXUIPLabelExt* label, const std::string& text) { Widget(label).setText(text); }

void LuaScene::getUIButton(const std::string& name) {
    LuaSceneControl::getInstance()->getUIButton(editNode_.get(), name);
}

void LuaScene::onTouchInUE(const std::string& name, UIBaseComponent*) {
    // The script may let go of this panel during the call; the extra reference keeps it and its
    // Lua state until the call is over.
    const engine::Ref<LuaScene> self(this);
    luaEngine_.executeFunction_("OnUITouch", name);
}

LuaSceneControl* LuaSceneControl::getInstance() {
    static LuaSceneControl control;
    return &control;
}

void LuaSceneControl::getUIButton(TopUIEditNode* surface, const std::string& name) {
    if (surface) Widget(surface->getUIButton(name)).hide();
}
