// The inbox after a take or a delete, and the list of foes, beside plain copies of as many rows.

#include "Classes/social/friends/foe_list_ui.h"
#include "Classes/social/mail/mail_list_ui.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"

namespace {

// The bare copies go to the surface of the same panel that the redraw works on, and there are as
// many of them as the list has rows.
template <class Work>
Comparison besideCopies(Work redraw, const PanelCore& panel, const char* row, int count) {
    return compareWork(20, 1, redraw,
                       [&] { KXUIEditDecode::getInstance()->copyWithSurfaceMulti(panel.getSurface(), row, count); });
}

// Builds the whole list on every call, so the measured redraw includes making the mails. The list
// owns each mail through its unique_ptr; the reference only fills it in.
void showMails(MailListUI& inbox, int count) {
    MailListReponse list;
    for (int i = 0; i < count; ++i) {
        YQ_MAIL_ITEM& mail = *list.items.emplace_back(std::make_unique<YQ_MAIL_ITEM>());
        mail.mailId = static_cast<u64>(i);
        mail.caption = "Letter " + std::to_string(i);
    }
    inbox.setMailList(list);
}

Figures measureSocialLists() {
    Figures figures;
    const engine::Ref<MailListUI> inbox = MailListUI::node();
    // Two lengths show how the cost grows with the rows. The figures are named mails_25 and
    // mails_300.
    for (const int count : {25, 300})
        besideCopies([&] { showMails(*inbox, count); }, *inbox, "xinjian", count)
            .addTo(figures, "mails_" + std::to_string(count));
    const engine::Ref<FoeListUI> panel = FoeListUI::node();
    std::vector<ROLE_INFO> foes(100);
    // The elements of a vector lie side by side, so the difference of addresses is the index: the
    // names run from "Foe 0" to "Foe 99".
    for (ROLE_INFO& foe : foes) foe.name = "Foe " + std::to_string(&foe - foes.data());
    besideCopies([&] { panel->copyList(foes); }, *panel, "chourenflist", 100).addTo(figures, "foes_100");
    return figures;
}

const MeasuredGame kMeasuredSocialLists("socialListsAreRedrawn", measureSocialLists);

}  // namespace
