/*
 * Takes a player's name from an input field and asks the server to invite him. The answer shows a
 * notice and closes the panel if this panel had asked.
 */
#include "Classes/guild/members/legion_add_member.h"

#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/ui/panel/close_child.h"
#include "Classes/ui/text/text_input_ui.h"

namespace {

const PanelLayout kInvitationLayout{"pelk_zongmen/ui_zongmen10-1.gui.xml", {"nrk", "yq", "close"}};
constexpr TextId kInvitationSent{24, 107};
constexpr TextId kNameOfAPlayer{0, 10041};

}  // namespace

bool LegionAddMember::init() {
    if (!open(kInvitationLayout)) return false;
    onTap({{"yq", &LegionAddMember::Invent}, {"close", &LegionAddMember::close}});
    onReply({{LInviteJoinResponse::kCode, &LegionAddMember::HandleInvent}});
    name_ = addNameInput(ui["nrk"], kParchment, kNameOfAPlayer.str());
    // The words in "name" act as a hint: they show only while the keyboard is closed and the field
    // is empty.
    keyboard_.watch(name_.get(), [this](bool open) { ui["name"].show(!open && name_->getString().empty()); });
    return true;
}

void LegionAddMember::Invent() {
    requestQuietly(LInviteJoinResponse::kCode, [this] { LInviteJoinRequest(name_->getString()).send(); });
}

// The notice appears for an invitation sent by an earlier panel too; only the closing depends on
// who asked.
void LegionAddMember::HandleInvent() {
    if (requests.answered()) close();  // not for a former panel's
    warn(kInvitationSent);
}

void LegionAddMember::close() { CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true); }
