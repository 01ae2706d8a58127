#pragma once

#include <memory>
#include <string>

#include "Classes/social/gifts/red_packet.h"
#include "Classes/store/cool_down.h"
#include "Classes/ui/helper/scene_layers.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/layer.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Label;
}
class BottomMessage;
class EffectCartoon;
class KXTopMessage;
class MainUI;
class MenuManage;
class ShowItemLayer;
struct NoticDate;

/// The UI layer of the running game, above the world: the HUD and the panels. Its y axis points down. What it hands out
/// lives as long as it does.
class GameMenu : public engine::Layer, private KXUIEditDecodeListener {
  public:
    /// It has no HUD until init().
    GameMenu();
    ~GameMenu() override;
    bool init() override;
    void update(float dt) override;

    void put(engine::Node* node, MenuLayer layer, int tag = kNoTag) { addChild(node, layer, tag); }
    [[nodiscard]] MenuManage* getMenuManage() const { return menuManage_.get(); }
    [[nodiscard]] EffectCartoon* getEffectCartoon() const { return effectCartoon_.get(); }
    // Null before init().
    [[nodiscard]] MainUI* getMainUI() const { return mainUI_.get(); }

    static void closeTopMessage();  // the player may tap again, whoever waits for the server
    /// Opens the character panel, or brings its bag to the front.
    void openRoleBag();

    // Notices run through one banner, which stays where the first one put it.
    void postMessage(const std::string& text, RedPacket redPacket, bool ofPlayer = false);  // under the minimap
    void postLegionBattleNotice(const std::string& text, RedPacket redPacket = {});         // in the upper middle
    /// Whether an attack warning is to be shown: only above a panel. With false it ends the warning there.
    bool setWarning(bool on);

    void closeRunSchedule();  // it stands still

    // Only kept: nothing in the game calls these.
    [[nodiscard]] ShowItemLayer* getShowItemLayer() const { return showItemLayer_.get(); }
    [[nodiscard]] static BottomMessage* getBottomMessage();
    [[nodiscard]] static KXTopMessage* getTopMessage();
    static void closPopUpNode();  // closes all dialogs
    /// A ring that counts down, unless one is shown. 0 seconds remove it.
    void creatrCountDown(int seconds, int x, int y);
    /// The time left of a trading run, from the next second on.
    void showRunLeftTime(int seconds);

    // Kept for callers: they change nothing.
    void showTip(const std::string& /*text*/) {}
    void create_task() {}

  protected:
    using Layer::addChild;  // put()
    // Children, held here too: a script may take any node from its parent.
    engine::Ref<MainUI> mainUI_;

  private:
    void onCreateSurface(TopUIEditNode*) override {}
    void onTouchFromUEDecode(TopUIEditNode*, KXUIEComponent*) override {}
    void onDestorySurface(TopUIEditNode* surface) override;
    void postNotice(const NoticDate& notice, float y, float anchorY, MenuLayer layer);
    void remainRunTimeUpdate(float dt);
    void createRunBussinessTime();

    std::unique_ptr<MenuManage> menuManage_;
    engine::Ref<EffectCartoon> effectCartoon_;
    engine::Ref<ShowItemLayer> showItemLayer_;
    engine::Ref<engine::Label> runTimeLabel_;
    CoolDown runTime_;
};
