#include "Classes/tasks/task_finger.h"

#include <utility>

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

void TaskFinger::offer() {
    constexpr int kLastGuidedLevel = 20;
    constexpr u8 kDungeonMap = 1;
    offered_ = store().mapKind != kDungeonMap && store().level <= kLastGuidedLevel;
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
