/*
 * Shows a stall, either the player's own with its shelves and the bag, or another's with goods to
 * buy. Both sides read the goods from the store's sellTables, redraw everything and let watchWaits
 * plan the next refresh. Unlocking a shelf and promoting an item take two requests: one asks for
 * the price, and after the player agrees a second one carries it out. The shelf or item meant is
 * remembered in between, so that the answer can be matched to it.
 */
#include "Classes/market/stall/stall_ui.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_slots.h"
#include "Classes/market/market_codes.h"
#include "Classes/market/market_kit.h"
#include "Classes/market/select_sell_item_ui.h"
#include "Classes/market/stall/ask_change_decorate.h"
#include "Classes/market/stall/shop_change_name.h"
#include "Classes/market/stall/stall_goods.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/leave_parent.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/world_messages.h"
#include "engine/run/action.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kOthersStallLayout{"pelk_baitan/ui_baitan_1.gui.xml", {"items", "item1", "close"}};
const PanelLayout kOwnStallLayout{"pelk_baitan/ui_baitan_2.gui.xml",
                                  {"items", "item1", "item2", "item3", "beibaos", "bb_1"}};

enum StallReply : u16 {
    kDecorationOffer = 0x1F05,
    kDecorated = 0x1F07,
    kShelfPrice = 0x1F09,
    kShelfUnlocked = 0x1F0B,
    kPromotionPrice = 0x1F15,
    kPromoted = 0x1F17,
    kStallPurchase = 0x1F21,
    kShelvesChanged = 0x1F24,
    kStallRenamed = 0x1F26,
    kStallExperience = 0x1F2A,
};
constexpr u8 kLacksLollipops = 7;

constexpr TextId kWaitPrefix{0, 303};
constexpr TextId kWaitMinutes{0, 304};
constexpr TextId kWaitSeconds{0, 305};
constexpr TextId kReallyUnlockShelf{1, 3036};
constexpr TextId kReallyTakeDown{1, 3038};
constexpr TextId kReallyPromote{1, 3039};
constexpr TextId kReallyBuyAtStall{1, 3040};
constexpr u32 kLastSeconds = 30;  // of a wait: they are counted one by one
constexpr int kFlyingIconTag = 2213;

Grid stallGrid(int columns) { return {.columns = columns, .gap = {3, 9}, .origin = {4, 5}}; }

bool holdsGoods(const Sell_Table_List& shelf) { return shelf.state == kShelfOnSale || shelf.state == kShelfWaiting; }

std::vector<Sell_Table_List> firstShelves(u16 count) {
    const std::vector<Sell_Table_List>& all = store().sellTables;
    // A copy, cut to what the store really has if the count is larger, so the caller may filter it
    // without touching the store.
    return {all.begin(), all.begin() + std::min<std::ptrdiff_t>(count, std::ssize(all))};
}

Text shelfWaitText(int seconds) {
    // Up to 30 seconds are shown as such. Above that minutes are shown, and always one more than
    // the full ones: 90 seconds give 2 minutes, 31 give 1.
    const bool last = seconds <= static_cast<int>(kLastSeconds);
    return Text(kWaitPrefix) + Text(std::to_string(last ? seconds : seconds / 60 + 1)) +
           (last ? kWaitSeconds : kWaitMinutes);
}

void showShelfItem(ItemShow* slot, const Sell_Table_List& goods) {
    if (slot)
        slot->updateItem(static_cast<s16>(goods.itemTemplateId), goods.count, static_cast<s8>(goods.quality), 0, 0);
}

void onStallRenamed(GameWorld& world, NetDataPackage& package) {
    const PlayerName name = package.popString();
    // A damaged package must not overwrite the name in the store or on the board.
    if (package.failed()) return;
    store().stallName = name;
    world.ChangeShopName(name);
}

// Heard by the world, so it does not need an open panel. StallUI::onRenamed reads the name from
// the store and relies on this having run before it.
const WorldMessages kStallMessages{{kStallRenamed, onStallRenamed}};

}  // namespace

StallUI* StallUI::node() { return initPanel(new StallUI(store().stallPanelMode)); }

bool StallUI::init() {
    if (!openWindow(mode_ == StallMode::Own ? kOwnStallLayout : kOthersStallLayout)) return false;
    // The item and bag entries are patterns for the cells and are not shown themselves; sm is the
    // help, hidden until asked for.
    ui.hideAll({"item1", "item2", "item3", "bb_1", "sm"});
    ui["items"].scrollVertically();
    onTap({{"help", [this] { ui["sm"].show(); }},
           {"sm", [this] { ui["sm"].hide(); }},
           {"fx", [] {
                openPanel("KXShareGame", {0, 0, 0, ""}, /*closeCurrent=*/true);
            }}});
    if (mode_ == StallMode::Own)
        initOwnStall();
    else
        onReply({{kStallPurchase, &StallUI::onBought, &StallUI::RefreshBuySc},  // somebody may have been faster
                 {kStallGoodsDetail, [] {}, &StallUI::RefreshBuySc}});          // its own pop-up shows it
    return true;
}

