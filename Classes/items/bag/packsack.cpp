/*
 * Runs a bag window: grid_ draws the pack, and a tap picks an item for sale, toggles its lock or
 * opens its detail, depending on the mode. Whole packs arrive through showPack, single changes
 * through updateItem. A lock passes through three stages: marked in lockChanges_, sent and waiting
 * in sentLocks, then written to the item when the answer comes. sentLocks is shared by the bags of
 * a login and matches answers to batches by their order alone.
 */
#include "Classes/items/bag/packsack.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "Classes/items/character/role_bag.h"
#include "Classes/items/detail/detail_rules.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_hooks.h"
#include "Classes/items/item_show.h"
#include "Classes/items/item_texts.h"
#include "Classes/items/offers/fast_equip_queue.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/store/lasting.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/base/saturate.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr TextId kTidyLater{6, 80};
constexpr TextId kCannotBeMailed{6, 112};
constexpr TextId kCannotBeAuctioned{6, 179};
constexpr TextId kShopLater{6, 270};

enum BagCode : u16 {
    kCellFee = 0x250C,
    kBagWaits = 0x2514,
    kLocksChanged = 0x2523,
    kGemInfo = 0x580B,
    kFashionWait = 0x6811,
};

/// What the end of a drag runs.
constexpr struct {
    int uiType;
    itemDetail::Action action;
} kDragActions[] = {{Packsack::kOwnBag, itemDetail::kPutOn},
                    {Packsack::kMail, itemDetail::kSendByMail},
                    {Packsack::kTrader, itemDetail::kSell},
                    {Packsack::kTrade, itemDetail::kDeposit}};

constexpr int kCellsPerPage = 20;
constexpr int kModeEffectTag = 10009;
// A swipe goes further than this across, and less than kSwipeAside up or down.
constexpr float kSwipeAcross = 15;
constexpr float kSwipeAside = 50;

Text waitText(int seconds) { return Text(seconds > 0 ? Packsack::getTimeString(seconds) : ""); }

using LockChanges = std::map<u64, u8>;
PerLogin<std::deque<LockChanges>> sentLocks;  // each until the server has answered it, whether the bag is open or not

// Gives the oldest batch still waiting, or an empty one. The answer itself isn't read, so each
// must take exactly one batch, or the next would be matched to the wrong one.
LockChanges takeAnsweredLocks() {
    std::deque<LockChanges>& waiting = sentLocks;
    if (waiting.empty()) return {};
    LockChanges answered = std::move(waiting.front());
    waiting.pop_front();
    return answered;
}

void onLocksChanged(GameWorld&, NetDataPackage&) {
    for (const auto& [id, locked] : takeAnsweredLocks())
        for (Pack* const pack : {store().getPacksack(), store().getFashionPacksack()})
            if (PropItemDisplay* const item = pack ? pack->getItemByUnitId(id) : nullptr) item->locked = locked;
}

// The last handler takes its batch off without applying it, so the items keep their old locks and
// the next answer finds its own batch in front.
const WorldMessages kLockMessages{{kLocksChanged, onLocksChanged, [](GameWorld&, u8) { takeAnsweredLocks(); }}};

// Decides in makeDetail whether the item is shown in comparison. Parts that are for looks alone
// don't count.
bool hasWornRival(const PropItemDisplay& item) {
    return item.itemType == kEquipmentItem && !isLookOnly(item.part) &&
           KXUtilExt::getInstance()->isExistEquipWithPart(item.part);
}

}  // namespace

// ---- Life ----

std::unique_ptr<Packsack> Packsack::nodeByMyPack(Widget ui, s16 axis, bool dragEnabled, PackKind kind) {
    std::unique_ptr<Packsack> bag(new Packsack(ui, axis, dragEnabled));
    for (const u16 code : {kNewBag, kNewFashionBag})
        bag->requests_.listen(code, [self = bag.get()](NetDataPackage*) { self->updatePack(); });
    // This also fills the grid for the first time, provided kind_ starts out different from kind,
    // since setPackType returns at once for the same one.
    bag->setPackType(kind);
    return bag;
}

