#pragma once

#include "Classes/ui/kit/widget.h"

class SimpleTextInput;

/// The button or toggle no longer shrinks under the finger. Answers it.
Widget withoutPressEffect(Widget button);
/// A canvas with nothing in it: gone is what was added, and what its layout has there as a sample. Answers it.
Widget emptied(Widget canvas);
/// What is typed into in an input field; null for any other widget.
[[nodiscard]] SimpleTextInput* textFieldOf(Widget input);