void StallUI::askToConfirm(Text question, std::function<void()> yes) {
    ask({.text = std::move(question), .yes = std::move(yes)});
}

void StallUI::showGoods(Widget cell, const Sell_Table_List& goods) const {
    const bool own = mode_ == StallMode::Own;
    ItemShow* const slot = slotIn(cell["dj_icon"]);
    showShelfItem(slot, goods);
    // Keeps copies of the ids, since the record may be replaced before the tap.
    const auto showDetail = [own, owner = ownerId_, id = goods.itemUid] {
        showPanel(own ? ItemDetail::itemListNode(ItemDetail::kOwnStallGoods, id, 0)
                      : ItemDetail::chatNodeBySellerId(owner, id));
    };
    if (slot) slot->setOnTap(showDetail, own ? "item" : "Buy_item");
    cell["dj_name"].setText(goods.itemName);
    cell["dj_number"].setText(goods.price);
    cell["chaozhi"].show(goods.bargain == 1);
    cell["zs"].show(own);
    // Goods that still wait can be seen at another's stall but not bought.
    cell["gm"].show(!own && goods.state == kShelfOnSale);
    const Widget wait = cell["dengdai"].show(goods.state == kShelfWaiting);
    // The rest is for waiting goods alone: another background and the countdown.
    if (goods.state != kShelfWaiting) return;
    cell.setPicture("pelkui/res/picture/baitan/shenghez.png", /*stretch=*/false);
    wait.countDown(CoolDown::told(goods.waitSeconds), {}, shelfWaitText);
}

void StallUI::watchWaits(const std::vector<Sell_Table_List>& shelves) {
    std::vector<u32> due;
    for (const Sell_Table_List& shelf : shelves) {
        if (shelf.state != kShelfWaiting) continue;
        // A wait of 90 seconds is due in 60, when the last 30 begin. The test also keeps the
        // unsigned difference from wrapping. With 30 or less left, only another's stall plans a
        // refresh, for the end of the wait and at least a second away.
        if (shelf.waitSeconds > kLastSeconds)
            due.push_back(shelf.waitSeconds - kLastSeconds);
        else if (mode_ == StallMode::Other)
            due.push_back(std::max(shelf.waitSeconds, 1u));
    }
    // Stops a timer that an earlier list may have left running.
    if (due.empty()) return waitEnds_.stop();
    // One timer for the earliest wait is enough, as the next drawing plans anew.
    waitEnds_.after(static_cast<float>(std::ranges::min(due)), [this] {
        if (mode_ == StallMode::Own)
            RefreshSellSC();
        else
            RefreshBuySc();
    });
}

void StallUI::RefreshSellSC() const {
    // Timers may still fire while the panel closes; no new list is wanted then.
    if (!isClosing()) stallBoard::refreshStall(ownRoleId());
}

void StallUI::RefreshBuySc() const {
    if (!isClosing()) stallBoard::refreshStall(ownerId_);
}

// ---- The own stall ----

void StallUI::initOwnStall() {
    const auto leaveOpen = [this] {
        KXSenderHandler::AskCloseSkillUI();
        leave();
    };
    onTap({{"close2", &StallUI::takeDown},
           {"fq", leaveOpen},
           {"shangjia", [] { showPanel(SelectSellItemUI::node(ItemDetail::kToShelf)); }},
           {"change", [this] { showPanel(Shop_ChangeName::node(stallName_)); }},
           {"sj", [this] { requestQuietly(kDecorationOffer, KXSenderHandler::reqSkillDecoration); }}});
    // Of the failures only this one has an answer here, the offer to share.
    const auto offerToShare = [](u8 result) {
        if (result == kLacksLollipops) GameScene::getInstance()->showShareLollipopUI();
    };
    // Where a third entry is given, it handles the failure: a refused stocking redraws the bag.
    onReply({{kDecorationOffer, [] { showPanel(Ask_Change_Decorate::node()); }},
             {kDecorated, warnOf},
             {kShelfPrice, &StallUI::onUnlockPrice},
             {kShelfUnlocked, &StallUI::onUnlocked, offerToShare},
             {kStallStocked, &StallUI::onStocked, &StallUI::updatabag},
             {kPromotionPrice, &StallUI::onPromotionPrice},
             {kPromoted, warnOf},
             {kStallClosed, [this] { leave(); }},
             {kShelvesChanged, &StallUI::onShelves},
             {kStallRenamed, &StallUI::onRenamed},
             {kStallExperience, [this](NetDataPackage* reply) { ui["sm_exp"].setText(reply->popU32()); }}});
    // Only the own stall shows the bag, so only it watches for changes.
    bag_.emplace([this] { updatabag(); });
}

