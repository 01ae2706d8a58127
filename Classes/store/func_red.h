#pragma once

#include <vector>

#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}

/// The red point of one function: how much waits for the player there, and the nodes that show it.
struct FuncRed {
    int id = 0;
    u16 count = 0;                     // 0: no red point
    std::vector<engine::Node*> nodes;  // not owned: each takes itself out when it leaves the stage
};