std::unique_ptr<Packsack> Packsack::nodeByOtherPack(Widget ui, s16 axis, bool dragEnabled, PacksackResponse* pack) {
    std::unique_ptr<Packsack> bag(new Packsack(ui, axis, dragEnabled));
    // A pack handed in from outside is shown directly, and no listener for new bags is set up.
    bag->showPack(pack);
    return bag;
}

Packsack::Packsack(Widget ui, s16 axis, bool dragEnabled)
    : ui_(ui), axis_(axis), grid_(ui, kCellsPerPage, *this, dragEnabled, "2cenga") {
    alive_.push_back(this);
    if (pages()) {
        pages()->addTouchListener(this);
        findPageButtons(ui_);
    }
    ui_["zhengli"].onTap([this] { tidy(); });
    ui_["piliangchushou"].onTap([this] { switchBatchSale(); });
    ui_["equip_lock"].onTap([this] { switchEquipLock(); });
    // Hidden until setUIType makes this the player's own bag.
    ui_["shangdianniu"].hide().onTap([this] {
        if (isInShoopingCD())
            warn(kShopLater(KXUtilExt::getInstance()->secondToString(saturated<int>(shopWait_.begunSeconds()), 0)));
    });
    // Answered or refused, a batch has left the queue, so what isLocked says may have changed.
    requests_.listen(
        kLocksChanged, [this](NetDataPackage*) { grid_.updateMarks(); }, [this](u8) { grid_.updateMarks(); });
    for (const u16 code : {kBagTidied, kFashionTidied})
        requests_.listen(code, std::bind_front(&Packsack::onTidied, this));
    requests_.listen(kCellsOpened, std::bind_front(&Packsack::onCellsOpened, this));
    requests_.listen(kBalanceChanged, [this](NetDataPackage*) { updateMoney(store().money); });
}

Packsack::~Packsack() {
    // Marks not sent yet would be lost with the window.
    sendLockChanges();
    std::erase(alive_, this);
    if (pages()) pages()->removeTouchListener(this);
    // The pack can live on in the store and must not keep a pointer to this bag.
    if (grid_.getPack()) grid_.getPack()->removeListener(this);
    const bool clears = clearsNewMarks && getIsMyPack();
    if (Pack* const bag = clears ? store().getPacksack() : nullptr) bag->removeNewFlag();
}

void Packsack::setUIType(int type) {
    uiType_ = type;
    if (type != kOwnBag) return;
    ui_["shangdianniu"].show();
    // The message holds the wait for tidying first and the one for the shop second, so the two
    // reads must keep this order. In tidyWaits_ index 0 is the bag and 1 the fashion pack.
    requests_.listen(kBagWaits, [this](NetDataPackage* reply) {
        tidyWaits_[0] = CoolDown::told(reply->popU32());
        shopWait_ = CoolDown::told(reply->popU32());
        updateReTrimTime();
        updateShoppingTime();
    });
    requests_.listen(kFashionWait, [this](NetDataPackage* reply) {
        tidyWaits_[1] = CoolDown::told(reply->popU32());
        updateReTrimTime();
    });
}

// ---- The pack and its pages ----

void Packsack::setPackType(PackKind kind) {
    // The same kind again keeps the page the player is on.
    if (kind_ == kind) return;
    kind_ = kind;
    updatePack();
    ui_["huadong"].scrollTo(0, 0);
    updateReTrimTime();
}

void Packsack::updatePack() {
    if (getIsMyPack())
        showPack(kind_ == kFashionPack ? store().getFashionPacksackResponse() : store().getPacksackResponse());
}

void Packsack::showPack(PacksackResponse* reply) {
    // The order matters: after setPack the grid knows just the new pack, and the old one would go
    // on reporting its changes here.
    if (grid_.getPack()) grid_.getPack()->removeListener(this);
    grid_.setPack(reply);
    if (grid_.getPack()) grid_.getPack()->setListener(this);
    showPageButtons();
}

void Packsack::filterItemsWithType(eBAGFILTERTYPE filter) {
    grid_.updateItemWithFilterType(filter);
    ui_["huadong"].scrollTo(0, 0);
    showPageButtons();
}

