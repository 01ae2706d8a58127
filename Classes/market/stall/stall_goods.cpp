/*
 * Reads the goods of a stall from a reply into the store, and the heading that comes before them.
 */
#include "Classes/market/stall/stall_goods.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

u16 readStallGoods(NetDataPackage* package) {
    // The fields are read in the order in which the package carries them.
    readList<u16>(package, store().sellTables, [package](Sell_Table_List& shelf) {
        readFields(package, shelf.entryKey, shelf.state, shelf.goodsId, shelf.itemUid, shelf.itemName, shelf.count,
                   shelf.price, shelf.quality, shelf.itemTemplateId, shelf.waitSeconds, shelf.bargain);
    });
    return static_cast<u16>(store().sellTables.size());
}

// Members are initialised in the order of their declaration, which must therefore stay name, tax
// rate, goods, as in the package.
OwnStall::OwnStall(NetDataPackage* package)
    : name(package->popString()), taxRate(package->popAnByte()), count(readStallGoods(package)) {}
