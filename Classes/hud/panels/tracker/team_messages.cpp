/*
 * Applies the server's team messages to the stored team and turns the server's questions into
 * dialogs. A message enters at onReceived, which looks up its code in kTeamMessages and lets that
 * row's function change the store. The membership before and after that call is then compared, and
 * a difference drives the announcement, the voice channels, the open dialogs and the following of
 * the leader. Finally changed_ has the team shown anew, if the row asks for it. A summons goes its
 * own way and ends in a dialog.
 */
#include "Classes/hud/panels/tracker/team_messages.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/net/sender/player.h"
#include "Classes/social/team/team_texts.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/lasting.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"

namespace {

constexpr TextId kTeamAnswerSent{0, 10045};
constexpr TextId kLeadsNow{0, 10046};
constexpr TextId kTeamIsGone{1, 2047};
constexpr TextId kHasJoined{4, 3000};
constexpr char kTeamDialogPriority = 2;

/// That the hero has joined a team is shown once. After a broken link the server names its members anew.
PerPlayer<bool> joiningShown = false;

/// Behind the HUD's button wait invitations for who has no team, and requests for who has one.
void forgetOtherRequests() {
    // Questions that are open on the screen go in any case; the check below concerns just those
    // that wait behind the button.
    closeQuestions(DialogEvent::TeamOffer);
    const std::vector<TeamInvite>& waiting = store().teamInvites;
    // The last entry stands for the whole list. Invitations suit a player without a team and
    // requests one with a team, so the list stays when the two sides differ. After joining with an
    // invitation waiting both sides are true, and the list is forgotten.
    if (waiting.empty() || (waiting.back().kind == kTeamInvitation) != store().getIsInTeam()) return;
    if (MainUI* const hud = running::hud()) hud->forgetTeamInvites();
}

void endTeam() {
    team::ClearTeamInfo();
    // onReceived resets this only when the membership flips, so it is reset here as well; the next
    // joining is then announced again.
    joiningShown = false;
    cleanTeamVoice();
}

void onMember(NetDataPackage& package) {
    TeamInfo member;
    member.read(&package);
    // Checked before the store is touched, so that a member read from a package that ran short
    // doesn't get into the team.
    if (package.failed()) return;
    team::put(member);
    if (member.announceJoin) KXTopMessage::getInstance()->addInfo(kHasJoined(member.name), 2);
}

void onMemberChanged(NetDataPackage& package) {
    // A change for a role that isn't in the team is dropped, and the rest of its package stays
    // unread.
    if (TeamInfo* const member = team::find(package.popU32())) member->update(&package);
}

// Serves invitations and applications alike; the package's own code tells updateTeamState which of
// the two it is.
void onInvitation(NetDataPackage& package) {
    u32 roleId = 0;
    ServerText question;
    u32 seconds = 0;
    readFields(&package, roleId, question, seconds);
    if (package.failed() || !sender::mayFormTeamsHere()) return;
    if (MainUI* const hud = running::hud())
        hud->updateTeamState(static_cast<int>(roleId), question, static_cast<int>(seconds),
                             package.getType() == kTeamInvitation, /*add=*/true);
}

void onNewLeader(NetDataPackage& package) {
    const u32 roleId = package.popU32();
    if (package.failed()) return;
    team::setLeader(roleId);
    closeQuestions(DialogEvent::Summons);  // it was the former one's
    // The store is asked for a name only if it has the role; otherwise the name stays empty,
    // unless the new leader is the hero himself, whose name is taken from User below.
    std::string name = team::inTeam(roleId) ? team::find(roleId)->name : "";
    if (User* const hero = running::hero(); hero && hero->getRoleId() == roleId) {
        running::world()->upDataFollowLeader(false);  // he followed the former one
        hero->cancelAutoRun();
        name = hero->getPlayerName();
    }
    warn(kLeadsNow(name));
}

void onMemberLeft(NetDataPackage& package) {
    const u32 roleId = package.popU32();
    if (!package.failed()) team::remove(roleId);
}

void onOfflineRoster(NetDataPackage& package) {
    // The members are gathered first and stored after the whole package was read, so a failure
    // changes none of them.
    std::vector<TeamInfo> absent;
    readList<u8>(&package, absent, [&](TeamInfo& member) { member.readOffline(&package); });
    if (package.failed()) return;
    for (const TeamInfo& member : absent) team::putOffline(member);
}

void onRoster(NetDataPackage& package) {
    std::vector<u32> roleIds;
    readList<u8>(&package, roleIds);
    // A list cut short would name too few members to keep, so a failed package leaves the team as
    // it is.
    if (!package.failed()) team::keepOnly(roleIds);
}

void onMemberOffline(NetDataPackage& package) {
    if (TeamInfo* const member = team::find(package.popU32())) member->online = false;
}

void onEnd(NetDataPackage&) {
    warn(kTeamIsGone);
    endTeam();
}

void onLeaving(NetDataPackage&) { endTeam(); }

void onAnswer(NetDataPackage& package) {
    warn(kTeamAnswerSent);
    refused(&package);
}

// A row with this function still has an effect: its code is subscribed to, and changed_ runs
// unless changesTeam is false.
void showOnly(NetDataPackage&) {}

struct TeamMessage {
    u16 code;
    void (*read)(NetDataPackage&);
    bool changesTeam = true;
};

// A new team message needs just a row here, since heardCodes() subscribes to the codes of this
// table and onReceived() searches the same one.
constexpr TeamMessage kTeamMessages[] = {
    {KXDATA_NT_TEAMMEMBER, onMember},
    {kTeammateChanged, onMemberChanged},
    {KXDATA_NT_TEAMCHANGELEADER, onNewLeader},
    {KXDATA_NT_TEAMLEAVE, onMemberLeft},
    {KXDATA_NT_TEAMMEMBEROFFLINE, onMemberOffline},
    {KXDATA_NT_TEAMOFFLINE, onOfflineRoster},
    {kTeamRoster, onRoster},
    {kRemovedFromTeam, onEnd},
    {kTeamDisbanded, onEnd},
    {kLeaveTeamReply, onLeaving},
    {kInvitationAnswered, onAnswer},
    {kApplicationAnswered, onAnswer},
    {kHandOverTeamReply, showOnly},
    {kRemoveTeammateReply, showOnly},
    {kTeamReply, showOnly},
    {kTeamInviteReply, [](NetDataPackage& package) { warnOf(&package); }, /*changesTeam=*/false},
    {kTeamInvitation, onInvitation, /*changesTeam=*/false},
    {kTeamApplication, onInvitation, /*changesTeam=*/false},
    {kSummonReply, showOnly, /*changesTeam=*/false},
};

std::vector<u16> heardCodes() {
    // The summons has no row because its handler is a member function; onReceived takes it out
    // before the table is searched.
    std::vector<u16> codes{kSummons};
    for (const TeamMessage& message : kTeamMessages) codes.push_back(message.code);
    return codes;
}

}  // namespace

