#include "Classes/items/detail/item_detail.h"

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/items/detail/detail_inner.h"
#include "Classes/items/item_kinds.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/common_texts.h"

namespace {

constexpr float kTouchLockSeconds = 0.5f;  // the tap that has opened it mustn't press a button
constexpr float kGroundLockSeconds = 3;    // who sees nothing yet taps once more
constexpr float kDetailSeconds = 10.1f;    // the waiting sign runs out first
constexpr float kWatchSeconds = 0.4f;      // longer than the packets wait
constexpr int kDetailBackType = 7;

}  // namespace

ItemDetail::ItemDetail(int context) : inner_(std::make_unique<Inner>(*this)), contextCode_(context) {
    setBackUIType(kDetailBackType);
    setGivesWay(true);
    inner_->replies.hearCommonCodes();
    inner_->actions.attachTaps();
    inner_->touchLock.after(kTouchLockSeconds, [] {});
}

ItemDetail::~ItemDetail() {
    if (shared_ == this) shared_ = nullptr;
}

ItemDetail* ItemDetail::nearestOf(const MenuManage* manage) {
    for (MenuController* panel = manage ? manage->getController() : nullptr; panel; panel = panel->getFather())
        if (auto* const detail = dynamic_cast<ItemDetail*>(panel)) return detail;
    return nullptr;
}

std::string ItemDetail::getEquipScore(const YQPropItemDetailInfoReponse* record) {
    return record ? itemDetail::gradeText(*record) : "";
}

// ---- Its item ----

void ItemDetail::setDisplay(PropItemDisplay* item) { display_ = item; }

void ItemDetail::setDisplayCache(YQPropItemDetailInfoReponse* record) {
    if (display_) display_->setDetailInfo(record);
}

void ItemDetail::setAuctionOffer(AuctionOffer offer) {
    inner_->errand = std::move(offer);
    marketKind_ = kAuctionPurchase;
}

u32 ItemDetail::getTempId() const { return inner_->templateId || !display_ ? inner_->templateId : display_->tempId; }

bool ItemDetail::nextUiUseItem() const {
    return dynamic_cast<NumInputUI*>(getChild()) ||
           (detailInfo_ && (detailInfo_->kind == kConsumableItem || detailInfo_->kind == kRuneItem));
}

bool ItemDetail::isOldDisplay(const PropItemDisplay* item) const {
    return item && display_ && item->unitId != 0 && item->unitId == display_->unitId;
}

void ItemDetail::reset(PropItemDisplay* item) {
    if (isClosing() || !item) return;
    setDisplay(item);
    if (inner_->askAgain) inner_->askAgain();
}

void ItemDetail::checkCloseItemByUID(const PropItemDisplay* removed) {
    if (!isOldDisplay(removed)) return;
    if (!isActing()) return setClosedEvent();
    inner_->watch.every(kWatchSeconds, [this] {
        if (!isActing()) setClosedEvent();
    });
}

// ---- Talking to the server ----

void ItemDetail::askDetail(u16 reply, Send send, bool withSign) {
    inner_->replies.hear(reply);
    if (withSign)
        request(reply, send);
    else
        send();
    inner_->askAgain = std::move(send);
    awaitDetail(withSign);
}

void ItemDetail::awaitDetail(bool withSign) {
    setVisible(false);
    inner_->groundLock.after(kGroundLockSeconds, [] {});
    inner_->detailTimeOut.after(kDetailSeconds, [this, withSign] {
        if (!withSign) warn(kNoAnswer);
        dismiss();
    });
}

void ItemDetail::act(std::initializer_list<u16> replies, const Send& send, bool withSign) {
    for (const u16 reply : replies) inner_->replies.hear(reply);
    inner_->actionReplies.insert(replies);
    if (withSign)
        request(replies, send);
    else
        requestQuietly(replies, send);
}

bool ItemDetail::isActing() const {
    return std::any_of(inner_->actionReplies.begin(), inner_->actionReplies.end(),
                       [this](u16 reply) { return requests.isWaiting(reply); });
}

// ---- Actions ----

