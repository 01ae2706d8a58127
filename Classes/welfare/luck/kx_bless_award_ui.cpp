/*
 * Lists the blessing awards that can be claimed, each with its own button. init asks for the list,
 * and updateUI keeps the reply in info_ and builds the rows. A claim is sent by award id, and its
 * confirmation removes that award from info_ and rebuilds the rows, without another request for
 * the list.
 */
#include "Classes/welfare/luck/kx_bless_award_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/kx_welfare.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/red_points.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kBlessListLayout{"pelk_zhufu/ui_jiangli.gui.xml", {"c", "jiangli", "tishi_ban", "close"}};
const PanelOpener kBlessListOpener{"KXBlessAwardUI", [](const OpenerArgs&) { return KXBlessAwardUI::create(); }};

enum BlessListCode : u16 { kBlessAwards = 0x5331, kBlessAwardTaken = 0x5333 };
constexpr TextId kBlessAwardIsYours{1, 259};

}  // namespace

bool KXBlessAwardUI::init() {
    RedPoints::funcRedClicked(KXWelfare::kBlessings);
    if (!openWindow(kBlessListLayout)) return false;
    if (KXUIScrollNode* const list = ui["c"].enable().scrollVertically().showSideBar(false).bounce(true).scrollNode())
        list->setMoveThreshold(5);
    // Read into a local, so that a package that fails leaves the rows as they were.
    const auto onList = [this](NetDataPackage* package) {
        BlessAwardInfo info;
        info.read(package);
        if (!package->failed()) updateUI(std::move(info));
    };
    onReply({{kBlessAwards, onList}, {kBlessAwardTaken, &KXBlessAwardUI::onClaimed}});
    request(kBlessAwards, KXSenderHandler::getBlessAwardInfo);
    return true;
}

void KXBlessAwardUI::updateUI(BlessAwardInfo info) {
    info_ = std::move(info);
    ui["tishi_ban"].show(info_.items.empty());
    reSortItems();
}

void KXBlessAwardUI::reSortItems() {
    fillRows(ui["c"], ui["jiangli"], info_.items, [](Widget row, const YQ_BLESSAWARD_ITEM& award) {
        row["wz"].setText(award.text);
        // The id is copied into the tap, because info_.items changes with each claim.
        row["lingqu"].onTap([id = award.awardId] { KXSenderHandler::getBlessAward(id); });
    });
}

void KXBlessAwardUI::onClaimed(NetDataPackage* package) {
    warn(kBlessAwardIsYours);
    // The capture pops the id once, before the awards are compared; popping inside the body would
    // read on for each award.
    std::erase_if(info_.items,
                  [id = package->popU64()](const YQ_BLESSAWARD_ITEM& award) { return award.awardId == id; });
    reSortItems();
}
