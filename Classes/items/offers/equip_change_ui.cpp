/*
 * Builds a panel from the equipment-change notice in the store, one slot for each item, and turns
 * its button into a walk to the auction house. The tap only asks the server for the way; the hero
 * sets off when the reply brings a map and a tile, and the panel closes then.
 */
#include "Classes/items/offers/equip_change_ui.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/equip_change_notify.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"

namespace {

const PanelLayout kAuctionGuideLayout{"paimai/paimai_yindao.gui.xml", {"1", "but1", "close"}};
enum AuctionGuideCode : u16 { kAskWayToAuction = 0x2819, kWayToAuction = 0x2820 };

const PanelOpener kAuctionGuideOpener{"EquipChangeUi", [](const OpenerArgs&) { return EquipChangeUi::create(); }};

}  // namespace

bool EquipChangeUi::init() {
    const EquipChangeNotify* const notice = store().getEquipChangeNotifyData();
    if (!notice || !open(kAuctionGuideLayout)) return false;
    for (int number = 1; const EquipChangeNotify::EquipInfo& equip : notice->equips) {
        const Widget canvas = ui.at("", number++);
        // It brings the game's own frame, and that one's size.
        ItemShow* const slot = ItemShow::node(-1, /*atlasFrame=*/true, canvas.size(), /*fileIcons=*/true, {}, "", -1,
                                              /*frameStyle=*/true);
        slot->updateItem(static_cast<s16>(equip.icon), 0, static_cast<s8>(equip.quality), 0, 0);
        slot->setOnTap(nullptr);
        // The canvas takes the tap, since the slot was given no action. The id is copied, so that
        // a later tap doesn't depend on the notice still being in the store.
        canvas.add(slot).onTap([this, id = static_cast<int>(equip.itemId)] { showAbove(ItemDetail::vipNode(id)); });
    }
    onTap({{"but1", &EquipChangeUi::askTheWay}});
    onReply({{kWayToAuction, &EquipChangeUi::onWay}});
    return true;
}

void EquipChangeUi::askTheWay() {
    Request way(kAskWayToAuction);
    // The function holds the local request by reference, so it has to run before askTheWay()
    // returns.
    request(kWayToAuction, [&way] { KXSenderHandler::sendMessage(&way); });
}

void EquipChangeUi::onWay(NetDataPackage* reply) {
    u32 mapId = 0;
    u8 tileX = 0, tileY = 0;
    // The fields are read in the order of the message: a u32, then two bytes.
    readFields(reply, mapId, tileX, tileY);
    if (running::world() && !reply->failed())
        running::world()->setAutoRun(static_cast<u16>(mapId), tileX, tileY, 0, "", 0);
    // A failed reply closes the panel too, only without the walk.
    setClosed();
}
