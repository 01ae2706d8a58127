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
        if (owner->isRunning()) onEnter(number);
    }

    const engine::Ref<engine::Node> owner;
    const std::function<void(int)> onEnter;
};

/// On the stage, as the layout has it: while the panel grows, its scale may be 0.
float leftEdgeOf(Widget widget) {
    float x = 0;
    for (; widget; widget = widget.parent()) x += widget.position().x;
    return x;
}

}  // namespace

void openKeypad(Widget owner, int start, int maximum, std::function<void(int)> onEnter) {
    if (!owner || maximum < 1) return;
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
    less_ = ui[names.less].onTap([this] { set(s64{count_} - 1); });
    more_ = ui[names.more].onTap([this] { set(s64{count_} + 1); });
    track_ = ui[names.track].disable();
    thumb_ = ui[names.thumb];
    if (thumb_.parent().node() == track_.node() && thumb_) thumb_.node()->setZOrder(2);  // over the bar
    dragArea_ = ui[names.dragArea].onDrag([this](engine::Point at) { dragTo(at); });
    const Widget keypad = ui[names.keypad];
    keypad.onTap([this, keypad] { openKeypad(keypad, count_, maximum_, [this](int typed) { set(typed); }); });
}

void CountChooser::setRange(int minimum, int maximum, int count) {
    maximum_ = maximum;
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

float CountChooser::thumbWay() const { return std::max(track_.size().width - thumb_.size().width, 1.0f); }

/// The thumb stays under the finger, and the number steps.
void CountChooser::dragTo(const engine::Point& inArea) {
    if (!track_ || maximum_ <= 0) return;
    const float x = track_.node()->convertToNodeSpace(dragArea_.node()->convertToWorldSpace(inArea)).x;
    const float share = std::clamp((x - thumb_.size().width / 2) / thumbWay(), 0.0f, 1.0f);
    set(static_cast<s64>(double{share} * maximum_));
    showShare(share);
}

void CountChooser::showShare(float share) const {
    track_.setProgress(static_cast<s64>(share * 1000), 1000);
    const float start = leftEdgeOf(track_) - leftEdgeOf(thumb_.parent());
    thumb_.moveTo(start + share * thumbWay(), thumb_.position().y);
}
