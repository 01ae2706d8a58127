/*
 * Lists the pieces a recipe can take and turns the choice of one into a composing. A tap remembers
 * the piece and opens its detail above. When that detail is left with a confirmation, goBack()
 * looks the piece up again in the recipe's detail below and, if gems are involved, asks first. The
 * panel closes only once the composing has been handed to that lower detail.
 */
#include "Classes/growth/fashion/compose_equip.h"

#include <algorithm>

#include "Classes/growth/growth_looks.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_texts.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"

namespace {

const PanelLayout kComposeChoiceLayout{"wupin/ui_wupin_tan.gui.xml", {"xia", "xia1", "totalcontainers"}};

constexpr u8 kPieceInBag = 1;
// What a detail tells when it was left by its confirming action.
constexpr int kFromItemDetail = 7;
constexpr int kPieceConfirmed = 1;

MenuController* makeComposeChoice(const COMPOSE_MATERIAL& recipe) {
    ComposeEquip* const choice = ComposeEquip::node();
    // The panel may fail to open; then there is nothing to fill, and the caller gets null.
    if (choice) choice->updateList(recipe);
    return choice;
}

const HookFilling kComposeChoiceFilling{detailHooks::makeComposeChoice, makeComposeChoice};

}  // namespace

bool ComposeEquip::init() {
    if (!open(kComposeChoiceLayout)) return false;
    onTap({{"totalcontainers", &Panel::setClosedEvent}});
    return true;
}

void ComposeEquip::updateList(const COMPOSE_MATERIAL& material) {
    const auto showPiece = [this](Widget cell, const CM_ITEM& piece) {
        growthLooks::showIcon(cell, piece.icon, piece.quality, 0, piece.plusLevel);
        // The id and the place are copied, so a tap doesn't depend on the recipe's record still
        // being there.
        cell.onTap([this, uid = piece.uid, place = piece.requestByte] { lookAt(uid, place); });
    };
    fillRows(ui["xia"], ui["xia1"], material.ownedEquips, showPiece, {.columns = 0});
}

void ComposeEquip::lookAt(u64 uid, u8 place) {
    selectedUid_ = uid;
    // Place 1 is looked up in the bag, any other value among the worn equipment. If the pack or
    // the item is missing, no detail opens.
    const Pack* const pack = place == kPieceInBag ? store().getPacksack() : store().getEquipPack();
    if (PropItemDisplay* const item = pack ? pack->getItemByUnitId(uid) : nullptr)
        showDetailAbove(ItemDetail::composeNode(item, static_cast<char>(place)));
}

const CM_ITEM* ComposeEquip::selectedPiece() const {
    const YQPropItemDetailInfoReponse* const record = detailBelow() ? detailBelow()->getPropItemDetailInfo() : nullptr;
    if (!record || !record->compose) return nullptr;
    const auto found = std::ranges::find(record->compose->ownedEquips, selectedUid_, &CM_ITEM::uid);
    // Points into the recipe's record, so it is valid only as long as that record stays unchanged.
    return found == record->compose->ownedEquips.end() ? nullptr : &*found;
}

void ComposeEquip::goBack(int uiType, int flag) {
    const CM_ITEM* const piece = uiType == kFromItemDetail && flag == kPieceConfirmed ? selectedPiece() : nullptr;
    if (!piece) return;
    // Both actions may run after a question has been answered, so they carry copies and not the
    // pointer to the piece.
    const auto composeIt = [this, uid = piece->uid, place = piece->requestByte] { compose(uid, place); };
    const auto takeGemsOut = [this, uid = piece->uid, place = piece->requestByte] {
        if (ItemDetail* const detail = detailBelow()) detail->doRemoveGems(uid, place);
    };
    // The fee is checked before the gems: a piece with gems and a fee of 500 brings the offer to
    // take them out, and the warning of their loss comes only when the fee is 0.
    if (piece->gemFee > 0) {
        const Text coin = markup("<f img=\"txtimg/jb.png\">.</f>");
        ask({.text = kGemsOutForFee(coin, coloured(Text(std::to_string(piece->gemFee)), kParchment)),
             .yes = takeGemsOut});
    } else if (piece->hasGem) {
        ask({.text = kGemsGetLost, .yes = composeIt});
    } else {
        composeIt();
    }
}

void ComposeEquip::compose(u64 uid, u8 place) {
    ItemDetail* const detail = detailBelow();
    // The recipe's detail may have gone while the question was open; then nothing is composed and
    // the choice stays open.
    if (!detail) return;
    detail->doComposeEquip(uid, static_cast<char>(place));
    setClosed();
}