/// They all have one name, wherever they lie, and the number of their page as their user tag.
void Packsack::findPageButtons(const Widget& around) {
    for (const auto& child : around.node()->getChildren()) {
        const Widget button(child.get());
        findPageButtons(button);
        if (button.name() != "but") continue;
        // The tags count from 1 and pages from 0. A button tagged 3 turns to page 2 and shows from
        // three pages on.
        const auto page = static_cast<short>(button.as<KXUIEComponent>()->getEditUserTag() - 1);
        pageButtons_.emplace_back(button.onTap([this, page] { pages()->setPageIndex(axis_, page, /*animate=*/true); }),
                                  page);
    }
}

void Packsack::showPageButtons() const {
    for (const auto& [button, page] : pageButtons_) button.show(page < grid_.getPageCount());
}

PropItemDisplay* Packsack::getPropItemDisplay(int slot) const {
    return grid_.getPack() ? grid_.getPack()->getItem(slot) : nullptr;
}

int Packsack::getCurPageIndex() const { return pages() ? pages()->getPageIndex(axis_) : 0; }

Widget Packsack::setPageByPropItemDisplay(const PropItemDisplay* item) {
    // Cell 45 lies on page 45 / 20 = 2. An item that is null or filtered out gives -1, and no page
    // is turned.
    const int cell = item ? grid_.cellOfSlot(item->slot) : -1;
    if (cell >= 0 && pages()) pages()->setPageIndex(axis_, static_cast<short>(cell / kCellsPerPage), /*animate=*/false);
    return Widget(getItemShow(cell)).parent();
}

Widget Packsack::setPageByItemId(u64 unitId) {
    return setPageByPropItemDisplay(grid_.getPack() ? grid_.getPack()->getItemByUnitId(unitId) : nullptr);
}

Widget Packsack::setPageByTempId(u32 tempId) {
    return setPageByPropItemDisplay(grid_.getPack() ? grid_.getPack()->getItemByTempId(tempId) : nullptr);
}

void Packsack::updateItem(char change, PropItemDisplay* item, char) {
    // Once the last picked item has gone the list is empty, and the sale button ends the mode
    // instead of asking.
    if (change == kItemRemoved) std::erase(forSale_, item->unitId);
    grid_.updateItem(change, *item);
    showPageButtons();
    ItemDetail* const detail = ItemDetail::nearestOf(manage_);
    if (!detail) return;
    if (change == kItemRemoved && kind_ != kFashionPack) detail->checkCloseItemByUID(item);
    // A detail that is open on the replaced item is filled anew, so it doesn't go on showing the
    // old values.
    if (change == kItemReplaced && getIsMyPack() && detail->isOldDisplay(item)) detail->reset(item);
}

void Packsack::onTouchBegan(UIBaseComponent*, const UETouchEvent* event) {
    touchBegan_ = event->screenPoint;
    swiped_ = false;
}

void Packsack::onTouchEnded(UIBaseComponent*, const UETouchEvent* event) {
    const KXPoint way = event->screenPoint - touchBegan_;
    // Moving 60 to the left and 10 up counts as a swipe; 60 upwards is too steep, and 10 across
    // too short.
    if (std::abs(way.y) >= kSwipeAside || std::abs(way.x) <= kSwipeAcross || kind_ == kFashionPack) return;
    // Makes onCellTapped ignore a tap from this same touch. The next touch clears it.
    swiped_ = true;
    // To the right goes one tab back, to the left one on. At either end the tab stays.
    tab_ = std::clamp<int>(tab_ + (way.x > 0 ? -1 : 1), BAG_FILTER_NONE, BAG_FILTER_FASHION);
    if (RoleBag* const host = RoleBag::getInstance()) host->doTabPageWithIndex(tab_);
}

// ---- Taps and drags on cells ----

void Packsack::onCellTapped(int cell) {
    PropItemDisplay* const item = grid_.getItemDisplay(cell);
    if (!item || !manage_ || swiped_) return;
    // Selling goes before locking when both modes are on. In locking mode an item that isn't
    // equipment still opens its detail.
    if (selling_) return pickForSale(*item);
    if (locking_ && item->itemType == kEquipmentItem) return toggleLock(*item);
    openDetail(cell, *item);
}

