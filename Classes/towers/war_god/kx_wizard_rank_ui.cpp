/*
 * Fetches the ranking one page at a time. The pager calls back with a page number, which is
 * remembered and sent; the reply carries the page count, the rows and then the player's own
 * record. showRankList reads all of that before it touches the panel.
 */
#include "Classes/towers/war_god/kx_wizard_rank_ui.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/towers/war_god/wizard_progress.h"

namespace {

const PanelLayout kWizardRankLayout{"pelk_pata/ui_wushentapaihang.gui.xml", {"huadongdi1", "paiming20", "paim2"}};
constexpr u16 kWizardRankPage = 0x4D17;
constexpr towers::Number kFloorsThatCount{{35, 18}};

void showRanked(Widget row, const Wizard_RankInfo& entry) {
    row["1"].setText(entry.rank);
    row["2"].setText(entry.name);
    row["3"].setText(entry.value);
    row["4"].setText(entry.floor());
    row["5"].setText(entry.finalWinTimes());
}

}  // namespace

void Wizard_RankInfo::read(NetDataPackage* package) {
    // The order is that of the package, not of the members' use; changing it would misread the
    // fields that follow.
    readFields(package, roleId, rank, floorIndex, experience, value, name, victories);
}

int Wizard_RankInfo::floor() const { return WizardProgress::floorAfter(floorIndex); }

// Floors count up to a limit, victories without one. With a limit of 20, a floorIndex of 25 and 6
// victories give 26.
int Wizard_RankInfo::finalWinTimes() const { return std::min<int>(floorIndex, kFloorsThatCount()) + victories; }

bool KXWizardRankUI::init() {
    if (!openWindow(kWizardRankLayout)) return false;
    // This row is the template that the pager fills for each entry, so it is not shown itself.
    ui["paiming20"].hide();
    onTap({{"guanbi1", &Panel::setClosedEvent}});
    onReply({{kWizardRankPage, &KXWizardRankUI::showRankList}});
    pages_.attach(ui["huadongdi1"], requests, kWizardRankPage, [this](int page) {
        // Noted before sending, because showRankList needs it to place the reply.
        requestedPage_ = page;
        KXSenderHandler::reqGetWizardRankInfo(static_cast<u8>(page));
    });
    pages_.fetch(1);
    return true;
}

void KXWizardRankUI::showRankList(NetDataPackage* package) {
    const int pageCount = package->popAnByte();
    std::vector<Wizard_RankInfo> rows;
    readList<u8>(package, rows);
    Wizard_RankInfo own;
    own.read(package);
    // A package that was cut short leaves the former page and place as they were.
    if (package->failed()) return;

    ui["paim2"].setText(own.rank);
    ui["dangqianceng2"].setText(own.floor());
    ui["shenglishu2"].setText(own.finalWinTimes());
    pages_.show(requestedPage_, pageCount, ui["paiming20"], rows, showRanked, {.origin = {6, 1}});
}
