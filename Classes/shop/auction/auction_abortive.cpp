/*
 * Shows a window for one unsold auction entry: init() builds it and starts the countdown, and
 * updateUI() fills in the name and the item afterwards. It closes when the countdown runs out, or
 * earlier by the button that leads to the mail.
 */
#include "Classes/shop/auction/auction_abortive.h"

#include "Classes/items/item_slots.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kUnsoldLayout{"pelk_zdjingjia/ui_liupai_tankuang.gui.xml",
                                {"neirong", "item0", "gb_tishi", "lingqu", "close"}};
constexpr TextId kClosesInSeconds{0, 242};
constexpr TextId kFoundNoBuyer{1, 263};
constexpr int kUnsoldNoticeSeconds = 10;

}  // namespace

bool AuctionAbortive::init() {
    if (!openWindow(kUnsoldLayout)) return false;
    onTap({{"lingqu", [this] {
                setClosed(true);
                openPanel("KXMailUI", {1});
            }}});
    ui["gb_tishi"].countDown(
        CoolDown(kUnsoldNoticeSeconds), [this] { setClosedEvent(); }, [](int left) { return kClosesInSeconds(left); });
    return true;
}

void AuctionAbortive::updateUI(const AbortiveAuction& unsold) {
    ui["neirong"].setRichText(itemName(unsold.name, unsold.quality) + coloured(kFoundNoBuyer, kLeafGreen),
                              {.size = 23});
    // Without items the message still stands, just with no item beside it.
    if (unsold.items.empty()) return;
    // The window has a single slot, so further items aren't shown.
    const AbortiveItem& item = unsold.items.front();
    showReward(ui["item0"], {item.uid, static_cast<int>(item.itemId), static_cast<int>(item.count), item.quality});
}