int ItemDetail::checkMenu(int action) const {
    const bool obtainEquip = inner_->errand.as<ObtainedItem>().isEquipment;
    return itemDetail::availability(action, {display_.get(), detailInfo_.get(), parabyte_, obtainEquip});
}

void ItemDetail::doFunction(int action) {
    const engine::Ref<ItemDetail> self(this);
    inner_->actions.run(action);
    if (inner_->isShown) return;
    inner_->watch.every(kWatchSeconds, [this] { dismissIfSpent(); });
    dismissIfSpent();
}

void ItemDetail::doComposeEquip(u64 equipUid, char requestByte) {
    if (!display_) return;
    act(kComposeReply,
        [&] { KXSenderHandler::composeEquip(display_->unitId, equipUid, static_cast<u8>(requestByte)); });
}

void ItemDetail::doRemoveGems(u64 equipUid, u8 place) {
    act(kGemsRemovedReply, [=] { KXSenderHandler::ceRemoveGem(equipUid, place); });
}

void ItemDetail::doSetFast(char slot) {
    if (display_) act(kQuickSlotReply, [&] { KXSenderHandler::setItemFast(static_cast<u8>(slot), display_->unitId); });
}

void ItemDetail::doSell(u32 count) {
    const auto sell = [&] { KXSenderHandler::reqPackSaleItem(display_->unitId, count); };
    if (display_) act(kSaleReply, sell, /*withSign=*/false);
}

void ItemDetail::show() { inner_->views.showWithMaterials(); }

void ItemDetail::showItem() { show(); }

void ItemDetail::setPriorityTouchNode(engine::Node* node) { inner_->views.setPriorityTouchNode(node); }

void ItemDetail::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (!inner_->touchLock.isRunning() && !isClosing()) Panel::onTouchInUE(name, widget);
}

/// While it closes only its card still holds touches: the player may tap the next item.
engine::Node* ItemDetail::on_ccTouchBegan(engine::Touch* touch) {
    const auto* const card = ui["top"].as<UIBaseComponent>();
    const engine::Point at = card && isClosing() ? card->convertTouchToNodeSpace(*touch) : engine::Point{};
    const bool isBeside = isClosing() && !(card && card->includeBounds(at.x, at.y));
    return isBeside ? nullptr : Panel::on_ccTouchBegan(touch);
}

/// Beside the layout, on a screen of another shape: as on the layout's own cover.
void ItemDetail::onTouchEnded(const UETouchEvent*) {
    if (ui["totalcontainers"] && !inner_->touchLock.isRunning() && !isClosing()) onGroundTapped();
}

void ItemDetail::onGroundTapped() {
    const bool isUnseen = inner_->detailTimeOut.isRunning();
    if (!isUnseen || !inner_->groundLock.isRunning()) setClosedEvent();
}

void ItemDetail::getInputNum(int number, unsigned char tag) {
    inner_->actions.onNumber(number, tag);
    if (number <= 0 && !inner_->isShown) dismiss();
}

void ItemDetail::inputUIClosed() {
    if (inner_->views.listing) ui["tishi"].show(ui["zj"].text().empty());
}

// ---- Closing ----

void ItemDetail::setClosedEvent() {
    Panel::setClosedEvent();
    if (getClosed()) dismiss();
}

void ItemDetail::uiRemoved(UIAppear* removed) {
    Panel::uiRemoved(removed);
    if (getClosed()) dismiss();
}

void ItemDetail::dismiss() {
    marketListener_ = nullptr;
    inner_->detailTimeOut.stop();
    inner_->watch.stop();
    setClosed();
    if (!getControllerMenuManage() && getParent()) safeRemoveFromParent();
}

void ItemDetail::dismissIfSpent() {
    if (!isActing() && !inner_->actions.isAsking() && !getChild()) dismiss();
}

void ItemDetail::goBack(int uiType, int flag) {
    if (uiType == 1 && flag == 1 && !inner_->isShown) dismiss();
}

void ItemDetail::closed(void* code) {
    if (reinterpret_cast<std::intptr_t>(code) != itemDetail::kGoToBag) return;
    setVisible(false);
    dismiss();
    if (GameScene* const scene = GameScene::getInstance()) scene->getGameMenu()->openRoleBag();
}
