/*
 * Shows the ranking in pages, in one of two modes that a switch selects. mode_ belongs to the rows
 * on display and askedMode_ to the request under way; onPage makes them equal when the answer can
 * be read, and keepMode when none comes. The object must outlive its callbacks, which hold a bare
 * pointer to it.
 */
#include "Classes/guild/window/vitality_ranking.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/controls.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr u16 kVitalityPage = 0x387A;

void createLegionVitalityRankItem(Widget row, const sLegionVitalityRankItem& entry) {
    // The index counts from 0, so the first entry shows 1.
    row["paihang101"].setText(entry.rankIndex + 1);
    for (int number = 102; const std::string& text : entry.texts) row.at("paihang", number++).setText(text);
    row["paihang105"].setText(entry.vitality);
    row["fangshoutubiao"].show(entry.side == entry.kDefends);
    row["gongjitubiao"].show(entry.side == entry.kAttacks);
}

void askForVitality(u8 mode, int page) {
    KXSenderHandler::reqLegionVitalityRank(mode, static_cast<u16>(page), sLegionVitalityRank::kPageSize);
}

}  // namespace

void VitalityRanking::attach(Widget ui, Requests& requests) {
    ui_ = ui;
    requests_ = &requests;
    // mode_ is read at the time of the request, so turning pages stays in the mode that shows.
    pages_.attach(ui["gundong101"], requests, kVitalityPage, [this](int page) { askForVitality(mode_, page); });
    requests.listen(kVitalityPage, std::bind_front(&VitalityRanking::onPage, this));
    ui["huoyuedi1"].hide();
    ui["huoyuepaihang"].onTap([this] { open(); });
    withoutPressEffect(ui["paimchakan"]).onTap([this] { ask(ui_["paimchakan"].isChecked()); });
    ui["guanbi1011"].onTap([ui] { ui["huoyuedi1"].hide(); });
}

void VitalityRanking::open() {
    // The overlay appears only in onPage, when it has rows to show.
    opening_ = true;
    ask(0);
}

/// The switch rests until the answer, and then says what the list shows.
void VitalityRanking::ask(u8 mode) {
    const auto send = [mode] { askForVitality(mode, 1); };
    if (!requests_->requestQuietly(kVitalityPage, send, [this] { keepMode(); })) return showMode();
    askedMode_ = mode;
    ui_["paimchakan"].disable();
}

void VitalityRanking::keepMode() {
    // If mode 1 was asked for in vain while 0 shows, the next turned page must not be taken for
    // mode 1.
    askedMode_ = mode_;
    showMode();
    pages_.giveBack();
}

void VitalityRanking::showMode() const { ui_["paimchakan"].check(mode_ != 0).enable(); }

void VitalityRanking::onPage(NetDataPackage* package) {
    sLegionVitalityRank rank;
    rank.read(package);
    if (package->failed()) return keepMode();
    mode_ = askedMode_;
    showMode();
    updateLegionVitalityRank(rank);
    if (std::exchange(opening_, false)) ui_["huoyuedi1"].show();
}

void VitalityRanking::updateLegionVitalityRank(const sLegionVitalityRank& rank) {
    ui_["zmming1"].setText(rank.title);
    ui_["zmhuoyue1"].setText(rank.figures[0]);
    ui_["zmhuoyue111"].setText(rank.figures[1]);
    pages_.show(rank.page, rank.pageCount, ui_["diaoyong101"], rank.rows, createLegionVitalityRankItem,
                {.gap = {0, 10}});
}
