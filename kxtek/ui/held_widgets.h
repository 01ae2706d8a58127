#pragma once

#include "kxtek/ui/base_component.h"

/// What the fingers on the screen hold, as one sees it that lands beside them.
struct HeldWidgets {
    bool under = false;   // it lies on a held widget too
    bool beside = false;  // a widget elsewhere is held

    /// Of the widgets in a node. The node itself doesn't count.
    [[nodiscard]] static HeldWidgets in(const engine::Node& node, const engine::Touch& touch);
};
