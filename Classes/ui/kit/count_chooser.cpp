/*
 * Keeps one number in step across label, steppers, bar, thumb and keypad. Each way of choosing
 * ends in set, which clamps, redraws and then reports. Widgets and callback come from attach, so
 * that goes before setRange if the first number is to be shown and heard.
 */
#include "Classes/ui/kit/count_chooser.h"

#include <algorithm>

#include "Classes/ui/helper/num_input_ui.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/game.h"

namespace {

/// Lives in its keypad.
struct KeypadAnswer : Attached, UINumInputListener {
    KeypadAnswer(Widget asker, std::function<void(int)> action) : owner(asker.node()), onEnter(std::move(action)) {}
    void getInputNum(int number, unsigned char) override {
        // The reference keeps the owner's node alive, so it can still be asked whether it is on
        // stage.
        if (owner->isRunning()) onEnter(number);
    }

    const engine::Ref<engine::Node> owner;
    const std::function<void(int)> onEnter;
};

}  // namespace

void openKeypad(Widget owner, int start, int maximum, std::function<void(int)> onEnter) {
    if (!owner || maximum < 1) return;
    // In the pool at first, so it goes by itself if no keypad opens; as the keypad's child it then
    // lives as long as that does.
    auto* const answer = engine::autoreleased(new KeypadAnswer(owner, std::move(onEnter)));
    NumInputUI* const keypad = NumInputUI::node(answer, 0, maximum, /*closeMode=*/1);
    if (!keypad) return;
    keypad->addChild(answer);
    keypad->initNum(static_cast<u32>(std::clamp(start, 0, maximum)));
    showPanel(keypad);
}

void CountChooser::attach(Widget ui, const CountWidgets& names, std::function<void(int)> onChange) {
    onChange_ = std::move(onChange);
    label_ = ui[names.label];
    // Widened before the step, so that it can't overflow at the ends of int.
    less_ = ui[names.less].onTap([this] { set(s64{count_} - 1); });
    more_ = ui[names.more].onTap([this] { set(s64{count_} + 1); });
    bar_ = ui[names.bar].disable();
    const Widget track = ui[names.track];
    const Widget thumb = ui[names.thumb];
    if (thumb.parent().node() == bar_.node()) thumb.setOrder(2);  // over the bar
    // The thumb stays under the finger, and the number steps.
    slider_.attach(track ? track : bar_, thumb, ui[names.dragArea], [this](float share) {
        if (maximum_ <= 0) return;
        set(static_cast<s64>(double{share} * maximum_));
        // Undoes the snap of set: of 7, a share of 0.5 gives 3, whose own share of 0.43 would pull
        // the thumb from the finger.
        showShare(share);
    });
    const Widget keypad = ui[names.keypad];
    keypad.onTap([this, keypad] { openKeypad(keypad, count_, maximum_, [this](int typed) { set(typed); }); });
}

void CountChooser::setRange(int minimum, int maximum, int count) {
    maximum_ = maximum;
    // The clamp in set needs a minimum that isn't above the maximum.
    minimum_ = std::min(minimum, maximum);
    set(count);
}

void CountChooser::set(s64 count) {
    count_ = static_cast<int>(std::clamp<s64>(count, minimum_, maximum_));
    label_.setText(count_);
    less_.enable(count_ > minimum_);
    more_.enable(count_ < maximum_);
    showShare(maximum_ > 0 ? static_cast<float>(count_) / static_cast<float>(maximum_) : 0);
    if (onChange_) onChange_(count_);
}

void CountChooser::showShare(float share) const {
    bar_.setProgress(static_cast<s64>(share * 1000), 1000);
    slider_.show(share);
}