void StallUI::updataSellSC(const std::string& name, int taxRate, u16 count, u32 experience) {
    stallName_ = name;
    // updataBuySC takes the owner from this same field of the store.
    store().stallTargetId = ownRoleId();
    ui["bt_name"].setText(name);
    ui["shuilv"].setText(std::to_string(taxRate) + "%");
    ui["sm_exp"].setText(experience);

    const std::vector<Sell_Table_List> shelves = firstShelves(count);
    // showShelf adds new copies, so the old cells have to go first.
    ui["items"].clear();
    for (int index = 0; const Sell_Table_List& shelf : shelves) showShelf(shelf, index++);
    // Kept for takeDown, which asks before closing a stall that has goods.
    goodsShown_ = static_cast<int>(std::ranges::count_if(shelves, holdsGoods));
    const auto empty = std::ranges::count(shelves, kShelfEmpty, &Sell_Table_List::state);
    // Locked shelves are left out: 3 with goods and 2 empty ones give 3/5.
    ui["huojia"].setText(kxStringFormat("{0%d}/{1%d}", goodsShown_, goodsShown_ + empty));
    watchWaits(shelves);
    updatabag();
}

void StallUI::showShelf(const Sell_Table_List& shelf, int index) {
    const char* const pattern = holdsGoods(shelf) ? "item1" : shelf.state == kShelfEmpty ? "item2" : "item3";
    const Widget cell = ui[pattern].copy(index);
    const Grid grid = stallGrid(2);
    const int line = index / grid.columns;
    cell.moveTo(grid.origin.x + (cell.size().width + grid.gap.x) * static_cast<float>(index % grid.columns),
                grid.origin.y + (cell.size().height + grid.gap.y) * static_cast<float>(line));
    ui["items"].add(cell.node());
    if (holdsGoods(shelf)) showGoods(cell, shelf);
    cell["jiesuo"].onTap([this, index] {
        // The index is remembered only if the request was accepted, so a refused tap cannot change
        // which shelf the pending answer is for.
        if (requestQuietly(kShelfPrice, [index] { KXSenderHandler::reqMoreTable(index); })) unlockShelfIndex_ = index;
    });
    // The price is asked by goodsId, but the request is filed under the item's id, which
    // onPromotionPrice compares with lastToPromote_.
    cell["zs"].onTap([this, goodsId = shelf.goodsId, item = shelf.itemUid] {
        lastToPromote_ = item;
        requestQuietly(kPromotionPrice, item, [goodsId] { KXSenderHandler::AskPushMoney(goodsId); });
    });
}

void StallUI::updatabag() const {
    const auto offer = [](const PropItemDisplay& item) {
        ItemDetail* const detail =
            ItemDetail::itemListNode(ItemDetail::kStallBagItem, item.unitId, static_cast<u16>(item.slot));
        detail->setTag(item.slot);
        detail->setMarketKind(ItemDetail::kToAuction);
        showPanel(detail);
    };
    const std::vector<PropItemDisplay*> items = sellableItems();
    const auto fill = [&](Widget cell, const PropItemDisplay* item) {
        showSellable(cell["bb_dj1"], item, offer, "Bag_item");
    };
    fillRows(ui["beibaos"], ui["bb_1"], items, fill, stallGrid(3));
    ui["no_item"].show(items.empty());
}

void StallUI::showTimeLeft(int seconds) const { ui["lift_time_num"].setText(fullClockText(seconds)); }

void StallUI::takeDown() {
    const auto send = [this] { requestQuietly(kStallClosed, KXSenderHandler::AskCloseSkill); };
    // An empty stall closes without a question.
    if (goodsShown_ == 0)
        send();
    else
        askToConfirm(kReallyTakeDown, send);
}

void StallUI::onShelves(NetDataPackage* reply) {
    // Takes name, tax rate and goods from the reply; only then is the experience next to be read.
    const OwnStall stall(reply);
    updataSellSC(stall.name, stall.taxRate, stall.count, reply->popU32());
}

