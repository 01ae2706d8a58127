#pragma once

#include <initializer_list>

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}  // namespace engine
class PanelLayout;
class TopUIEditNode;
class UIEditTouchListener;
class User;

// What all panels of the HUD need.

/// Opens a layout as a child of the panel, its top left corner at the panel's origin. Touches beside its widgets, and
/// on those named, reach the map. Null when the layout can't be opened.
TopUIEditNode* openHudLayout(const PanelLayout& layout, engine::Node& panel, UIEditTouchListener* listener,
                             std::initializer_list<const char*> untouchable = {});

/// Adds a picture or a label in the middle of a widget, upright although y points down there. Null is ignored.
void addUpright(engine::Node& widget, engine::Node* child, int zOrder = 0);

[[nodiscard]] User* runningHero();  // null while there is no world

/// 0 of nothing is 0.
[[nodiscard]] inline float percentOf(s64 part, s64 whole) {
    return whole > 0 ? static_cast<float>(static_cast<double>(part) * 100 / static_cast<double>(whole)) : 0;
}

/// The name that the pictures of a player's head go by, such as "nvzhang".
[[nodiscard]] const char* headName(int gender, int weaponType);

/// Whether a panel of this class is open on the UI layer.
[[nodiscard]] bool isPanelOpen(const char* className);
/// Whether the tool bar's list of functions has this one.
[[nodiscard]] bool isToolUnlocked(int funcId);