void Packsack::markCell(ItemShow& slot, const PropItemDisplay& item) {
    slot.setBatchSaleState(std::find(forSale_.begin(), forSale_.end(), item.unitId) != forSale_.end());
    // Overrides what the grid has drawn from the record, so a lock shows at the tap and not just
    // after the server's answer.
    slot.setEquipLockState(isLocked(item));
    // Just adds darkness: a mask the grid has set for its own reasons stays.
    if ((selling_ && !canBeBatchSold(item)) || (locking_ && item.itemType != kEquipmentItem)) slot.setMaskLayer(true);
}

void Packsack::openDetail(int cell, PropItemDisplay& item) {
    // Cleared before the auction check, so a refused item loses its mark as well.
    item.newFlag = false;
    getItemShow(cell)->setNewIcon(false);
    // A filtered bag opens its details the way the player's own bag does, whatever uiType_ says,
    // and skips the auction check.
    const bool isFiltered = grid_.getFilter() != BAG_FILTER_NONE;
    if (!isFiltered && uiType_ == kAuction && !KXUtilExt::canAuction(item.operationFlags))
        return warn(kCannotBeAuctioned);
    manage_->setMenuController(makeDetail(item, isFiltered ? kOwnBag : uiType_), /*closeCurrent=*/false,
                               /*toFront=*/true);
    if (!isFiltered) NpcMarketChoice::display = &item;
}

// The type picks the kind of detail, while uiType_ is passed on to it in each case. The two differ
// when openDetail asks for the plain kind on behalf of a filtered bag.
ItemDetail* Packsack::makeDetail(PropItemDisplay& item, int type) const {
    if (type == kAuction || type == kMarketOrder)
        return ItemDetail::marketNode(context.unitId, &item, uiType_, context.marketListener);
    if (type == kGems) return ItemDetail::gemNode(item.tempId, uiType_, context.paraByte, context.unitId, item.unitId);
    if (type == kDepot || type == kTrader) return ItemDetail::depotAndSaleNode(context.unitId, &item, uiType_);
    const auto factory = hasWornRival(item) ? ItemDetail::compareNode : ItemDetail::roleBagAndEquipNodeWithCache;
    return factory(&item, uiType_, /*isBag=*/true, kind_ == kFashionPack, /*partIndex=*/1);
}

void Packsack::onStartDragDropInUE() {
    // Pages still gliding would move the cells under the dragged item.
    if (pages()) pages()->cancelInertiaMoving(/*force=*/true, /*elastic=*/false);
}

void Packsack::onStopDragDropInUE(UIBaseComponent* dragged) {
    // The tag is the cell, set when the grid made the slot. Something other than an item slot is
    // ignored.
    PropItemDisplay* const item = dynamic_cast<ItemShow*>(dragged) ? grid_.getItemDisplay(dragged->getTag()) : nullptr;
    if (!item) return;
    if (uiType_ == kMarketOrder) return showPanel(makeDetail(*item, uiType_));
    if (uiType_ == kGems) return mountGem(*item);
    // Types missing from the table do nothing. Just the mail window tells the player that the item
    // was refused.
    for (const auto& drag : kDragActions)
        if (drag.uiType == uiType_ && !runOn(*item, drag.action) && uiType_ == kMail) warn(kCannotBeMailed);
}

/// False when the item doesn't allow it.
bool Packsack::runOn(PropItemDisplay& item, int action) {
    // The detail is made to ask its menu whether the action is open for this item. It goes to
    // manage_ after that check, so a refused action puts no window on the screen.
    ItemDetail* const hidden = manage_ ? ItemDetail::detailNode(&item, uiType_) : nullptr;
    if (!hidden) return false;
    if (hidden->checkMenu(action) != itemDetail::kAvailable) return false;
    manage_->setMenuController(hidden, /*closeCurrent=*/false, /*toFront=*/true);
    hidden->doFunction(action);
    return true;
}

