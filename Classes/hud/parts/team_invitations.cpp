#include "Classes/hud/parts/team_invitations.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"

void TeamInvitations::add(int roleId, const std::string& question, int seconds, bool invitation) {
    ++teamState_;
    teamInviteTip_ = {roleId, invitation, question, static_cast<double>(seconds)};
    refresh();
}

void TeamInvitations::setTeamState(int count) { teamState_ = std::max(count, 0); }

void TeamInvitations::refresh() {
    KXSenderHandler::getTeamRequestNum();
    if (teamState_ == 0) teamInviteTip_ = {};
    FunctionRows& rows = parts().rows;
    rows.setFunctionBtnVisible(rows.button(FunctionRows::kInvitation), teamState_ > 0);
}

void TeamInvitations::checkTeamInvite() {
    constexpr int kRequestsPage = 1;
    const TeamInviteTip tip = teamInviteTip_;
    const int count = std::exchange(teamState_, 0);
    refresh();
    if (count > 1) openPanel("TeamUI", {kRequestsPage});
    if (count == 1) ask(tip);
}

void TeamInvitations::ask(const TeamInviteTip& tip) {
    GameScene* const scene = GameScene::getInstance();
    if (!scene) return;
    void* const roleId = reinterpret_cast<void*>(static_cast<std::intptr_t>(tip.inviteId));
    YQPopComponent* const dialog = scene->getPopUpNode()->createPopUpUI(
        tip.invitation ? "invite_ok" : "add_ok", tip.invitation ? "invite_no" : "add_no", Text(tip.inviteText), &hud_,
        /*priority=*/2, /*event=*/1, roleId, roleId, /*blackScreen=*/false, kWarningRed, "", /*finger=*/false);
    if (dialog) dialog->setTouchUnable();
}

void TeamInvitations::checkTeamInviteState(float dt) {
    if (teamState_ == 0) return;
    teamInviteTip_.leftTime -= dt;
    if (teamInviteTip_.leftTime > 0) return;
    --teamState_;
    refresh();
}
