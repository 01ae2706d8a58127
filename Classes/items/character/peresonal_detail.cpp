/*
 * Writes a character's detailed attributes into the numbered labels of a layout. node opens the
 * panel and, if that succeeded, fills it once from the reply, which is not kept. A table decides
 * which value goes to which label and in what form.
 */
#include "Classes/items/character/peresonal_detail.h"

#include "Classes/items/character/role_bag.h"
#include "Classes/net/records/character/personal_detail_response.h"

namespace {

const PanelLayout kAttributeDetailLayout{"shuxing/ui_shuxingxiangqing.gui.xml", {"close"}};

/// Which value a label shows; both count from 1. A range ends with the next value.
constexpr struct AttributeLine {
    enum Form { Number, Range, Percent };
    int label;
    std::size_t value;
    Form form = Number;
} kAttributeLines[] = {
    {1, 1},
    {2, 2},
    {3, 3},
    {4, 4},
    {5, 5, AttributeLine::Range},
    {6, 7, AttributeLine::Range},
    {7, 9, AttributeLine::Percent},
    {8, 10, AttributeLine::Percent},
    {10, 17, AttributeLine::Percent},
    {12, 11},
    {13, 12},
    {14, 13, AttributeLine::Percent},
    {15, 14, AttributeLine::Percent},
    {19, 15, AttributeLine::Percent},
    {20, 16},
};

}  // namespace

PeresonalDetail* PeresonalDetail::node(const PersonalDetailResponse& details) {
    PeresonalDetail* const panel = initPanel(new PeresonalDetail);
    if (panel) panel->showInfo(details);
    return panel;
}

bool PeresonalDetail::init() { return static_cast<bool>(open(kAttributeDetailLayout)); }

void PeresonalDetail::showInfo(const PersonalDetailResponse& details) const {
    for (const AttributeLine& line : kAttributeLines) {
        // The table counts from 1 and the array from 0, so label 10 with value 17 reads
        // values[16].
        const s32 value = details.values[line.value - 1];
        std::string text = line.form == AttributeLine::Percent ? hundredthsAsPercent(value) : std::to_string(value);
        // Without the minus one, this index is already the next value: label 5 joins values[4] and
        // values[5], so 120 and 150 become "120-150".
        if (line.form == AttributeLine::Range) text += "-" + std::to_string(details.values[line.value]);
        ui.at("", line.label).setText(text);
    }
}
