/*
 * Runs the panel that raises one fashion piece. The first good info reply opens the layout and
 * fills it; the candidates are asked for when the selection is opened, and composing sends the
 * chosen unit ids and then asks for the info again. What is shown comes from the record in
 * compInfo_, which is shared with the selection: that one sets the pending marks, saveSelectItem
 * turns them into the choice, and closeSelectUI redraws. A good info reply puts a new record in
 * place of the old one, so marks and previews don't outlast a composition.
 */
#include "Classes/growth/fashion/fashion_comp.h"

#include <algorithm>
#include <cmath>

#include "Classes/growth/fashion/fashion_comp_select.h"
#include "Classes/growth/fashion/fashion_preview.h"
#include "Classes/growth/fashion/fashion_tip.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_show.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/fashion_comp_request.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/kx_text_show.h"

namespace {

const PanelLayout kFashionCompLayout{"shizhuanghecheng/ui_shizhuanghecheng.gui.xml",
                                     {"close", "zb", "jingyan", "dkuang", "nk3", "jl"}};
const PanelOpener kFashionCompOpener{"FashionComp", [](const OpenerArgs& args) {
                                         return FashionComp::node(static_cast<u64>(args.wide(0)), args[1] != 0,
                                                                  static_cast<u16>(args[2]));
                                     }};

enum FashionCompCode : u16 { kFashionInfo = 0x5F11, kFashionCandidates = 0x5F13, kFashionComposed = 0x5F15 };
enum FashionOutcome : u8 { kNewPiece = 1, kNewLevel = 2 };
enum FashionDetailKind : char { kOfThePiece = 1, kOfNextStage = 3, kOfOtherItem = 4 };

constexpr TextId kFeedsPreciousPiece{6, 277};
constexpr TextId kPieceAtTopLevel{6, 278};
constexpr TextId kNoFashionToFeed{6, 279};
constexpr TextId kNoSpecialToFeed{6, 506};

}  // namespace

FashionComp* FashionComp::node(u64 fashionUnitId, bool fromBag, u16 part) {
    return getInstance() ? getInstance() : initPanel(new FashionComp(fashionUnitId, fromBag, part));
}

bool FashionComp::init() {
    onTap({{"jl", &FashionComp::checkSelectItem},
           {"dkuang", &FashionComp::openSelectUI},
           {"#", &FashionComp::openSelectUI},
           {"zb", &FashionComp::showCurrentDetail}});
    onReply({{kFashionInfo, &FashionComp::onInfo},
             {kFashionCandidates, &FashionComp::onCandidates},
             {kFashionComposed, &FashionComp::onComposed}});
    askForInfo();
    return true;
}

// Only after a successful composition does the detail underneath need new contents. The piece is
// looked up by fashionUnitId_, which by now may differ from the id that the detail was opened
// with, in the pack that fromBag_ points to.
void FashionComp::onExit() {
    OverDetailPanel::onExit();
    ItemDetail* const detail = changed_ ? detailBelow() : nullptr;
    if (!detail || !detail->isRunning()) return;
    if (const Pack* const pack = fromBag_ ? store().getFashionPacksack() : store().getEquipPack())
        detail->reset(pack->getItemByUnitId(fashionUnitId_));
}

// ---- Replies ----

void FashionComp::askForInfo() {
    const auto send = [this] { KXSenderHandler::getFashionCompInfo(fashionUnitId_, getFashionFrom()); };
    request(kFashionInfo, send, [this] { setClosedEvent(); });
}

// A reply that failed or tells of another piece is dropped. That matters after a composition, when
// the id may have changed and an answer for the former one can still arrive. Without any record
// there is nothing to show, so the panel closes; otherwise it goes on with the record it has.
void FashionComp::onInfo(NetDataPackage* package) {
    auto told = std::make_shared<FashionCompResponse>();
    told->readCompInfo(package);
    if (package->failed() || told->unitId != fashionUnitId_) {
        if (!compInfo_) setClosedEvent();
        return;
    }
    // The layout is opened by the first good reply only; later ones refill it.
    if (!ui && !openLayout()) return setClosedEvent();
    // These two are about the former record's candidates.
    closeQuestion();
    if (MenuController* const selection = selectPanel_.get()) selection->setClosedEvent();
    // A selection that is still leaving holds its own shared pointer, so the former record lives
    // on until that panel has let go of it.
    compInfo_ = std::move(told);
    createUI();
    // The tip takes its icon from the record, so it has to wait for the info of the new piece.
    // Resetting the flag keeps later replies from showing it again.
    if (std::exchange(showTipOnInfo_, false)) showAbove(FashionTip::node(*compInfo_));
}

// An open selection matches its rows to the candidates by index, so the list mustn't be exchanged
// under it. The reply is read into a record of its own, and a failed one leaves the present lists
// as they were.
void FashionComp::onCandidates(NetDataPackage* package) {
    if (!compInfo_ || selectPanel_.get()) return;
    FashionCompResponse told;
    told.readSelectList(package);
    if (package->failed()) return;
    compInfo_->steps = std::move(told.steps);
    compInfo_->candidates = std::move(told.candidates);
    // From now on openSelectUI shows this list without asking again, until onInfo brings another
    // record.
    compInfo_->listLoaded = true;
    addSelectUI();
}

