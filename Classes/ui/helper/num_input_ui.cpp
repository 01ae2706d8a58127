/*
 * Runs a keypad whose taps arrive by widget name in onTouchInUE and change one number or end the
 * entry. Digits go through typeDigit and the delete key through initNum, so whatever is typed ends
 * up on the label. Enter hands number and tag to the listener and leaves; close reports a closing
 * without a number and takes the back route. What leaving means depends on the close mode.
 */
#include "Classes/ui/helper/num_input_ui.h"

#include <algorithm>

#include "Classes/ui/kit/widget.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/base/log.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kKeypad{
    "pelk_jiaose/ui_jisuanqi_1.gui.xml",
    {"shuziinput", "enter", "del", "close", "framebody", "0", "1", "2", "3", "4", "5", "6", "7", "8", "9"}};
constexpr int kMostDefault = 999'999'999;

}  // namespace

NumInputUI* NumInputUI::node(UINumInputListener* listener, unsigned tag, int maxNum, char closeMode) {
    auto* const keypad = engine::autoreleased(new NumInputUI(listener, tag, maxNum, closeMode));
    // A keypad that fails to open is already in the pool, so nobody has to delete it.
    return keypad->init() ? keypad : nullptr;
}

NumInputUI::NumInputUI(UINumInputListener* listener, unsigned tag, int maxNum, char closeMode)
    : listener_(listener),
      maxNum_(static_cast<u32>(maxNum < 1 ? kMostDefault : maxNum)),
      enterTag_(static_cast<u8>(tag)),
      closeMode_(closeMode) {
    setBackUIType(1);
}

bool NumInputUI::init() {
    setInterceptTouch(true, engine::Director::get().getWinSize());
    surface_ = kKeypad.open(this);
    if (surface_) addChild(surface_);
    return surface_;
}

void NumInputUI::initNum(u32 value) {
    numCurr_ = value;
    showNum();
}

void NumInputUI::showNum() { Widget(surface_)["shuziinput"].setText(numCurr_); }

void NumInputUI::setUIAppearEffect() { growFromMiddle(); }

/// Of two thumbs the second comes down before the first is up. The keys count in the order in which they came down;
/// those that close the keypad do so as they lift.
engine::Node* NumInputUI::on_ccTouchBegan(engine::Touch* touch) {
    for (const auto& [name, key] : surface_->getNodeMap()) {
        const bool types = name.size() == 1 || name == "del";
        if (types && engine::Director::get().touches().releaseTouch(key.get(), /*forceCancel=*/true))
            onTouchInUE(name, nullptr);
    }
    return MenuController::on_ccTouchBegan(touch);
}

void NumInputUI::onTouchInUE(const std::string& widget, UIBaseComponent*) {
    const engine::Ref<NumInputUI> self(this);  // the listener may take all panels away
    if (widget == "close") {
        if (UINumInputListener* const listener = listener_.get()) listener->inputUIClosed();
        setClosedEvent();
    } else if (widget == "del") {
        // After a deletion the next digit appends: 25 shown, delete gives 2, then 7 gives 27 and
        // not 7.
        typed_ = true;
        initNum(numCurr_ / 10);
    } else if (widget == "enter") {
        engine::logInfo("enterTag is %d", enterTag_);
        if (UINumInputListener* const listener = listener_.get())
            listener->getInputNum(static_cast<int>(numCurr_), enterTag_);
        // Not setClosedEvent: that would also set the back flag.
        leave();
    } else if (widget.size() == 1) {
        typeDigit(static_cast<u32>(widget[0] - '0'));
    }
}

void NumInputUI::typeDigit(u32 digit) {
    // The first digit starts from 0 and later ones append: with 1 preset, 5 gives 5, then 3 gives
    // 53, or 40 if that is the maximum. The sum needs 64 bits, since 999,999,999 * 10 + 9 exceeds
    // a u32.
    const u64 former = std::exchange(typed_, true) ? numCurr_ : 0;
    initNum(static_cast<u32>(std::min<u64>(former * 10 + (digit > 9 ? 0 : digit), maxNum_)));
}

void NumInputUI::setClosedEvent() {
    setBackFlag(1);
    leave();
}

void NumInputUI::leave() {
    if (closeMode_ == 1)
        setClosed();
    else if (closeMode_ == 0)
        releaseMe();
}
