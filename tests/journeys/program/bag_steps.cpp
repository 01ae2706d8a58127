// The bag's dialogs that only an item's detail opens, or nothing at all, and what its cells show.
#include <stdexcept>

#include "Classes/items/bag/packsack.h"
#include "Classes/items/item_show.h"
#include "Classes/items/offers/kx_drop_src.h"
#include "Classes/items/offers/kx_item_batch_sale.h"
#include "Classes/items/offers/kx_item_batch_use.h"
#include "Classes/net/records/items/equip_change_notify.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "tests/journeys/program/step.h"

namespace {

// The result is the bag's own item, not a copy. A missing name throws, so the step fails with that
// name in the message before a dialog is built.
PropItemDisplay& bagItemNamed(const Json::Value& args) {
    PropItemDisplay* const item = store().getPacksack()->getItemByItemName(args["item"].asString());
    if (!item) throw std::runtime_error("the bag has no " + args["item"].asString());
    return *item;
}

/// The names of the items that the newest grid draws, cell by cell, up to the last one.
const JourneyStep kBagCells{"bag_cells", [](const Json::Value&) {
                                const BagController& grid = *Packsack::getInstance()->getBagController();
                                // An array from the start, so a bag without items gives [] rather
                                // than null.
                                Json::Value names(Json::arrayValue);
                                // The grid ends at the first cell without an ItemShow. Empty cells
                                // are filled in when a later item comes: items in cells 0 and 3
                                // give two empty strings between them, while empty cells after the
                                // last item add nothing.
                                for (int cell = 0; grid.getItemShow(cell); ++cell) {
                                    if (grid.getItemShow(cell)->itemEmpty()) continue;
                                    while (static_cast<int>(names.size()) < cell) names.append("");
                                    // A cell that draws an item although the grid has none behind
                                    // it is told as "stale" instead of reading through a null.
                                    names.append(grid.getItemDisplay(cell) ? grid.getItemDisplay(cell)->name : "stale");
                                }
                                return names;
                            }};

const JourneyStep kBatchSale{"batch_sale", [](const Json::Value& args) {
                                 showPanel(KXItemBatchSale::createItemBatchSale(&bagItemNamed(args)));
                                 return Json::Value();
                             }};

const JourneyStep kBatchUse{"batch_use", [](const Json::Value& args) {
                                showPanel(KXItemBatchUse::createItemBatchUse(&bagItemNamed(args)));
                                return Json::Value();
                            }};

const JourneyStep kSpoilsHaveGrown{"spoils_have_grown", [](const Json::Value&) {
                                       // Sets the flag directly, with no message from the server.
                                       store().tempBagNew = true;
                                       return Json::Value();
                                   }};

const JourneyStep kSources{"sources", [](const Json::Value& args) {
                               // Values above 65535 lose their upper bits here: 65537 would become
                               // map 1.
                               const auto map = static_cast<u16>(args["map"].asUInt());
                               const auto x = static_cast<u16>(args["tile"][0].asUInt());
                               const auto y = static_cast<u16>(args["tile"][1].asUInt());
                               sItemDropSrc sources;
                               sources.fieldSrc = {{args["name"].asString(), map, x, y}};
                               // The second dungeon carries the map and tile of the arguments,
                               // like the field source above; the first has fixed numbers.
                               sources.dungeonSrc = {{1, "Dragon's Lair", 1, 1, 1, 99}, {2, "Boar Den", map, x, y, 1}};
                               showPanel(KXDropSrc::createDropSrc(bagItemNamed(args).getDetailInfo(), sources));
                               return Json::Value();
                           }};

const JourneyStep kAuctionNotice{
    "auction_notice", [](const Json::Value&) {
        // The store's Ref owns the new notice, and the assignment lets go of one from an earlier
        // call.
        store().equipChangeNotify = engine::Ref<EquipChangeNotify>::adopt(new EquipChangeNotify);
        store().equipChangeNotify->equips = {{1002, 2, "Sword", 3}, {1005, 5, "Armour", 4}};
        return Json::Value();
    }};

}  // namespace
