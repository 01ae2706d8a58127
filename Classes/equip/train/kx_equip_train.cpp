/*
 * Lets the player choose a piece to train, another for it to swallow and an attribute of each,
 * then sends the request and shows the result. The choices build on one another: the trained piece
 * decides the list of candidates, the candidate decides which attributes are offered, and the
 * attribute decides which rows may receive it. An earlier choice therefore resets the later ones,
 * mostly through takeSwallowedOut. The reply has two handlers: onPieceTrained renews the stored
 * details and doesn't need the tab, while onTrained renews the tab itself.
 */
#include "Classes/equip/train/kx_equip_train.h"

#include <algorithm>

#include "Classes/equip/kx_equip_enhance.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/items/item_show.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/world_messages.h"
#include "engine/nodes/sprite.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kTrainLayout{"pelk_chengzhang/ui_chengzhang_zbpeiyang_1.gui.xml",
                               {"1ceng", "beibaos_huadong", "djicon1", "icons", "zbicon1", "zbicon", "clicon", "zbsx",
                                "djsx", "tipe1", "tipe2", "djtipe1", "djtipe2", "pybtn"}};

constexpr TextId kChooseTrainedPiece{1, 2035};
constexpr TextId kChooseSwallowedPiece{1, 2036};
constexpr TextId kItOffersNothing{1, 2037};
constexpr TextId kChooseItsAttribute{1, 2038};
constexpr TextId kChooseWhereItGoes{1, 2039};
constexpr u16 kTrained = 0x2828;

constexpr int kTrainRedPoints = 1310;  // and the part
constexpr int kCellSound = 100;
constexpr float kFlightSeconds = 1;

/// Wherever the piece is, it has this detail from now on.
void keepTrainedDetail(EquipDetail* piece) {
    if (PropItemDisplay* const item = inBag(piece->uid)) item->setDetailInfo(piece);
    // The reply brings a new detail object, so cached pointers to the old one with this uid are
    // replaced, and the worn item gets the new one too.
    for (auto& [part, worn] : store().itemDetailCache) {
        if (!worn || worn->uid != piece->uid) continue;
        // The exchange returns the old detail, whose score tells whether the item agreed with it.
        // If both had 500 and the new detail has 540, the item gets 540; an item that had 480
        // keeps it.
        const u32 formerScore = std::exchange(worn, piece)->score;
        PropItemDisplay* const item = wornOn(part);
        if (!item || item->unitId != piece->uid) continue;
        if (item->score == formerScore) item->score = piece->score;  // some servers count the two otherwise
        item->setDetailInfo(piece);
    }
}

/// The player may have left the tab by now.
void onPieceTrained(GameWorld&, NetDataPackage& package) {
    engine::Ref<EquipDetail> piece;
    readField(&package, piece);
    if (!package.failed()) keepTrainedDetail(piece.get());
}

const WorldMessages kTrainMessages{{kTrained, onPieceTrained}};

bool isSuggested(const EquipVerdict& verdict) {
    // A better base attribute alone is not enough for the finger to point at a piece; one of its
    // extras must be better.
    return verdict.offersSomething && std::count(verdict.extras.begin(), verdict.extras.end(), BetterState::Better) > 0;
}

}  // namespace

bool KXEquipTrain::init() {
    if (!openTab(kTrainLayout)) return false;
    ui.disableAll({"djsx", "tipe2", "djtipe2"});
    ui["what_ban"].hide();
    trainAttrRows_ = {ui, {"zbname", "zbsx", "tipe1", "tipe2", "trainRandomAttr_"}};
    swallowAttrRows_ = {ui, {"djname", "djsx", "djtipe1", "djtipe2", "swallowRandomAttr_"}};
    onTap({
        {"zbicon_x", &KXEquipTrain::takeTrainedOut},
        {"clicon_x", &KXEquipTrain::takeSwallowedOut},
        {"tipe1", &KXEquipTrain::chooseTrainedBase},
        {"djtipe1", &KXEquipTrain::chooseBothBases},
        {"pybtn", &KXEquipTrain::train},
        {"zhuangbei", [this] { ui["iconss"].hide(); }},
        {"beibao", [this] { ui["iconss"].show(); }},
        {"what", [this] { ui["what_ban"].show(); }},
    });
    onReply({{kTrained, &KXEquipTrain::onTrained}});
    // Has to follow the setup of both AttributeRows, because it clears them. It also fills the
    // first list of equipment.
    takeTrainedOut();
    return true;
}