void FashionComp::onComposed(NetDataPackage* package) {
    u64 unitId = 0;
    u8 outcome = 0;
    readFields(package, unitId, outcome);
    if (package->failed() || !ui) return;
    changed_ = true;
    // The id has to be taken over before askForInfo, which sends it, and before the answer comes,
    // which onInfo compares with it.
    fashionUnitId_ = unitId;
    // A new piece is celebrated by the tip once its info is there; a new level plays its effect at
    // once on the present layout.
    showTipOnInfo_ = outcome == kNewPiece;
    if (outcome == kNewLevel) fashionPreview::doCompSuccess(ui);
    askForInfo();
}

// ---- What it shows ----

bool FashionComp::openLayout() {
    if (!open(kFashionCompLayout)) return false;
    ui.showAll({"hectsy", "biaoti"}, part_ != fashionPreview::kSpecialPart);
    ui.showAll({"ywhcts", "biaoti2"}, part_ == fashionPreview::kSpecialPart);
    if (auto* const bar = ui["jingyan"].as<UIBaseComponent>()) bar->setClipBounds(true);
    // Measured once, before createUI first resizes the bar. Measured later, it would give the
    // shortened width, and the bar would shrink further with each refill.
    expWidth_ = ui["jingyan"].size().width;
    return true;
}

void FashionComp::createUI() {
    const FashionCompResponse& info = *compInfo_;
    growthLooks::showIcon(ui["zb"], info.iconId, info.quality);
    ui["zbname1"].setRichText(fashionPreview::nameLine(info.name, info.quality, info.level),
                              {.anchor = TEXT_ANCHOR_CENTER, .middle = true});
    // The share of the bar that is filled: 30 of 120 gives 0.25, so a bar 200 wide becomes 50. A
    // need of 0 counts as full, which also avoids the division, and experience beyond the need
    // stops at 1. The text below still tells the unclamped numbers.
    const double share = info.needExp > 0 ? std::clamp(static_cast<double>(info.exp) / info.needExp, 0.0, 1.0) : 1;
    ui["jingyan"].resize(expWidth_ * static_cast<float>(share), ui["jingyan"].size().height);
    ui["exp"].setText(growthLooks::fraction(info.exp, info.needExp));
    udpateGetItem();
    updateSelectItem();
    updateAttribute();
}

void FashionComp::udpateGetItem() {
    const FashionCompResponse& info = *compInfo_;
    const bool atTop = info.level == info.maxLevel;
    // Exactly one of these three shows: the top level reached, no next item, or a next item.
    ui["zddjtx"].show(atTop);
    ui["xnk"].show(!atTop && !info.nextItem);
    ui["xnk1"].show(!atTop && info.nextItem);
    // Both are only patterns for the rows below. They are hidden before the early return, so they
    // stay out of sight at the top level too.
    ui.hideAll({"zb1", "zb6"});
    if (atTop) return;
    if (info.nextItem) showObtainable(ui["zb5"], *info.nextItem, kOfNextStage);
    const Widget pattern = ui[info.nextItem ? "zb6" : "zb1"];
    fillRows(ui[info.nextItem ? "ewhdgdk" : "knewhdgdt"], pattern, info.otherItems,
             [this](Widget cell, const SimpleItem& item) { showObtainable(cell, item, kOfOtherItem); },
             {.columns = 0, .gap = {std::floor(pattern.size().width / 4), 0}});
}

// The canvas is emptied first because createUI comes here again with each new record. The tap
// keeps a copy of the item's id, as the item itself belongs to a record that may be replaced
// before the tap.
void FashionComp::showObtainable(Widget canvas, const SimpleItem& item, char kind) {
    if (ItemShow* const slot = growthLooks::showIcon(canvas.clearAll(), item.iconId, item.quality))
        slot->setOnTap([this, id = item.itemId, kind] { showDetailOf(0, id, kind); },
                       kind == kOfNextStage ? "nextitem" : "otheritem");
}

// Fills the slots with the chosen candidates in list order, without gaps. If only the second and
// the fifth are chosen, they take slots 1 and 2, and slots 3 to 12 get the plus effect.
void FashionComp::updateSelectItem() {
    const std::vector<FASHIONITEM>& candidates = compInfo_->candidates;
    auto next = candidates.begin();
    for (int number = 1; number <= fashionPreview::kMostMaterials; ++number) {
        const Widget slot = ui.at("", number).clear();
        if (!slot) break;
        // The search goes on from where the last one stopped. Once it has reached the end it stays
        // there, so the remaining slots are drawn as free.
        next = std::ranges::find_if(next, candidates.end(), &FASHIONITEM::chosen);
        if (next == candidates.end()) {
            slot.playEffect("uieffect/chongwu/jiahao/jia.xml", "gif", /*loop=*/true).moveTo(slot.size().width - 15, 15);
            continue;
        }
        growthLooks::showIcon(slot, next->iconId, next->quality, 0, next->plusLevel);
        ++next;
    }
    ui["tjy1"].setText(compInfo_->selectExp);
    ui["tjy2"].setRichText(fashionPreview::levelLine(*compInfo_), {.middle = true});
}

