/*
 * Shows the people who asked to join the guild and sends the player's answers. Opening the panel
 * asks for the list; its reply replaces applicants_, and the rows are rebuilt from that. Answering
 * one applicant drops him from applicants_ without waiting for the server, while answering all of
 * them leaves the rows alone until the reply, which asks for a fresh list.
 */
#include "Classes/guild/members/legion_check.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/legion_help.h"
#include "Classes/guild/members/l_check_setting.h"
#include "Classes/guild/members/legion_members.h"
#include "Classes/net/records/guild/member_requests.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/close_child.h"
#include "Classes/world/red_points.h"

namespace {

const PanelLayout kApplicantsLayout{"pelk_zongmen/ui_zongmen7-1.gui.xml",
                                    {"nrk", "nk", "qbtg", "qbjj", "sqsz", "close"}};
constexpr TextId kApplicantAdmitted{24, 108};

}  // namespace

bool LegionCheck::init() {
    RedPoints::funcRedClicked(kGuildApplicantsPoint);
    if (!open(kApplicantsLayout)) return false;
    onTap({{"close", &LegionCheck::close},
           {"qbtg", &LegionCheck::AllApprove},
           {"qbjj", &LegionCheck::AllRefuse},
           {"sqsz", [] { showPanel(LCheckSetting::create()); }}});
    onReply({{LCheckResponse::kCode, &LegionCheck::HandleCheckPage},
             {LJoinApproveResponse::kCode, &LegionCheck::HandleApprove, &LegionCheck::CheckPage},
             {LJoinAllApproveResponse::kCode, &HandleAll},
             {LJoinAllRefuseResponse::kCode, &HandleAll}});
    ui["nk"].hide();
    ui["nrk"].scrollVertically();
    CheckPage();
    return true;
}

void LegionCheck::close() {
    // Those just admitted may belong on the owner's page now, so it is asked for anew before this
    // child is removed.
    if (owner_) owner_->refresh();
    CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true);
}

void LegionCheck::CheckPage() { LCheckRequest().send(); }

void LegionCheck::HandleCheckPage(NetDataPackage* package) {
    const auto& reply = readLegionReply<LCheckResponse>(package);
    if (package->failed()) return;
    // Replaced only after the reply was read without failure, so a broken one leaves the old rows
    // and their buttons in place.
    applicants_ = reply.body.applicants;
    GetPageNode();
}

void LegionCheck::GetPageNode() {
    fillRows(ui["nrk"], ui["nk"], applicants_, std::bind_front(&LegionCheck::CreateLegionItem, this));
}

void LegionCheck::CreateLegionItem(Widget row, const ME& applicant) {
    const int colour = applicant.online ? kParchment : kGuildGrey;
    row["1"].setText(applicant.name).setColor(colour);
    row["2"].setText(applicant.level).setColor(colour);
    row["3"].setText(applicant.column4Value).setColor(colour);
    withoutPressEffect(row["xuanzhong"]);
    // The id is copied: the answer erases the applicant from applicants_, so a reference to the
    // record wouldn't last.
    row["tg"].show().enable().onTap([this, id = applicant.id] { Approve(id); });
    row["jj"].show().enable().onTap([this, id = applicant.id] { refuse(id); });
}

void LegionCheck::decide(u32 roleId, bool approve) {
    LJoinApproveRequest(roleId, approve).send();
    std::erase_if(applicants_, [roleId](const ME& applicant) { return applicant.id == roleId; });
    GetPageNode();
}

void LegionCheck::AllApprove() {
    requestQuietly(LJoinAllApproveResponse::kCode, [] { LJoinAllApproveRequest().send(); });
}

void LegionCheck::AllRefuse() {
    requestQuietly(LJoinAllRefuseResponse::kCode, [] { LJoinAllRefuseRequest().send(); });
}

void LegionCheck::HandleApprove(NetDataPackage* package) {
    // decide has already taken the row away, so success needs a message and no new list.
    if (readLegionReply<LJoinApproveResponse>(package).body) warn(kApplicantAdmitted);
}

// Serves both replies, as only their message is used. Nobody was erased when the request went out,
// hence the new list.
void LegionCheck::HandleAll(NetDataPackage* package) {
    warn(markup(readLegionReply<LJoinAllApproveResponse>(package).GetMsg()));
    CheckPage();
}