// changed_ is declared before subscription_, so it is ready when the subscription begins and
// outlives it when the object is destroyed.
TeamMessages::TeamMessages(std::function<void()> changed)
    : changed_(std::move(changed)), subscription_(this, heardCodes()) {}

void TeamMessages::onReceived(NetDataPackage* package) {
    if (package->getType() == kSummons) return onSummons(*package);
    // The result is used without a check for the end: the subscribed codes come from this table,
    // and the one exception has returned above.
    const TeamMessage& message = *std::ranges::find(kTeamMessages, package->getType(), &TeamMessage::code);
    // Must be taken before the row's function runs, as that may fill or empty the team.
    const bool wasInTeam = store().getIsInTeam();
    message.read(*package);
    if (store().getIsInTeam() != wasInTeam) {
        // Leaving is announced at each flip, joining only while joiningShown is false. If the team
        // is filled again after a broken link, wasInTeam is false but joiningShown still true, and
        // nothing is announced.
        if (wasInTeam || !joiningShown)
            EffectCartoon::announce(wasInTeam ? Cartoon::LeftTeam : Cartoon::JoinedTeam, EffectCartoon::kUpper);
        joiningShown = !wasInTeam;
        hooks::voiceChannelsChanged();
        leaving_.close();
        closeQuestions(DialogEvent::Summons);
        if (!wasInTeam)
            store().teamNoticeKind = 0;
        else if (GameWorld* const world = running::world())
            world->upDataFollowLeader(false);
        forgetOtherRequests();
    }
    // Stands outside the comparison: a member's new hit points don't alter the membership, yet the
    // list has to show them.
    if (message.changesTeam) changed_();
}

// ---- Questions ----

/// The leader's name stands in the text.
void TeamMessages::onSummons(NetDataPackage& package) {
    ServerText question;
    u16 mapId = 0;
    readFields(&package, question, mapId);
    if (package.failed()) return;
    // mapId is copied into the function, since the player answers after onSummons has returned.
    // Saying yes can still send a refusal: if the map's files are lacking, the summons is declined
    // and their download is started.
    const auto follow = [mapId] {
        const int level = store().getResourceLv(mapId);
        const bool lacksFiles = store().getSlicedDownloadScene(level);
        KXSenderHandler::isAgreeSummon(!lacksFiles);  // first: the download may end the link at once
        GameWorld* const world = running::world();
        if (lacksFiles && world) world->isNeedSliceDownLoadRes(level);
    };
    // A newer summons takes the place of an older one that is still unanswered.
    closeQuestions(DialogEvent::Summons);
    askPlayer({.text = markup(question),
               .yes = follow,
               .no = [] { KXSenderHandler::isAgreeSummon(/*accept=*/false); },
               .priority = kTeamDialogPriority,
               .event = DialogEvent::Summons,
               .lasts = Lifetime::Login});
}

void TeamMessages::askToLeave() {
    YQPopComponent* const dialog =
        leaving_.ask({.text = kReallyLeaveTeam, .yes = KXSenderHandler::quitTeam, .priority = kTeamDialogPriority});
    if (dialog) dialog->setTouchUnable();
}
