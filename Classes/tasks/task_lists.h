#pragma once

#include "Classes/ui/kit/widget.h"

/// A list of task lines that scrolls up and down. It takes place and size of a canvas, which gets hidden, and becomes a
/// child of `parent`. Empty without either.
Widget makeTaskList(Widget canvas, Widget parent);
