#pragma once

#include "engine/nodes/node.h"
#include "engine/run/action.h"

/// The last step of a sequence: the node that runs it leaves its parent.
[[nodiscard]] inline engine::FiniteTimeAction* leaveParent() {
    return engine::callWithNode([](engine::Node* node) { node->removeFromParent(); });
}
