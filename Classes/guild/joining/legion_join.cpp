/*
 * Shows one guild and sends an application to it. Opening the panel asks for the guild's details,
 * and an accepted application is reported to the player and to the list that was set as listener,
 * so that its row changes as well.
 */
#include "Classes/guild/joining/legion_join.h"

#include "Classes/guild/joining/legion_table.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/ui/panel/close_child.h"
#include "Classes/ui/text/combox_text_input_area.h"

namespace {

const PanelLayout kGuildJoinLayout{"juntuan/ui_juntuan3.gui.xml", {"nrk", "sqjr", "close"}};
constexpr TextId kHasApplied{24, 110};

}  // namespace

bool LegionJoin::init() {
    if (!open(kGuildJoinLayout)) return false;
    onTap({{"sqjr", &LegionJoin::Join},
           {"close", [this] { CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true); }}});
    onReply({{LLookResponse::kCode}, {LJoinResponse::kCode, &LegionJoin::HandleJoin}});
    ui["srwz"].hide().disable();
    Widget(addTextArea(ui["nrk"], kWarningRed, /*top=*/40)).disable();
    Details();
    return true;
}

void LegionJoin::setChangStateListener(const LegionTable* list) {
    list_ = list ? list->link() : WeakLink<MenuController>();
}

void LegionJoin::Details() const { LLookRequest(legionId_).send(); }

void LegionJoin::Join() {
    requestQuietly(LJoinResponse::kCode, [this] { LJoinRequest(legionId_).send(); });
}

void LegionJoin::HandleJoin() const {
    warn(kHasApplied);
    // The cast holds because setChangStateListener stores nothing but the link of a LegionTable.
    // Once that list is gone the link gives null and just the message remains.
    if (const auto* const list = static_cast<LegionTable*>(list_.get()))
        list->changeStatus(legionId_, /*applied=*/true);
}
