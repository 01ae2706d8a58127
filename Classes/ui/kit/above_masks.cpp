/*
 * Answers whether a marker on stage can be seen, from a shared list that onEnter and onExit keep
 * in step with the stage.
 */
#include "Classes/ui/kit/above_masks.h"

#include <algorithm>

namespace {

bool isShown(const engine::Node* node) {
    // One hidden ancestor hides the node, so the whole chain is walked.
    for (; node; node = node->getParent())
        if (!node->isVisible()) return false;
    return true;
}

}  // namespace

bool AboveMasks::isAnyShownIn(const engine::Node* ancestor) {
    return std::ranges::any_of(onStage_, [ancestor](const AboveMasks* each) {
        return (!ancestor || each->isDescendantOf(ancestor)) && isShown(each->getParent());
    });
}

void AboveMasks::onEnter() {
    Attached::onEnter();
    onStage_.push_back(this);
}

void AboveMasks::onExit() {
    std::erase(onStage_, this);
    Attached::onExit();
}