void Packsack::mountGem(const PropItemDisplay& gem) {
    const auto askAgain = [this](NetDataPackage*) {
        requests_.request(kGemInfo, [this] { KXSenderHandler::mountInfo(context.packOrEqu, context.pUid); });
    };
    // Set before the request goes out, so the reply finds its handler. It then asks for the gems
    // again, as mounting has changed them.
    requests_.listen(kMountReply, askAgain);
    requests_.request(kMountReply, [&] { KXSenderHandler::mount(context.packOrEqu, context.pUid, gem.unitId); });
}

// ---- Selling several, and locking ----

void Packsack::showMode(const char* toggle, bool on) {
    if (engine::Node* const node = ui_[toggle].check(on).node()) {
        // Removed in either case, so switching on twice doesn't leave two effects.
        node->removeChildByTag(kModeEffectTag);
        if (on)
            Widget(node).playEffect("uieffect/saleall/saleall.xml", "saleall", /*loop=*/true).setTag(kModeEffectTag);
    }
    // What is darkened depends on the mode.
    grid_.updateMarks();
}

void Packsack::switchBatchSale() {
    // The first tap starts the mode. The next asks about the sale if something is picked, and ends
    // the mode if nothing is.
    if (selling_ && !forSale_.empty()) return confirmBatchSale();
    selling_ = !selling_;
    showMode("piliangchushou", selling_);
}

void Packsack::resetBatchSaleState() {
    selling_ = false;
    forSale_.clear();
    showMode("piliangchushou", false);
}

void Packsack::pickForSale(const PropItemDisplay& item) {
    // A picked item is taken off by the same tap that would add it, even if it can't be sold any
    // more.
    if (std::erase(forSale_, item.unitId) == 0 && canBeBatchSold(item)) forSale_.push_back(item.unitId);
    grid_.updateMarks();
}

void Packsack::confirmBatchSale() {
    // The mode goes on while the question is open, so the button has to look pressed.
    ui_["piliangchushou"].check();
    std::vector<u64> priced;
    u64 total = 0;
    for (const u64 id : forSale_) {
        const PropItemDisplay* const item = grid_.getPack() ? grid_.getPack()->getItemByUnitId(id) : nullptr;
        // Since it was picked, an item may have gone or been locked.
        if (!item || !canBeBatchSold(*item)) continue;
        priced.push_back(id);
        // Widened before multiplying: 2000 pieces at 3000000 make 6000000000, more than 32 bits
        // hold.
        total += u64{item->sellPrice} * item->count;
    }
    if (priced.empty()) return resetBatchSaleState();
    // Keeps its own copy of the list, so what is sold is what the total was counted from, even if
    // the picks change meanwhile.
    const auto sell = [this, priced] {
        KXSenderHandler::reqBatchSale(static_cast<u16>(priced.size()), priced);
        resetBatchSaleState();
    };
    const YQPopComponent* const dialog = question_.ask({.text = kReallySellThis, .yes = sell});
    const Widget sale(dialog ? dialog->getSurfaceNode() : nullptr);
    sale["chushou"].show();
    sale["num1"].setText(total);
}

void Packsack::switchEquipLock() {
    locking_ = !locking_;
    // Switching on sends nothing, as the list is empty then; switching off sends what was marked.
    sendLockChanges();
    showMode("equip_lock", locking_);
}

/// Whatever ends the mode: the player has seen the marks.
void Packsack::sendLockChanges() {
    if (lockChanges_.empty()) return;
    KXSenderHandler::reqEquipLock(lockChanges_);
    std::deque<LockChanges>& waiting = sentLocks;
    // Goes to the back of the queue, while answers take from the front. The emptied list keeps the
    // same changes from being sent twice.
    waiting.push_back(std::exchange(lockChanges_, {}));
}

void Packsack::resetEquipLockState() {
    locking_ = false;
    sendLockChanges();
    showMode("equip_lock", false);
}

bool Packsack::isLocked(const PropItemDisplay& item) const {
    u8 locked = item.locked;
    const std::deque<LockChanges>& waiting = sentLocks;
    // Later word wins: the record first, then the sent batches from oldest to newest, then the
    // marks not sent yet. A record saying 0, a batch with 1 and a newer batch with 0 give
    // unlocked.
    for (const LockChanges& sent : waiting)
        if (sent.contains(item.unitId)) locked = sent.at(item.unitId);
    if (lockChanges_.contains(item.unitId)) locked = lockChanges_.at(item.unitId);
    return locked != 0;
}