void KXEquipTrain::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    ui["what_ban"].hide();
    GrowthTab::onTouchInUE(name, widget);
}

// ---- What both lists have ----

std::vector<Widget> KXEquipTrain::makeCells(const char* list, const char* pattern, std::size_t count) {
    // The finger may sit on a cell that is about to be replaced, so it is taken away first. It
    // also goes once the player starts to scroll, hence the callback.
    removeHeadEffect();
    if (KXUIScrollNode* const scroll = ui[list].scrollNode())
        scroll->setCompleteFuncBeginMove(this, &KXEquipTrain::removeHeadEffect);
    return makeRows(ui[list], ui[pattern], count, {.columns = 2, .gap = {10, 10}, .origin = ui[pattern].position()});
}

ItemShow* KXEquipTrain::fillCell(Widget cell, const char* action, int icon, int quality,
                                 std::function<void()> onChosen) {
    ItemShow* const slot = showIconBehind(cell, icon, quality);
    const auto choose = [this, onChosen = std::move(onChosen)] {
        ui["what_ban"].hide();
        onChosen();
    };
    slot->setOnTap(choose, action);
    return slot;
}

void KXEquipTrain::setTipsVisible() const {
    ui["left_shuoming"].show(!trained_);
    ui["right_shuoming"].show(swallowedId_ == 0);
}

void KXEquipTrain::pointAt(Widget cell) {
    // The first suitable cell keeps the finger; later calls change nothing until removeHeadEffect
    // lets go of it.
    if (store().equipTrainThird && !pointedAt_) pointedAt_ = cell.showFinger().node();
}

void KXEquipTrain::removeHeadEffect(engine::Node*) {
    Widget(pointedAt_.get()).showFinger(false);
    pointedAt_ = nullptr;
}

// ---- The trained piece ----

void KXEquipTrain::initRoleEquipPartIcon() {
    std::vector<const PropItemDisplay*> spares = filterEquipByPack();
    // The piece swallowed last may still be in the bag's data, and must not be offered again.
    std::erase_if(spares, [this](const PropItemDisplay* item) { return item->unitId == eatenId_; });
    const auto& worn = store().itemDetailCache;
    // The entries refer to cells of the former list, which makeCells replaces.
    redPoints_.clear();
    const std::vector<Widget> cells = makeCells("beibaos_huadong", "djicon1", worn.size() + spares.size());
    // The loops below advance the cell once per piece without a check of their own, so too few
    // cells would run past the end.
    if (cells.size() != worn.size() + spares.size()) return;

    auto cell = cells.begin();
    for (const auto& [part, piece] : worn) fillWornCell(*cell++, part, *piece);
    for (const PropItemDisplay* const spare : spares) {
        cell->rename(std::to_string(spare->unitId));
        // The id is captured instead of the item, and looked up again on the tap, since the bag
        // may have changed by then.
        fillCell(*cell++, "packPosIcon", spare->iconId, qualityOf(*spare), [this, id = spare->unitId] {
            if (inBag(id)) touchEquipWithDataPack(inBag(id)->getDetailInfo());
        });
    }
}

