/*
 * Shows a piece's base attribute and its extra lines as one radio group, and switches which of
 * them may be chosen. show builds the rows from sortRandomAttr and leaves the extra lines disabled
 * until offer is called with a rule. lines_ and rows_ run in parallel, so one index serves both,
 * and it is also what a tap reports.
 */
#include "Classes/equip/train/attribute_rows.h"

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"

namespace {

constexpr int kDisabledRow = 0x89867B;
constexpr float kRowGap = 5;

void writeAttr(Widget row, bool enabled, const sEquipRandomAttr& line) {
    // A value of 0, as empty slots have, leaves the bare text; 12 adds " + 12".
    const Text text = line.value != 0 ? line.text + " + " + std::to_string(line.value) : line.text;
    row.setText("");  // the layout's caption
    row.setRichText(text, {.color = enabled ? kParchment : kDisabledRow, .anchor = TEXT_ANCHOR_CENTER, .middle = true});
}

}  // namespace

std::vector<sEquipRandomAttr> sortRandomAttr(const EquipDetail& piece, int allowance) {
    if (!piece.equip) return {};
    std::vector<sEquipRandomAttr> lines;
    // Two extras and an allowance of 4 give two empty slots at the end. Extras beyond the
    // allowance are kept, and an allowance of 0 adds no slot.
    for (const ITEM_ATRRIBUTE& extra : piece.equip->extraAtrributes)
        lines.push_back({extra.atrributeId, Text(extra.atrributeName), extra.value});
    while (std::ssize(lines) < allowance) lines.push_back({TrainedAttribute::kEmptySlot, kEmptyExtraSlot, 0});
    return lines;
}

AttributeRows::AttributeRows(Widget tab, const Widgets& names)
    : name_(tab[names.name]),
      canvas_(tab[names.canvas]),
      base_(tab[names.base]),
      pattern_(tab[names.pattern]),
      rowName_(names.rowName) {
    pattern_.hide();
    clear();
}

void AttributeRows::show(const EquipDetail& piece, int allowance, const std::function<void(std::size_t)>& onChosen) {
    name_.show().clearAll().setRichText(
        markup("{0%s}({1%s}{2%s})", piece.name, piece.subName, markup(ItemDetail::getEquipScore(&piece))),
        {.size = 23, .color = getQualityColor(piece.quality), .anchor = TEXT_ANCHOR_CENTER, .middle = true});
    const ITEM_ATRRIBUTE* const base = piece.atrributes.empty() ? nullptr : &piece.atrributes.front();
    // Without a base attribute the type stays 0, which counts as none chosen, and the row is
    // hidden.
    baseLine_ = base ? sEquipRandomAttr{base->atrributeId, Text(base->atrributeName), base->value} : sEquipRandomAttr();
    base_.show(base);
    offerBase(true);

    lines_ = sortRandomAttr(piece, allowance);
    rows_ = makeRows(canvas_, pattern_, lines_.size(), {.gap = {0, kRowGap}, .origin = pattern_.position()});
    // The base row joins the group first, so that it and the extra lines exclude one another.
    std::vector<KXUISwitchButtonExt*> group{base_.as<KXUISwitchButtonExt>()};
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        // Names count from 1, but the callback gets the index from 0.
        const Widget row = withoutPressEffect(rows_[i]).rename(rowName_ + std::to_string(i + 1));
        group.push_back(row.onTap([onChosen, i] { onChosen(i); }).as<KXUISwitchButtonExt>());
    }
    KXUISwitchButtonExt::formGroup(group);
    offerNone();
}

void AttributeRows::clear() {
    name_.hide();
    base_.hide();
    canvas_.clear();
    lines_.clear();
    rows_.clear();
    baseLine_ = {};
}

void AttributeRows::offerBase(bool mayBeChosen) const { writeAttr(base_.enable(mayBeChosen), mayBeChosen, baseLine_); }

void AttributeRows::offer(const std::function<bool(std::size_t)>& mayBeChosen) const {
    // The base row loses its check here but stays enabled or disabled as it was; offerBase decides
    // that.
    base_.check(false);
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        const bool enabled = mayBeChosen(i);
        // The text is written again because its colour depends on whether the row is enabled.
        writeAttr(rows_[i].check(false).enable(enabled), enabled, lines_[i]);
    }
}

void AttributeRows::offerNone() const {
    offer([](std::size_t) { return false; });
}
