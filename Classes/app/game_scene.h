#pragma once

#include <memory>
#include <string>

#include "Classes/app/data_process.h"
#include "Classes/ui/helper/scene_layers.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "engine/nodes/layer.h"
#include "kxtek/base/int_types.h"

class AchievementNotices;
class ColorMask;
class DownloadControlNode;
class ExitDialog;
class GameMenu;
class GameMessCountdown;
class GameWorld;
class GatherAI;
class KXMainFuncPanel;
class Npc;
class Reconnection;
class SceneTouches;
class SingleController;
class YQPopUpShow;

/// The scene of the running game: the world, the UI above it, and the tick that brings them what the server has sent.
/// Each map has a new one. GL thread.
class GameScene : public engine::Scene, public DataProcess, public ActionListener {
  public:
    /// In the pool, and the instance from now on. It builds its layers when it enters the stage.
    static GameScene* scene();
    /// Null while no game runs.
    [[nodiscard]] static GameScene* getInstance() { return instance_; }
    ~GameScene() override;

    // Null until the scene has built them; the world also once it has left the stage.
    [[nodiscard]] GameWorld* getGameWorld() const { return gameWorld_.get(); }
    [[nodiscard]] GameMenu* getGameMenu() const { return gameMenu_.get(); }
    [[nodiscard]] SingleController* getSingleController() const { return prologue_; }  // only in the offline prologue
    [[nodiscard]] KXMainFuncPanel* getMainFuncPanel() const { return nullptr; }
    void put(engine::Node* node, SceneLayer layer, int tag = kNoTag) { addChild(node, layer, tag); }

    // ---- Panels and notices ----

    void showNpcMenu(Npc* npc);
    void showChatRoom();
    /// A new one, a child of the scene.
    GameMessCountdown* createGameMessCountdown();
    /// As GameMessCountdown takes them; the same words renew the running one.
    void showCountdown(const std::string& format, float seconds, const std::string& title);
    /// Somebody attacks the hero; 0 ends the warning.
    void setAttackWarning(u64 unitId);

    // ---- Dialogs ----

    /// Where pop-up dialogs open, above all else. Never null.
    YQPopUpShow* getPopUpNode();
    /// Closes the panels and asks whether to leave the game, unless the player waits for the server or sees a plot.
    void doBackKey();
    void openExitPopNode();  // asks at once
    /// Unanswered, and that question too, as the link is broken.
    void closeDialogsOfLogin();
    void createSkipPlotUI(int kind);
    void showShareLollipopUI();
    /// Opens the offer to recharge, at once or after so many seconds; 0 also ends such a wait. Where this game can't
    /// be recharged it warns and answers false.
    bool showRechargeLayer(bool closeCurrent, int delaySeconds);
    /// Shows how a payment has ended, a second later. Without a scene, or when that ends unread, on the next map.
    static void isrechargeSuccess(int result);
    /// He has shared the game. The server hears of it at once, or when the link is broken after the next entry.
    static void shareIsFinished();
    /// Of all its dialogs.
    void itemAction(UIComponent* source, ActionEvent* event) override;

    // ---- What opens by itself when a game begins, one after the other ----

    enum Function { kAnnouncement = 1, kLimitedOffer = 2, kLoginAward = 3, kRechargeOffer = 4 };
    /// For new role data. What is still waiting when a scene leaves the stage is dropped.
    static void initFunction();
    /// Such a window has closed. Also without a scene.
    static void removeFunction(int kind);
    static void clearAllFunction();
    inline static bool m_isAllFunctionOver = false;  // other notices may begin

    // ---- What goes on by itself ----

    void startAutoGather();  // one that runs goes on
    void stopAutoGather();
    /// Fetches the missing resources while the game runs.
    void doBackDownload();

    // ---- Touches and guides ----

    /// On: touches go to the scripts, as "touchScreen", and to nobody else.
    void setWaitTouch(bool wait);
    /// Of a plot: it gets its touches all the same while it is shown. Null for none.
    void setSkipButton(engine::Node* button);
    // A guide's mask lets touches through its holes only. The first lies under dialogs, the second above.
    void showColorMask(bool show);
    void showColorMask2(bool show);
    [[nodiscard]] ColorMask* getColorMask(bool second) const;  // null until it was first shown or hidden
    [[nodiscard]] int getShownMask() const;                    // 0 the first, else 1 the second, else -1
    /// For what plots show: the layer of the second mask while that is shown, else that of the first. Its y points
    /// down. Null before the scene has entered.
    [[nodiscard]] engine::Node* getPlotLayer() const;
    [[nodiscard]] engine::Node* getPlotLayer(bool second) const;
    // Kept for the scripts.
    void setMaskColor(int colour) { maskColour_ = colour; }
    [[nodiscard]] int getMaskColor() const { return maskColour_; }
    /// Whether the player hasn't touched the screen for a minute: time for a hint.
    [[nodiscard]] bool tastTipOverTime() const;
    /// 0 normal, 1 plain effects, 2 dark, silent and slow.
    static void setAutoECState(s8 state);

    // ---- On the stage ----

    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    void visit() override;
    void processPacket(NetDataPackage* packet) override;
    [[nodiscard]] bool hasEnoughPackets() const override;

    // ---- Only kept: nothing in the game calls this ----

    /// Opens the function menu, or closes it.
    void showGameMenu();

  protected:
    GameScene();
    using Scene::addChild;  // whoever adds something says what it lies over: put()

    inline static GameScene* instance_ = nullptr;
    // Children, held here too: a script may take any node from its parent.
    engine::Ref<GameWorld> gameWorld_;
    engine::Ref<GameMenu> gameMenu_;

  private:
    void createNode();
    void resumePlayer();
    void tick(float dt);
    void goOnReading(float dt);
    void pingServer(float dt);
    void checkFunction(float dt);
    void checkBackDownload();
    void runHelpers(float dt);
    void showRechargeUpdate(float dt);
    void showRechargedialog(float dt);
    static void tellOfShares();

    SingleController* prologue_ = nullptr;  // a child
    engine::Ref<DownloadControlNode> download_;

    std::unique_ptr<SceneTouches> touches_;
    std::unique_ptr<Reconnection> reconnection_;
    std::unique_ptr<ExitDialog> exitDialog_;
    std::unique_ptr<AchievementNotices> achievements_;
    std::shared_ptr<GatherAI> gatherAI_;

    int arrivals_ = 0;  // units that came into view in this frame
    int pingTicks_ = 0;
    float functionDelay_ = 2;  // seconds until the first window of the game's beginning
    float rechargeDelay_ = 0;
    int maskColour_ = 0;
};