bool Packsack::canBeBatchSold(const PropItemDisplay& item) const { return item.sellPrice != 0 && !isLocked(item); }

void Packsack::toggleLock(const PropItemDisplay& item) {
    const bool locked = !isLocked(item);
    // Toggling twice leaves an entry with the old value, and that is sent too.
    lockChanges_[item.unitId] = locked;
    lastLockToggle_ = locked;
    grid_.updateMarks();
}

// ---- Tidying ----

std::string Packsack::getTimeString(int seconds) {
    // 125 seconds give 02:05. Hours aren't split off, so 3700 give 61:40, and a negative time
    // gives 00:00.
    seconds = std::max(seconds, 0);
    return kxStringFormat("{0%02d}:{1%02d}", seconds / 60, seconds % 60);
}

void Packsack::updateReTrimTime() { ui_["djs1"].countDown(tidyWait(), {}, waitText); }

void Packsack::updateShoppingTime() { ui_["djs2"].countDown(shopWait_, {}, waitText); }

void Packsack::tidy() {
    FastEquipDate::closeOffer();
    // The modes end even if the tidy is then put off. The lock marks go out before the request to
    // tidy.
    resetEquipLockState();
    resetBatchSaleState();
    if (const s64 wait = tidyWait().begunSeconds()) return warn(kTidyLater(wait));
    if (kind_ == kFashionPack)
        requests_.request(kFashionTidied, KXSenderHandler::trimFashionPacksack);
    else
        requests_.request(kBagTidied, KXSenderHandler::trimPacksack);
}

/// The world has kept the tidied pack; behind it stands how long the next tidy has to wait.
void Packsack::onTidied(NetDataPackage* reply) {
    const bool ofFashion = reply->getType() == kFashionTidied;
    // The player may have changed to the other pack while the request was on its way.
    if (ofFashion != (kind_ == kFashionPack)) return;
    const bool accepted = reply->getResult() == 0;
    // A refused bag reply is still read, as it carries the pack and the wait like an accepted one;
    // a refused fashion reply isn't.
    if (accepted || !ofFashion) {
        // Read into a temporary, just to get past the pack to the wait behind it.
        PacksackResponse(/*packMode=*/accepted).read(reply, ofFashion ? kFashionPack : kBagPack);
        const u32 wait = reply->popU32();
        // If reading failed, the wait can't be relied on and the old one stays.
        if (reply->failed()) return;
        tidyWait() = CoolDown::told(wait);
        updateReTrimTime();
    }
    // For the bag this is already the wait just read, for the fashion pack the one known before.
    if (!accepted) return warn(kTidyLater(tidyWait().begunSeconds()));
    updatePack();
}

// ---- Opening cells. The server counts them from 1. ----

void Packsack::onLockedCellTapped(int cell) {
    const int number = cell + 1;
    // Such a cell is opened at once, without asking for a fee.
    if (getItemShow(cell)->getCellState() == CELL_OPENABLE) return openCell(number);
    if (!requests_.request(kCellFee, [number] { KXSenderHandler::addPackFee(number); })) return;
    // The number is kept with the handler, so a yes opens the cell whose fee was asked for.
    requests_.listen(kCellFee, [this, number](NetDataPackage* quote) {
        requests_.listen(kCellFee, nullptr);
        question_.ask({.text = markup(quote->popString()), .yes = [this, number] { openCell(number); }});
    });
}

void Packsack::openCell(int number) {
    requests_.request(kCellsOpened, [number] { KXSenderHandler::addPack(number); });
}

void Packsack::onCellsOpened(NetDataPackage* reply) {
    if (kind_ != kBagPack) return;
    // The first byte tells how many cells were opened, the second whether to ask for the next
    // unlock time. The pack's own count must have grown already, as expandSize redraws the last
    // cells below it.
    grid_.expandSize(reply->popAnByte());
    if (reply->popAnByte() == 1) KXSenderHandler::reqBagUnLockTime();
}
