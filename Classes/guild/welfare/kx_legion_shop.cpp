/*
 * Runs the guild shop with its two lists, one to buy from and one to stock. Both share
 * store().legionShop, and shown_ tells which of them the window shows; buttons and currency signs
 * follow it. A tap on a tab only sends a request, and the window changes once the reply has been
 * read. A trade's reply brings the new balance and count, which are patched in without fetching
 * the list.
 */
#include "Classes/guild/welfare/kx_legion_shop.h"

#include "Classes/guild/welfare/kx_legion_shop_buy.h"
#include "Classes/guild/welfare/kx_legion_welfare.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/menu_manage.h"

namespace {

const PanelLayout kGuildShopLayout{"pelk_zongmenkeji/ui_zongmenjinhuo.gui.xml",
                                   {"yeqian1", "yeqian2", "ziyuanshu10", "gundongpian10", "shangpindi", "guanbi1"}};
constexpr TextId kNoneInStock{24, 225};
constexpr TextId kGoodsBought{24, 401};
constexpr TextId kGoodsStocked{24, 402};

// The pointer leads into the stored list and is good only until showList replaces that; null when
// the goods aren't listed.
sLegionShopItem* findGoods(u32 goodsId) {
    for (sLegionShopItem& goods : store().legionShop.items)
        if (goods.goodsId == goodsId) return &goods;
    return nullptr;
}

void showGoodsDetail(u32 itemUid) {
    ItemDetail* const detail = ItemDetail::itemListNode(Reward::kById, itemUid, 0);
    if (detail) detail->setBundleFix();
    showPanel(detail);
}

}  // namespace

bool KXLegionShop::init() {
    if (!openWindow(kGuildShopLayout)) return false;
    ui.makeTabs({"yeqian1", "yeqian2"});
    ui["gundongpian10"].scrollVertically();
    const auto askFor = [this](u16 list, const std::function<void()>& send) {
        requests.requestTab(list, {kBuyList, kStockList}, send, [this] { markTab(); });
    };
    // askFor is captured by copy, since it is a local of init and the taps come later.
    onTap({{"guanbi1", &Panel::setClosedEvent},
           {"yeqian1", [=] { askFor(kBuyList, KXSenderHandler::reqLegionShopInfo); }},
           {"yeqian2", [=] { askFor(kStockList, KXSenderHandler::reqLegionShopStockInfo); }}});
    onReply({{kBuyList, [this](NetDataPackage* package) { showList(eShopBuy, package); }},
             {kStockList, [this](NetDataPackage* package) { showList(eShopStock, package); }},
             {kBought, [this](NetDataPackage* package) { onTraded(eShopBuy, package); }, &KXLegionShop::refresh},
             {kStocked, [this](NetDataPackage* package) { onTraded(eShopStock, package); }, &KXLegionShop::refresh}});
    ui["shangpudengji1"].setText(getShopLevel());
    return true;
}

u8 KXLegionShop::getShopLevel() { return KXLegionWelfare::levelOf(KXLegionWelfare::kShop); }

/// That of the list which is shown: a tap has marked another one.
void KXLegionShop::markTab() const {
    ui["yeqian1"].check(shown_ == eShopBuy);
    ui["yeqian2"].check(shown_ == eShopStock);
}

void KXLegionShop::showList(eShopType type, NetDataPackage* package) {
    sLegionShopData list = readLegionShop(package, type);
    if (package->failed()) return markTab();
    // The store is replaced only after a good read. On failure the old list stays, and the tab
    // mark goes back to it.
    store().legionShop = std::move(list);
    updateItems(type);
    markTab();
}

