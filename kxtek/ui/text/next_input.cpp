/*
 * Finds the component that has the keyboard, lists the inputs of its stage in the order of the
 * node tree and moves the focus one further, around the end. The list is made anew on each call,
 * so it fits what is shown at that moment.
 */
#include "kxtek/ui/text/next_input.h"

#include <algorithm>
#include <vector>

#include "engine/nodes/ime.h"
#include "kxtek/ui/base_component.h"
#include "kxtek/ui/stage.h"

namespace {

/// The component that the focus goes to: the input itself, or what stands around its field.
UIBaseComponent* componentOf(engine::Node* node) {
    while (node && !dynamic_cast<UIBaseComponent*>(node)) node = node->getParent();
    return static_cast<UIBaseComponent*>(node);
}

void collectInputs(engine::Node& node, std::vector<UIBaseComponent*>& inputs) {
    // A hidden node leaves out everything below it too.
    if (!node.isVisible()) return;
    if (dynamic_cast<engine::ImeDelegate*>(&node)) {
        UIBaseComponent* const input = componentOf(&node);
        if (input && input->isEnableInSceneGraph()) inputs.push_back(input);
    }
    for (const auto& child : node.getChildren()) collectInputs(*child, inputs);
}

}  // namespace

void focusNextInput() {
    UIBaseComponent* const present = componentOf(dynamic_cast<engine::Node*>(engine::ImeDispatcher::get().delegate()));
    UIStage* const stage = present ? present->getUIStage() : nullptr;
    if (!stage) return;
    std::vector<UIBaseComponent*> inputs;
    collectInputs(*stage, inputs);
    const auto found = std::ranges::find(inputs, present);
    // The present input may be missing from the list, when it is hidden or disabled; the focus
    // then stays where it is.
    if (found == inputs.end() || inputs.size() == 1) return;
    stage->setFocuse(found + 1 == inputs.end() ? inputs.front() : found[1]);
}
