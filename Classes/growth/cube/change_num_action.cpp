#include "Classes/growth/cube/change_num_action.h"

#include "Classes/ui/kit/widget.h"
#include "engine/nodes/digit_label.h"

ChangeNumAction* ChangeNumAction::create(float duration, s64 from, s64 to) {
    return engine::autoreleased(new ChangeNumAction(duration, from, to));
}

void ChangeNumAction::update(float progress) {
    const s64 shown = from_ + static_cast<s64>(static_cast<double>(to_ - from_) * static_cast<double>(progress));
    const Widget target = getTarget();
    if (auto* const digits = target.as<engine::DigitLabel>())
        digits->setString(std::to_string(shown));
    else
        target.setText(shown);
}
