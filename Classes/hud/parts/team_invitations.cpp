#include "Classes/hud/parts/team_invitations.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/store/team_notice.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"

void TeamInvitations::add(int roleId, const ServerText& question, int seconds, bool invitation) {
    ++store().teamState;
    teamNoticeKind = invitation ? kTeamInvitation : kTeamApplication;
    store().setTeamInvite(static_cast<u32>(roleId), question, static_cast<u32>(seconds), teamNoticeKind);
    refresh();
}

void TeamInvitations::forgetQuestionOf(int roleId) {
    TeamInvite* const latest = store().teamInvite.get();
    if (latest && latest->inviterId == static_cast<u32>(roleId)) latest->inviterId = 0;
}

int TeamInvitations::getTeamState() { return store().teamState; }
void TeamInvitations::setTeamState(int count) { store().teamState = std::max(count, 0); }

void TeamInvitations::refresh() {
    KXSenderHandler::getTeamRequestNum();
    if (store().teamState == 0) store().teamInvite.reset();
    FunctionRows& rows = parts().rows;
    rows.setFunctionBtnVisible(rows.button(FunctionRows::kInvitation), store().teamState > 0);
}

void TeamInvitations::checkTeamInvite() {
    constexpr int kRequestsPage = 1;
    const std::unique_ptr<TeamInvite> latest = std::move(store().teamInvite);
    const int count = std::exchange(store().teamState, 0);
    refresh();
    const bool answered = latest && latest->inviterId == 0;  // an older one waits in the team window
    if (count > 1 || answered)
        openPanel("TeamUI", {kRequestsPage});
    else if (count == 1 && latest)
        ask(*latest);
}

void TeamInvitations::ask(const TeamInvite& invite) {
    GameScene* const scene = GameScene::getInstance();
    if (!scene) return;
    void* const roleId = reinterpret_cast<void*>(std::uintptr_t{invite.inviterId});
    const bool invited = invite.kind == kTeamInvitation;
    YQPopComponent* const dialog = scene->getPopUpNode()->createPopUpUI(
        invited ? "invite_ok" : "add_ok", invited ? "invite_no" : "add_no", markup(invite.question), &hud_,
        /*priority=*/2, DialogEvent::TeamOffer, roleId, roleId, /*blackScreen=*/false, kWarningRed, "",
        /*finger=*/false);
    if (dialog) dialog->setTouchUnable();
}

void TeamInvitations::checkTeamInviteState(float dt) {
    if (store().teamState == 0) return;
    if (store().teamInvite && (store().teamInvite->secondsLeft -= dt) > 0) return;
    --store().teamState;
    refresh();
}