void KXEquipTrain::fillWornCell(Widget cell, u8 part, const EquipDetail& piece) {
    enum { kGroundTag = 1, kMarkTag };
    if (engine::Node* const ground = updateIcon(cell.node(), "pelkui/res/picture/beibao/zhuangbei_dikuang.png",
                                                kGroundTag, /*fit=*/true, /*inside=*/true))
        cell.node()->reorderChild(ground, -2);
    fillCell(cell, "equipPosIcon", piece.icon, piece.quality, [this, part] {
        touchEquipWithEquipPack(part);
    })->setSoundIn(kCellSound);
    updateIcon(cell.node(), "pelkui/res/picture/beibao/yijzhuanbeui.png", kMarkTag, /*fit=*/false, /*inside=*/true);
    cell.rename(std::to_string(piece.uid));

    // The number of a red point is the base plus the part, so part 3 has 1313.
    redPoints_.emplace_back(kTrainRedPoints + part, cell.node());
    const KXEquipEnhance* const hub = KXEquipEnhance::getInstance();
    if (!hub || !hub->isShowRedPoint(part)) return;
    RedPoints::updateRedPointExt(cell.node(), 1);
    pointAt(cell);
}

void KXEquipTrain::touchEquipWithEquipPack(int part) {
    if (growthPartOf(part)) createEquipAttrPanelByPart(part);
}

void KXEquipTrain::touchEquipWithDataPack(EquipDetail* piece) { createEquipAttrPanelByPack(piece); }

void KXEquipTrain::trainEquipByStreng(int part, const EquipDetail* swallowed) {
    // The panel comes first, because it fills the list in which createMatIcon looks for the
    // swallowed piece.
    createEquipAttrPanelByPart(part);
    if (swallowed) createMatIcon(swallowed->uid);
}

void KXEquipTrain::createEquipAttrPanelByPart(int part) { createEquipAttrPanelByPack(wornDetailOf(part)); }

/// Without a piece the list of equipment stays.
void KXEquipTrain::createEquipAttrPanelByPack(EquipDetail* piece) {
    if (!piece || !piece->equip) return;
    // Set before the calls below: the tips, the candidates and the judging all read trained_.
    trained_ = piece;
    store().haveItemForLua = true;
    trainAttrRows_.show(*piece, attributeAllowance(), [this](std::size_t index) { chooseTrainedRow(index); });
    showIconBehind(ui["zbicon"], piece->icon, piece->quality);
    ui.showAll({"zbicon_x", "iconss"});
    ui["beibaos"].hide();
    // Follows the new rows, whose extra lines it disables again, and comes before the candidates
    // are listed, as the old choice belongs to the former list.
    takeSwallowedOut();
    createEquipTrainDataPanelByPart();
}

void KXEquipTrain::takeTrainedOut() {
    // Emptied before takeSwallowedOut, which updates the tips and would otherwise still find a
    // trained piece.
    trained_ = nullptr;
    store().haveItemForLua = false;
    trainAttrRows_.clear();
    removeIcon(ui["zbicon"]);
    ui.hideAll({"zbicon_x", "iconss"});
    ui["beibaos"].show();
    ui["icons"].clear();
    takeSwallowedOut();
    initRoleEquipPartIcon();
}

// ---- The swallowed piece ----

void KXEquipTrain::createEquipTrainDataPanelByPart() {
    std::vector<SwallowCandidate> candidates = filterEquipByPart(trained_->equip->part, *trained_);
    std::erase_if(candidates, [this](const SwallowCandidate& one) { return one.item->unitId == eatenId_; });
    for (auto candidate = candidates.begin(); const Widget& cell : makeCells("icons", "zbicon1", candidates.size())) {
        const auto& [item, verdict] = *candidate++;
        ItemShow* const slot = fillCell(cell, "matIcon", item->iconId, qualityOf(*item), [this, id = item->unitId] {
            createMatIcon(id);
            // The guide's step is saved if the finger was still there, whichever candidate was
            // tapped. It has to happen before removeHeadEffect, which clears pointedAt_.
            if (pointedAt_ && KXEquipEnhance::getInstance()) KXEquipEnhance::getInstance()->saveThird_peiyang();
            removeHeadEffect();
        });
        slot->setSoundIn(kCellSound);
        // createMatIcon finds the cell again by this id.
        setRowId(cell, item->unitId);
        cell.rename(std::to_string(item->unitId));
        if (isSuggested(verdict)) pointAt(cell);
        if (verdict.offersSomething) continue;
        // A piece that offers nothing stays in the list, but masked and without the tap that
        // fillCell gave it.
        slot->setMaskLayer(true);
        slot->setOnTap(nullptr);
    }
    ui["icons"].scrollTo(0, 0);
}

