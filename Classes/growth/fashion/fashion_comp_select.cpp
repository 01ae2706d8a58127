/*
 * Shows the candidates as rows and lets the player mark materials among them. Marks are kept as
 * `pending` in the record shared with the composition's panel; showMarks tallies them anew and
 * redraws after each accepted change. The limits are judged by that tally, so it has to be fresh
 * before they are asked. On leaving, the composition's panel saves the marks and then redraws.
 */
#include "Classes/growth/fashion/fashion_comp_select.h"

#include "Classes/growth/fashion/fashion_comp.h"
#include "Classes/growth/fashion/fashion_preview.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/ui/kit/rows.h"

namespace {

const PanelLayout kFashionSelectLayout{"shizhuanghecheng/ui_shizhuanghecheng1.gui.xml", {"close", "b1", "hd", "1"}};

struct MarkRefusals {
    TextId tooMany;
    TextId enoughExp;
};
constexpr MarkRefusals kFashionRefusals{{6, 266}, {6, 267}};
constexpr MarkRefusals kSpecialRefusals{{6, 507}, {6, 508}};

}  // namespace

bool FashionCompSelect::init() {
    if (!open(kFashionSelectLayout)) return false;
    onTap(
        {{"b1", &Panel::setClosedEvent},
         {"an", [this](Widget toggle) { setItemSelect(static_cast<std::size_t>(toggle.tag()), toggle.isChecked()); }}});
    levelLabel_ = ui["tx6"];  // the rows have a label of this name too
    // Starts from the present choice, so a reopened list shows it, and saveSelectItem can tell a
    // removed mark from one that never was.
    for (FASHIONITEM& candidate : compInfo_->candidates) candidate.pending = candidate.chosen;
    rows_ = fillRows(ui["hd"], ui["1"], compInfo_->candidates, [](Widget row, const FASHIONITEM& candidate) {
        growthLooks::showIcon(row["1"], candidate.iconId, candidate.quality);
        row["tx2"].setRichText(fashionPreview::nameLine(candidate.name, candidate.quality, candidate.plusLevel),
                               {.middle = true});
        row["tx6"].setText(candidate.exp);
        row["button1"].disable();
    });
    // Has to come first: it counts the marks, and checkSelectMaxNum reads that count.
    showMarks();
    setSelectMaxUI(checkSelectMaxNum());
    return true;
}

void FashionCompSelect::onExit() {
    Panel::onExit();
    FashionComp* const composition = FashionComp::getInstance();
    if (!composition) return;
    composition->saveSelectItem();
    composition->closeSelectUI();
}

bool FashionCompSelect::checkController(MenuController* other) { return dynamic_cast<FashionComp*>(other) != nullptr; }

bool FashionCompSelect::checkSelectMaxNum() const { return compInfo_->selectCount < fashionPreview::kMostMaterials; }

// A need of 0 means that tally ran out of steps. This also holds when there are no steps at all.
int FashionCompSelect::checkExpMax() const { return needExp_ == 0 ? -1 : compInfo_->levelsGained; }

const TextId* FashionCompSelect::limitReached() const {
    const MarkRefusals& refusals = part_ == fashionPreview::kSpecialPart ? kSpecialRefusals : kFashionRefusals;
    if (!checkSelectMaxNum()) return &refusals.tooMany;
    return checkExpMax() < 0 ? &refusals.enoughExp : nullptr;
}

// The limits are checked as they stood before this mark, so the last one may overshoot: with 90 of
// 100 covered, a material worth 50 is still accepted.
void FashionCompSelect::setItemSelect(std::size_t index, bool mark) {
    if (index >= rows_.size()) return;
    if (const TextId* const refusal = mark ? limitReached() : nullptr) {
        // The tap has already flipped the toggle, so a refusal has to flip it back.
        rows_[index]["an"].check(false);
        return warn(*refusal);
    }
    compInfo_->candidates[index].pending = mark;
    showMarks();
    setSelectMaxUI(mark ? !limitReached() : checkSelectMaxNum());
}

// Marked rows keep their box even when the limit is reached, so that their marks can be taken off
// again.
void FashionCompSelect::setSelectMaxUI(bool visible) {
    for (std::size_t i = 0; i < rows_.size(); ++i)
        rows_[i]["button1"].show(visible || compInfo_->candidates[i].pending);
}

void FashionCompSelect::showMarks() {
    needExp_ = fashionPreview::tally(*compInfo_);
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        const bool marked = compInfo_->candidates[i].pending;
        rows_[i]["an"].check(marked);
        rows_[i]["button1"].check(marked);
    }
    ui["txxs6"].setText(compInfo_->selectExp);
    ui["tx5"].setText(needExp_);
    levelLabel_.setRichText(fashionPreview::levelLine(*compInfo_), {.anchor = TEXT_ANCHOR_CENTER, .middle = true});
}
