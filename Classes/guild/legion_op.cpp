/*
 * Turns the server's guild messages into changes of the player store, news for the open panels,
 * and new panels or questions. The constructor binds each message code to a handler; requests made
 * by the public methods are answered there too. Membership is written to the store before the news
 * goes out, so listeners read the new state. The wish for the guild window and the id of the NPC
 * are remembered between request and answer. Invitations take their own path: they wait in a queue
 * that a timer empties one question at a time.
 */
#include "Classes/guild/legion_op.h"

#include <algorithm>

#include "Classes/app/game_menu.h"
#include "Classes/guild/hall/legion_declaration.h"
#include "Classes/guild/hall/legion_npc_menu.h"
#include "Classes/guild/joining/legion_create.h"
#include "Classes/guild/joining/legion_table.h"
#include "Classes/guild/legion_help.h"
#include "Classes/guild/window/legion_get_info.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/net/records/guild/member_requests.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/menu_manage.h"

namespace {

constexpr TextId kReallyDisband{24, 101};
constexpr TextId kNoDeclaration{24, 111};
constexpr TextId kHasLeftGuild{24, 117};
constexpr TextId kGuildDisbanded{24, 121};
constexpr u8 kHasNoGuild = 255;  // a result
constexpr float kInviteTickSeconds = 0.5f;

void showFrontPanel(bool shown) {
    if (MenuManage* const panels = running::panels()) panels->setCurrentUnvisible(shown);
}

}  // namespace

LegionOP::LegionOP(LegionNotifyCenter& center) : notifyCenter_(center) {
    const auto listen = [this](u16 code, void (LegionOP::*handler)(NetDataPackage*)) {
        requests_.listen(code, std::bind_front(handler, this));
    };
    listen(GetLegionsResponse::kCode, &LegionOP::HandleUserInfo);
    listen(LGetLegionUpdateResponse::kCode, &LegionOP::HandleMembership);
    listen(LLegionUpdateResponse::kCode, &LegionOP::HandleChange);
    listen(LGetInfoResponse::kCode, &LegionOP::HandleInfo);
    listen(LPreCreateResponse::kCode, &LegionOP::HandlePreCreate);
    listen(LDeclarResponse::kCode, &LegionOP::HandleDeclaration);
    listen(LNotifyInviteResponse::kCode, &LegionOP::HandleInvite);
    requests_.listen(LInviteJoinCallBackResponse::kCode, [](NetDataPackage*) {});
    // The notice itself carries nothing that is used, so the player's place is asked for afresh.
    requests_.listen(LDisbandResponse::kCode, [this](NetDataPackage*) {
        warn(kGuildDisbanded);
        GetUserInfo();
    });
    requests_.listen(LQuitResponse::kCode, [](NetDataPackage*) {
        warn(kHasLeftGuild);
        hooks::cleanCorpVoice();
    });
}

LegionOP::~LegionOP() = default;

// A late guild record finds window_ at NotWanted and opens nothing. Waiting is stopped too, since
// GetUserInfo sends nothing while an answer is awaited and the new role would otherwise go without
// his own.
void LegionOP::forget() {
    forgetInvitations();
    pendingNpcId_ = 0;
    window_ = Window::NotWanted;
    for (const u16 code : {LGetInfoResponse::kCode, GetLegionsResponse::kCode}) requests_.stopWaiting(code);
}

void LegionOP::ReSetData() { GameMenu::closeTopMessage(); }

bool LegionOP::GetRight(int right) { return right == kInviteRight && LegionHelp::isLeading(store().guildPost); }

// ---- The player's place in his guild ----

void LegionOP::GetUserInfo() {
    requests_.requestQuietly(GetLegionsResponse::kCode, [] { GetLegionsRequest().send(); });
}

// The reward count is taken over from a leader's record alone; for other posts the store keeps the
// count it had.
void LegionOP::keep(const LegionMembership& membership) {
    UserData& player = store();
    player.guildId = membership.legionId;
    player.guildName = membership.legionName;
    player.guildPost = membership.position;
    player.guildRights = membership.rights;
    if (membership.position == LegionMembership::kLeader)
        player.setlegionRewardCanPublishCount(membership.rewardPublishCount);
    hooks::voiceChannelsChanged();
}

void LegionOP::HandleUserInfo(NetDataPackage* package) {
    GetLegionsResponse reply;
    reply.read(package);
    if (package->failed()) return;
    keep(reply);
    notifyCenter_.Notify(kLegionPostChanged);
}

