#pragma once

#include <deque>

#include "Classes/guild/legion_notify_center.h"
#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/timer.h"

class LegionNpcMenu;
class LegionTable;
class Npc;
class NpcInterController;
struct LegionMembership;

/// What the guild does outside its panels: it keeps the player store up to date, opens what the server answers, and
/// shows invitations one at a time.
class LegionOP {
  public:
    enum Right { kInviteRight };

    explicit LegionOP(LegionNotifyCenter& center);
    ~LegionOP();

    LegionTable* Table(bool closeCurrent = false);  // the open one, or a new one that shows itself
    // These ask the server; its answer opens the panel.
    void GetInfo(bool closeCurrent);
    void PreCreate();
    void Declaration(u64 npc);
    // These ask the player first.
    void Disband(u64 npc);
    void Quit();

    void GetUserInfo();  // unless its answer is awaited
    /// Answers the invitation on screen.
    void RecallNotifyInvite(bool accept);
    static void RecallNotifyInvite(bool accept, const _NotifyInviteStu& invite);
    /// For a new role: nothing that was meant for the former one is left.
    void forget();
    /// With the login: no answer would count any more.
    void forgetInvitations();

    // Only kept: nothing in the game calls these.
    LegionNpcMenu* CreateMenu(NpcInterController* controller, Npc* npc);  // in the pool; it hears the guild's news
    [[nodiscard]] static bool GetRight(int right);

  private:
    static void ReSetData();
    static void keep(const LegionMembership& membership);
    void HandleUserInfo(NetDataPackage* package);
    void HandleMembership(NetDataPackage* package);
    void HandleChange(NetDataPackage* package);
    void HandleInfo(NetDataPackage* package);
    void HandlePreCreate(NetDataPackage* package);
    void HandleDeclaration(NetDataPackage* package);
    void HandleInvite(NetDataPackage* package);
    void openWindow(const sLegionInfo& info, bool closeCurrent);
    void offerList(const std::string& reason);
    void showInvitation();

    LegionNotifyCenter& notifyCenter_;
    Requests requests_;
    u64 pendingNpcId_ = 0;
    // What becomes of the guild's record: the open window asks for the same one.
    enum class Window { NotWanted, OverOthers, InPlaceOfFront } window_ = Window::NotWanted;
    LinkTarget<LegionOP> links_{this};
    std::deque<_NotifyInviteStu> inviteQueue_;
    _NotifyInviteStu shownInvite_;
    OneQuestion invitation_;
    Timer inviteTick_;
};