void KXEquipTrain::createMatIcon(u64 id) {
    // The former choice is dropped even when the new piece can't be found; then none is chosen.
    takeSwallowedOut();
    const Widget cell = rowWithId(ui["icons"], id);
    const PropItemDisplay* const item = inBag(id);
    if (!cell || !item || !item->getDetailInfo()) return;
    const EquipDetail& piece = *item->getDetailInfo();
    // The cost and the tips are worked out from this id, so it is set before both.
    swallowedId_ = id;
    createEquipTrainAttrPanelByPackEquip(piece);
    ring_ = cell.playEffect("uieffect/zbxuanzhong/82_huanrao.xml", "82_huanrao", /*loop=*/true).node();
    showIconBehind(ui["clicon"], piece.icon, piece.quality);
    withoutPressEffect(ui["clicon_x"]).show();
    countTrainCost();
    setTipsVisible();
}

void KXEquipTrain::createEquipTrainAttrPanelByPackEquip(const EquipDetail& piece) {
    const EquipVerdict verdict = judgeEquip(piece, *trained_, attributeAllowance());
    swallowHasBetter_ = verdict.base == BetterState::Better;
    // With no allowance the rows are just the piece's own extras, which keeps their indexes in
    // step with verdict.extras.
    swallowAttrRows_.show(piece, /*allowance=*/0, [this](std::size_t index) { chooseSwallowedRow(index); });
    swallowAttrRows_.offerBase(verdict.base == BetterState::Better);
    // The base attribute must be strictly better to be offered, while an extra is offered unless
    // it is NotBetter. The rule is asked once per row, so it also gathers whether there is
    // anything to gain, on top of the base's verdict.
    swallowAttrRows_.offer([&](std::size_t index) {
        const bool offered = verdict.extras[index] != BetterState::NotBetter;
        swallowHasBetter_ |= offered;
        return offered;
    });
}

void KXEquipTrain::takeSwallowedOut() {
    swallowedId_ = 0;
    swallowHasBetter_ = false;
    partEquipAttrRQ_ = swallowEquipAttrRQ_ = {};
    swallowAttrRows_.clear();
    trainAttrRows_.offerNone();
    // The reference keeps the ring alive even when its cell has already been cleared from the
    // list, as happens in takeTrainedOut.
    if (ring_) std::exchange(ring_, nullptr)->removeFromParent();
    removeIcon(ui["clicon"]);
    ui["clicon_x"].hide();
    countTrainCost();
    setTipsVisible();
}

void KXEquipTrain::countTrainCost() const {
    if (const PropItemDisplay* const item = inBag(swallowedId_))
        ui["xiaohao_namber"].setText(u64{static_cast<u8>(item->quality)} * store().trainRate);
    else
        ui["xiaohao_namber"].setText("");
}

// ---- The two attributes ----

void KXEquipTrain::chooseSwallowedRow(std::size_t index) {
    const u32 type = swallowAttrRows_.lines()[index].attrType;
    swallowEquipAttrRQ_ = {type};
    // The place chosen for another attribute may not suit this one, so it has to be chosen again.
    partEquipAttrRQ_ = {};
    flyStart_ = growthLooks::middleIn(ui["1ceng"], swallowAttrRows_.row(index));
    updatePartEquipRandomAttrBtnState(type);
}

/// An attribute that the trained piece has already can only take its own place.
void KXEquipTrain::updatePartEquipRandomAttrBtnState(u32 type) const {
    const auto& lines = trainAttrRows_.lines();
    // If the trained piece has types 12 and 15 and an empty slot, type 15 enables the second row
    // alone, while type 18 enables all three.
    const bool isNew =
        std::none_of(lines.begin(), lines.end(), [type](const auto& line) { return line.attrType == type; });
    trainAttrRows_.offer([&](std::size_t row) { return isNew || lines[row].attrType == type; });
}

