// The inbox after a take or a delete, and the list of foes, beside plain copies of as many rows.

#include "Classes/social/friends/foe_list_ui.h"
#include "Classes/social/mail/mail_list_ui.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"

namespace {

template <class Work>
double fastestRedraw(Work work) {
    double fastest = 1e9;
    for (int i = 0; i < 20; ++i) {
        const engine::AutoreleasePool pool;
        const auto start = std::chrono::steady_clock::now();
        work();
        fastest = std::min(fastest,
                           std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    return fastest;
}

double copiesOfRow(const PanelCore& panel, const char* row, int count) {
    return fastestRedraw([&] { KXUIEditDecode::getInstance()->copyWithSurfaceMulti(panel.getSurface(), row, count); });
}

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
    for (const int count : {25, 300}) {
        figures["mails_" + std::to_string(count) + "_ms"] = fastestRedraw([&] { showMails(*inbox, count); });
        figures["copies_" + std::to_string(count) + "_ms"] = copiesOfRow(*inbox, "xinjian", count);
    }
    const engine::Ref<FoeListUI> panel = FoeListUI::node();
    std::vector<ROLE_INFO> foes(100);
    for (ROLE_INFO& foe : foes) foe.name = "Foe " + std::to_string(&foe - foes.data());
    figures["foes_100_ms"] = fastestRedraw([&] { panel->copyList(foes); });
    figures["foe_copies_100_ms"] = copiesOfRow(*panel, "chourenflist", 100);
    return figures;
}

const MeasuredGame<measureSocialLists> kMeasuredSocialLists("social_lists");

void BM_SocialListsAreRedrawn(benchmark::State& state) { kMeasuredSocialLists.report(state); }
BENCHMARK(BM_SocialListsAreRedrawn)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
