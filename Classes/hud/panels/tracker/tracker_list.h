#pragma once

#include "Classes/ui/kit/widget.h"

/// A list that scrolls up and down, as a child of a widget of the tracker and as large as that.
KXUIScrollNode* addTrackerList(Widget host);
/// Makes the list as high as its content, or as its limit.
void fitTrackerList(KXUIScrollNode& list, float contentHeight, float limit);
/// Makes the tracker's background as high as the list; an empty one has none.
void fitTrackerBackground(Widget ui, KXUIScrollNode& list);
