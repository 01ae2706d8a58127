#pragma once

#include "Classes/ui/kit/widget.h"

class SimpleTextInput;

/// The button or toggle no longer shrinks under the finger. Answers it.
Widget withoutPressEffect(Widget button);
/// What is typed into in an input field; null for any other widget.
[[nodiscard]] SimpleTextInput* textFieldOf(Widget input);
