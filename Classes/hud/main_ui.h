#pragma once

#include <memory>
#include <string>

#include "Classes/net/records/server_text.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "engine/nodes/node.h"
#include "kxtek/base/int_types.h"

namespace engine {
class ProgressTimer;
}
class ChatStrip;
class ImageButton;
class KXFastActivityPanel;
class KXFastSkillPanel;
class KXMainToolBar;
class KXUICanvas;
class TargetUI;
class TeamTaskTipUI;
class Text;
class TopUIEditNode;
class TouchHeroIcon;
class TouchSmallMap;
class TouchWheel;
class Unit;
struct HudParts;

/// The HUD: what is always on the screen of the running game, and the way to it for everybody else. The work is done by
/// its parts, see HudParts.
///
/// Its y axis points up. What is laid out from the top down is flipped where it is added, and then hangs from its
/// position. Everything that it hands out is its child, and null while it has none.
class MainUI : public engine::Node, public ActionListener {
  public:
    /// In the pool, and the instance from now on. It is empty until init().
    static MainUI* node();
    /// Null while there is no HUD.
    [[nodiscard]] static MainUI* getInstance() { return instance_; }
    ~MainUI() override;
    /// Builds it for the hero and the map of the player store.
    bool init() override;
    /// The whole screen in the HUD's space, letter box included.
    [[nodiscard]] static engine::Rect screen();

    // ---- The panels ----
    [[nodiscard]] TeamTaskTipUI* getTaskAndTeamPanel() const;
    [[nodiscard]] TouchWheel* getTouchWheel() const;
    [[nodiscard]] TouchSmallMap* getSmallMap() const;
    [[nodiscard]] TouchHeroIcon* getTouchHeroIcon() const;
    [[nodiscard]] KXMainToolBar* getMainToolBar() const;
    [[nodiscard]] KXFastSkillPanel* getFastSkillPanel() const;
    [[nodiscard]] KXFastActivityPanel* getFastActivityPanel() const;
    [[nodiscard]] ChatStrip* getMiniChatPanel() const;   // with the joystick
    [[nodiscard]] ChatStrip* getWidgetMiniChat() const;  // without
    [[nodiscard]] TargetUI* getTargetUI() const;
    [[nodiscard]] KXUICanvas* getParentCanvas_() const;  // holds all but minimap, tool bars and target

    /// False while the function menu is open.
    void hideMenuUI(bool closed);
    // The hero's portrait follows the player store.
    void doHookButton();
    void updateAutoFightButton() { doHookButton(); }
    void doPKButton();
    /// Shows the joystick and the chat strip that goes with it, or the other strip.
    void updateChatPanelMode(bool joystick);
    /// Above a second the minimap warns.
    void updatePingValue(int delayMs);
    void updateLegionBattleScore();

    // ---- Experience ----
    void updateExpPanel();  // shows what the hero has
    /// Lets the bar roll from one value to the other.
    void updateExpPanel(s64 from, s64 to);
    [[nodiscard]] TopUIEditNode* getExpPanel() const;
    [[nodiscard]] engine::ProgressTimer* getMainExpProgress() const;
    /// On: the bar is somebody else's to move, and only a roll changes it.
    void setExpProgressState(bool rolling);
    /// A bar of its own for a panel, in the pool; null without its layout.
    [[nodiscard]] static TopUIEditNode* createExpPanel();

    // ---- The two rows of buttons at the minimap ----
    /// Buttons that aren't of the rows are left alone.
    void setFunctionBtnVisible(ImageButton* button, bool visible);
    /// The minimap begins to open, or has closed.
    void functionBtnMove(bool expanded);
    [[nodiscard]] ImageButton* getMailBtn() const;
    [[nodiscard]] ImageButton* getQuitDungeonBtn() const;
    [[nodiscard]] engine::Size getFuncBtnSize() const;
    /// Where spoils fly to: 0 the temporary bag, 1 the feats, 2 the way out, 3 the ranking. (0, 0) without that button.
    [[nodiscard]] engine::Point getTempBagPos(int type) const;
    void updateTeampBagNum();
    void updateWeaponUnlockState();

    // ---- Invitations into a team, and requests to join ----
    /// With `add`, one more waits for so many seconds; the text is its whole question. Without, those of this player
    /// are answered.
    void updateTeamState(int id, const ServerText& text, int seconds, bool invitation, bool add);
    void forgetTeamInvites();
    /// Asks the one that waits, or opens the team panel for several.
    void checkTeamInvite();

    // ---- The tool bar and what stands around it ----
    void showToolBarBtn(bool show);
    void updateNextAward();
    [[nodiscard]] int getGiftNum() const { return 0; }  // for the level gift's counter; nothing feeds it
    void updateFirstChargeState();
    void updateLimitedBtn();
    void isShowActivityEffect(bool show);
    /// The sign of a running contest, in place of a former one.
    void setCompareButton(float secondsLeft, u64 contestId);

    // ---- Functions ----
    /// False while the icon of an unlocked function flies.
    [[nodiscard]] bool getFuncUnLockEndState() const;
    /// After a level-up: opens the shortcuts of exactly this level.
    void updateActionUnlockState();
    /// The level at which shortcut 1, 2 or 3 opens.
    [[nodiscard]] static int getShortcutOpenLevel(int shortcut);
    [[nodiscard]] bool isVisibleWithFastBtn() const;  // both quick slots
    /// Puts a function into the first empty quick slot, or in front of the other, and keeps that for the role. One that
    /// has a slot stays there.
    void placeFastFunc(int funcId);
    /// Stops fighting by itself, or opens its settings.
    static void goOnHook();

    // ---- Guides, tips and signals ----
    /// Points at the attack button (0), the first skill (1) or the auto-fight switch.
    void UnderCityShowGuide(int step);
    void RemoveAllUnderCitGuide();
    // How often the role has seen a guide; kept on the device.
    [[nodiscard]] static int loadSoftGuideData(const std::string& key);
    static void saveSoftGuideData(const std::string& key, int value);
    /// One more line of markup beside the tracker.
    void addInfoTip(const Text& text);
    void createMultiChopMoneyPanel(u32 count);
    void startLegionBattleReadyTime(int seconds);
    void getRandomBuffEffect();  // a glow flies to the portrait's buffs

    // ---- Behind panels ----
    /// The moving picture behind full-screen panels.
    void moveBKAdaptation(bool show);
    bool backdropShown = false;  // as that left it
    /// The dim picture behind the main function panel; the quick slots lie above it.
    void bkFadeAction(bool show);

    /// Of all its buttons and dialogs, and of those that name it as their listener.
    void itemAction(UIComponent* source, ActionEvent* event) override;
    void update(float dt) override;

    /// For the parts themselves.
    [[nodiscard]] HudParts& parts() const { return *parts_; }

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] static TeamTaskTipUI* getTeamInstance();
    /// Shows the unit's portrait in place of the former one. The hero tells of his own aim by himself.
    void addTarget(Unit* unit);
    void removeTarget();
    /// The button alone of slot 0 or 1.
    void updateFastFuncBtn(int slot, int funcId);
    void updateAvengeFirePanel(s16 count, int first, int second, int third);  // a count of 0 hides it
    void checkShowHaveSit(float /*x*/, float /*y*/) {}
    void createQuanQuanByParentTag(int /*tag*/) {}

  private:
    MainUI();
    void updateMainUI(bool lowSynchroLayout);

    inline static MainUI* instance_ = nullptr;
    std::unique_ptr<HudParts> parts_;
};