/// A new attribute lands in the first empty slot, whichever was chosen.
void KXEquipTrain::chooseTrainedRow(std::size_t index) {
    const auto& lines = trainAttrRows_.lines();
    // The request names a type, so empty slots all send kEmptySlot. Only the light's target
    // depends on the row: with 12, empty, empty, a tap on index 2 moves back to index 1. That
    // relies on empty slots coming last.
    partEquipAttrRQ_ = {lines[index].attrType};
    while (index > 0 && lines[index - 1].attrType == TrainedAttribute::kEmptySlot) --index;
    flyEnd_ = growthLooks::middleIn(ui["1ceng"], trainAttrRows_.row(index));
}

void KXEquipTrain::chooseTrainedBase() {
    partEquipAttrRQ_ = trainAttrRows_.baseAttribute();
    flyEnd_ = growthLooks::middleIn(ui["1ceng"], trainAttrRows_.baseRow().check());
}

void KXEquipTrain::chooseBothBases() {
    swallowEquipAttrRQ_ = swallowAttrRows_.baseAttribute();
    flyStart_ = growthLooks::middleIn(ui["1ceng"], swallowAttrRows_.baseRow());
    // Has to come before chooseTrainedBase: it unchecks the base row too, which is then checked
    // again as the one place for a base attribute.
    trainAttrRows_.offerNone();
    chooseTrainedBase();
}

// ---- The request ----

void KXEquipTrain::train() {
    if (!trained_) return warn(kChooseTrainedPiece);
    // The piece may have left the bag or been locked since it was chosen, so it is looked up again
    // before sending.
    if (!inBag(swallowedId_) || inBag(swallowedId_)->locked) {
        takeSwallowedOut();
        return warn(kChooseSwallowedPiece);
    }
    if (!swallowHasBetter_) return warn(kItOffersNothing);
    if (swallowEquipAttrRQ_.attrType == 0) return warn(kChooseItsAttribute);
    if (partEquipAttrRQ_.attrType == 0) return warn(kChooseWhereItGoes);
    const auto send = [this] {
        // The player can choose another piece before the reply arrives, so the id that was sent is
        // kept apart from swallowedId_.
        sentId_ = swallowedId_;
        KXSenderHandler::reqEquipTrain(trained_->uid, partEquipAttrRQ_.attrType, partEquipAttrRQ_.isBase, swallowedId_,
                                       swallowEquipAttrRQ_.attrType, swallowEquipAttrRQ_.isBase);
    };
    // While the request is under way the trained piece can't be taken out; both the callback and
    // the reply enable the button again.
    if (requestQuietly(kTrained, send, [this] { ui["zbicon_x"].enable(); })) ui["zbicon_x"].disable();
}

void KXEquipTrain::onTrained(NetDataPackage* reply) {
    // Enabled before the early returns, so that a failed reply doesn't leave the button locked.
    const Widget takeOut = ui["zbicon_x"].enable();
    engine::Ref<EquipDetail> piece;
    readField(reply, piece);
    if (reply->failed()) return;
    // Must be known before the panel is rebuilt, whose list of candidates leaves this piece out.
    eatenId_ = sentId_;
    if (!trained_ || trained_->uid != piece->uid) return;

    // Rebuilding the panel drops the swallowed piece. If 7 was sent and 9 has been chosen since, 9
    // is chosen again afterwards; if it is still 7, nothing is.
    const u64 chosenNext = swallowedId_ == sentId_ ? 0 : swallowedId_;
    createEquipAttrPanelByPack(piece.get());
    if (chosenNext != 0) createMatIcon(chosenNext);
    Effect{"zhuangbei_peiyang"}.playOn(ui["clicon"]);
    // Locked once more while the light flies, and freed when it arrives.
    takeOut.disable();
    throwLight(ui["1ceng"], flyStart_, flyEnd_, kFlightSeconds, {"peiyangfangkuang"}, [takeOut] { takeOut.enable(); });
}
