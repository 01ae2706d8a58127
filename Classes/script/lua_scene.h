#pragma once

#include <string>

#include "Classes/ui/panel/menu_controller.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/lua/lua_engine.h"
#include "kxtek/net/net_data_package.h"

class KXUIPLabelExt;
class TopUIEditNode;

/// A panel that a script builds and runs, in a Lua state of its own. The script gives it a layout with createUI, and
/// hears of taps in its global function OnUITouch.
class LuaScene : public MenuController, public UIEditTouchListener {
  public:
    /// In the pool. It is the current one before its script runs; without that file it stays empty.
    static LuaScene* node(const std::string& script);
    /// The one made last; null when that has gone.
    [[nodiscard]] static LuaScene* getInstance() { return current_; }
    ~LuaScene() override;

    /// In place of the former layout, unless this one can't be read.
    void createUI(const std::string& layout);
    [[nodiscard]] TopUIEditNode* getTopUIEditNode() const { return editNode_.get(); }  // null before that
    [[nodiscard]] KXUIPLabelExt* getLable(const std::string& name) const;              // or null
    void Lable_setText(KXUIPLabelExt* label, const std::string& text);                 // null is ignored

    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    void setUIAppearEffect() override { growFromMiddle(); }
    void setClosedEvent() override {}  // its script closes it

    // Only kept: nothing in the game calls these.
    void getUIButton(const std::string& name);  // hides it
    static u32 popU32(NetDataPackage* package) { return package->popU32(); }
    static u16 popU16(NetDataPackage* package) { return package->popU16(); }
    static u8 popAnByte(NetDataPackage* package) { return package->popAnByte(); }
    static u64 popUnitId(NetDataPackage* package) { return package->popUnitId(); }
    static std::string popString(NetDataPackage* package) { return package->popString().bytes(); }
    static u64 popU64(NetDataPackage* package) { return package->popU64(); }

  private:
    LuaScene();

    inline static LuaScene* current_ = nullptr;
    engine::LuaEngine luaEngine_;
    engine::Ref<TopUIEditNode> editNode_;
};

/// What scripts do to the surface of a panel.
class LuaSceneControl {
  public:
    [[nodiscard]] static LuaSceneControl* getInstance();
    void getUIButton(TopUIEditNode* surface, const std::string& name);  // hides it, if there is one
};