void FashionComp::updateAttribute() {
    constexpr engine::Point kFirst{30, 10};
    constexpr float kLineHeight = 32;
    const Widget area = ui["nk3"].clearAll();
    for (int i = 0; const FASHION_ATTRIBUTE& attribute : compInfo_->attributes) {
        const auto [line, column] = std::div(i++, 2);
        const Widget cell = engine::autoreleased(new engine::Node);
        cell.node()->setContentSize({area.middle().x, kLineHeight});
        cell.moveTo(std::floor(kFirst.x + area.middle().x * static_cast<float>(column)),
                    kFirst.y + kLineHeight * static_cast<float>(line));
        Text text = markup("{0%s}+{1%d}", attribute.name, attribute.value);
        if (attribute.previewAdd != 0) text = text + coloured(markup("(+{0%d})", attribute.previewAdd), kLeafGreen);
        cell.setRichText(text);
        area.add(cell.node());
    }
}

void FashionComp::showCurrentDetail() { showDetailOf(fashionUnitId_, 0, kOfThePiece); }

// Callers give one of the two ids and leave the other 0: the unit id for the piece itself, the
// template id for an item that is merely shown as obtainable.
void FashionComp::showDetailOf(u64 unitId, u32 templateId, char kind) {
    showDetailAbove(ItemDetail::fashionCompNode(fashionUnitId_, static_cast<char>(getFashionFrom()), unitId,
                                                static_cast<int>(templateId), kind));
}

// ---- Choosing and composing ----

bool FashionComp::refusesAtTopLevel() const {
    // The record is used without a check here and in the tap handlers. The taps come from the
    // layout, which onInfo opens just before it sets compInfo_.
    if (compInfo_->level != compInfo_->maxLevel) return false;
    warn(kPieceAtTopLevel);
    return true;
}

void FashionComp::openSelectUI() {
    if (selectPanel_.get() || refusesAtTopLevel()) return;
    if (compInfo_->listLoaded) return addSelectUI();
    request(kFashionCandidates, [this] { KXSenderHandler::getFashionItemList(fashionUnitId_, getFashionFrom()); });
}

void FashionComp::addSelectUI() {
    if (compInfo_->candidates.empty())
        return warn(part_ == fashionPreview::kSpecialPart ? kNoSpecialToFeed : kNoFashionToFeed);
    FashionCompSelect* const selection = FashionCompSelect::node(compInfo_, part_);
    if (selection) selectPanel_ = selection->link();
    showAbove(selection);
}

// Makes the pending marks the choice and notes whether that changed anything, for closeSelectUI.
// The preview relies on levelsGained, which the selection's last tally has left in the record.
void FashionComp::saveSelectItem() {
    if (!compInfo_) return;
    FashionCompResponse& info = *compInfo_;
    // The exchange answers the former choice, to be compared with the new one. |= doesn't cut
    // short, so each candidate is saved even after a difference was found.
    for (FASHIONITEM& candidate : info.candidates)
        selectionChanged_ |= std::exchange(candidate.chosen, candidate.pending) != candidate.pending;
    // The bonus belongs to the last level reached and isn't a sum: 2 levels gained read steps[1].
    // Without a gained level it is 0, and the index -1 is never formed.
    const s32 bonus = info.levelsGained > 0 ? info.steps[static_cast<std::size_t>(info.levelsGained - 1)].bonus : 0;
    for (FASHION_ATTRIBUTE& attribute : info.attributes) attribute.previewAdd = bonus;
}

void FashionComp::closeSelectUI() {
    // Without this reset openSelectUI could still take the selection for open.
    selectPanel_ = {};
    if (!std::exchange(selectionChanged_, false)) return;
    updateSelectItem();
    updateAttribute();
}

void FashionComp::checkSelectItem() {
    std::vector<u64> materials;
    bool anyPrecious = false;
    for (const FASHIONITEM& candidate : compInfo_->candidates) {
        if (!candidate.chosen) continue;
        materials.push_back(candidate.unitId);
        anyPrecious |= candidate.needConfirm == 1;
    }
    if (!anyPrecious) return doComp(materials);
    // The answer comes after this method has returned, so the materials are captured by value.
    ask({.text = kFeedsPreciousPiece, .yes = [=, this] { doComp(materials); }});
}

void FashionComp::doComp(const std::vector<u64>& materials) {
    if (refusesAtTopLevel()) return;
    FashionCompRequest message;
    message.fashionUnitId = fashionUnitId_;
    message.source = getFashionFrom();
    message.materials = materials;
    // The lambda refers to the local message, so it may be called only while this method runs.
    request(kFashionComposed, [&] { KXSenderHandler::sendMessage(&message); });
}
