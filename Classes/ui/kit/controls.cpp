/*
 * Reaches through a widget to the component behind it; a widget of another class is left as it is
 * or gives null.
 */
#include "Classes/ui/kit/controls.h"

#include "kxtek/layout/text_input.h"

Widget withoutPressEffect(Widget button) {
    if (auto* const component = button.as<KXUIEComponent>()) component->setBtnTouchEffect(false);
    return button;
}

SimpleTextInput* textFieldOf(Widget input) {
    const auto* const field = input.as<KXUITextInput>();
    return field ? field->getTextField() : nullptr;
}
