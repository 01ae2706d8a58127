/*
 * Keeps the waiting offers in the player store and lets one HUD button show whether there are any.
 * Offers enter through add and leave when they are taken up together, answered elsewhere or timed
 * out. Changes end in refresh, except in forgetThoseOf, which is static and has no HUD at hand.
 */
#include "Classes/hud/parts/team_invitations.h"

#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"

void TeamInvitations::add(int roleId, const ServerText& question, int seconds, bool invitation) {
    store().setTeamInvite(static_cast<u32>(roleId), question, static_cast<u32>(seconds),
                          invitation ? kTeamInvitation : kTeamApplication);
    refresh();
}

void TeamInvitations::forgetThoseOf(int roleId) {
    std::erase_if(store().teamInvites,
                  [=](const TeamInvite& each) { return each.inviterId == static_cast<u32>(roleId); });
}

void TeamInvitations::forgetAll() {
    store().teamInvites.clear();
    refresh();
}

void TeamInvitations::refresh() {
    KXSenderHandler::getTeamRequestNum();
    FunctionRows& rows = parts().rows;
    rows.setFunctionBtnVisible(rows.button(FunctionRows::kInvitation), !store().teamInvites.empty());
}

void TeamInvitations::checkTeamInvite() {
    constexpr int kRequestsPage = 1;
    // The list is emptied before refresh, so the button hides at once. Three waiting offers open
    // the team panel on its requests page, a single one is asked about directly, and none does
    // nothing.
    const std::vector<TeamInvite> waiting = std::exchange(store().teamInvites, {});
    refresh();
    if (waiting.size() > 1)
        openPanel("TeamUI", {kRequestsPage});
    else if (waiting.size() == 1)
        ask(waiting.front());
}

void TeamInvitations::ask(const TeamInvite& invite) {
    const bool invited = invite.kind == kTeamInvitation;
    YQPopComponent* const dialog =
        askPlayer({.text = markup(invite.question),
                   .named = {invited ? "invite_ok" : "add_ok", invited ? "invite_no" : "add_no",
                             /*ofHud=*/true},
                   .priority = 2,
                   .event = DialogEvent::TeamOffer,
                   .about = invite.inviterId,
                   .lasts = Lifetime::Login});
    if (dialog) dialog->setTouchUnable();
}

/// One goes with each frame.
void TeamInvitations::checkTeamInviteState() {
    std::vector<TeamInvite>& waiting = store().teamInvites;
    // The offers share one timer. Once it has run out, each call drops the first of the list, so
    // two offers take two frames.
    if (waiting.empty() || store().teamInviteTime.secondsLeft() > 0) return;
    waiting.erase(waiting.begin());
    refresh();
}
