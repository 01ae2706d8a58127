/*
 * Keeps a beginner's finger on one button at a time: offer() only settles whether it may show,
 * pointAt() or showAgain() displays it, and remove() ends the offer.
 */
#include "Classes/tasks/task_finger.h"

#include <utility>

#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

void TaskFinger::offer() {
    constexpr int kLastGuidedLevel = 20;
    offered_ = store().mapKind != map_kind::kDungeon && store().level <= kLastGuidedLevel;
}

void TaskFinger::pointAt(Widget button) {
    if (button.node() != button_.node()) hide();
    button_ = button;
    showAgain();
}

bool TaskFinger::remove() {
    hide();
    return std::exchange(offered_, false);
}
