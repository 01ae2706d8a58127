/*
 * Shows spoils in one or two scrolling lists and claims them when the panel closes outside a
 * dungeon. Opened in a dungeon, it fills itself from the world's TempBag and splits the items by
 * their special flag; opened for an award, it starts empty and waits for updateBagAward. Each path
 * ends in updateBagLine, which sorts the items and lays them over the numbered pages. Lists from
 * the server pass through readSpoils first.
 */
#include "Classes/dungeons/inside/temp_bag_ui.h"

#include <algorithm>

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kOneListLayout{"pelk_duorenmj/ui_zhanlipin_1.gui.xml", {"scoll", "file1", "lingqu", "close"}};
const PanelLayout kTwoListsLayout{"pelk_duorenmj/ui_zhanlipin_2.gui.xml", {"scoll", "scoll1", "file1_1", "close"}};
const PanelOpener kSpoilsOpener{"TempBagUI", [](const OpenerArgs&) { return TempBagUI::node(/*awarded=*/false); }};

constexpr u16 kSpoilsListed = 0x43A0;
constexpr int kSpoilsPages = 4;
// The cells of a page skip number 4, so a page holds 8 items and the four pages 32. Items beyond
// these aren't shown.
constexpr int kCellsOfAPage[] = {0, 1, 2, 3, 5, 6, 7, 8};
constexpr float kSpoilsDragThreshold = 5;
constexpr const char* kFirstClaim = "zhanlipin";

}  // namespace

std::vector<DropItem> readSpoils(NetDataPackage* package, bool shortForm) {
    std::vector<DropItem> spoils;
    readList<u16>(package, spoils, [&](DropItem& item) {
        readFields(package, item.dropId, item.itemId, item.count, item.quality);
        // The short form has no such byte. Reading with the wrong form would shift all items after
        // the first.
        item.special = !shortForm && package->popAnByte() != 0;
    });
    return spoils;
}

TempBagUI* TempBagUI::node(bool awarded) {
    if (TempBagUI* const open = getInstance()) {
        if (!awarded) return open;
        // An awarded bag never reuses the open one, because awarded_ is const and init depends on
        // it.
        open->setClosed(true);
    }
    return initPanel(new TempBagUI(awarded));
}

bool TempBagUI::init() {
    std::vector<DropItem> own, shared;
    // For an award the world is left null on purpose: both lists stay empty and the cells are
    // cleared below.
    if (GameWorld* const world = awarded_ ? nullptr : running::world())
        for (const DropItem& item : world->part<TempBag>().items) (item.special ? shared : own).push_back(item);
    // A team gets the second list even while nothing shared has dropped.
    const bool twoLists = !awarded_ && (!shared.empty() || store().getIsInTeam());
    if (!open(twoLists ? kTwoListsLayout : kOneListLayout)) return false;
    setHoldsGame(awarded_);  // to close it is to claim them
    ui["lingqu"].hide();

    const auto claim = [this] {
        claimAndClose();
        hudTracker::ShowFingerAction();
    };
    onTap({{"close", &TempBagUI::claimAndClose}, {"lingqu", claim}});
    onReply({{kSpoilsListed, &TempBagUI::updateBag}});
    for (const char* const pane : {"scoll", "scoll1"}) {
        ui[pane].enable().scrollVertically().showSideBar(false).bounce(false);
        // The one-list layout doesn't list "scoll1" among its widgets, hence the test for a null
        // list.
        if (KXUIScrollNode* const list = ui[pane].scrollNode()) list->setMoveThreshold(kSpoilsDragThreshold);
    }
    updateBagLine(std::move(own), "");
    updateBagLine(std::move(shared), "_1");
    return true;
}

// The message is read in its long form, but everything goes into the first list, whatever its
// special flag.
void TempBagUI::updateBag(NetDataPackage* package) { updateBagLine(readSpoils(package), ""); }

void TempBagUI::updateBagAward(NetDataPackage* package) {
    ui["lingqu"].show();
    ui.hideAll({"txt8", "txt9"});
    updateBag(package);
    // The finger points at the button only the first time; the action is saved right after, so
    // later awards return here.
    if (GameWorld::loadFirstAction(kFirstClaim)) return;
    ui["lingqu"].showFinger();
    GameWorld::saveFirstAction(kFirstClaim, true);
}

void TempBagUI::updateBagLine(std::vector<DropItem> spoils, const char* suffix) const {
    // Stable, so that items of equal quality keep the order they came in.
    std::ranges::stable_sort(spoils, std::greater(), &DropItem::quality);
    std::size_t index = 0;
    for (int number = 1; number <= kSpoilsPages; ++number) {
        const Widget page = ui["file" + std::to_string(number) + suffix];
        for (const int cellNumber : kCellsOfAPage) {
            const Widget cell = page.at("item", cellNumber).show();
            // Leftover cells are emptied, not skipped, since an earlier list may have filled them.
            // Ten items fill page 1 and cells 0 and 1 of page 2; the rest is cleared.
            if (index >= spoils.size()) {
                cell.clear();
                continue;
            }
            const DropItem& item = spoils[index++];
            showReward(cell, {item.dropId, static_cast<int>(item.itemId), item.count, item.quality});
        }
    }
}

void TempBagUI::claimAndClose() {
    // On a dungeon map the bag just closes; the claim is sent only once he is outside.
    if (!worldTools::isDungeonMap()) KXSenderHandler::getDungeonTempAward();
    setClosed();
}