void KXLegionShop::updateItems(eShopType type) {
    // Scrolls to the top only when the list changes, so a refresh of the same list after a trade
    // keeps the player's place. updateItems must run before markTab, which reads shown_.
    if (std::exchange(shown_, type) != type) ui["gundongpian10"].scrollTo(0, 0);
    KXLegionShopBuy::showCurrency(ui, type);
    ui["ziyuanshu10"].setText(store().legionShop.balance);
    const Widget pattern = ui["shangpindi"];
    fillRows(ui["gundongpian10"], pattern, store().legionShop.items, std::bind_front(&KXLegionShop::fillCard, this),
             {.columns = 4, .origin = pattern.position()});
}

void KXLegionShop::fillCard(Widget card, const sLegionShopItem& goods) {
    // updateShopItem finds the card again by this id.
    setRowId(card, goods.goodsId);
    KXLegionShopBuy::showCurrency(card, shown_);
    card["daojuwenzi10"].setText(goods.name);
    card["xianliang10"].setText(goods.count);
    card["jiage10"].setText(goods.price);
    card["weikaiqi10"].setText(goods.openHint).show(!goods.isOpen);
    card["jiaobiao100"].show(goods.cornerMark);
    // Only the id is kept. The goods are looked up at the tap, so the count is the one last
    // patched in.
    const auto choose = [this, id = goods.goodsId] { chooseCount(id); };
    // At most one of the two buttons shows, and neither does for goods that aren't open yet.
    card["goumai10"].show(goods.isOpen && shown_ == eShopBuy).onTap(choose);
    card["jinhuo10"].show(goods.isOpen && shown_ == eShopStock).onTap(choose);
    ItemShow* const slot =
        showReward(card["kuang1"].enable(),
                   {.iconId = static_cast<u16>(goods.itemId), .quality = goods.quality, .detail = Reward::kNoDetail});
    if (slot) slot->setOnTap([uid = goods.itemUid] { showGoodsDetail(uid); }, "shopItem");
}

sLegionShopItem KXLegionShop::getShopItem(u32 goodsId) {
    const sLegionShopItem* const goods = findGoods(goodsId);
    return goods ? *goods : sLegionShopItem();
}

/// Others buy and stock, too.
void KXLegionShop::refresh() {
    // Asks for the list on show, which needn't be the one in which the trade was made.
    if (shown_ == eShopBuy)
        requestQuietly(kBuyList, KXSenderHandler::reqLegionShopInfo);
    else
        requestQuietly(kStockList, KXSenderHandler::reqLegionShopStockInfo);
}

void KXLegionShop::chooseCount(u32 goodsId) {
    // A copy, so the count dialog doesn't depend on the stored list, which a reply may replace
    // while the dialog is open.
    const sLegionShopItem goods = getShopItem(goodsId);
    if (goods.count == 0) {
        warn(kNoneInStock);
        return refresh();
    }
    const MenuManage* const panels = running::panels();
    // If a count dialog is already the current panel, the new one takes its place instead of
    // opening above it.
    const bool replaces = panels && dynamic_cast<KXLegionShopBuy*>(panels->getController());
    showPanel(KXLegionShopBuy::createLegionShopBuy(goods, /*restock=*/shown_ == eShopStock), replaces);
}

void KXLegionShop::onTraded(eShopType type, NetDataPackage* package) const {
    u32 balance = 0, goodsId = 0;
    u16 count = 0;
    readFields(package, balance, goodsId, count);
    warn(type == eShopBuy ? kGoodsBought : kGoodsStocked);
    // The player may have changed tabs since the request. A purchase answered while the stock list
    // is shown gives just the message, because its balance and count belong to the other list.
    if (type != shown_ || package->failed()) return;
    ui["ziyuanshu10"].setText(balance);
    updateShopItem(goodsId, count);
}

void KXLegionShop::updateShopItem(u32 goodsId, u16 count) const {
    sLegionShopItem* const goods = findGoods(goodsId);
    if (!goods) return;
    // The stored count is changed first, and for goods that aren't open it is the only change;
    // otherwise the card's label follows.
    goods->count = count;
    if (goods->isOpen) rowWithId(ui["gundongpian10"], goodsId)["xianliang10"].setText(count);
}
