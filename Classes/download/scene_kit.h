#pragma once

#include <cstdint>
#include <string>

#include "Classes/ui/kit/text.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Label;
class Layer;
class Node;
class Sprite;
struct Size;
}  // namespace engine
class TopUIEditNode;
class UIEditTouchListener;

// What the scenes before the login have in common. Their layers are flipped, so that y counts down from the top of the
// screen; pictures and labels on them are flipped back.

inline constexpr TextId kLoadFailed{9, 31};
constexpr int kForEver = 10'000'000;  // seconds that a box waits

/// A message box of a scene. The tag tells its listener which one was touched.
struct SceneBox {
    enum Buttons : u16 { One = 1, Two = 3 };

    int tag;
    std::string ok;
    std::string cancel;
    std::string text;
    Buttons buttons = One;
    int zOrder = 0;
};
/// Null when no box can be shown.
TopUIEditNode* showSceneBox(engine::Node* layer, UIEditTouchListener* listener, const SceneBox& box);

/// Why downloads can't be kept, with the folder's name: the disk is full, or nothing may be written there. Takes errno.
[[nodiscard]] std::string folderProblem(int error);

/// Lays the layer over the part of the screen that is used.
void fillScreen(engine::Layer* layer);

/// In one colour, 0xRRGGBB, outlined in black, and in the pool. On a flipped layer it has to be flipped back.
[[nodiscard]] engine::Label* sceneLabel(const std::string& text, const std::string& font, float size,
                                        std::uint32_t colour);

/// In the middle of an area, large enough to cover it.
void coverArea(engine::Sprite* picture, const engine::Size& area);

[[nodiscard]] bool isOnMobileData();