// The kinds 0 to 3 are the first four values of _LegionUIType and are passed on as news; higher
// ones change the store and stop there. For example, kind 1 that still names guild 50 stores guild
// 0, tells the panels kLegionLeft, then clears the voice channel. GetUserInfo comes before the
// check for failure, so even an unreadable notice leads to a fresh record.
void LegionOP::HandleMembership(NetDataPackage* package) {
    LGetLegionUpdateResponse notice;
    notice.read(package);
    GetUserInfo();
    if (package->failed()) return;
    if (endsMembership(static_cast<_LegionUIType>(notice.kind)))
        notice.legionId = 0;  // it may name the one he has left
    keep(notice);
    if (notice.kind > kLegionDisbanded) return;
    const auto type = static_cast<_LegionUIType>(notice.kind);
    if (type == kLegionJoined) forgetInvitations();  // he has chosen
    notifyCenter_.Notify(type);
    if (endsMembership(type)) hooks::cleanCorpVoice();
}

// The kinds here count from kLegionChanged, which is 4: kind 1 becomes 5, kLegionValueChanged, and
// kind 5 becomes 9, the last one. Anything above 5 would leave the enum and is dropped.
void LegionOP::HandleChange(NetDataPackage* package) {
    const LegionChange change = readLegionReply<LLegionUpdateResponse>(package).body;
    if (package->failed() || change.kind > kLegionNotice5 - kLegionChanged) return;
    const auto type = static_cast<_LegionUIType>(kLegionChanged + change.kind);
    // For a change of post the value is a role's id. If it is the player's own, the store is still
    // old at this point; HandleUserInfo sends the same news again once the new post is kept.
    if (type == kLegionPostChanged && change.value == ownRoleId()) GetUserInfo();
    notifyCenter_.Notify(type, type == kLegionValueChanged ? static_cast<int>(change.value) : -1);
}

void LegionOP::Quit() {
    ReSetData();
    askPlayer({.text = kReallyLeaveGuild, .yes = [] { LQuitRequest().send(); }});
}

void LegionOP::Disband(u64 npc) {
    ReSetData();
    pendingNpcId_ = npc;
    // The guild's id is read when the question is put, so a yes disbands the guild that was meant
    // then, even if the store has changed meanwhile.
    askPlayer({.text = kReallyDisband, .yes = [npc, guild = store().guildId] { LDisbandRequest(npc, guild).send(); }});
}

// ---- Panels ----

LegionTable* LegionOP::Table(bool closeCurrent) {
    ReSetData();
    return LegionTable::node(&notifyCenter_, closeCurrent);
}

LegionNpcMenu* LegionOP::CreateMenu(NpcInterController* controller, Npc* npc) {
    return LegionNpcMenu::getLegionNpcMenu(controller, npc, &notifyCenter_);
}

void LegionOP::GetInfo(bool closeCurrent) {
    window_ = closeCurrent ? Window::InPlaceOfFront : Window::OverOthers;
    requests_.request(
        LGetInfoResponse::kCode, [] { LGetInfoRequest().send(); }, [this] { window_ = Window::NotWanted; });
}

void LegionOP::HandleInfo(NetDataPackage* package) {
    // The wish is taken and cleared before any return, so one call of GetInfo opens at most one
    // window.
    const Window wanted = std::exchange(window_, Window::NotWanted);
    if (wanted == Window::NotWanted) return;
    const auto& reply = readLegionReply<LGetInfoResponse>(package);
    if (package->failed()) return;
    // There are three outcomes: a good reply opens the window, the result for no guild leads to
    // the list, and any other refusal brings the front panel back and shows the server's words.
    if (reply.ok) return openWindow(reply.body, wanted == Window::InPlaceOfFront);
    if (package->getResult() == kHasNoGuild) return offerList(reply.GetErrorMsg());
    showFrontPanel(true);
    warn(markup(reply.GetErrorMsg()));
}

// An open list is replaced by the window whatever closeCurrent says, and is itself closed after
// the window has been shown.
void LegionOP::openWindow(const sLegionInfo& info, bool closeCurrent) {
    LegionTable* const list = LegionTable::getInstance();
    showPanel(LegionGetInfo::node(LegionGetInfo::kOnLayer, info, &notifyCenter_),
              /*closeCurrent=*/list || closeCurrent);
    if (list) list->setClosedEvent();
}

