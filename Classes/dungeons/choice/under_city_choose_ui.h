#pragma once

#include <optional>
#include <vector>

#include "Classes/dungeons/choice/dungeon_comments.h"
#include "Classes/dungeons/choice/dungeon_pages.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"

class Teleport;

/// What lies behind a dungeon's gate, and the ways in. It shows nothing until the server has sent its page. The hero
/// doesn't fight by himself while it is open.
///
/// The pages are drawn in under_city_pages.cpp, the lists that lie over them in under_city_lists.cpp.
class UnderCityChooseUI : public SteadyPanel, public OneOfAKind<UnderCityChooseUI> {
  public:
    /// The open one, or a new one in the pool.
    static UnderCityChooseUI* node();
    /// Not while one is open, not at the hot spring's gate, and not for a hero who only runs across a gate.
    [[nodiscard]] static bool canOpenUnderCityUI(const Teleport* gate);

    /// Asks for the page of the gate's dungeon, or without a gate for that of `dungeonId`. False, and nothing asked,
    /// for a hero who only runs across.
    bool setNpc(const Teleport* gate, u32 dungeonId);
    /// Shows the page of a link in the chat, from which there is no way in.
    void initPVPDropInfo(NetDataPackage* package);
    void updateTeam();
    /// The quick match of a big world's page: alone at once, or after a question as a team. False on any other page,
    /// and for a player who may not enter; he is told why.
    bool isEnterBigWorld(bool askFirst);

    // For the comment board.
    void putOffHangUp() { hangUpCountdown_ = kHangUpSeconds; }
    void commentBoardClosed();

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    enum Mode { kPlain = 0, kMatch = 1, kGraded = 2, kInfo = 10 };
    static constexpr int kHangUpSeconds = 5;

    void askForPage();
    void onPage(NetDataPackage* package);
    void onEntryRefused();
    void onEntryWarning();
    void endQueue();
    void onQueueOver();
    void onQuestion(NetDataPackage* package);
    void endWaits();
    void startHangUp();
    void CheckIsHangUp();
    void openCommentBoard();

    // The ways in.
    void enterPlainly();
    void enterDifficulty();
    void enterMatch(u32 dungeonId, bool asTeam);
    void quickMatch();
    void askToPay(bool withFinger);

    // The pages.
    bool openPage(int mode);
    void initPVE(NetDataPackage* package);
    void initMPVPE(NetDataPackage* package);
    void initMPVE(NetDataPackage* package);
    void showPrice() const;
    void showWaysIn() const;
    void showHeads() const;
    void changeDifficulty(int index);
    /// In `slots` canvases "itemN" from `firstNumber` on.
    void showDrops(Widget around, const std::vector<PEVItem>& drops, int firstNumber, int slots);
    void startCountdown(const char* label, u32 seconds);
    void stopCountdowns() const;
    [[nodiscard]] bool isGuided() const;
    void CheckUnderCityIDShowShouZhi();

    // The lists.
    Widget showList(Widget& view, const PanelLayout& layout);
    void updateDrop(NetDataPackage* package);
    void updateWaitList(NetDataPackage* package);
    void updateInviteList(NetDataPackage* package);

    Requests answers_;
    int mode_ = kPlain;
    u32 gateDungeonId_ = 0;  // the one that was asked for
    u64 gateId_ = 0;
    u32 dungeonId_ = 0;       // the one that the page shows; 0 if it shows none
    MatchDungeonPage match_;  // a free dungeon on the other pages
    std::vector<PEVInfo> difficulties_;
    std::optional<DungeonComments> comments_;
    Widget fingerGuide_;  // the button that the finger points at
    Widget dropView_, queueView_, inviteView_;
    Timer hangUp_;  // closes a page that nobody touches
    int hangUpCountdown_ = 0;
};
