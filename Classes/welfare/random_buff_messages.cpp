// What the server says about the slot machine of buffs.
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/random_buff_hooks.h"
#include "Classes/world/world_messages.h"

namespace {

void onRandomBuffOffered(GameWorld&, NetDataPackage& package) {
    if (refused(&package)) return;
    sRandomBuffData offer;
    readFields(&package, offer.buffType, offer.buffTime, offer.desc1, offer.desc2, offer.costItemCount, offer.showCost,
               offer.costMoney, offer.desc3);
    readList<u16>(&package, offer.typeIds);
    readList<u16>(&package, offer.timeIds);
    // A message that is refused or cut short ends before the store is touched, so the former offer
    // stays and no panel opens.
    if (package.failed()) return;
    // The offer is stored before the panel opens, so whatever the opening reads from the store is
    // already this one.
    store().randomBuff = std::move(offer);
    openPanel("KXRandomBuff", {false}, /*closeCurrent=*/true);
}

void onRandomBuffClosed(GameWorld&, NetDataPackage& package) {
    if (!refused(&package)) closeRandomBuff();
}

void onBuffListGlow(GameWorld&, NetDataPackage& package) {
    // 0 turns the effect off, and each other value of the byte turns it on.
    if (!refused(&package)) hudPortrait::updateBuffListEffect(package.popAnByte() != 0);
}

const WorldMessages kRandomBuffMessages{
    {0x2D10, onRandomBuffOffered},
    {0x2D17, onRandomBuffClosed},
    {0x2D1A, onBuffListGlow},
};

}  // namespace