void LegionOP::offerList(const std::string& reason) {
    // The player may answer long after this call, so the lambda holds a weak link and not a bare
    // this; if the object has gone, no list opens.
    const auto openList = [self = links_.link()] {
        MenuController* const founding = running::panels() ? running::panels()->findOpen("LegionCreate") : nullptr;
        if (founding)
            founding->setClosedEvent();
        else if (!LegionTable::getInstance())  // else that may be the front panel itself
            showFrontPanel(false);
        if (self.get()) self.get()->Table();
    };
    // Without a reason there is nothing to ask, and the list opens at once.
    if (reason.empty()) return openList();
    askPlayer({.text = markup(reason), .yes = openList});
}

void LegionOP::PreCreate() {
    ReSetData();
    requests_.request(
        LPreCreateResponse::kCode, [] { LPreCreateRequest().send(); }, LegionNpcMenu::showAgain);
}

void LegionOP::HandlePreCreate(NetDataPackage* package) {
    const LegionCreate::Terms& terms = readLegionReply<LPreCreateResponse>(package).body;
    // The NPC's dialogue also returns when the reply was good but the founding panel could not be
    // made; otherwise the player would be left with neither.
    if (package->failed() || !LegionCreate::node(terms)) LegionNpcMenu::showAgain();
}

void LegionOP::Declaration(u64 npc) {
    ReSetData();
    pendingNpcId_ = npc;
    requests_.request(
        LDeclarResponse::kCode, [npc] { LDeclarRequest(npc).send(); }, LegionNpcMenu::showAgain);
}

void LegionOP::HandleDeclaration(NetDataPackage* package) {
    // A refusal is settled before the record is read. Later failures, in reading or in making the
    // panel, bring the dialogue back without a warning.
    if (package->getResult() != 0) {
        warn(kNoDeclaration);
        return LegionNpcMenu::showAgain();
    }
    LDeclarResponse reply;
    reply.read(package);
    if (package->failed() || !LegionDeclaration::node(reply.editable, reply.text, pendingNpcId_, &notifyCenter_))
        LegionNpcMenu::showAgain();
}

// ---- Invitations ----

/// A newer one of the same guild takes the place of the one that waits.
void LegionOP::HandleInvite(NetDataPackage* package) {
    const _NotifyInviteStu invite = readLegionReply<LNotifyInviteResponse>(package).body;
    if (package->failed() || invite.text.empty()) return;
    // With guilds 7 and 9 waiting, a newer invitation from 7 overwrites the first entry and keeps
    // its turn. One already on screen has left the queue, so a newer one from its guild is added
    // at the end.
    const auto same = std::ranges::find(inviteQueue_, invite.legionId, &_NotifyInviteStu::legionId);
    if (same != inviteQueue_.end())
        *same = invite;
    else
        inviteQueue_.push_back(invite);
    if (!inviteTick_.isRunning()) inviteTick_.every(kInviteTickSeconds, [this] { showInvitation(); });
}

// Runs at each tick. While a question is open or the HUD is absent the queue is left as it is and
// the tick goes on, so nothing is lost. Only an empty queue stops the timer, and the next
// HandleInvite starts it again.
void LegionOP::showInvitation() {
    if (invitation_.isOpen() || !running::hud()) return;
    if (inviteQueue_.empty()) return inviteTick_.stop();
    // The answer needs the whole record, so it is copied before its entry is removed from the
    // queue.
    shownInvite_ = inviteQueue_.front();
    inviteQueue_.pop_front();
    invitation_.ask({.text = markup(shownInvite_.text),
                     .yes = [this] { RecallNotifyInvite(/*accept=*/true); },
                     .no = [this] { RecallNotifyInvite(/*accept=*/false); },
                     .priority = 1,
                     .lasts = Lifetime::Login,
                     .seconds = static_cast<float>(shownInvite_.seconds)});
}

void LegionOP::RecallNotifyInvite(bool accept) {
    // With no question open, shownInvite_ is merely the last one shown, and answering it again
    // would send a second reply.
    if (!invitation_.isOpen()) return;
    RecallNotifyInvite(accept, shownInvite_);
    invitation_.close();
}

void LegionOP::RecallNotifyInvite(bool accept, const _NotifyInviteStu& invite) {
    LInviteJoinCallBackRequest(invite, accept).send();
}

void LegionOP::forgetInvitations() {
    invitation_.close();
    inviteQueue_.clear();
    inviteTick_.stop();
}
