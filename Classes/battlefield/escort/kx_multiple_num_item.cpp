/*
 * Builds the number from a copy of the panel's pattern, either as one centred whole number or as
 * two parts that meet at the dot.
 */
#include "Classes/battlefield/escort/kx_multiple_num_item.h"

#include "engine/nodes/digit_label.h"

namespace {

/// `across` is 0 at the canvas's left edge and 1 at its right one.
void addBigDigits(Widget canvas, u32 number, float across) {
    engine::Node* const digits =
        engine::DigitLabel::create(std::to_string(number), "pelkui/res/picture/yunbiao/shuizi.png", 53, 76, '/');
    digits->setScaleY(-1);
    // One value sets both anchor and position: 1 puts the digits' right edge on the canvas's right
    // edge, and 0 does the same on the left.
    digits->setAnchorPoint({across, 0.5f});
    digits->setPosition({canvas.size().width * across, canvas.middle().y});
    canvas.add(digits);
}

}  // namespace

Widget KXMultipleNumItem::create(u32 hundredths, Widget panel) {
    const Widget number = panel["bln"].copy();
    const u32 whole = hundredths / 100;
    // The last digit is dropped, not rounded: 257 gives 2 and 5, while 300 or 309 gives 3 and no
    // decimal.
    const u32 tenths = hundredths % 100 / 10;
    number.showAll({"dot", "left", "right"}, tenths != 0);
    if (tenths == 0) {
        addBigDigits(number["bl"] ? number["bl"] : number, whole, 0.5f);
    } else {
        addBigDigits(number["left"], whole, 1);
        addBigDigits(number["right"], tenths, 0);
    }
    return number;
}
