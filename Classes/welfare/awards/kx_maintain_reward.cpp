/*
 * Lists the waiting compensations as icons and opens the details of one on a tap. init asks the
 * server for the list, and updatePanel rebuilds the icons and arrows from the reply. A claim in
 * the details panel comes back through refreshAfterClaim, which sets claimed_ and asks again. An
 * empty reply lowers the store's flag, refreshes the hub and closes the panel.
 */
#include "Classes/welfare/awards/kx_maintain_reward.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/awards/kx_maintain_tanchu_ui.h"
#include "Classes/welfare/kx_welfare.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/red_points.h"
#include "Classes/world/world_messages.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kCompensationsLayout{"pelk_whbc/ui_weihubuchang.gui.xml",
                                       {"huadong", "icon", "left", "right", "close"}};
const PanelOpener kCompensationsOpener{"KXMaintainReward", [](const OpenerArgs&) { return KXMaintainReward::node(); }};

constexpr u16 kCompensationList = 0x3C13;
constexpr int kIconsInLine = 3, kIconsOnPage = 6;

void onCompensationFlag(GameWorld&, NetDataPackage& package) {
    const bool waits = package.popAnByte() == 1;
    if (!package.failed()) store().maintainRewardFlag = waits;
}

const WorldMessages kCompensationMessages{{0x3C11, onCompensationFlag}};

}  // namespace

KXMaintainReward* KXMaintainReward::node() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new KXMaintainReward);
}

bool KXMaintainReward::init() {
    RedPoints::funcRedClicked(KXWelfare::kCompensation);
    // The scroll node is tested once here, because the methods below use it without a test.
    if (!openWindow(kCompensationsLayout) || !ui["huadong"].scrollNode()) return false;
    welfareLooks::scrollByPages(ui["huadong"]);
    ui["huadong"].scrollNode()->setCompleteFunc(this, &KXMaintainReward::refreshPanel);
    onTap({
        {"left", [this] { welfareLooks::turnPage(ui["huadong"], /*forward=*/false); }},
        {"right", [this] { welfareLooks::turnPage(ui["huadong"], /*forward=*/true); }},
    });
    onReply({{kCompensationList, &KXMaintainReward::updatePanel}});
    request(kCompensationList, KXSenderHandler::reqGetMaintainRewardInfo);
    // Before the reply entryCount_ is 0, and (0 - 1) / 6 truncates to 0, so both arrows start
    // hidden on page 0.
    refreshPanel();
    return true;
}

void KXMaintainReward::refreshAfterClaim() {
    claimed_ = true;
    request(kCompensationList, KXSenderHandler::reqGetMaintainRewardInfo);
}

void KXMaintainReward::updatePanel(NetDataPackage* package) {
    std::vector<IconInfo> entries;
    readList<u16>(package, entries);
    // Leaving before the exchange keeps the old icons, and keeps claimed_ for the next reply.
    if (package->failed()) return;
    if (std::exchange(claimed_, false)) welfareLooks::playClaimFlash(this);

    const Widget list = ui["huadong"];
    // Read before the refill, so that the player keeps his place in the list.
    const float scrolled = list.scrollNode()->getWindowRect().x;
    entryCount_ = 0;
    fillRows(list, ui["icon"], entries,
             [this](Widget icon, const IconInfo& entry) { fillIcon(icon, entry, entryCount_++); });
    welfareLooks::fillUpPages(list, entryCount_, kIconsOnPage);
    list.scrollTo(scrolled, 0);
    refreshPanel();
    if (!entries.empty()) return;
    // The flag must go down first, since refresh builds the hub's buttons from it.
    store().maintainRewardFlag = false;
    KXWelfare::refresh();
    setClosedEvent();
}

void KXMaintainReward::fillIcon(Widget icon, const IconInfo& entry, int index) {
    const auto [width, height] = Widget(ui["huadong"].scrollNode()).size();  // of a page
    // Index 10 lands on page 10 / 6 = 1, in column 10 % 3 = 1, and 10 % 6 = 4 puts it in the
    // second line.
    const int page = index / kIconsOnPage, column = index % kIconsInLine;
    const float margin = icon.size().height / 4 - 10;
    icon.moveTo(width * static_cast<float>(page) + width / kIconsInLine * static_cast<float>(column),
                index % kIconsOnPage < kIconsInLine ? margin : height - icon.size().height - margin);
    icon["txt0"].setText(entry.name);
    icon["hongdian0"].show();
    // The entry is captured by value, as the list it comes from ends with updatePanel.
    icon["but0"].onTap([this, entry] { showAbove(KXMaintainTanchuUI::node(entry)); });
}

void KXMaintainReward::refreshPanel(engine::Node*) {
    const int page = ui["huadong"].scrollNode()->getPageIndex(/*axis=*/1);
    ui["left"].show(page > 0);
    // Seven entries give (7 - 1) / 6 = 1, so the arrow shows on page 0; six give 0 and hide it.
    ui["right"].show(page < (entryCount_ - 1) / kIconsOnPage);
}