void StallUI::onUnlockPrice(NetDataPackage* reply) {
    // Not used, but it has to be read to get to the price.
    reply->popAnByte();
    const u32 price = reply->popU32();
    const u16 shelves = reply->popU16();
    // Drops the answer if it is damaged, if another question is open or if no request of this
    // panel is answered by it.
    if (reply->failed() || isAsking() || !requests.answered()) return;
    // The index is copied, so the confirmed shelf stays the one the price was for.
    askToConfirm(kReallyUnlockShelf(price, shelves), [this, index = unlockShelfIndex_] {
        requestQuietly(kShelfUnlocked, [index] { KXSenderHandler::reqAskMoreTable(index); });
    });
}

void StallUI::onUnlocked(NetDataPackage* reply) {
    onShelves(reply);
    warnOf(reply);
}

void StallUI::onStocked(NetDataPackage* reply) {
    // Here the message comes before the shelves, in onUnlocked after them. Both read from one
    // package, so the two orders cannot be swapped.
    warnOf(reply);
    onShelves(reply);
}

void StallUI::onPromotionPrice(NetDataPackage* reply) {
    reply->popAnByte();
    const u32 price = reply->popU32();
    // A late price for an item other than the last one tapped is ignored, so the question cannot
    // name the wrong sum.
    if (reply->failed() || isAsking() || requests.answered() != lastToPromote_) return;
    askToConfirm(kReallyPromote(price, kMoneyWord), [this, item = lastToPromote_] {
        requestQuietly(kPromoted, item, [item] { KXSenderHandler::AskPush(item); });
    });
}

void StallUI::onRenamed(NetDataPackage* reply) {
    stallName_ = store().stallName;
    // Skips the name, which was already taken from the store, to get to what warnOf needs.
    reply->popString();
    warnOf(reply);
    ui["bt_name"].setText(stallName_);
}

// ---- Another's ----

void StallUI::updataBuySC(const std::string& name, u16 count) {
    constexpr float kMinute = 60;
    // Remembered from the drawing, so that a refresh or purchase goes to the stall on screen even
    // if the store's target changes meanwhile.
    ownerId_ = store().stallTargetId;
    ui["bt_name"].setText(name);
    std::vector<Sell_Table_List> goods = firstShelves(count);
    // Visitors do not see empty or locked shelves.
    std::erase_if(goods, std::not_fn(holdsGoods));
    const auto fill = [this](Widget cell, const Sell_Table_List& offer) {
        showGoods(cell, offer);
        // The offer is copied because the list it comes from ends with this method.
        cell["gm"].onTap([this, offer] { askToBuy(offer); });
    };
    fillRows(ui["items"], ui["item1"], goods, fill, stallGrid(3));
    ui["no_item"].show(goods.empty());
    watchWaits(goods);
    // Besides the waits, the list is asked for again each minute, as others may buy or stock
    // meanwhile.
    everyMinute_.every(kMinute, [this] { RefreshBuySc(); });
}

void StallUI::askToBuy(const Sell_Table_List& goods) {
    // The copy makes sure that the price and count sent are those the player agreed to, not those
    // of a later list.
    askToConfirm(kReallyBuyAtStall(goods.price), [this, owner = ownerId_, goods] {
        requestQuietly(kStallPurchase, goods.itemUid,
                       [&] { KXSenderHandler::BuyItem(owner, goods.itemUid, goods.price, goods.count); });
    });
}

void StallUI::onBought(NetDataPackage* reply) {
    const std::vector<Sell_Table_List>& shelves = store().sellTables;
    // Must come before readStallGoods, which refills the table and so would take the bought item
    // and this iterator away.
    const auto bought = std::ranges::find(shelves, requests.answered(), &Sell_Table_List::itemUid);
    // If a refresh has already removed the item, just the flight is left out.
    if (bought != shelves.end()) buyItemAction(*bought);
    const PlayerName name = reply->popString();
    reply->popU32();
    updataBuySC(name, readStallGoods(reply));
}

void StallUI::buyItemAction(const Sell_Table_List& goods) {
    constexpr float kFlightSeconds = 1.5f;
    const Widget start = ui["fly_icon_begin"];
    if (!start) return;
    engine::Node* const stage = start.parent().node();
    // A second purchase within the 1.5 seconds replaces the icon still in flight.
    stage->removeChildByTag(kFlyingIconTag);
    ItemShow* const icon = ItemShow::node(start.size());
    showShelfItem(icon, goods);
    icon->setOnTap(nullptr);
    Widget(icon).moveTo(start.position().x, start.position().y);
    stage->addChild(icon, 1, kFlyingIconTag);
    // The icon removes itself from its parent on arrival, so nothing has to keep track of it.
    icon->runAction(engine::sequence({engine::moveTo(kFlightSeconds, ui["fly_icon_end"].position()), leaveParent()}));
}
