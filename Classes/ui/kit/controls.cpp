#include "Classes/ui/kit/controls.h"

#include "Classes/ui/kit/attached.h"
#include "kxtek/layout/text_input.h"

Widget withoutPressEffect(Widget button) {
    if (auto* const component = button.as<KXUIEComponent>()) component->setBtnTouchEffect(false);
    return button;
}

Widget emptied(Widget canvas) {
    if (!canvas) return canvas;
    canvas.node()->eachChild([](engine::Node* child) {
        if (!dynamic_cast<Attached*>(child)) child->removeFromParent();
    });
    return canvas;
}

SimpleTextInput* textFieldOf(Widget input) {
    const auto* const field = input.as<KXUITextInput>();
    return field ? field->getTextField() : nullptr;
}
