#include "Classes/hud/panels/tracker/team_messages.h"

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_panel.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/net/sender/player.h"
#include "Classes/social/team/team_texts.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/game_world.h"

namespace {

constexpr TextId kTeamAnswerSent{0, 10045};
constexpr TextId kLeadsNow{0, 10046};
constexpr TextId kTeamIsGone{1, 2047};
constexpr TextId kHasJoined{4, 3000};
constexpr char kTeamDialogPriority = 2;
constexpr int kLeaveTeamEvent = 1;

void noteBeingInTeam() {
    store().setIsInTeam(true);
    if (std::exchange(g_bIsFirstInTeam, false)) EffectCartoon::announce(Cartoon::JoinedTeam, EffectCartoon::kUpper);
}

void endTeam() {
    if (!g_vTeamInfo.empty()) EffectCartoon::announce(Cartoon::LeftTeam, EffectCartoon::kUpper);
    team::ClearTeamInfo();
    store().setIsInTeam(false);
    store().teamLeaderId = 0;
    cleanTeamVoice();
}

/// These replies begin with their own result. A refusal is shown.
bool isGranted(NetDataPackage& package) {
    const bool granted = package.popAnByte() == 0;
    if (!granted) warnOf(&package);
    return granted && !package.failed();
}

void onMember(NetDataPackage& package) {
    TeamInfo member;
    member.read(&package);
    if (package.failed()) return;
    if (team::put(member) && member.isLeader) store().teamLeaderId = member.roleId;
    if (member.announceJoin) KXTopMessage::getInstance()->addInfo(kHasJoined(member.name), kWarningRed, 2);
    noteBeingInTeam();
}

void onMemberChanged(NetDataPackage& package) {
    store().setIsInTeam(true);
    if (TeamInfo* const member = team::find(package.popU32())) member->update(&package);
}

void onInvitation(NetDataPackage& package) {
    u32 roleId = 0;
    std::string question;
    u32 seconds = 0;
    readFields(&package, roleId, question, seconds);
    if (package.failed() || !sender::mayFormTeamsHere()) return;
    store().setTeamInvite(roleId, question, seconds, package.getType());
    if (MainUI* const hud = running::hud())
        hud->updateTeamState(static_cast<int>(roleId), question, static_cast<int>(seconds),
                             package.getType() == kTeamInvitation, /*add=*/true);
}

void onNewLeader(NetDataPackage& package) {
    const u32 roleId = package.popU32();
    if (package.failed()) return;
    store().teamLeaderId = roleId;
    team::setLeader(roleId);
    std::string name = team::inTeam(roleId) ? team::find(roleId)->name : "";
    if (User* const hero = running::hero(); hero && hero->getRoleId() == roleId) {
        hero->cancelAutoRun();  // he followed the former one
        hero->removeChildByTag(unit_tag::kAutoRunSign);
        name = hero->getPlayerName();
    }
    warn(kLeadsNow(name));
}

void onMemberLeft(NetDataPackage& package) {
    const u32 roleId = package.popU32();
    if (!team::inTeam(roleId)) return;
    team::remove(roleId);
    if (!g_vTeamInfo.empty()) return;
    g_bIsFirstInTeam = true;
    EffectCartoon::announce(Cartoon::LeftTeam, EffectCartoon::kUpper);
}

void onOfflineRoster(NetDataPackage& package) {
    std::vector<TeamInfo> absent;
    readList<u8>(&package, absent, [&](TeamInfo& member) { member.readOffline(&package); });
    if (package.failed()) return;
    for (const TeamInfo& member : absent) team::putOffline(member);
    noteBeingInTeam();
}

void onRoster(NetDataPackage& package) {
    if (package.popAnByte() != 0) return;
    std::vector<u32> roleIds;
    readList<u8>(&package, roleIds);
    if (!package.failed()) team::keepOnly(roleIds);
}

}  // namespace

TeamMessages::TeamMessages(std::function<void()> changed)
    : changed_(std::move(changed)),
      subscription_(this, {KXDATA_NT_TEAMMEMBER,
                           kTeammateChanged,
                           kSummonReply,
                           kSummons,
                           kTeamInviteReply,
                           kTeamInvitation,
                           kInvitationAnswered,
                           kTeamApplication,
                           kApplicationAnswered,
                           kHandOverTeamReply,
                           KXDATA_NT_TEAMCHANGELEADER,
                           kLeaveTeamReply,
                           kRemoveTeammateReply,
                           kTeamReply,
                           KXDATA_NT_TEAMLEAVE,
                           kRemovedFromTeam,
                           kTeamDisbanded,
                           KXDATA_NT_TEAMMEMBEROFFLINE,
                           KXDATA_NT_TEAMOFFLINE,
                           kTeamRoster}) {}

void TeamMessages::onReceived(NetDataPackage* received) {
    NetDataPackage& package = *received;
    switch (package.getType()) {
        case kTeamInviteReply:
            return warnOf(&package);
        case kTeamInvitation:
        case kTeamApplication:
            return onInvitation(package);
        case kSummons:
            return onSummons(package);
        case kSummonReply:
            KXTopMessage::getInstance()->closeNetWaiting();
            isGranted(package);
            return;
        case kInvitationAnswered:
        case kApplicationAnswered:
            warn(kTeamAnswerSent);
            [[fallthrough]];
        case kHandOverTeamReply:
        case kRemoveTeammateReply:
        case kTeamReply:
            isGranted(package);
            break;
        case kLeaveTeamReply:
            if (isGranted(package)) endTeam();
            break;
        case kRemovedFromTeam:
        case kTeamDisbanded:
            warn(kTeamIsGone);
            endTeam();
            break;
        case KXDATA_NT_TEAMMEMBER:
            onMember(package);
            break;
        case kTeammateChanged:
            onMemberChanged(package);
            break;
        case KXDATA_NT_TEAMCHANGELEADER:
            onNewLeader(package);
            break;
        case KXDATA_NT_TEAMLEAVE:
            onMemberLeft(package);
            break;
        case KXDATA_NT_TEAMMEMBEROFFLINE:
            if (TeamInfo* const member = team::find(package.popU32())) member->online = false;
            break;
        case KXDATA_NT_TEAMOFFLINE:
            onOfflineRoster(package);
            break;
        case kTeamRoster:
            onRoster(package);
            break;
    }
    changed_();
}

// ---- Questions ----

/// The leader's name stands in the text.
void TeamMessages::onSummons(NetDataPackage& package) {
    if (package.popAnByte() != 0) return;
    std::string question;
    u16 mapId = 0;
    readFields(&package, question, mapId);
    if (package.failed()) return;
    const auto follow = [mapId] {
        GameWorld* const world = running::world();
        KXSenderHandler::isAgreeSummon(world && !world->isNeedSliceDownLoadRes(store().getResourceLv(mapId)));
    };
    summons_.ask({.text = Text(question),
                  .yes = follow,
                  .no = [] { KXSenderHandler::isAgreeSummon(false); },
                  .color = kWarningRed,
                  .priority = kTeamDialogPriority});
}

void TeamMessages::askToLeave() {
    YQPopComponent* const dialog = leaving_.ask({.text = kReallyLeaveTeam,
                                                 .yes = KXSenderHandler::quitTeam,
                                                 .color = kWarningRed,
                                                 .priority = kTeamDialogPriority,
                                                 .event = kLeaveTeamEvent});
    if (dialog) dialog->setTouchUnable();
}
