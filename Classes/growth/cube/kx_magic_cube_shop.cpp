/*
 * Lays out the shop's six slots and turns taps into purchases and refreshes. Each reply that is
 * read whole replaces shopData_, and resetShopItems() then builds all the slots anew. A purchase
 * is sent only after a question. If the countdown has already ended, the goods are fetched first,
 * and the question follows from onGoods().
 */
#include "Classes/growth/cube/kx_magic_cube_shop.h"

#include <algorithm>

#include "Classes/growth/cube/cube_cells.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/rows.h"

namespace {

const PanelLayout kCubeShopLayout{"pelk-mofang/pelk-hanghang1.gui.xml", {"shgb", "anniu", "dikuang1", "dj1"}};

constexpr u16 kCubeShopRefreshed = 0x7B0D;
constexpr int kCubeShopSlots = 6;
constexpr TextId kRefreshesLeft{26, 12};
constexpr TextId kReallyBuyCubeGood{26, 20};

}  // namespace

bool KXMagicCubeShop::init() {
    if (!open(kCubeShopLayout)) return false;
    onTap({{"shgb", [this] { setClosed(); }},
           {"anniu", [this] { request(kCubeShopRefreshed, KXSenderHandler::refreshShop); }}});
    onReply({{kGoods, &KXMagicCubeShop::onGoods},
             {kBought, &KXMagicCubeShop::onBought},
             {kCubeShopRefreshed, &KXMagicCubeShop::onRefreshed}});
    resetShopItems(/*flashing=*/false);
    return true;
}

void KXMagicCubeShop::setShopUI() {
    ui["yuanbao"].setText(shopData_.onceyuanbao);
    ui["text2"].setText(kRefreshesLeft(shopData_.refressTimes));
    // Only a countdown that still had time when it was set closes the question at its end. Goods
    // that arrive with no time left must not, because onGoods() may ask about one of them right
    // after this.
    ui["time2"].countDown(shopData_.shopSecond, [this, isOld = shopData_.shopSecond.secondsLeft() == 0] {
        if (!isOld) closeQuestion();
    });
}

void KXMagicCubeShop::resetShopItems(bool flashing) {
    setShopUI();
    for (int index = 1; index <= kCubeShopSlots; ++index) {
        const Widget slot = ui.at("dikuang", index).clearAll();
        // A good is found by its own slot number and not by its place in the list: with goods for
        // slots 1 and 3 only, slot 2 is shown as sold out.
        const auto good = std::ranges::find(shopData_.shopItems, index, &MagicCubeShopItemData::itemIndex);
        const bool soldOut = good == shopData_.shopItems.end();
        // Makes one card or none, so the good is never read through the end iterator when the slot
        // is sold out.
        for (const Widget& cell : makeRows(slot, ui["dj1"], soldOut ? 0 : 1)) {
            showGood(cell, *good);
            if (flashing) cubeCells::flash(cell);
        }
        if (soldOut) slot.add(cubeCells::blank(slot.size(), "maiguang"));
    }
}

void KXMagicCubeShop::showGood(Widget cell, const MagicCubeShopItemData& good) {
    cell["name6"].setText(good.itemName);
    showReward(cell["ic6"].onTap([id = good.itemId] { showItemDetail(id); }),
               {good.itemId, static_cast<int>(good.itemIcon), static_cast<int>(good.itemNum), good.itemQuality,
                Reward::kNoDetail});
    cell["sl2"].setText(good.itemNum_Have);
    cell["sl6"].setText(good.itemPrice);
    cell["yuanbao6"].show(good.cashType != 0);
    cell["jinbi"].show(good.cashType == 0);
    // The slot is copied, since the good itself is replaced with shopData_ by the next reply while
    // the question may still need its number.
    cell["gm"].onTap([this, slot = good.itemIndex] { buy(slot); });
}

/// A purchase only names the slot, and when the time is up the server may have laid out other goods.
void KXMagicCubeShop::buy(u8 slot) {
    if (shopData_.shopSecond.secondsLeft() > 0) return askToBuy(slot);
    // Kept until the new goods are there; onGoods() then asks about whatever lies in this slot.
    wantedSlot_ = slot;
    request(kGoods, KXSenderHandler::getMagicCubeShop);
}

void KXMagicCubeShop::askToBuy(u8 slot) {
    const auto good = std::ranges::find(shopData_.shopItems, slot, &MagicCubeShopItemData::itemIndex);
    // Slots count from 1, so the 0 that onGoods() passes when nothing was wanted finds no good and
    // asks nothing. The same happens when the wanted slot has been sold out.
    if (good == shopData_.shopItems.end()) return;
    const auto send = [this, slot] { request(kBought, [=] { KXSenderHandler::magicShopBuy(slot); }); };
    ask({.text = kReallyBuyCubeGood(good->itemName), .yes = send});
}

void KXMagicCubeShop::onGoods(NetDataPackage* package) {
    if (!readWhole(package, shopData_)) return;
    resetShopItems(/*flashing=*/false);
    // Taking the wish and clearing it in one step keeps a later reply from asking again.
    askToBuy(std::exchange(wantedSlot_, 0));
}

void KXMagicCubeShop::onBought(NetDataPackage* package) {
    if (!readWhole(package, shopData_)) return;
    // Gets the packet after the goods have been read from it, so it has to stay behind
    // readWhole().
    warnOf(package);
    resetShopItems(/*flashing=*/false);
}

void KXMagicCubeShop::onRefreshed(NetDataPackage* package) {
    if (!readWhole(package, shopData_)) return;
    closeQuestion();  // its slot holds another good now
    resetShopItems(/*flashing=*/true);
}
