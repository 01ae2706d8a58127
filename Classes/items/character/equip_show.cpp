/*
 * Keeps the item slots of a layout in step with a worn pack by listening to it. setData fills the
 * slots once; after that, changes reported by the pack come in through updateItem, which redraws
 * one slot and brings an open detail up to date. Drawing and tapping both look the item up by its
 * part number, so no item pointer is kept here.
 */
#include "Classes/items/character/equip_show.h"

#include "Classes/items/bag/packsack.h"
#include "Classes/items/detail/detail_rules.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/pack.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/actors/player.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"

namespace {

constexpr int kShownParts[] = {1, 3, 4, 8, 5, 7, 15, 17};

}  // namespace

EquipShow::EquipShow(Widget ui, MenuManage* manage, int uiType) : ui_(ui), menuManage_(manage), uiType_(uiType) {
    KXSenderHandler::getGS();
    KXSenderHandler::achieventPoint();
}

EquipShow::~EquipShow() {
    // Others may hold the pack longer than this object lives, and it would then call a listener
    // that is gone.
    if (pack_) pack_->removeListener(this);
}

void EquipShow::setData(Pack* worn) {
    if (pack_) pack_->removeListener(this);
    pack_ = worn;
    if (pack_) pack_->setListener(this);
    for (const int part : kShownParts) showPart(part);
}

void EquipShow::showFigure(const Player& player) {
    const Widget stage = ui_["avatar"];
    if (!stage) return;
    // The former figure lies in the stage, so clearing the stage takes it away before the pointer
    // is replaced.
    if (currentRoleShow_) stage.clear();
    currentRoleShow_ = RoleShow::createRoleShowBySprite(player.getPlayerSprite(), /*copy=*/true, RoleShow::Live);
    putOnStageInHalo(stage, currentRoleShow_);
}

ItemShow* EquipShow::getEquipByPart(int part) const { return slotIn(ui_.at("zbicons", part)); }

void EquipShow::showPart(int part) const {
    const PropItemDisplay* const item = pack_ ? pack_->getItem(part) : nullptr;
    // The tap keeps the part and not the item, so it opens whatever is worn there at that moment.
    ItemShow* const slot = showItem(ui_.at("zbicons", part), item, [this, part] { openDetail(part); });
    if (!slot) return;
    slot->setAction("equip");
    // An emptied slot gets false here, so the lock mark of the former item does not stay on it.
    slot->setEquipLockState(item && item->locked != 0);
}

void EquipShow::updateItem(char change, PropItemDisplay* item, char) {
    if (!item) return;
    const int part = item->slot;
    // A change of a part that has no slot here is dropped, for an open detail too.
    if (!getEquipByPart(part)) return;
    showPart(part);
    ItemDetail* const detail = ItemDetail::nearestOf(menuManage_);
    // A detail opened from the bag, or one that shows another item, is left alone.
    const bool isInDetail = detail && !detail->getIsBag() && part <= kLastWornPart && detail->isOldDisplay(item);
    if (change == kItemRemoved) {
        if (isInDetail) detail->checkCloseItemByUID(item);
        // The effect on the frame is thus kept for items that came or changed.
        return;
    }
    if (const Widget frame = ui_.at("zbkuang", part)) KXUtilExt::getInstance()->addSelfEquipEffect(frame.node());
    if (isInDetail) detail->reset(item);
}

void EquipShow::openDetail(int part) const {
    PropItemDisplay* const item = pack_ ? pack_->getItem(part) : nullptr;
    if (!item || !menuManage_) return;
    // Worn items in the player's own bag view get a context of their own; other types pass
    // unchanged, so kTrade stays 19.
    const int context = uiType_ == Packsack::kOwnBag ? itemDetail::kFromWorn : uiType_;
    menuManage_->setMenuController(
        ItemDetail::roleBagAndEquipNodeWithCache(item, context, /*isBag=*/false, /*isFashion=*/false, /*partIndex=*/1),
        /*closeCurrent=*/false, /*toFront=*/true);
}
